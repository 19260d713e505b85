#pragma once
#include "records/shop/data_shop.h"

namespace game {

/// The shops. OpenShopList fetches them first.
struct ShopListParams {
  static constexpr WindowId window = WindowId::ShopList;
  int64_t shopId = ShopType::MysteryShop;
};
void OpenShopList(int64_t shopId = ShopType::MysteryShop);

}  // namespace game
