#pragma once
#include "records/shop/data_shop.h"

namespace game {

/// Sells goods of a shop, in a number that the player chooses. Whoever opens it has fetched the shops: they
/// say how many are left to buy (RequestShopList).
struct ShopBuyParams {
  static constexpr WindowId window = WindowId::ShopBuy;
  ShopGoods data;
  bool isShowExchange = false;  // shows what is given in exchange instead of a price
};

}  // namespace game
