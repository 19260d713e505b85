/*
 * Offers a paid pack around one skin, with a free box next to it. The activity's settings name the
 * skin and its kind, which decides whether a castle with its star bonuses or a picture of a hero
 * appears. Pack and box are both found in the activity's gift list by whether they cost money.
 * They are looked up again on each redraw and press, so no copy of an offer is kept between them.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/events/data_offers.h"
#include "records/events/payment.h"
#include "records/heroes/data_hero_skin.h"
#include "shared/events/activity_page.h"
#include "shared/events/offer_button.h"
#include "shared/icons/reward_icons.h"
#include "shared/players/cosmetic_catalogue.h"
#include "tables/ct_hero_skin.h"
#include "tables/ct_skin_castle.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

using Gift = ActivityOffer<ct_activity_universal_gift>;

struct Bonus {
  const char* nameKey;
  double percent;
};

/// What so many more stars would add. Nothing where they would lead beyond the table.
std::vector<Bonus> ListBonuses(int64_t stars) {
  // Rows count from 1 and stars from 0, hence the added 1. With 4 stars now and a skin that brings
  // 2, rows 5 and 7 are compared.
  const int64_t presentRow = GetSkinTotalStar() + 1;
  const ct_skin_buff *present = Table<ct_skin_buff>().row(presentRow),
                     *raised = Table<ct_skin_buff>().row(presentRow + stars);
  std::vector<Bonus> bonuses;
  // Each line holds a text key and a pointer to the column to compare. If either row is absent the
  // line stays, with a bonus of 0, so the list keeps its length.
  for (const auto& [nameKey, column] : skinBonusLines)
    bonuses.push_back({nameKey, present && raised ? raised->*column - present->*column : 0});
  return bonuses;
}

void DrawBonus(const Bonus& bonus, const Row& row) {
  row.Text("name_label", tr(bonus.nameKey));
  // The g format drops needless zeros: 2.50 becomes 2.5%, and 3.0 becomes 3%.
  row.Text("number_label", fmt::format("{:g}%", bonus.percent));
}

/// A pack with a skin of the headquarters or of a hero, and a free box beside it.
class PageSkinGift final : public ActivityPage {
 public:
  explicit PageSkinGift(const ActivityPageContext& page) : ActivityPage(page) {
    Text("add_label", tr("loc_skin_active_preview_addition_para"));
    Text("bonusbox_anim/reward_label", tr("loc_report_button_2"));
    ShowCountdown("time_label", DaysAndTimeLeftIn(GetCfg().content_main, activityId));
    OnButton("tiaozhan", [this] { BuyPack(); });
    OnButton("lingqu", [this] { ClaimBox(); });
    // The castle is loaded once, here in the constructor, while its texts and stars are set again
    // by each redraw.
    if (const ct_skin_castle* skin = CastleSkin()) Load("hq_skin_anim", skin->res_city);
  }

 private:
  /// The id of the event's skin if that is of this kind, or else 0.
  int64_t SkinId(int64_t kind) const {
    // The setting holds the kind and then the id. The numbers 1 and 205 give 205 for kind 1 and 0
    // for kind 2; fewer than two numbers give 0 for both.
    const std::vector<int64_t> skin = ParseNumbers(GetCfg().param1);
    return skin.size() > 1 && skin[0] == kind ? skin[1] : 0;
  }
  const ct_skin_castle* CastleSkin() const { return Table<ct_skin_castle>().row(SkinId(/*kind=*/1)); }
  const ct_hero_skin* HeroSkin() const { return GetHeroSkinCfgById(SkinId(/*kind=*/2)); }

  /// A gift that the table lacks counts as sold out.
  Gift FindGift(bool isPaid) const {
    // The first gift of the wanted sort wins, so a second paid or free one in the list would be
    // passed over.
    for (const Gift& gift : GetLimitGifts(activityId)) {
      if ((gift.cfg->recharge_id > 0) == isPaid) return gift;
    }
    // Here cfg stays null. Callers must test isSoldOut or cfg before they follow the pointer, as
    // the ones below do.
    return {.isSoldOut = true};
  }
  Gift Pack() const { return FindGift(/*isPaid=*/true); }
  Gift Box() const { return FindGift(/*isPaid=*/false); }

  void UpdateUI() override {
    Text("name_label", tr(GetCfg().title));
    Text("desc_label", tr(GetCfg().content_sub));
    Show("add", CastleSkin() != nullptr);
    if (const ct_skin_castle* skin = CastleSkin()) DrawCastle(*skin);
    if (const ct_hero_skin* skin = HeroSkin()) Picture("skin_pic", skin->res_ui, CommanderTexPool);
    // A pack that is sold out is still drawn, with its button in that state. Just a pack without a
    // table row is skipped.
    if (const Gift pack = Pack(); pack.cfg) DrawPack(pack);
    // Hides the box both after it is claimed and when the activity has none.
    Show("bonusbox_anim", !Box().isSoldOut);
  }

  void DrawCastle(const ct_skin_castle& skin) {
    Text("hq_label", tr(skin.name));
    Show("star_anim", skin.star > 0);
    Skin("star_anim", fmt::format("star{}", skin.star));
    bonuses_.Show(ListBonuses(skin.star));
  }

  void DrawPack(const Gift& pack) {
    ShowRewardIcons(*this, GetRewardListByCfg(*pack.cfg), {.count = 7, .look = {.skin = ""}});
    ShowPayButton(At("buy_anim"), pack.cfg->recharge_id, pack.isSoldOut, oneTimeOffer);
    Text("rebate_anim/rebate_label", tr("loc_buyout_discount", pack.cfg->rebate_percent));
  }

  void BuyPack() const {
    const Gift pack = Pack();
    if (pack.isSoldOut) return;
    RequestMoneyPay(
        {.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_SKIN_BUY, .goodsId = pack.cfg->id},
        pack.cfg->recharge_id);
  }

  void ClaimBox() const {
    const Gift box = Box();
    if (box.isSoldOut) return;
    RequestActivityGift({.activityId = activityId, .id = box.cfg->id, .count = 1}, /*price=*/{});
  }

  List<Bonus> bonuses_{*this, "slider_add", {.row = "hq_skin_russia_activity_add.ani", .rowHeight = 15}, DrawBonus};
};

[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageSkinGift>({.hub = WindowId::ActivityMain2, .key = "skin_hq"});

}  // namespace
}  // namespace game
