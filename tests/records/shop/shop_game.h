/// The fixture of the shops' tests.
#pragma once
#include "host/small/commands.h"
#include "protocol/module_24_shop.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/shop/data_shop.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_item.h"
#include "tests/support/screens.h"

namespace game {

/// A player of level 10 with 1000 gold and 50 diamonds. A diamond buys 100 gold.
struct ShopGame : Game {
  static constexpr int64_t potion = 501, coin = 502, goldSack = 503;

  ShopGame() {
    GivenRows<ct_item>({{.ID = potion},
                        {.ID = coin, .item_icon = "coin.png"},
                        {.ID = goldSack, .item_effect = ResourceType::Gold, .item_para1 = 500}});
    GivenRows<ct_battle_config>({{222, "100"}});
    host::small::player.level = 10;
    host::small::player.gold = 1000;
    host::small::player.maxGold = 20'000;
    host::small::player.diamond = 50;
  }

  /// What a row leaves out makes it two potions for gold in the first shop, unlocked, and in the order of the ids.
  static void GivenGoods(std::vector<ct_shop_goods> rows) {
    for (ct_shop_goods& row : rows) {
      if (row.shop_id == 0) row.shop_id = ShopType::MysteryShop;
      if (row.goods.empty()) row.goods = "501,2";
      if (row.cost == 0) row.cost = ResourceIcon::Gold;
      if (row.unlock == 0) row.unlock = ShopUnlock::PlayerLevel;
      if (row.shop_item_order == 0) row.shop_item_order = row.id;
      row.cost_type = IsItemId(row.cost) ? 2 : 1;
    }
    GivenRows<ct_shop_goods>(rows);
  }

  /// With what was bought of each goods.
  static ShopInfo ShopOf(int64_t shopId, const std::map<int64_t, int64_t>& bought = {}, milliseconds remainTime = 1h) {
    ShopInfo shop{.shopId = shopId, .remainTime = remainTime};
    for (const auto& [goodsId, count] : bought) shop.buyInfo[goodsId] = count;
    return shop;
  }
  static void GivenShops(const Protocol2400Reply& reply) {
    RequestShopList();
    Answer<Protocol2400>(reply);
  }

  static ShopGoods Goods(int64_t goodsId) { return {.shopId = ShopType::MysteryShop, .goodsId = goodsId}; }
  /// Answers a purchase with two potions.
  static Protocol2402 Sell() {
    return Answer<Protocol2402>({.award = Award{.items = {{.itemId = potion, .count = 2}}}});
  }
  static bool WasOfferedDiamonds() { return host::small::commands.Contains("askPlayerWhetherBuyDiamond()"); }
};

}  // namespace game
