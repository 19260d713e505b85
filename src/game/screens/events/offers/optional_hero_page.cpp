/*
 * Sells one gift a day and, once enough days are paid for, hands out shards of the hero that the
 * player chose. Progress, today's purchase and the choice come from the activity's details, and
 * the same small tests on them steer both the drawing and the button presses. Choosing a hero
 * happens in a separate window, which gets a callback that redraws this page.
 */
#include <utility>
#include "core/text/localization.h"
#include "records/events/activity_setting.h"
#include "records/events/data_offers.h"
#include "records/events/payment.h"
#include "screens/events/hero_plate.h"
#include "screens/events/popups/window_1055_daily_optional_hero.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/events/activity_page.h"
#include "shared/events/offer_button.h"
#include "shared/heroes/hero_figure.h"
#include "shared/icons/icons.h"
#include "shared/icons/reward_icons.h"
#include "shared/tips/tips.h"
#include "ui/controls/progress_bar.h"

namespace game {
namespace {

using HeroChoice = ct_activity_daily_sp_buy_unlock;

constexpr std::string_view shardIcon = "prop_anim_optional";
constexpr HeroPlate heroNodes{.name = "name_role_optional",
                              .alias = "desclabel_optional",
                              .nation = "emblem_country_anim_optional",
                              .quality = "level_label_anim_optional",
                              .frame = "quality_frame_anim_optional"};

int64_t GetDaysToBuy() {
  constexpr int64_t daysRow = 25;  // of ct_activity_config
  return GetActivitySetting(daysRow);
}

RewardEntry ShardsOf(const HeroChoice& hero) { return {hero.hero_piece_id, hero.hero_piece_num, "reward"}; }

/// A gift a day. Whoever has bought it on enough days gets the shards of a hero of his choice.
class PageOptionalHero final : public ActivityPage {
 public:
  explicit PageOptionalHero(const ActivityPageContext& page) : ActivityPage(page) {
    OnButton("mai", [this] { Buy(); });
    OnButton("zixuandaoju", [this] { PressShards(); });
    OnButton("qiehuanzixuan", [this] { OfferHeroes(); });
    OnButton("tujian", [this] { ShowHero(); });
  }

 private:
  // Dereferenced without a check, so the activity must carry these details whenever the page draws
  // or a button is pressed.
  const DailyOptionHeroDetail& Details() const { return *GetActivity().dailyOptionHero; }
  // Null as long as selectId matches no row of the table. The callers test for that and then draw
  // or open nothing for the hero.
  const HeroChoice* Chosen() const { return Table<HeroChoice>().row(Details().selectId); }
  bool IsComplete() const { return Details().progress >= GetDaysToBuy(); }
  // One purchase closes the gift for the day, and reaching the goal closes it altogether: with 5
  // days needed and a progress of 5, the answer is no even if nothing was bought today.
  bool CanBuy() const { return !Details().todayRecharge && !IsComplete(); }

  void UpdateUI() override {
    constexpr double barWidth = 270;
    Text("name_label_optional", tr("loc_daily_discount_title"));
    Text("reward_label_optional", tr("loc_daily_discount_rewards"));
    Text("specifics_label_optional", tr("loc_hero_details"));
    // Tells the days still to buy: 7 needed and 3 done gives 4.
    Text("desc_label_optional", tr("loc_daily_discount_co_title", GetDaysToBuy() - Details().progress));
    DrawProgressBar(At("exp_progress_optional"), barWidth, Details().progress, GetDaysToBuy());
    // The choice is final once the goal is reached, so the change button goes; OfferHeroes tests
    // the same condition.
    Show("change_anim_optional", !IsComplete());
    if (const ct_activity_universal_gift* gift = GetDailyOptionalGift(activityId).cfg) DrawGift(*gift);
    if (const HeroChoice* hero = Chosen()) DrawHero(*hero);
  }

  void DrawGift(const ct_activity_universal_gift& gift) {
    ShowPayButton(At("btn_buy_optional"), gift.recharge_id, !CanBuy(), {.skins = "_xc1"});
    ShowRewardStrip(*this, "slider_reward_optional", GetRewardListByCfg(gift));
  }

  void DrawHero(const HeroChoice& hero) {
    UpdateRewardIcon(At(shardIcon), ShardsOf(hero));
    if (IsComplete()) Skin(shardIcon, "effects");
    KeepPlaying(shardIcon, IsComplete() ? "effects" : "Push");
    ShowHeroPlate(*this, heroNodes, hero.hero_id);
    // The exchange stores the new id and compares the old one, so the figure is set up again just
    // when the hero differs. An ordinary redraw, such as after a purchase, leaves it standing.
    if (std::exchange(figureId_, hero.hero_id) != hero.hero_id) ShowHeroFigure(*this, At("role_optional"), figureId_);
  }

  void Buy() const {
    const ct_activity_universal_gift* gift = GetDailyOptionalGift(activityId).cfg;
    if (!gift || !CanBuy()) return;
    RequestMoneyPay(
        {.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_DAILY_OPTION_HERO, .goodsId = gift->id},
        gift->recharge_id);
  }

  // One button with two uses: at the goal it claims the shards, before that it shows what they
  // are. The claim names no hero, just the activity.
  void PressShards() const {
    if (IsComplete()) return RequestGetReward({.actId = activityId});
    if (const HeroChoice* hero = Chosen()) ShowRewardItemView(At(shardIcon), ShardsOf(*hero));
  }

  void OfferHeroes() {
    if (IsComplete()) return;
    const HeroChoice* hero = Chosen();
    // A hero id of 0 tells the window that nothing is chosen yet.
    OpenWindow(DailyOptionalHeroParams{
        .actId = activityId, .heroModelId = hero ? hero->hero_id : 0, .callBack = ThenRedraw()});
  }

  void ShowHero() const {
    if (const HeroChoice* hero = Chosen()) OpenWindow(HeroDetailParams{.modelId = hero->hero_id});
  }

  int64_t figureId_ = 0;  // the model that stands there
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageOptionalHero>(
    {.hub = WindowId::WelfareMain, .key = "optional_hero", .layout = "optional_hero_activity_ui.ani"});

}  // namespace
}  // namespace game
