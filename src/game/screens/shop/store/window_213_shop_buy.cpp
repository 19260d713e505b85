/*
 * Lets the player pick a number of one shop's goods and buys them. UpdateUI gives the picker its
 * maximum first, then takes the total from the chosen number and draws the button as a price or,
 * for an exchange, as a confirmation. Buy checks the funds for the same total, and only then sends
 * the request, whose answer closes the window. The goods come from params; the limit is fetched
 * again on the way.
 */
#include "shared/shopping/window_213_shop_buy.h"
#include "core/text/localization.h"
#include "records/player/data_resource.h"
#include "shared/shopping/purchase_view.h"
#include "ui/window.h"

namespace game {
namespace {

/// What the limit has left and the wallet covers. A player who cannot pay for one may still try to buy it.
int64_t GetMostToBuy(const ShopGoods& goods) {
  constexpr int64_t mostWithoutLimit = 99;
  const int64_t allowed = GetGoodsPurchasesLeft(goods).value_or(mostWithoutLimit);
  // Free goods leave here, before anything is divided by the price.
  if (goods.IsFree()) return allowed;
  const Amount price = goods.Price();
  // With 250 held at a price of 100 the wallet covers 2, so a limit of 5 gives 2. With 30 held it
  // covers 0, which is raised to 1. A used-up limit still gives 0, as the smaller number wins.
  return std::min(allowed, std::max<int64_t>(FloorDiv(GetHeldNum(price.id), price.count), 1));
}

/// Sells goods of a shop, in a chosen number.
class WindowShopBuy final : public Window<ShopBuyParams> {
 public:
  WindowShopBuy() : Window("confirm_window_store_buy.ani") {
    SetCloseableMask(true);
    Title("loc_shop_buy_item_title");
    Text("reduce10_anim/btn_label", "-10");
    Text("plus10_anim/btn_label", "+10");
    Text("max_anim/btn_label", tr("loc_num_max"));
    ClosesOn("guanbi");
    OnButton("mai", [this] { Buy(); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated, EVENT_TYPE::e_event_type_shop_update});
  }

 private:
  void OnOpen() override { count_.Set(1); }
  void Fetch() override { RequestShopList(ThenRedraw()); }  // for the limit

  void UpdateUI() override {
    const ShopGoods& goods = params.data;
    count_.Draw(GetMostToBuy(goods));
    DrawGoodsOnSale(*this, goods.Item());
    DrawPurchaseLimit(At("buy_lable"), GetGoodsBuyCount(goods), goods.cfg().limit);

    const Amount total = goods.Price(count_.Count());
    // Both are needed: the opener asks for the exchange look, and the price must really be in
    // items. Otherwise the button shows a price.
    const bool isExchange = params.isShowExchange && goods.IsPaidWithItems();
    // The cost against what is held: 20 needed and 35 held reads "20/35". An id of 0 is passed
    // when it is no exchange.
    DrawExchangeCost(*this, isExchange ? total.id : 0, fmt::format("{}/{}", total.count, GetHeldNum(total.id)));
    Text("buy_anim/btn_label", isExchange ? tr("loc_confirm") : GetPriceText(total, GetGoodsPriceLook(goods)));
  }

  void Buy() {
    const int64_t count = count_.Count();
    // The count is fixed at the tap, so the check and the request agree even if the picker is
    // changed in between. The diamonds handed over by the check travel with the request.
    const auto pay = WhileOpen([this, count](int64_t diamonds) {
      RequestShopBuy({.goods = params.data, .count = count, .diamonds = diamonds}, WhileOpen([this] { GoBack(); }));
    });
    CheckResourceEnough({params.data.Price(count)}, pay);
  }

  CountPicker count_{*this, GetStoreCountLayout()};
};

}  // namespace
REGISTER_WINDOW(ShopBuy, WindowShopBuy);

}  // namespace game
