/*
 * Lets the player pick up to maxCount pieces and hands the number to the opener's callback,
 * without sending a purchase request of its own. Goods, price and limits all come from params, so
 * the window knows nothing of the shop behind it. Total() is the single source of the cost, used
 * both for the price on show and for the check in Buy.
 */
#include "screens/shop/store/window_962_buy_many.h"
#include "core/text/localization.h"
#include "records/player/data_resource.h"
#include "shared/shopping/purchase_view.h"
#include "ui/window.h"

namespace game {
namespace {

/// Lets the player choose a number for the shops of events, which have their own requests.
class WindowBuyMany final : public Window<BuyManyParams> {
 public:
  WindowBuyMany() : Window("confirm_window_store_buy.ani") {
    SetCloseableMask(true);
    Title("loc_shop_buy_item_title");
    Text("reduce10_anim/btn_label", "-10");
    Text("plus10_anim/btn_label", "+10");
    Text("max_anim/btn_label", tr("loc_bag_max"));
    ClosesOn("guanbi");
    OnButton("mai", [this] { Buy(); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  void OnOpen() override { count_.Set(1); }

  void UpdateUI() override {
    count_.Draw(params.maxCount);
    DrawGoodsOnSale(*this, params.goods);
    DrawLimit();
    DrawPrice();
  }

  void DrawLimit() {
    // A given limitTimes wins and is shown with the times already bought. Otherwise residueTimes
    // decides: below 0 means no limit, while 0 or more is shown as the times left.
    if (params.limitTimes) return DrawPurchaseLimit(At("buy_lable"), params.hasBuyTimes, *params.limitTimes);
    Show("buy_lable", true);
    Text("buy_lable", params.residueTimes < 0 ? tr("loc_exchange_shop_no_limit_times")
                                              : tr("loc_exchange_shop_times", params.residueTimes));
  }

  void DrawPrice() {
    const Amount total = Total();
    // The kind of price decides the look, not a flag from the opener: items make it an exchange,
    // anything else a purchase with a price on the button.
    const bool isExchange = IsItemId(total.id);
    DrawExchangeCost(*this, isExchange ? total.id : 0,
                     tr("loc_exchange_shop_own_item", total.count, GetHeldNum(total.id)));
    Text("buy_anim/btn_label",
         isExchange ? tr("loc_exchange_shop_exchange_button") : GetPriceText(total, {.red = AmountColor::SoftRed}));
  }

  // The price in params is for one piece: 30 each for 4 pieces makes 120.
  Amount Total() const { return {params.price.id, params.price.count * count_.Count()}; }

  void Buy() {
    // A number of 0 would cost nothing and pass as affordable, so it is stopped first.
    if (count_.Count() == 0 || !CheckResourceEnough({Total()})) return;
    // Callback and count are copied into the closure, so it doesn't reach back into params or the
    // picker. An opener may leave the callback empty.
    CloseAfter([callback = params.callback, count = count_.Count()] {
      if (callback) callback(count);
    });
  }

  CountPicker count_{*this, GetStoreCountLayout()};
};

}  // namespace
REGISTER_WINDOW(BuyMany, WindowBuyMany);

}  // namespace game
