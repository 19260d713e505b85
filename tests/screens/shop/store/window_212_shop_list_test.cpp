/*
 * Drives the shop window as a player would and checks what it then draws. A test gives goods and
 * holdings, opens the window with a list of shops as the server's reply, and then looks at tabs,
 * cells, currencies and the countdown. The helpers build a fresh Seen at each call, so they can be
 * used again after a redraw. Purchases are finished by Sell(), and Wait() moves the time on for
 * the countdowns and for the requests that a reset brings.
 */
#include "screens/shop/store/window_212_shop_list.h"
#include "host/small/screen/display.h"
#include "records/player/data_player.h"
#include "tables/ct_shop.h"
#include "tests/records/shop/shop_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

struct ShopList : ShopGame {
  // The window is opened first, because its opening sends the request that is answered here. A
  // shop left out of the reply stays unlisted even if the tables have goods for it.
  static void Open(std::vector<ShopInfo> shops, int64_t shopId = ShopType::MysteryShop) {
    OpenShopList(shopId);
    Answer<Protocol2400>({.shops = std::move(shops)});
  }
  static Seen Tab(int64_t row) { return Seen(WindowId::ShopList).Row(row, "slider_tag"); }
  static Seen Panel() { return Seen(WindowId::ShopList).At("activity_res_anim"); }
  /// From 0.
  static Seen Cell(int64_t index) {
    // Three cells make a row and their nodes count from 1, so index 4 is res_anim2 of row 1.
    return Panel().Row(index / 3, "slider_diamond_store1").At(fmt::format("res_anim{}", index % 3 + 1));
  }
  /// The skin and the number of each currency that is shown.
  static Texts Wallet() {
    Texts wallet;
    // The order here is the order of the result, whatever the shop. Hidden slots are left out, so
    // a shop with one currency gives one entry.
    for (const char* name : {"diamond_anim", "iron_anim", "oil_anim", "wood_anim", "gold_anim"}) {
      const Seen slot = Panel().At("res").At(name);
      if (slot.Shows("")) wallet.push_back(slot.Skin() + " " + slot.Text("numLabel"));
    }
    return wallet;
  }
  // Goes through the dialog, so it does not fit free goods, which are taken without one. The
  // reward window is closed at the end, which leaves the shop in front for the checks that follow.
  static void BuyFirstGoods() {
    Cell(0).Press("queren");
    Seen(WindowId::ShopBuy).Press("mai");
    Sell();
    CloseWindow(WindowId::CustomReward);
  }
};

TEST_CASE_FIXTURE(ShopList, "each shop but that of equipment has a tab, with its own goods and currencies") {
  GivenRows<ct_shop>({{.id = 6, .skin = "mine"}});
  // The first four goods name no shop and turn up in shop 1, whose tab is chosen at the opening.
  GivenGoods({{.id = 1}, {.id = 2}, {.id = 3}, {.id = 4}, {.shop_id = 6, .id = 5, .goods = "502,1"}});
  gResourceData.munitionNum = 1200;
  Open({ShopOf(1), ShopOf(10), ShopOf(6), ShopOf(77)});
  // Four shops are listed, but 10 gets no tab, so tab 1 is shop 6 and tab 2 is shop 77.
  CHECK(Seen(WindowId::ShopList).RowCount("slider_tag") == 3);
  CHECK(Tab(0).Skin("res_anim") == "select");
  CHECK(Wallet() == Texts{"diamond 50", "wood 0", "gold 1,000", "key_silver 0"});
  // Four goods fill row 0 and the first cell of row 1. The next cell of that row must be hidden.
  CHECK(Cell(3).Shows(""));
  CHECK_FALSE(Cell(4).Shows(""));

  Tab(1).Press("yeqian");
  CHECK(Tab(0).Skin("res_anim") == "ordinary");
  CHECK(Tab(1).Skin("res_anim/icon_anim") == "mine");
  CHECK(Wallet() == Texts{"munition 1,200"});
  CHECK(Cell(0).Text("name_label") == "loc_item_name_502");

  // Shop 77 has no row in the table, so the slots that the shop before has used must be hidden,
  // not left as they were.
  Tab(2).Press("yeqian");
  CHECK(Wallet().empty());
}

TEST_CASE_FIXTURE(ShopList, "the tabs begin at the shop that opens the window, and stay where they are scrolled") {
  // Six tabs of 46 fit into the view, and nine will be listed. The exchange shop, 8, is the
  // eighth, so the smallest scroll that shows its tab whole is 8 - 6 = 2 tabs, one short of the
  // end.
  host::small::LayoutNode("ui_diamond_recharge_activity.ani", "slider_tag").size = host::Size{100, 6 * 46};
  std::vector<ShopInfo> shops;
  for (const int64_t shopId : {1, 2, 3, 4, 5, 6, 7, 8, 77}) shops.push_back(ShopOf(shopId));
  Open(shops, ShopType::ExchangeShop);
  const View tabs(Seen(WindowId::ShopList).Node("slider_tag"));
  CHECK(GetScrollOffset(tabs) == 2 * 46);
  ListAt(tabs).jumpToRow(0);
  // A change of items makes the window draw again, which must leave the tabs where the player has
  // put them.
  ModifyItemNum(coin, 1);
  CHECK(GetScrollOffset(tabs) == 0);
  Tab(1).Press("yeqian");
  CHECK(GetScrollOffset(tabs) == 0);
  Open(shops, ShopType::ExchangeShop);
  CHECK(GetScrollOffset(tabs) == 2 * 46);
}

TEST_CASE_FIXTURE(ShopList, "opened on a shop that the server has not listed, the window sells nothing of it") {
  GivenGoods({{.shop_id = 7, .id = 1}});
  // The server's list decides, not the table: shop 7 has goods but no entry, so there are no rows
  // and no countdown, while the tab of shop 1 still works.
  Open({ShopOf(1)}, 7);
  CHECK(Panel().RowCount("slider_diamond_store1") == 0);
  CHECK(Panel().Text("time_lable").empty());
  CHECK(Tab(0).HasButton("yeqian"));
}

TEST_CASE_FIXTURE(ShopList, "a cell shows its price, in red when it is too dear, and its discount") {
  GivenGoods({{.id = 1, .sell_price = 1000, .limit = 3},
              {.id = 2, .cost = ShopCoin::SilverKey, .sell_price = 2, .limit = -1},
              {.id = 3, .sell_price = 1420, .origin_price = 2000}});
  // The pair says that goods 1 have been bought once, hence 1 of 3. The player holds 1,000 gold,
  // so a price of 1000 is just within reach and stays white, and he has no silver key for the
  // second cell.
  Open({ShopOf(1, {{1, 1}})});
  CHECK(Cell(0).Text("btn_anim/confirm_btn/btn_label") == "{T=rich/btn_consume_11_gold.png}{C=#ffffff}1,000");
  CHECK(Cell(0).Text("number_label") == "loc_shop_limited(1,3)");
  CHECK_FALSE(Cell(0).Shows("discount/discount_label"));
  CHECK(Cell(1).Text("btn_anim/confirm_btn/btn_label") == "{T=rich/btn_consume_12_draw_key_silver.png}{C=#ec5555}2");
  CHECK_FALSE(Cell(1).Shows("number_label"));

  const Seen button = Cell(2).At("btn_anim/diamond_btn");
  // (2000 - 1420) / 2000 = 0.29.
  CHECK(Cell(2).Text("discount/discount_label") == "-29%");
  CHECK(Texts{button.Text("cost_label"), button.Text("number_label")} == Texts{"2000", "1,420"});
  // The same red as #ec5555 in the rich text above, here with the alpha in the last byte.
  CHECK(button.Node("number_label").getTextColor() == 0xEC5555FF);
  Cell(2).Press("zhekou");
  CHECK(Seen(WindowId::ShopBuy).Says("1420"));
}

TEST_CASE_FIXTURE(ShopList, "a cell answers both buy buttons, whichever look it has") {
  GivenGoods({{.id = 1, .sell_price = 10}, {.id = 2, .sell_price = 10, .origin_price = 20}});
  Open({ShopOf(1)});
  for (const int64_t cell : {0, 1}) {
    for (const char* button : {"queren", "zhekou"}) {
      Cell(cell).Press(button);
      CHECK(IsWindowShow(WindowId::ShopBuy));
      // Without this the next check would be met by the dialog that is still open.
      CloseWindow(WindowId::ShopBuy);
    }
  }
}

TEST_CASE_FIXTURE(ShopList, "locked goods cannot be bought, and say what they wait for") {
  GivenGoods({{.id = 1, .unlock_para = 30, .show = 1},
              {.id = 2, .unlock = ShopUnlock::ZoneDay, .unlock_para = 10, .show = 1}});
  gPlayerData.zoneDay = 7;
  Open({ShopOf(1)});
  CHECK(Cell(0).Skin() == "unlocked");
  CHECK(Cell(0).Text("unlocked_label") == "loc_shop_unlock_type_2(30)");
  // The days still to wait, 10 - 7 = 3, whereas the other kind of lock tells its number as it
  // stands.
  CHECK(Cell(1).Text("unlocked_label") == "loc_shop_unlock_type_3(3)");
  CHECK_FALSE(Cell(0).Node("btn_anim/common").isEnabled());
  CHECK_FALSE(Cell(0).HasButton("queren"));
}

TEST_CASE_FIXTURE(ShopList,
                  "free goods are taken at once, put out the dot, and keep their place until the next visit") {
  GivenGoods({{.id = 1, .limit = 1}, {.id = 2, .sell_price = 5}});
  ServerSends(12490, Message12490{.shopId = {1}});
  Open({ShopOf(1), ShopOf(2)});
  CHECK(Cell(0).Skin("btn_anim/confirm_btn") == "green0");
  CHECK(CheckShopRedState());

  // No dialog comes between: the press itself sends the purchase, which Sell() then finds.
  Cell(0).Press("queren");
  CHECK(Sell().buyCount == 1);
  CloseWindow(WindowId::CustomReward);
  CHECK_FALSE(CheckShopRedState());
  CHECK_FALSE(Cell(0).HasButton("queren"));
  // The tab is already the chosen one, so this is no new visit and the order of the cells holds.
  Tab(0).Press("yeqian");
  CHECK(Cell(0).Skin() == "purchased");

  // Going to another shop and back sorts again, and what is sold out moves behind what can be
  // bought.
  Tab(1).Press("yeqian");
  Tab(0).Press("yeqian");
  CHECK(Texts{Cell(0).Skin(), Cell(1).Skin()} == Texts{"ordinary", "purchased"});
}

TEST_CASE_FIXTURE(ShopList, "the currency of a purchase counts down, but not into the slot of another shop") {
  GivenGoods({{.id = 1, .cost = ResourceIcon::Diamond, .sell_price = 20}});
  Open({ShopOf(1), ShopOf(3)});
  BuyFirstGoods();
  // The purchase is done, yet the number still stands at its old value, since it runs down from 50
  // to 30 over time.
  CHECK(Wallet().front() == "diamond 50");
  SUBCASE("to its end") {
    Wait(2s);
    CHECK(Wallet().front() == "diamond 30");
  }
  SUBCASE("the player moves on") {
    // Leaves while the number is still running. The later steps must not write diamonds into the
    // slot that now shows contribution.
    Tab(1).Press("yeqian");
    Wait(2s);
    CHECK(Wallet() == Texts{"contribution 0"});
  }
}

TEST_CASE_FIXTURE(ShopList, "the countdown goes on from the reply, whatever is drawn meanwhile") {
  GivenGoods({{.id = 1, .sell_price = 20}});
  Open({ShopOf(1, {}, 100s)});
  Wait(10s);
  CHECK(Panel().Text("time_lable") == "loc_shop_reset_countdown00:01:30");
  // The purchase draws the shop again. A countdown begun anew from the 100 seconds of the reply
  // would jump back to 00:01:40.
  BuyFirstGoods();
  CHECK(Panel().Text("time_lable") == "loc_shop_reset_countdown00:01:30");
}

TEST_CASE_FIXTURE(ShopList, "while it is open, the window fetches every shop with a tab at its reset") {
  GivenGoods({{.id = 1, .limit = 1}});
  Open({ShopOf(1, {{1, 1}}, 3s), ShopOf(2, {}, 5s), ShopOf(10, {}, 1s)});
  // Three resets pass, but shop 10 has no tab and is not asked for, so two requests wait, in the
  // order of their resets.
  Wait(10s);
  CHECK(WaitingRequests().size() == 2);
  CHECK(Answer<Protocol2401>({.shopInfo = ShopOf(1, {}, 60s)}).shopId == 1);
  CHECK(Answer<Protocol2401>({.shopInfo = ShopOf(2)}).shopId == 2);
  // The fresh reply has no purchases, so goods with a limit of 1 can be bought again.
  CHECK(Cell(0).HasButton("queren"));
  CHECK(Panel().Text("time_lable") == "loc_shop_reset_countdown00:01:00");

  Seen(WindowId::ShopList).Press("fanhui");
  // Longer than the 60 seconds of the last reply: the reset passes, but a closed window asks for
  // nothing.
  Wait(70s);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(ShopList, "the exchange shop is a list, which loses a row with the last of its cost item") {
  GivenGoods({{.shop_id = 8, .id = 1, .cost = coin, .sell_price = 3, .delete_para_2 = 1},
              {.shop_id = 8, .id = 2, .cost = coin, .sell_price = 9},
              {.shop_id = 8, .id = 3, .cost = coin, .unlock_para = 99, .show = 1}});
  // Just enough for one exchange of goods 1. It leaves 3 - 3 = 0 coins, and delete_para_2 then
  // takes the row away.
  ModifyItemNum(coin, 3);
  Open({ShopOf(8)}, ShopType::ExchangeShop);
  CHECK(Panel().Animation() == "diamond_store_exchange");
  CHECK_FALSE(Panel().Shows("slider_diamond_store1"));
  CHECK(Panel().RowCount("slider_exchange") == 2);

  Panel().Row(0, "slider_exchange").Press("duihuan");
  const Seen dialog(WindowId::ShopBuy);
  CHECK(dialog.Shows("exchange"));
  CHECK(dialog.Picture("exchange_icon") == "coin.png");
  CHECK(Texts{dialog.Text("exchange_res_label"), dialog.Text("buy_anim/btn_label")} == Texts{"3/3", "loc_confirm"});
  dialog.Press("mai");
  Sell();
  CHECK(Panel().RowCount("slider_exchange") == 1);
}

}  // namespace
}  // namespace game
