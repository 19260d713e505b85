/*
 * Checks which goods a shop lists and in what order, how purchases are paid, when a shop is
 * fetched again and how its dots go on and off. The cases fill the goods table, act as the player,
 * and then play the server by answering the requests that wait. Shops, currencies and the clock
 * are shared by the steps of a case, so the order of acting, waiting and answering is part of what
 * is tested.
 */
#include "core/timeutils.h"
#include "host/small/world/city.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_player.h"
#include "screens/shop/store/window_212_shop_list.h"
#include "tests/records/shop/shop_game.h"

namespace game {
namespace {

using host::small::player;

/// Locked goods are negative.
Numbers ListedIds() {
  Numbers ids;
  for (const ShopGoods& goods : GetGoodsListByShopId(1))
    ids.push_back(goods.unlockState ? goods.goodsId : -goods.goodsId);
  return ids;
}

TEST_CASE_FIXTURE(ShopGame,
                  "goods are listed from their unlock on, or locked before it, until the player outgrows them") {
  // No level used here satisfies the unlock of 9: goods 3 stay listed as locked because of their
  // show, and goods 4 are left out. Goods 5 belong to another shop.
  GivenGoods({{.id = 1, .unlock_para = 10, .delete_para = 20, .show = 1},
              {.id = 2, .unlock_para = 10, .delete_para = 20},
              {.id = 3, .unlock = 9, .show = 1},
              {.id = 4, .unlock = 9},
              {.shop_id = 2, .id = 5}});
  // The unlock level is included and the delete level is not, so goods 1 and 2 are on sale from 10
  // to 19 and gone at 20.
  const std::pair<int64_t, Numbers> cases[] = {{9, {-1, -3}}, {10, {1, 2, -3}}, {19, {1, 2, -3}}, {20, {-3}}};
  for (const auto& [level, listed] : cases) {
    player.level = level;
    CHECK(ListedIds() == listed);
  }
}

TEST_CASE_FIXTURE(ShopGame, "each kind of unlock has its own measure") {
  host::small::city.buildings.push_back(
      {.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, .level = 5});
  // Each row is open for a single value of its measure. None has show, so goods that are still
  // locked are missing from the list, not negative.
  GivenGoods({{.id = 1, .unlock = ShopUnlock::HQLevel, .unlock_para = 5, .delete_para = 6},
              {.id = 2, .unlock = ShopUnlock::ZoneDay, .unlock_para = 30, .delete_para = 31},
              {.id = 3, .unlock = ShopUnlock::PvpTier, .unlock_para = 2, .delete_para = 3}});
  CHECK(ListedIds() == Numbers{1});
  gPlayerData.zoneDay = 30;
  CHECK(ListedIds() == Numbers{1, 2});
  GivenShops({.zoneDay = 30, .pvpTier = 2});
  CHECK(ListedIds() == Numbers{1, 2, 3});
  // One day more removes goods 2 alone: the end is measured by the same value as the unlock.
  gPlayerData.zoneDay = 31;
  CHECK(ListedIds() == Numbers{1, 3});
}

TEST_CASE_FIXTURE(ShopGame, "locked goods follow those on sale, and sold-out ones come last") {
  // Limits of -1 and 0 both mean no limit, so 50 bought do not sell out goods 3 and 4. Goods 1 are
  // sold out at 2 of 2, and goods 5 have one left. Those on sale follow shop_item_order: 4, 5,
  // then 9.
  GivenGoods({{.id = 1, .limit = 2},
              {.id = 2, .unlock_para = 99, .show = 1},
              {.id = 3, .limit = -1, .shop_item_order = 9},
              {.id = 4, .limit = 0},
              {.id = 5, .limit = 3}});
  GivenShops({.shops = {ShopOf(1, {{1, 2}, {3, 50}, {4, 50}, {5, 2}})}});
  CHECK(ListedIds() == Numbers{4, 5, 3, -2, 1});
}

TEST_CASE_FIXTURE(ShopGame, "the exchange shop offers goods from their day on, and some only to owners of their cost") {
  GivenGoods({{.id = 1, .cost = coin, .delete_para_2 = 1}, {.id = 2, .cost = coin, .delete_para_3 = "2031-03-05"}});
  // This is one second before the day of goods 2 begins. Goods 1 name no day and are held back
  // only because no coin is owned.
  host::small::SetServerTime(timeutils::DateToTimeStamp({.year = 2031, .month = 3, .day = 5}) - 1s);
  CHECK_FALSE(IsExchangeOffered(Goods(1)));
  CHECK_FALSE(IsExchangeOffered(Goods(2)));
  Wait(1s);
  CHECK(IsExchangeOffered(Goods(2)));
  ModifyItemNum(coin, 1);
  CHECK(IsExchangeOffered(Goods(1)));
  // The coin is still held, so the locked state alone refuses here.
  CHECK_FALSE(IsExchangeOffered({.shopId = 1, .goodsId = 1, .unlockState = false}));
}

TEST_CASE_FIXTURE(ShopGame, "the shop window of a member of an alliance waits for his contribution") {
  gCorpsData.corpsId = 7;
  OpenShopList();
  // Only the shop list is answered: its shops are stored at once, but the window has to stay
  // closed.
  Answer<Protocol2400>({.shops = {ShopOf(1)}});
  CHECK(GetShopById(1));
  CHECK_FALSE(IsWindowShow(WindowId::ShopList));
}

TEST_CASE_FIXTURE(ShopGame, "a purchase is paid in its own currency when its reply comes") {
  gResourceData.contributionNum = gResourceData.munitionNum = 50;
  ModifyItemNum(coin, 50);
  GivenShops({.shops = {ShopOf(1, {{1, 1}})}});
  using namespace ResourceIcon;
  // Each round costs 3 * 10, so the 50 given above are enough for one round in each currency.
  for (const int64_t cost : {Gold, Contribution, Diamond, Munition, coin}) {
    INFO("cost ", cost);
    GivenGoods({{.id = 1, .cost = cost, .sell_price = 10}});
    const int64_t held = GetHeldNum(cost);
    RequestShopBuy({.goods = Goods(1), .count = 3});
    CHECK(GetHeldNum(cost) == held);
    const Protocol2402 sent = Sell();
    CHECK(Numbers{sent.shopId, sent.goodsId, sent.buyCount, sent.useDiamondForRes} == Numbers{1, 1, 3, 0});
    CHECK(GetHeldNum(cost) == held - 30);
  }
  // One bought before and five rounds of 3 make 16. The potions come from the award in the reply,
  // 2 a round, and not from the goods row times the count, which would make 30.
  CHECK(GetGoodsBuyCount(Goods(1)) == 16);
  CHECK(GetItemNum(potion) == 10);
  CHECK(IsWindowShow(WindowId::CustomReward));
}

TEST_CASE_FIXTURE(ShopGame, "a purchase that is refused, or answered without an award, changes nothing") {
  GivenGoods({{.id = 1, .sell_price = 1100}});
  GivenShops({.shops = {ShopOf(1)}});
  // The price is 100 above the gold held, which one diamond covers, so both currencies are at
  // stake.
  RequestShopBuy({.goods = Goods(1), .diamonds = 1}, [] { FAIL("it went on"); });
  SUBCASE("refused") { Refuse<Protocol2402>(); }
  SUBCASE("no award") { Answer<Protocol2402>(); }
  CHECK(Numbers{player.gold, player.diamond, GetItemNum(potion), GetGoodsBuyCount(Goods(1))} ==
        Numbers{1000, 50, 0, 0});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_shop_update) == 0);
  CHECK_FALSE(IsScreenBlocked());
}

TEST_CASE_FIXTURE(ShopGame, "a shop whose reset has come is asked for once, and starts its next period") {
  GivenGoods({{.id = 1}});
  GivenShops({.shops = {ShopOf(1, {{1, 4}}, 10s), ShopOf(2, {}, 10s)}});
  // Shop 3 is not in the list that was received, so it must add no request.
  const auto refetchAfter = [](seconds time) {
    Wait(time);
    for (const int64_t shopId : {1, 2, 3}) RefetchShopIfDue(shopId);
    return WaitingRequests().size();
  };
  CHECK(refetchAfter(9s) == 0);
  CHECK(refetchAfter(1s) == 2);
  CHECK(refetchAfter(10s) == 2);

  CHECK(Answer<Protocol2401>({.shopInfo = ShopOf(1, {}, 60s)}).shopId == 1);
  CHECK(Answer<Protocol2401>({.shopInfo = ShopOf(2)}).shopId == 2);
  // The reply replaces the whole shop, so the 4 bought in the old period are gone.
  CHECK(GetGoodsBuyCount(Goods(1)) == 0);
  CHECK(refetchAfter(59s) == 0);
  CHECK(refetchAfter(1s) == 1);
}

TEST_CASE_FIXTURE(ShopGame, "a shop for which the server names no next reset is asked at growing intervals") {
  Action endRequest;
  SUBCASE("no time is left") {
    endRequest = [] { Answer<Protocol2401>({.shopInfo = ShopOf(1, {}, 0s)}); };
  }
  SUBCASE("the reply lacks the shop") {
    endRequest = [] { Answer<Protocol2401>(); };
  }
  SUBCASE("it refuses") { endRequest = Refuse<Protocol2401>; }
  GivenShops({.shops = {ShopOf(1, {}, -5s)}});
  Numbers askedAt;
  // The request is ended within its own second, or it would be recorded again in each later one.
  // The gaps are 10 and then 20 seconds; a gap that stayed at 20 would add 50 to the list.
  for (int64_t second = 0; second < 60; ++second, Wait(1s)) {
    RefetchShopIfDue(1);
    if (WaitingRequests().empty()) continue;
    askedAt.push_back(second);
    endRequest();
  }
  CHECK(askedAt == Numbers{0, 10, 30});
}

TEST_CASE_FIXTURE(ShopGame, "the server lights dots whatever its code") {
  GivenShops({.shops = {ShopOf(1)}});
  CHECK_FALSE(CheckShopRedState());
  ServerSends(12490, Message12490{.shopId = {9}}, /*code=*/1);
  CHECK(CheckShopRedState());
}

TEST_CASE_FIXTURE(ShopGame, "a dot goes out at the sight of free goods that are taken or have no limit") {
  // Goods with a price never put the dot out, even when they are bought up.
  const struct {
    int64_t price, limit, bought;
    bool keepsDot;
  } cases[] = {{0, 1, 0, true}, {0, 1, 1, false}, {0, -1, 0, false}, {5, 1, 1, true}, {5, -1, 0, true}};
  for (const auto& each : cases) {
    INFO("price ", each.price, ", bought ", each.bought, " of ", each.limit);
    GivenGoods({{.id = 1, .sell_price = each.price, .limit = each.limit}});
    GivenShops({.shops = {ShopOf(1, {{1, each.bought}})}});
    ServerSends(12490, Message12490{.shopId = {1}});
    PutOutShopDotIfTaken(1);
    CHECK(CheckShopRedState() == each.keepsDot);
  }
}

}  // namespace
}  // namespace game
