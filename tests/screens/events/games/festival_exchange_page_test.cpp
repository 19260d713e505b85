/*
 * Tests a shop that trades medals for goods. The fixture fills the bag, the shop's table and the
 * record of earlier purchases, and opens the page; the tests then read the rows, the limits handed
 * to the purchase dialog and the effect of the server's answers.
 */
#include "records/player/data_item.h"
#include "screens/shop/store/window_962_buy_many.h"
#include "tables/ct_exchange_shop.h"
#include "tables/ct_item.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

struct ConvertShopGame : PageGame {
  static constexpr int64_t medal = 501;
  ConvertShopGame()
      : PageGame(WindowId::ActivityMain2, "exchange_festival",
                 {.module_id = ActivityType::convertShop, .param2 = "4,3,2,1", .param3 = "shop.ani,goods.ani"}) {
    GivenRows<ct_item>({{.ID = medal}, {.ID = ticket}});
    const auto goods = [](int64_t id, int64_t limit, int64_t price) {
      return ct_exchange_shop{
          .id = id, .limit = limit, .cost = medal, .origin_price = price, .shop_item_order = id, .goods = "1,500|2,9"};
    };
    // A limit of -1 means none. With 250 medals and the purchases recorded below, goods 2 has one
    // of its 10 left, goods 3 is sold out and goods 4 is too dear.
    GivenRows<ct_exchange_shop>({goods(1, -1, 100), goods(2, 10, 100), goods(3, 5, 100), goods(4, -1, 1000)});
    ModifyItemNum(medal, 250);
    StandInFor(WindowId::BuyMany);
    OpenPage({.exchangeShop = ExchangeShopDetail{.exchangeGoods = {{2, 9}, {3, 5}}}});
  }
  Seen Goods(int64_t row) const { return Page().Row(row).At("res_anim"); }
};

TEST_CASE_FIXTURE(ConvertShopGame, "as many can be exchanged as the bag and the limit allow") {
  CHECK(Goods(0).Text("number_label") == "loc_exchange_shop_no_limit_times");
  CHECK(Goods(2).Text("number_label") == "loc_exchange_shop_times(0)");
  CHECK(Goods(2).Text("prop_anim1/amount") == "{C=#ffffff}100");
  CHECK(Goods(3).Text("prop_anim1/amount") == "{C=#ec5555}1,000");
  for (const int64_t row : {2, 3}) {
    CHECK(Goods(row).Skin("btn_anim") == "grey0");
    Page().Press("duihuan", {.row = row});
    CHECK_FALSE(IsWindowShow(WindowId::BuyMany));
  }
  // The bag would pay for two, but the limit leaves one, and the smaller number counts.
  Page().Press("duihuan", {.row = 1});
  CHECK(ParamsOf<BuyManyParams>().maxCount == 1);
  CHECK(ParamsOf<BuyManyParams>().residueTimes == 1);
  Page().Press("duihuan", {.row = 0});
  const auto dialog = ParamsOf<BuyManyParams>();
  CHECK(dialog.maxCount == 2);
  CHECK(dialog.residueTimes < 0);
  CHECK(dialog.goods.count == 500);

  // Together with the 250 this is exactly the price of 1,000, which is enough. The row follows the
  // bag without a fetch.
  ModifyItemNum(medal, 750);  // from a shop
  CHECK(Goods(3).Skin("btn_anim") == "green0_effect");

  dialog.callback(2);
  // The purchase must still be settled with the page gone: 1,000 medals less twice 100 are 800,
  // and the count of goods 1 rises to 2.
  CloseWindow(hub);
  const Protocol2117 purchase = Answer<Protocol2117>({.award = Tickets(2)});
  CHECK(purchase.goodsId == 1);
  CHECK(purchase.buyCount == 2);
  CHECK(GetItemNum(medal) == 800);
  CHECK(ReadActivity(eventId).exchangeShop->exchangeGoods.get(1) == 2);
}

TEST_CASE_FIXTURE(ConvertShopGame, "the reminder switches the dot once the server agrees") {
  for (const bool isOn : {true, false}) {
    Page().Press("skip");
    // Until the answer is in, the dot keeps its old state.
    CHECK(IsLit() != isOn);
    Answer<Protocol2121>();
    CHECK(IsLit() == isOn);
    CHECK(Page().Skin("skip_anim") == (isOn ? "activation" : "not_activation"));
  }
}

}  // namespace
}  // namespace game
