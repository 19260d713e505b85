/*
 * Tests the dialogs in which a player chooses how many to buy. The shop's dialog sends the
 * purchase itself and changes the wallet when the reply comes, while the other two only pass the
 * chosen count to a callback of the feature that opened them. Either way a choice must pass the
 * same gates first: a count above 0 within the limit, and enough to pay for it. The fixtures open
 * a dialog from given goods or parameters, CountsAfter walks through its buttons, and the
 * requests, the callback's numbers and the wallet show the outcome.
 */
#include "protocol/module_33_bag.h"
#include "screens/shop/store/window_216_buy_special_item.h"
#include "screens/shop/store/window_962_buy_many.h"
#include "shared/shopping/window_213_shop_buy.h"
#include "tests/records/shop/shop_game.h"

namespace game {
namespace {

using host::small::player;
using host::small::toasts;

/// The count at first, and after each of these buttons.
Numbers CountsAfter(const Seen& dialog, const Texts& buttons) {
  Numbers counts{std::stoll(dialog.Text("amount"))};
  for (const std::string& button : buttons) {
    dialog.Press(button);
    counts.push_back(std::stoll(dialog.Text("amount")));
  }
  return counts;
}

// Goods of a shop

struct ShopBuy : ShopGame {
  // The row becomes goods 1 whatever id it had. The goods and the shop's record of what was bought
  // have to be in place before the dialog opens, as it takes its limit from them.
  static Seen Offer(ct_shop_goods row, int64_t bought = 0) {
    row.id = 1;
    GivenGoods({row});
    GivenShops({.shops = {ShopOf(1, {{1, bought}})}});
    return Open(ShopBuyParams{.data = Goods(1)});
  }
};

TEST_CASE_FIXTURE(ShopBuy, "the count stays within what the limit has left and the wallet covers") {
  const struct {
    int64_t price, limit, bought;
    Numbers counts;
  } cases[] = {
      {1, 5, 3, {1, 2, 2, 1, 1, 2}},       {1, -1, 0, {1, 11, 99, 98, 88, 89}}, {1, 0, 7, {1, 11, 99, 98, 88, 89}},
      {0, -1, 0, {1, 11, 99, 98, 88, 89}}, {300, -1, 0, {1, 3, 3, 2, 1, 2}},    {1001, -1, 0, {1, 1, 1, 1, 1, 1}},
      {1, 5, 5, {0, 0, 0, 0, 0, 0}},
  };
  for (const auto& each : cases) {
    INFO("price ", each.price, ", bought ", each.bought, " of ", each.limit);
    const Seen dialog = Offer({.sell_price = each.price, .limit = each.limit}, each.bought);
    CHECK(CountsAfter(dialog, {"jia10", "zuida", "jian", "jian10", "jia"}) == each.counts);
  }
}

TEST_CASE_FIXTURE(ShopBuy, "a purchase whose reply was lost with the connection counts against the limit") {
  const Seen dialog = Offer({.sell_price = 1, .limit = 5});
  PushEvent(loadingQueueFinished);
  // The shop is loaded again after the reconnect and reports 3 bought, so the open dialog has to
  // lower its most from 5 to 2.
  Answer<Protocol2400>({.shops = {ShopOf(1, {{1, 3}})}});
  CHECK(CountsAfter(dialog, {"zuida"}) == Numbers{1, 2});
}

TEST_CASE_FIXTURE(ShopBuy, "a double tap buys the chosen number once, and the dialog closes with the reply") {
  const Seen dialog = Offer({.sell_price = 300});
  dialog.Press("jia");
  CHECK(dialog.Text("buy_anim/btn_label") == "{T=rich/btn_consume_11_gold.png}{C=#ffffff}600");
  dialog.Press("mai");
  dialog.Press("mai");
  CHECK(Sell().buyCount == 2);
  // Sell has answered one request. A second one from the second tap would still be waiting here.
  CHECK(WaitingRequests().empty());
  CHECK(player.gold == 400);
  CHECK_FALSE(IsWindowShow(WindowId::ShopBuy));
}

TEST_CASE_FIXTURE(ShopBuy, "after a refusal the dialog is as it was, and buys at the next try") {
  const Seen dialog = Offer({.sell_price = 300});
  dialog.Press("jia");
  dialog.Press("mai");
  Refuse<Protocol2402>();
  // The first press must have been released by the refusal, or this one would be swallowed like a
  // double tap.
  dialog.Press("mai");
  CHECK(Sell().buyCount == 2);
  CHECK(player.gold == 400);
}

TEST_CASE_FIXTURE(ShopBuy, "a purchase counts when its dialog was closed meanwhile, and closes no later one") {
  Offer({.sell_price = 300, .limit = 5}).Press("mai");
  CloseWindow(WindowId::ShopBuy);
  bool isOpenAgain = false;
  SUBCASE("closed") {}
  // The late reply belongs to the first dialog. It must still be booked, but must not close the
  // dialog that has been opened since.
  SUBCASE("opened anew") {
    OpenWindow(ShopBuyParams{.data = Goods(1)});
    isOpenAgain = true;
  }
  Sell();
  // 1000 gold less 300, two potions from one purchase, and one purchase counted against the limit.
  CHECK(Numbers{player.gold, GetItemNum(potion), GetGoodsBuyCount(Goods(1))} == Numbers{700, 2, 1});
  CHECK(IsWindowShow(WindowId::ShopBuy) == isOpenAgain);
}

TEST_CASE_FIXTURE(ShopBuy, "a purchase goes on when its shortage has been made up for") {
  ModifyItemNum(goldSack, 1);
  const Seen dialog = Offer({.sell_price = 1250});
  CHECK(dialog.Says("{C=#ec5555}1250"));
  dialog.Press("mai");
  CHECK(WaitingRequests().empty());
  const Seen shortage(WindowId::ResourceNotEnough);
  SUBCASE("with diamonds, which leaves no gold and no debt") {
    shortage.Press("zuanshi");
    CHECK(Sell().useDiamondForRes == 1);
    // 250 gold are missing and cost 3 of the 50 diamonds. The gold ends at exactly 0, so whatever
    // is left over from the exchange is not added.
    CHECK(Numbers{player.gold, player.diamond} == Numbers{0, 47});
  }
  SUBCASE("with items") {
    shortage.Row(0, "slider_prop").Press("item");
    Answer<Protocol3301>({.award = Award{.resources = {{ZULResourceType::GOLD, 500}}}});
    CHECK(Sell().useDiamondForRes == 0);
    // The sack's 500 raise the gold to 1500, and the purchase then goes through for 1250 without
    // touching the diamonds.
    CHECK(Numbers{player.gold, player.diamond} == Numbers{250, 50});
  }
}

TEST_CASE_FIXTURE(ShopBuy, "nothing is sent for what cannot be bought") {
  SUBCASE("sold out") { Offer({.sell_price = 1, .limit = 2}, 2).Press("mai"); }
  SUBCASE("too few diamonds") {
    Offer({.cost = ResourceIcon::Diamond, .sell_price = 51}).Press("mai");
    CHECK(WasOfferedDiamonds());
  }
  SUBCASE("too few items") {
    Offer({.cost = coin, .sell_price = 1}).Press("mai");
    CHECK(LastToast() == "loc_hero_reborn_item_not_enough(loc_item_name_502)");
  }
  SUBCASE("a cost of 5, which is not diamonds") {
    // One toast is the whole answer; the offer of diamonds in the case above must not appear here.
    Offer({.cost = 5, .sell_price = 1}).Press("mai");
    CHECK(toasts.size() == 1);
  }
  CHECK(WaitingRequests().empty());
  CHECK(IsWindowShow(WindowId::ShopBuy));
}

/// No part of what is given in exchange, wherever the layout has it.
void CheckShowsNoExchange(const Seen& dialog) {
  for (const char* part : {"exchange", "exchange_icon", "exchange_res_label"}) CHECK_FALSE(dialog.Shows(part));
}

TEST_CASE_FIXTURE(ShopBuy, "an ordinary purchase shows nothing of the exchange before it") {
  GivenGoods({{.id = 1, .cost = coin, .sell_price = 3}});
  const Seen dialog = Open(ShopBuyParams{.data = Goods(1), .isShowExchange = true});
  CHECK(dialog.Picture("exchange_icon") == "coin.png");
  CHECK(dialog.Text("exchange_res_label") == "3/0");
  // The same window showed an exchange just before, so its parts must be hidden again and not
  // merely left unfilled.
  CheckShowsNoExchange(Offer({.sell_price = 300}));
}

// Counts for the requests of other features

struct CountDialogs : ShopGame {
  // The bought count goes in as a function, and the callback stores count and cost in chosen. It
  // holds on to this fixture, so the dialog must not call it after the test has ended.
  Seen OfferSpecial(int64_t bought, int64_t most, Numbers prices) {
    OpenWindow(
        BuySpecialItemParams{.itemId = potion,
                             .hasBuyNum = [bought] { return bought; },
                             .maxBuyNum = most,
                             .buyCostRes = std::move(prices),
                             .callback = [this](int64_t count, int64_t diamonds) { chosen = {count, diamonds}; }});
    return Seen(WindowId::BuySpecialItem);
  }
  Seen OfferMany(BuyManyParams params) {
    params.goods = {potion, 2};
    params.callback = [this](int64_t count) { chosen = {count}; };
    return Open(params);
  }
  // Stays empty until a dialog hands something over, which is how the tests see that a purchase
  // was held back.
  Numbers chosen;
};

TEST_CASE_FIXTURE(CountDialogs, "each purchase of a special item has its own price, and the last holds for the rest") {
  player.diamond = 100;
  const struct {
    int64_t bought, most;
    Numbers prices, chosen;
  } cases[] = {{1, 3, {10, 20, 40}, {2, 60}}, {1, 4, {10, 20, 40}, {3, 100}}, {2, 5, {7}, {3, 21}}, {0, 2, {}, {2, 0}}};
  for (const auto& each : cases) {
    const Seen dialog = OfferSpecial(each.bought, each.most, each.prices);
    dialog.Press("jia10");
    dialog.Press("mai");
    CHECK(chosen == each.chosen);
    CHECK_FALSE(IsWindowShow(WindowId::BuySpecialItem));
  }
  // The dialog only reports the cost; paying it is left to the callback's owner.
  CHECK(player.diamond == 100);
}

TEST_CASE_FIXTURE(CountDialogs, "the price of a huge number of special items is worked out at once") {
  const Seen dialog = OfferSpecial(0, int64_t{1} << 40, {1, 2});
  dialog.Press("jia10");
  // The first costs 1 and the rest 2 each, so 2^40 of them cost 2 * 2^40 - 1. Adding up the prices
  // one by one would take far too long.
  CHECK(dialog.Text("buy_anim/btn_label").ends_with("}2199023255551"));
}

TEST_CASE_FIXTURE(CountDialogs, "a special item is not handed over beyond the diamonds or the purchases left") {
  const Seen dialog = OfferSpecial(0, 20, {30});
  // Here jia10 and jian10 go straight to the most and to 1, not in steps of ten. The diamonds do
  // not bound the count: 20 would cost 600.
  CHECK(CountsAfter(dialog, {"jian", "jia10", "jia", "jian10", "jia"}) == Numbers{1, 1, 20, 20, 1, 2});
  CHECK(dialog.Text("buy_anim/btn_label") == "{T=rich/btn_consume_11_diamond.png}{C=#ec5555}60");
  dialog.Press("mai");
  CHECK(WasOfferedDiamonds());

  // All 3 purchases are used up, so the count is 0 and each button is grey.
  OfferSpecial(3, 3, {1}).Press("mai");
  CHECK(LastToast() == "loc_corps_war_battle_buy_max_tips");
  CHECK(Texts{dialog.Text("amount"), dialog.Skin("reduce10_anim"), dialog.Skin("reduce_anim"), dialog.Skin("plus_anim"),
              dialog.Skin("plus10_anim")} == Texts{"0", "grey1", "reduce_grey1", "plus_grey1", "grey1"});
  CHECK(chosen.empty());
}

TEST_CASE_FIXTURE(CountDialogs,
                  "any number up to the most can be chosen, but only one that can be paid is handed over") {
  ModifyItemNum(coin, 30);
  const Seen dialog = OfferMany({.price = {coin, 2}, .maxCount = 25});
  // In this dialog jia10 and jian10 do move by ten, and the count may go beyond what the player
  // can pay.
  CHECK(CountsAfter(dialog, {"jia10", "zuida"}) == Numbers{1, 11, 25});
  CHECK(dialog.Text("exchange_res_label") == "loc_exchange_shop_own_item(50,30)");
  // 25 cost 50 coins and only 30 are there. Ten fewer cost exactly 30, which is enough.
  dialog.Press("mai");
  CHECK(chosen.empty());
  dialog.Press("jian10");
  dialog.Press("mai");
  CHECK(chosen == Numbers{15});
  CHECK_FALSE(IsWindowShow(WindowId::BuyMany));
  CheckShowsNoExchange(OfferMany({.price = {ResourceIcon::Gold, 1}, .maxCount = 1}));
}

TEST_CASE_FIXTURE(CountDialogs, "neither a count of 0 is handed over, nor one whose shortage only diamonds would pay") {
  OfferMany({.price = {ResourceIcon::Gold, 1}, .maxCount = 0}).Press("mai");
  OfferMany({.price = {ResourceIcon::Gold, 1100}, .maxCount = 1}).Press("mai");
  // Even after the player agrees to pay with diamonds nothing may be handed over, because the
  // callback receives only a count and could not know of them.
  Seen(WindowId::ResourceNotEnough).Press("zuanshi");
  CHECK(chosen.empty());
  CheckShowsNoExchange(Seen(WindowId::BuyMany));
}

TEST_CASE_FIXTURE(CountDialogs, "the limit is told by what was bought or by what is left") {
  // A positive limit takes precedence and is shown with what was bought, even though 3 are also
  // given as left. Without one the number left is shown, where -1 means no limit. A limit of -1
  // alone gives no line.
  const std::pair<BuyManyParams, std::string> cases[] = {
      {{.residueTimes = 3, .limitTimes = 5, .hasBuyTimes = 2}, "loc_shop_limited(2,5)"},
      {{.limitTimes = -1}, ""},
      {{.residueTimes = 3}, "loc_exchange_shop_times(3)"},
      {{.residueTimes = -1}, "loc_exchange_shop_no_limit_times"}};
  for (const auto& [params, line] : cases) {
    const Seen dialog = OfferMany(params);
    // A hidden label counts as an empty line, whatever text it may still hold.
    CHECK((dialog.Shows("buy_lable") ? dialog.Text("buy_lable") : "") == line);
  }
}

}  // namespace
}  // namespace game
