/*
 * Sells three gifts and a bundle for money and gives a free box, all for a theme that the player
 * can change. The offers are rebuilt from the table and the purchase counts for each redraw and
 * each press on the bundle or the box. A gift's button instead keeps the state it was drawn with.
 * Changing the theme goes through a picker and a request, and the local record is updated when the
 * request's callback runs, before the page is redrawn.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/events/data_offers.h"
#include "records/events/payment.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/events/offer_button.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "shared/icons/reward_icons.h"
#include "shared/recruitment/window_1051_turn_table_widget.h"

namespace game {
namespace {

// Matches the three gift panels of the layout. In the table's list the box and the bundle follow
// right after these.
constexpr size_t giftCount = 3;
constexpr const char* soldOutKey = "loc_corps_war_button_soldout";

using SaleOffer = ActivityOffer<ct_activity_buyout_price>;

/// The offers of a theme. Whoever has bought the bundle has had all gifts, and whoever has used up a gift cannot have
/// the bundle.
struct Sale {
  std::vector<SaleOffer> gifts;
  SaleOffer box;  // free
  SaleOffer bundle;

  // A gift blocks the bundle just when it is used up: with 2 allowed, one purchase leaves the
  // bundle open and the second closes it.
  bool CanBuyBundle() const { return !bundle.isSoldOut && std::ranges::none_of(gifts, &SaleOffer::isSoldOut); }
};

/// Absent for a theme that the table lacks.
std::optional<Sale> ReadSale(int64_t activityId) {
  std::vector<SaleOffer> offers;
  for (const auto* cfg : GetDailyPay(activityId, ReadActivity(activityId).buyout->chooseItemId)) {
    // Purchases are counted by gift_order, the same number that is sent as goodsId when paying.
    const int64_t bought = GetDailyPayGift(activityId, cfg->gift_order);
    offers.push_back({.cfg = cfg, .buyCount = bought, .isSoldOut = bought >= cfg->buy_nums});
  }
  // The position in the list gives an offer its role: 0 to 2 are gifts, 3 is the box, 4 is the
  // bundle. Fewer than five make no sale, and more are ignored.
  if (offers.size() < giftCount + 2) return std::nullopt;
  Sale sale{{offers.begin(), offers.begin() + giftCount}, offers[giftCount], offers[giftCount + 1]};
  // A bought bundle marks its gifts as used up, whatever their own counts say. A gift with 2
  // allowed and none bought then reads 2/2.
  for (SaleOffer& gift : sale.gifts) {
    if (sale.bundle.isSoldOut) gift = {.cfg = gift.cfg, .buyCount = gift.cfg->buy_nums, .isSoldOut = true};
  }
  return sale;
}

void DrawContent(const RewardEntry& reward, const Row& row) {
  const RewardIconLook look{.icon = "res_anim/prop_anim", .button = "res", .skin = ""};
  // The call draws the icon and also returns the text used here as the name.
  row.Text("res_anim/name_label", ShowRewardIcon(row, reward, look));
  row.Text("res_anim/number_label", fmt::format("x{}", reward.rewardCount.value_or(0)));
}

/// Three gifts, a free box and a bundle of them all, around a reward that the player chooses.
class PageSpecialSale final : public ActivityPage {
 public:
  explicit PageSpecialSale(const ActivityPageContext& page) : ActivityPage(page) {
    Text("bonusbox_anim/reward_label", tr("loc_commander_battle_daily_reward"));
    ShowCountdown("time_label_special_sale", TimeLeftBehind("loc_instance_reward_reset_countdown"));
    OnButton("sale", [this] { BuyBundle(); });
    OnButton("lingqu", [this] { ClaimBox(); });
    OnButton("qiehuan", [this] { OfferThemes(); });
    OnButton("xinxi", ShowsRules("loc_buyout_intro"));
  }

 private:
  int64_t Theme() const { return GetActivity().buyout->chooseItemId; }

  void UpdateUI() override {
    Text("change_label_special_sale", tr("loc_buyout_change_theme"));
    Text("name_label_special_sale", tr("loc_buyout_title"));
    // The banner is the part of param3 before the first comma, or the whole value if it has none.
    Picture("banner_pic", split(GetCfg().param3, ",").front());
    UpdateRewardIcon(At("reward_anim"), {Theme(), /*rewardCount=*/{}});

    const std::optional<Sale> sale = ReadSale(activityId);
    // These nodes appear and vanish together, so a theme without a sale leaves no offers of the
    // former one on screen. The banner and the chosen reward above are updated either way.
    for (const char* offer : {"special_sale_res1", "special_sale_res2", "special_sale_res3", "buy_anim_special_sale",
                              "rebate_label_special_sale", "bonusbox_anim"}) {
      Show(offer, sale.has_value());
    }
    if (!sale) return;
    DrawBundle(*sale);
    DrawBox(sale->box);
    int64_t number = 0;
    // The panels are numbered from 1, so the counter rises before it is used.
    for (const SaleOffer& gift : sale->gifts) DrawGift(gift, Row(At("special_sale_res", ++number), *this));
  }

  void DrawBundle(const Sale& sale) const {
    const ct_activity_buyout_price& cfg = *sale.bundle.cfg;
    Text("rebate_label_special_sale", tr("loc_buyout_discount", cfg.rebate_percent));
    // The sold-out wording goes along just if the bundle itself was bought. When a used-up gift is
    // what blocks it, the button is closed as well but without that wording.
    ShowPayButton(At("buy_anim_special_sale"), cfg.recharge_id, !sale.CanBuyBundle(),
                  {.soldOutKey = sale.bundle.isSoldOut ? soldOutKey : ""});
  }

  void DrawBox(const SaleOffer& box) const {
    Show("bonusbox_anim", !box.isSoldOut);
    Skin("bonusbox_anim", box.isSoldOut ? "receive" : "ordinary");
    KeepPlaying("bonusbox_anim", box.isSoldOut ? "Push" : "effect");
  }

  void DrawGift(const SaleOffer& gift, const Row& panel) {
    const ct_activity_buyout_price& cfg = *gift.cfg;
    panel.Skin("", gift.isSoldOut ? "gratis" : "ordinary");
    panel.Text("diamond_label", GetAmountText(ToAmount(cfg.res_reward)));
    panel.Text("number_label",
               tr("loc_activity_gift_activity_limited", fmt::format("{}/{}", gift.buyCount, cfg.buy_nums)));
    ShowPayButton(panel.At("recharge_btn"), cfg.recharge_id, gift.isSoldOut,
                  {.skins = "_xc1", .soldOutKey = soldOutKey});
    panel.ShowList("slider", {.row = "special_sale_reward_prop_res_btn.ani", .rowHeight = 30, .keepsPlace = true},
                   ParseRewardList(cfg.item_reward), DrawContent);
    // The capture copies the whole table row, as cfg is a reference outside the lambda, so the
    // handler does not depend on the Sale, which is gone after the redraw.
    panel.OnButton("chongzhi", [this, isSoldOut = gift.isSoldOut, cfg] {
      if (!isSoldOut) Buy(cfg);
    });
  }

  void Buy(const ct_activity_buyout_price& offer) const {
    RequestMoneyPay(
        {.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_BUYOUT, .goodsId = offer.gift_order},
        offer.recharge_id);
  }

  void BuyBundle() const {
    if (const auto sale = ReadSale(activityId); sale && sale->CanBuyBundle()) Buy(*sale->bundle.cfg);
  }

  void ClaimBox() const {
    if (const auto sale = ReadSale(activityId); sale && !sale->box.isSoldOut)
      RequestGetReward({.actId = activityId, .id = sale->box.cfg->gift_order});
  }

  void OfferThemes() {
    const std::vector<int64_t> themes = GetDailyPayRewardSelect(activityId);
    TurnTableWidgetParams picker;
    for (const int64_t theme : themes) {
      // The size before the push is the index that this theme is about to get. With themes 10, 20,
      // 30 and 20 chosen, the size is 1, and so is the index of 20.
      if (theme == Theme()) picker.itemIndexList = {std::ssize(picker.rewardList)};
      picker.rewardList.push_back({theme, /*rewardCount=*/{}});
    }
    // Captures the id, the themes and the redraw action by value instead of the page itself, since
    // it runs later, from the picker.
    picker.callBack = [id = activityId, themes, redraw = ThenRedraw()](const auto& picked, const Action& closePicker) {
      // The picker answers with an index into its rewards, which were filled in the order of
      // themes. An index out of range, or an empty answer, throws.
      const int64_t theme = themes.at(picked.at(0));
      RequestActivityChoice(id, theme, [=] {
        // The pointer may be null, in which case the record is left alone. The edit must precede
        // the redraw, as that reads the theme from the record.
        if (BuyoutDetail* buyout = EditActivity(id, &Activity::buyout)) buyout->chooseItemId = theme;
        redraw();
        closePicker();
        Inform("loc_activity_change_rewards_tips");
      });
    };
    OpenWindow(picker);
  }
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageSpecialSale>(
    {.hub = WindowId::WelfareMain, .key = "special_sale", .layout = "special_sale_activity_ui.ani"});

}  // namespace
}  // namespace game
