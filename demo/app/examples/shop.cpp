/*
 * Opens the bag, the shop and their purchase dialogs with sample goods. Goods of a shop are
 * offered only after its list has been requested, whereas the dialogs for special items and for
 * buying many get their prices directly in the params. The callbacks of these dialogs only report
 * the choice in a notice, so nothing is bought by them here.
 */
#include "demo/app/examples.h"
#include "records/player/data_resource.h"
#include "screens/shop/bag/window_302_item_use_fragment.h"
#include "screens/shop/bag/window_933_box_select.h"
#include "screens/shop/bag/window_955_source_jump.h"
#include "screens/shop/store/window_212_shop_list.h"
#include "screens/shop/store/window_216_buy_special_item.h"
#include "screens/shop/store/window_962_buy_many.h"
#include "shared/hud/window_204_resources_bar.h"
#include "shared/shopping/window_213_shop_buy.h"

namespace demo {
namespace {

using namespace game;

// Goods are named by shop and goods id together.
constexpr ShopGoods dearOrder{.shopId = ShopType::MysteryShop, .goodsId = 102};
constexpr ShopGoods speedUp{.shopId = ShopType::MysteryShop, .goodsId = 103};
// Comes from the exchange shop and is therefore offered with isShowExchange set.
constexpr ShopGoods orderForOrders{.shopId = ShopType::ExchangeShop, .goodsId = 801};
constexpr int64_t recruitmentOrder = 150130001, kovacShard = 140100301, officersChest = 191140001,
                  veteransChest = 191140002, skinVoucher = 180140000;

// The bag is opened together with the resources bar, not alone.
void OpenBag() { OpenWithResourcesBar(WindowId::PlayerBag); }

// The params are copied into the continuation, because the callers pass temporaries that are gone
// once this function returns.
void OfferGoods(const ShopBuyParams& params) {
  RequestShopList([params] { OpenWindow(params); });
}

void OfferAtRisingPrices() {
  // Receives the chosen count and the diamonds from the dialog; the arguments 2 and 60 would read
  // "chose 2 for 60 diamonds".
  const auto say = [](int64_t count, int64_t diamonds) {
    Says(fmt::format("chose {} for {} diamonds", count, diamonds)).Show();
  };
  // One purchase counts as made already, out of five allowed. The list has five prices, as many as
  // maxBuyNum, so change the two together.
  OpenWindow(BuySpecialItemParams{.title = "More orders",
                                  .itemId = recruitmentOrder,
                                  .hasBuyNum = [] { return int64_t{1}; },
                                  .maxBuyNum = 5,
                                  .buyCostRes = {20, 40, 80, 120, 200},
                                  .callback = say});
}

// The price may be in diamonds or in another coin: the examples ask 180 diamonds or 10 medals for
// goods with an amount of two. The callback gets the count alone.
void OfferMany(const Amount& price) {
  OpenWindow(BuyManyParams{.goods = {recruitmentOrder, 2},
                           .price = price,
                           .maxCount = 15,
                           .residueTimes = 15,
                           .callback = [](int64_t count) { Says(fmt::format("chose {}", count)).Show(); }});
}

const Examples examples = {
    {WindowId::PlayerBag, OpenBag},
    {WindowId::ItemUseFragment, [] { OpenWindow(ItemUseFragmentParams{kovacShard}); }},
    {WindowId::BoxSelect, [] { OpenWindow(BoxSelectParams{officersChest, Says("chosen")}); }},
    {WindowId::BoxSelect, "heroes", [] { OpenWindow(BoxSelectParams{veteransChest, Says("chosen")}); }},
    {WindowId::SourceJump, [] { OpenSourceJumpView(SourceKind::Item, skinVoucher); }},
    {WindowId::ShopList, [] { OpenShopList(); }},
    {WindowId::ShopList, "exchange", [] { OpenShopList(ShopType::ExchangeShop); }},
    {WindowId::ShopBuy, [] { OfferGoods({.data = speedUp}); }},
    {WindowId::ShopBuy, "too_dear", [] { OfferGoods({.data = dearOrder}); }},
    {WindowId::ShopBuy, "exchange", [] { OfferGoods({.data = orderForOrders, .isShowExchange = true}); }},
    {WindowId::BuySpecialItem, OfferAtRisingPrices},
    {WindowId::BuyMany, [] { OfferMany({ResourceIcon::Diamond, 180}); }},
    {WindowId::BuyMany, "for_items", [] { OfferMany({ShopCoin::LuckMedal, 10}); }},
};

}  // namespace
}  // namespace demo
