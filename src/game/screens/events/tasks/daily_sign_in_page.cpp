/*
 * Runs a sign-in page made of a calendar, a hero and an extra reward for the number of days
 * signed. UpdateUI redraws all of these from the stored sign-in data. The buttons check that data
 * first, warn the player when nothing can be done, and otherwise send a request with a redraw as
 * its follow-up.
 */
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/window_201_confirm_dialog.h"
#include "records/events/data_activity_welfare.h"
#include "records/player/data_resource.h"
#include "screens/events/hero_plate.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "screens/heroes/recruit/windows_hero_choice.h"
#include "shared/events/activity_page.h"
#include "shared/heroes/star_row.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_hero.h"

namespace game {
namespace {

// UpdateUI trims the calendar to a multiple of this and the list places this many cells in a row,
// so the two have to change together.
constexpr int daysInRow = 5;
constexpr HeroPlate heroNodes{.portrait = "role_daily_signin/commander_portrait",
                              .name = "name_role_7day_singin",
                              .alias = "descLabel_singin",
                              .nation = "emblem_country_anim_singin",
                              .quality = "level_label_anim_singin",
                              .frame = "quality_frame_anim_singin"};

/// A calendar of rewards, most of them shards of a hero whom the player chooses, and further ones for a number of days.
/// The server signs the day when the hub fetches the event.
class PageDailySign final : public ActivityPage {
 public:
  explicit PageDailySign(const ActivityPageContext& page) : ActivityPage(page) {
    OnButton("tujian", [this] { OpenWindow(HeroDetailParams{.modelId = GetDailySignHeroId(activityId)}); });
    OnButton("qiehuan", [this] { OfferHeroes(); });
    OnButton("qiandao", [this] { ClaimForDays(); });
  }

 private:
  void UpdateUI() override {
    Text("name_label_signin", tr("loc_title_sign") + TextOf(GetDailySignRevertsLeft(activityId)));
    DrawHero(GetDailySignHeroId(activityId));
    DrawRewardForDays();

    std::vector<SignInDay> days = GetDailySignReward(activityId);
    // With 31 days the remainder is 1, so 30 stay and fill six rows; 28 days would keep 25.
    days.resize(days.size() - days.size() % daysInRow);  // whole rows only
    calendar_.Show(std::move(days));
  }

  void DrawHero(int64_t modelId) const {
    const int64_t star = GetShardStar(RowOrBlank<ct_hero>(modelId));
    ShowHeroPlate(*this, heroNodes, modelId, star);
    ShowStarRow(*this, star, {.name = "stars", .suffix = "_singin"});
    Show("change_anim_btn", !IsDailySignHeroFixed(activityId));
  }

  void OfferHeroes() const {
    // DrawHero hides the change button for a fixed hero; this check also keeps a press from
    // opening the choice.
    if (IsDailySignHeroFixed(activityId)) return;
    OpenWindow(ChangeHeroListParams{.actId = activityId, .heroList = GetDailySignHeroes()});
  }

  // The rewards for a number of days

  int64_t SignedDays() const { return std::ssize(GetDailySignReceivedDays(activityId)); }

  void DrawRewardForDays() {
    const auto [cfg, state] = GetDailySignNextReward(activityId);
    // Without a next reward the labels and the button keep what they showed before.
    if (!cfg) return;
    Text("time_signin", fmt::format("{}/{}{}", SignedDays(), cfg->day, tr("loc_day")));
    ShowRewardIcons(*this, ParseRewardList(cfg->item_reward), {.place = "prop_signin", .count = 3});

    // A goal of 7 days with 5 signed leaves 2, which gives the blue skin and a text that counts
    // down from 2. At 0 or less the button turns green and offers the claim. A claimed reward
    // overrides the skin and the text, but not the animation, which depends on the count alone.
    const int64_t missing = cfg->day - SignedDays();
    const View button = At("btn_daily_signin");
    button.Play("", missing > 0 ? "Push" : "effect");
    if (state == ClaimState::Claimed) {
      button.Skin("", "grey0");
      button.Text("btn_label", tr("loc_keep_sign_over_tips"));
    } else {
      button.Skin("", missing > 0 ? "blue0" : "green0_effect");
      button.Text("btn_label", missing > 0 ? tr("loc_keep_sign_countdown", missing) : tr("loc_report_button_2"));
    }
  }

  void ClaimForDays() {
    const auto [cfg, state] = GetDailySignNextReward(activityId);
    // The press goes by the state and not by the day count that colours the button. Both refusals
    // return here, so only a claimable reward reaches the request.
    if (state == ClaimState::Claimed) return Warn("loc_tips_signAlready");
    if (state == ClaimState::NotReached) return Warn("loc_keep_sign_countdown", cfg->day - SignedDays());
    // The follow-up holds copies of the id and the redraw action instead of this page, which may
    // be closed by the time the reply comes.
    RequestAccSignReward(activityId, cfg->id, [id = activityId, redraw = ThenRedraw()] {
      SetActivityShowRed(id);
      redraw();
    });
  }

  // The calendar

  void DrawDay(const SignInDay& day, const Row& cell) {
    const bool isMissed = day.state == SignInState::Missed;
    ShowRewardIcon(cell, day.reward, {.icon = ""});
    cell.Text("sign_in_label", tr("loc_replenish_sign"));
    // Whatever is neither missed nor signed gets the plain reward skin, and so would a state added
    // later.
    cell.Skin("", isMissed ? "sign_in" : day.state == SignInState::Signed ? "reward_complete" : "reward");
    // This has to come after ShowRewardIcon, or the click for the tip would replace this one.
    if (isMissed) cell.OnButton("item", [this, id = day.id] { OfferToMakeUp(id); });  // in place of the tip
  }

  /// Whether the player has the diamonds is for the server to say.
  void OfferToMakeUp(int64_t day) {
    // No price means that no day can be made up now, so the player gets a warning instead of the
    // dialog.
    const std::optional<int64_t> diamonds = GetDailySignRevertPrice(activityId);
    if (!diamonds) return Warn("loc_tips_nonSignIn");
    const Amount price{ResourceIcon::Diamond, *diamonds};
    const auto makeUp = [id = activityId, day, price, redraw = ThenRedraw()] {
      // The price is fixed when the dialog opens and compared again on confirmation. If the dialog
      // showed 20 diamonds and the price is now 30, or there is none any more, nothing is sent, so
      // no request goes out at a price that the player did not see.
      if (GetDailySignRevertPrice(id) != price.count) return;  // the late reply about another day has raised it
      RequestSupplySign({.actId = id, .day = day}, price, redraw);
    };
    // The doubled braces are escapes of fmt, so the button text becomes {T=path} followed by the
    // price.
    OpenWindow(
        ConfirmDialogParams{.content = tr("loc_keep_sign_confirm_info", price.count),
                            .onOK = makeUp,
                            .title = tr("loc_keep_sign_button_pay"),
                            .buttons = {fmt::format("{{T={}}}{}", GetResourcesIconPathByIdx(price.id), price.count)}});
  }

  List<SignInDay> calendar_{
      *this,
      "slider_daily_signin",
      {.row = "package_prop_1_5line_left.ani", .rowHeight = 52, .cells = daysInRow, .cell = "item"},
      &PageDailySign::DrawDay};
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageDailySign>(
    {.hub = WindowId::WelfareMain, .key = "daily_signin", .layout = "daily_signin_activity_ui.ani"});

}  // namespace
}  // namespace game
