/*
 * Checks how a purchase runs from the request through the store to the goods, and how its results
 * are shown. RequestMoneyPay sends 3901, or 3900 in a development build; the order in the reply
 * goes to the store, and the server's later message 13990 adds the goods. The tests play the
 * server with Answer and ServerSends and move the clock with Wait. Popups for goods and for VIP
 * levels share one queue, which moves on when the shown popup calls back.
 */
#include "records/events/payment.h"
#include "host/small/commands.h"
#include "host/small/library.h"
#include "host/small/platform.h"
#include "records/player/data_award.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "records/player/data_resource.h"
#include "records/player/window_1104_vip_up.h"
#include "records/player/window_203_custom_reward.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_recharge_goods.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;

struct PayGame : EventGame {
  static constexpr int64_t product = 2;
  PayGame() {
    // With 0 here a purchase would send 3900 and skip the store, as the development test shows.
    small::build.publishVersion = 2;
    // The price is what the dialog asks in money and the score what it asks in tokens, so 60
    // tokens just suffice and 59 do not.
    GivenRows<ct_recharge_goods>({{.id = product, .price = 6, .score = 60}});
  }
  static Protocol3901 Card(int64_t cardId) { return {eventId, RECHARGE_TYPE::RECHARGE_MONTH_CARD, cardId}; }
  static Texts StoreCalls() { return small::commands.Named("DoGameSDKPay"); }
};

TEST_CASE_FIXTURE(PayGame, "an order goes out once, and only the server's word gives the goods") {
  RequestMoneyPay(Card(1), product);
  // The same order while the first still waits sends nothing more: one answer empties the list.
  RequestMoneyPay(Card(1), product);
  CHECK(Answer<Protocol3901>({.orderJson = "order"}) == Card(1));
  CHECK(WaitingRequests().empty());
  CHECK(StoreCalls() == Texts{"DoGameSDKPay(order, false)"});
  CHECK(small::library.isPaymentRunning);
  Wait(1s);
  CHECK_FALSE(small::library.isPaymentRunning);
  // The store being finished is not yet a sale; the event comes with message 13990.
  CHECK(CountEvents(e_event_type_pay_success) == 0);

  ServerSends(13990, Message13990{Tickets(3)}, /*code=*/1);
  CHECK(GetItemNum(ticket) == 3);
  CHECK(CountEvents(e_event_type_pay_success) == 1);
  CHECK(IsWindowShow(WindowId::CustomReward));
}

TEST_CASE_FIXTURE(PayGame, "however a purchase fails, the screen is free and the player can try again") {
  RequestMoneyPay(Card(1));
  SUBCASE("refused") { Refuse<Protocol3901>(); }
  SUBCASE("never answered") {
    // A request can still be answered after its timeout, so one left here would be counted by the
    // last check.
    TakeRequest(3901);
    Wait(requestTimeout);
  }
  SUBCASE("no order") {
    Answer<Protocol3901>();
    CHECK(StoreCalls().empty());
  }
  SUBCASE("cancelled") {
    small::library.paymentFailure = "cancelled";
    Answer<Protocol3901>({.orderJson = "order"});
  }
  Wait(1s);
  CHECK_FALSE(IsScreenBlocked());
  CHECK_FALSE(small::library.isPaymentRunning);
  // The same order as the first, which would be swallowed if the failed one still counted as
  // waiting.
  RequestMoneyPay(Card(1));
  CHECK(WaitingRequests() == Numbers{3901});
}

TEST_CASE_FIXTURE(PayGame, "an order whose reply is late is paid, unless the player has gone on or wants another") {
  RequestMoneyPay(Card(1), product);
  Wait(requestTimeout);
  Texts paid{"DoGameSDKPay(first, false)"};
  SUBCASE("he waits") {}
  SUBCASE("he has gone") {
    paid.clear();
    ShowAward(Tickets(1));
  }
  SUBCASE("he has ordered it again") { RequestMoneyPay(Card(1), product); }
  SUBCASE("he has ordered another") {
    paid = {"DoGameSDKPay(second, false)"};
    RequestMoneyPay(Card(2), product);
  }
  Answer<Protocol3901>({.orderJson = "first"});
  // Where he ordered again a second request may wait; its answer must not lead to a second
  // payment.
  if (!WaitingRequests().empty()) Answer<Protocol3901>({.orderJson = "second"});
  CHECK(StoreCalls() == paid);
}

TEST_CASE_FIXTURE(PayGame, "only card 3 on iOS is a subscription") {
  // Its id is 3 as well, so the type has to be compared too.
  const Protocol3901 pack{eventId, RECHARGE_TYPE::RECHARGE_SUPER, 3};
  for (const auto& [system, order, isSubscription] :
       {std::tuple("ios", Card(3), true), {"ios", Card(1), false}, {"ios", pack, false}, {"android", Card(3), false}}) {
    small::build.operatingSystem = system;
    RequestMoneyPay(order);
    Answer<Protocol3901>({.orderJson = "order"});
    CHECK(StoreCalls().back() == fmt::format("DoGameSDKPay(order, {})", isSubscription));
  }
}

TEST_CASE_FIXTURE(PayGame, "a player with tokens is asked, and can pay with them if they suffice") {
  gResourceData.tokenCoin = 59;
  RequestMoneyPay(Card(1), product);
  const Seen dialog(WindowId::ActivityTokenPay);
  CHECK(dialog.Text("number_label") == "loc_token_pay_residue(59)");
  CHECK(dialog.Text("btn_anim1/btn_label") == "￥ 6");
  CHECK(dialog.Text("btn_anim2/btn_label") == "{T=rich/btn_consume_20_warticket.png}60");
  dialog.Press("btn", {.id = 2});
  CHECK(LastToast() == "loc_token_pay_not_enough_tips");
  dialog.Press("guanbi");
  CHECK(WaitingRequests().empty());

  RequestMoneyPay(Card(1), product);
  dialog.Press("btn", {.id = 1});
  CHECK_FALSE(Answer<Protocol3901>().useToken);

  RequestMoneyPay(Card(1), product);
  // The tokens arrive while the dialog is open, and the button must go by the new amount.
  gResourceData.tokenCoin = 60;
  PushEvent(loadingQueueFinished);  // of a connection that has come back
  dialog.Press("btn", {.id = 2});
  CHECK(Answer<Protocol3901>({.orderJson = "order"}).useToken);
  // An order that comes back for a purchase with tokens is not handed to the store.
  CHECK(StoreCalls().empty());
  CHECK_FALSE(IsWindowShow(WindowId::ActivityTokenPay));
  // Three dialogs were opened, and closed by the close button, by money and by tokens.
  CHECK(CountEvents(e_event_type_lua_view_goback) == 3);
}

TEST_CASE_FIXTURE(PayGame, "a development build buys without the store, and tokens never buy tokens") {
  small::build.publishVersion = 0;
  gResourceData.tokenCoin = 60;
  // The 60 tokens are at hand, yet the request goes out with no dialog in between.
  RequestMoneyPay({eventId, RECHARGE_TYPE::RECHARGE_TOKEN, 4, false, GoodsOpt{9}});
  CHECK(Answer<Protocol3900>() == Protocol3900{eventId, RECHARGE_TYPE::RECHARGE_TOKEN, 4, false, GoodsOpt{9}});
  RequestMoneyPay(Card(1), product);
  Seen(WindowId::ActivityTokenPay).Press("btn", {.id = 2});
  CHECK(Answer<Protocol3900>().useToken);
}

TEST_CASE_FIXTURE(PayGame, "the reward for registering blocks the screen until the store is done, or never is") {
  int64_t done = 0;
  seconds wait = 1s;
  SUBCASE("done") {}
  SUBCASE("never done") {
    small::library.givesRewards = false;
    wait = requestTimeout;
  }
  for (const char* order : {"", "order"}) {
    RequestSDKDulmGoogleWelfare({eventId, RECHARGE_TYPE::RECHARGE_GOOGLE_RESERVATION, 1}, [&] { ++done; });
    Answer<Protocol3901>({.orderJson = order});
  }
  CHECK(done == 1);
  CHECK(IsScreenBlocked());
  Wait(wait);
  CHECK_FALSE(IsScreenBlocked());
  RequestMoneyPay(Card(1));
  // In the case "done", the timeout of the reward requests would have run out 500 ms before this
  // check (1 s + timeout − 500 ms), so a timer left from them would have freed the screen. The new
  // request's own timeout is still 500 ms away.
  Wait(requestTimeout - 500ms);
  CHECK_MESSAGE(IsScreenBlocked(), "the next request is still waited for");
}

// The tests call the callbacks of the popups themselves, and so decide when the queue moves on.
struct ResultGame : PayGame {
  ResultGame() {
    StandInFor(WindowId::CustomReward);
    StandInFor(WindowId::VipUp);
  }
  static void Deliver(int64_t tickets) { ServerSends(13990, Message13990{Tickets(tickets)}); }
  static void RaiseVip(int64_t level) { ServerSends(22182, Message22182{VipDetail{.level = level}, eventId}); }
  static int64_t ShownTickets() { return ParamsOf<CustomRewardParams>().rewardData.items.at(0).count; }
  static void OpenWelfare(bool isOpen) {
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::welfare, .unlock = 1, .open = isOpen}});
  }
};

TEST_CASE_FIXTURE(ResultGame, "results are shown one at a time, without those that have nothing to show") {
  OpenWelfare(true);
  Deliver(1);
  ServerSends(13990, Message13990{});
  ServerSends(13990, Message13990{Award{.actExp = 5}});
  RaiseVip(1);
  Deliver(2);
  CHECK(GetItemNum(ticket) == 3);
  // Each of the four messages 13990 counts as a payment, also the two with nothing to show.
  CHECK(CountEvents(e_event_type_pay_success) == 4);
  CHECK_FALSE(IsWindowShow(WindowId::VipUp));
  ParamsOf<CustomRewardParams>().callback();
  CHECK(ParamsOf<VipUpParams>().vipLv == 1);
  // The second reward waits behind the VIP popup, so the parameters are still those of the first.
  CHECK(ShownTickets() == 1);
  ParamsOf<VipUpParams>().callback();
  CHECK(ShownTickets() == 2);
}

TEST_CASE_FIXTURE(ResultGame, "a VIP level is stored in any case, and celebrated if it is new and welfare is open") {
  Announce({.activity_id = eventId, .module_id = ActivityType::vip});
  OpenWelfare(false);
  RaiseVip(2);
  CHECK(gPlayerData.vipLv == 2);
  OpenWelfare(true);
  // The level is no longer new, but the rest of the detail must still be stored.
  ServerSends(22182, Message22182{VipDetail{.level = 2, .totalPrice = 30}, eventId});
  CHECK(ReadActivity(eventId).vip->totalPrice == 30);
  CHECK_FALSE(IsWindowShow(WindowId::VipUp));
}

TEST_CASE_FIXTURE(ResultGame, "a popup that never calls back does not hold up later results") {
  Deliver(1);
  SUBCASE("taken away") { CloseWindow(WindowId::CustomReward); }
  SUBCASE("replaced") { ShowAward(Tickets(9)); }
  Deliver(2);
  CHECK(ShownTickets() == 2);
}

TEST_CASE_FIXTURE(ResultGame, "a popup from before a login takes nothing from the new queue") {
  Deliver(1);
  const Action closeOldPopup = ParamsOf<CustomRewardParams>().callback;
  // Drops the queue together with the rest of the activity data, while the old callback lives on
  // in its copy.
  gActivityData = {};
  Deliver(2);
  Deliver(3);
  // If this moved the new queue, 3 would be shown and the popup for 2 lost.
  closeOldPopup();
  CHECK(ShownTickets() == 2);
  ParamsOf<CustomRewardParams>().callback();
  CHECK(ShownTickets() == 3);
}

}  // namespace
}  // namespace game
