/*
 * Offers one pack of tokens, picks a coupon for it and places the recharge order. The chosen
 * coupon is kept in couponId_: opening the window sets it to the best one, the selection event of
 * the coupon window replaces it, and a fetch reply picks again when it is no longer among the
 * known coupons. Drawing and buying read the same id, so the bonus on screen belongs to the coupon
 * that goes with the order.
 */
#include "screens/events/popups/window_974_activity_token_buy.h"
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "screens/events/popups/token_coupon.h"
#include "screens/events/popups/window_973_activity_token_card.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

// An empty list makes max_element return end(), which becomes an empty optional. Of several
// coupons with the same token value the first in the list wins.
std::optional<int64_t> FindBestCoupon() {
  const std::vector<TokenCardEntry> coupons = GetKnownCoupons();
  const auto best =
      std::ranges::max_element(coupons, {}, [](const TokenCardEntry& coupon) { return coupon.cfg->token; });
  return best == coupons.end() ? std::nullopt : std::optional(best->cfg->id);
}

/// Confirms the purchase of tokens. It begins with the coupon that adds the most.
class WindowActivityTokenBuy final : public RefreshingPopup<Window<ActivityTokenBuyParams>> {
 public:
  WindowActivityTokenBuy() : RefreshingPopup("warticket_activity_popup_use.ani") {
    Title("loc_token_bag_title");
    Text("card_anim/btn_label", tr("loc_token_buy_change_button"));
    Text("empty_label", tr("loc_token_buy_none"));
    OnButton("card", [this] {
      if (couponId_) OpenWindow(ActivityTokenCardParams{.isChoice = true});
    });
    OnButton("buy", [this] { Buy(); });
    OnEvent(EVENT_TYPE::e_event_type_activity_token_card_selected, [this] {
      // A selection that has been cleared leaves the earlier choice as it was.
      if (gActivityData.selectedCard) couponId_ = gActivityData.selectedCard->id;
      Redraw();
    });
  }

 private:
  void OnOpen() override { couponId_ = FindBestCoupon(); }

  void Fetch() override {
    if (!GetActivityIsOpen(params.actId)) return GoBack();
    RequestActivityById(params.actId, WhileOpen([this] {
                          const auto isChosen = [this](const auto& coupon) { return coupon.data.id == couponId_; };
                          // An empty couponId_ equals no id, so a coupon that has only now become
                          // known is taken up here as well.
                          if (std::ranges::none_of(GetKnownCoupons(), isChosen)) couponId_ = FindBestCoupon();
                          Redraw();
                        }));
  }

  void UpdateUI() override {
    const ct_recharge_token_mall& pack = Table<ct_recharge_token_mall>().at(params.tokenId);
    const std::string amount = FormatThousand(pack.token);
    Skin("", couponId_ ? "ordinary" : "empty");
    Skin("card_anim", couponId_ ? "blue_xc1" : "grey_xc1");
    Text("usa_name_label", tr("loc_token_buy_token", amount));
    Text("buy_anim/btn_label", GetRechargeCfgPriceTxt(pack.recharge_id));
    // Has to leave before couponId_ is dereferenced below; the coupon card is not drawn in this
    // state.
    if (!couponId_) return Text("usa_desc_label", tr("loc_token_buy_coupon_none"));

    const ct_recharge_token_coupon& coupon = Table<ct_recharge_token_coupon>().at(*couponId_);
    const View card = At("warticket_res_anim/res_anim");
    DrawCoupon(card, coupon);
    card.Text("time_label", "");
    // The coupon's token value is a percentage of the pack: 250 tokens with a coupon of 5 give
    // CeilDiv(1250, 100), which is 13.
    Text("usa_desc_label", tr("loc_token_buy_coupon", amount, FormatThousand(CeilDiv(pack.token * coupon.token, 100))));
  }

  /// The order names no price, so that tokens are never offered to pay for tokens.
  void Buy() {
    Protocol3901 order{
        .activityId = params.actId, .rechargeType = RECHARGE_TYPE::RECHARGE_TOKEN, .goodsId = params.tokenId};
    // Without a coupon goodsOpt stays unset, and the order asks for the plain pack.
    if (couponId_) order.goodsOpt = GoodsOpt{.token_card = *couponId_};
    RequestMoneyPay(order);
    GoBack();
  }

  std::optional<int64_t> couponId_;  // row of ct_recharge_token_coupon; absent for a player without any
};

}  // namespace
REGISTER_WINDOW(ActivityTokenBuy, WindowActivityTokenBuy);

}  // namespace game
