/*
 * Plays both the player and the server for the popups that sell offers, the rules of the score and
 * the rebate's window. Each fixture puts its rows and records in place before it opens its window,
 * since the window is filled from them. A purchase takes several steps: a press sends an order,
 * PayInStore answers it, Deliver announces the goods, and the client then asks for its offers
 * again, which the test has to answer too. What the player sees is read through Seen, and what the
 * client sent is compared as a whole request.
 */
#include "core/timeutils.h"
#include "host/small/library.h"
#include "host/small/platform.h"
#include "protocol/module_11_player.h"
#include "records/events/data_offers.h"
#include "records/player/data_prompt.h"
#include "screens/events/activity_openers.h"
#include "screens/shop/mall/window_935_pay_score_tips.h"
#include "tables/ct_hero.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;
using enum RECHARGE_TYPE;

struct OfferGame : EventGame {
  static constexpr int64_t product = 2;
  OfferGame() {
    small::build.publishVersion = 2;
    // Goods 3 has no is_show, which gives the rules of the score a product to leave out.
    GivenRows<ct_recharge_goods>({{.id = product, .price = 6, .score = 12000, .is_show = 1}, {.id = 3}});
  }
  // Answers the waiting order and returns the request, so that a test can compare what was
  // ordered. Nothing is delivered yet: a test calls Deliver when the goods are to come, perhaps
  // after closing the popup.
  static Protocol3901 PayInStore() {
    const Protocol3901 order = Answer<Protocol3901>({.orderJson = "order"});
    Wait(100ms);
    return order;
  }
  static void Deliver() { ServerSends(13990, Message13990{}); }
};

// The first purchase

struct FirstPayGame : OfferGame {
  FirstPayGame() {
    Announce({.activity_id = eventId, .module_id = ActivityType::firstpay}, -1s);
    // The tiers differ in kind. The first names a product in add_price and takes its price of 6
    // from the goods table; the second has recharge_type 1, and its 50.9 is a sum to be reached by
    // paying.
    GivenRows<ct_recharge_first>(
        {{.id = 1, .activity_id = eventId, .tab_order = 1, .add_price = product, .tab_name = "tab"},
         {.id = 2, .activity_id = eventId, .tab_order = 2, .recharge_type = 1, .add_price = 50.9, .tab_name = "tab"}});
    OpenFirstPayWindow(/*isForced=*/true);
  }
  // Answers the request for the event with the tiers bought so far. The sum paid is a fixed 6.5, a
  // fraction on purpose: together with the 50.9 of the second tier it shows how the progress is
  // rounded.
  static void Reply(const std::vector<FirstRechargeTab>& bought) {
    Answer<Protocol2101>(
        {.activities = ActivityRecord{.activityId = eventId,
                                      .firstRecharge = FirstRechargeDetail{.addPrice = 6.5, .detail = bought}}});
  }
  static Seen Offer() { return Seen(WindowId::FirstPayActivity); }
};

TEST_CASE_FIXTURE(FirstPayGame, "a tier is bought, pays out at once, and counts down to its further days") {
  Reply({});
  CHECK(Offer().Text("tag1/res_anim/name_label") == "tab(￥ 6)");
  CHECK_FALSE(Offer().Shows("integral_number_label"));
  Offer().Press("queren");
  CHECK(PayInStore() == Protocol3901{eventId, RECHARGE_FIRST, 1});
  Deliver();
  // The delivery alone does not mark the tier as bought. The popup asks for the event again, and
  // the record in this answer turns the button from buying to claiming.
  Reply({{.id = 1, .time = Now()}});
  CHECK(Offer().Skin("recharge_btn") == "green_xc1");
  CHECK(Offer().Shows("tag1/res_anim/reddot"));

  const milliseconds midnight = timeutils::GetSpanDayTimeStamp(timeutils::Now());
  Offer().At("box3").Press("baoxiang");
  // The third box opens a day after the second, hence the 24 hours on top of the day boundary. The
  // expected text is worked out with the same time functions, so it holds at whatever hour the
  // test runs.
  CHECK(Offer().Text("recharge_btn/btn_label") == timeutils::FormatDaysAndTime(timeutils::GetTimeLeft(midnight + 24h)));
  Offer().Press("queren");
  // While the button counts down, a press must send neither a claim nor a second order.
  CHECK(WaitingRequests().empty());

  Offer().At("tag2").Press("tag");
  Wait(2s);
  CHECK(Offer().Animation("box1/res_anim") == "Release");
  CHECK(Offer().Text("recharge_btn/btn_label") == "loc_first_recharge_button_else");
  // Both sums lose their fraction instead of being rounded: 6.5 reads 6, and 50.9 reads 50, not
  // 51.
  CHECK(Offer().Text("integral_number_label") == tr("loc_first_recharge_progress", 6, 50));
  StandInFor(WindowId::PayMall);
  Offer().Press("queren");
  CHECK(IsWindowShow(WindowId::PayMall));
}

TEST_CASE_FIXTURE(FirstPayGame, "a tier that was bought while the connection was lost is claimed, not sold again") {
  Reply({});
  // The end of the loading queue makes the popup fetch the event again, so the purchase shows up
  // without any delivery message.
  PushEvent(loadingQueueFinished);
  Reply({{.id = 1, .time = Now()}});
  Offer().Press("queren");
  CHECK(Answer<Protocol2102>() == Protocol2102{eventId, 1, 1});
}

TEST_CASE_FIXTURE(FirstPayGame, "the last claim closes the first purchase and tells the HUD") {
  // Bought 72 hours ago, so the boxes of all three days are due and only claimedDay decides which
  // are still open.
  const FirstRechargeTab done{.id = 2, .time = Now() - 72h, .claimedDay = {1, 2, 3}};
  Reply({{.id = 1, .time = done.time, .claimedDay = {1, 3}}, done});
  CHECK(Offer().Skin("box1/res_anim") == "receive");
  CHECK(Offer().Skin("box2/res_anim") == "unclaimed");
  Offer().At("box2").Press("baoxiang");
  Offer().Press("queren");
  CHECK(Answer<Protocol2102>() == Protocol2102{eventId, 1, 2});
  // The claim is followed by a new request for the event. Only this answer, with days 1 to 3
  // claimed in both tiers, leaves nothing to do and closes the popup.
  Reply({{.id = 1, .time = done.time, .claimedDay = done.claimedDay}, done});
  CHECK_FALSE(IsWindowShow(WindowId::FirstPayActivity));
  CHECK(CountEvents(e_event_type_update_home_activity_icon) == 1);
}

TEST_CASE_FIXTURE(OfferGame, "the rules of the score list the products that are to be shown") {
  const Seen rules = Open(WindowId::PayScoreTips);
  // Goods 3 gets no row: the one product shown stands in row 2, and the bottom piece follows
  // directly in row 3.
  CHECK(rules.RowCount() == 4);
  CHECK(rules.Row(2).Text("sum_number_label") == "￥ 6");
  CHECK(rules.Row(2).Text("integral_number_label") == "12,000");
  CHECK(rules.Row(3).Animation() == "bottom");
}

// Recommended packs

struct SuperGiftGame : OfferGame {
  SuperGiftGame() {
    for (const int64_t id : {1, 2, 3}) {
      // Packs 1 and 2 are paid and pack 3, with recharge_id 0, is free. Each can be taken twice,
      // and they end one, two and three minutes from now, so they run out in the order of their
      // rows.
      AddRows<ct_recharge_super>({{.id = id,
                                   .activity_id = eventId,
                                   .recommend_order = id,
                                   .buy_nums = 2,
                                   .recharge_id = id < 3 ? product : 0}});
      gActivityData.faceSuperGift[id] = {.id = id, .endTime = Now() + id * 1min};
    }
    OpenWindow(WindowId::SuperGiftFace);
  }
  static Seen Popup() { return Seen(WindowId::SuperGiftFace); }
  static void Tap(int64_t row) { Popup().Row(row).Press("chaozhi"); }
  /// All there is on offer: by pack, how often each was bought.
  static void Fetched(const Numbers& bought) {
    RecommendDetail packs{.type = RecommendType::RECOMMEND_SUPER, .superGift = RecommendSuperGift{}};
    // The place in the list gives the pack: bought[0] belongs to pack 1. End times are set from
    // the present moment, so each call also starts the countdowns afresh.
    for (int64_t id = 1; id <= std::ssize(bought); ++id) {
      packs.superGift.edit().superGifts.push_back({.id = id, .buyCount = bought[id - 1], .endTime = Now() + id * 1min});
    }
    Answer<Protocol3905>({.details = {packs}});
  }
};

TEST_CASE_FIXTURE(SuperGiftGame, "a pack that was bought is fetched anew") {
  Tap(0);
  CHECK(PayInStore() == Protocol3901{eventId, RECHARGE_SUPER, 1});
  Deliver();
  Fetched({1, 0, 0});
  // The label tells what is left, not what was bought: 2 allowed less 1 bought gives 1.
  CHECK(Popup().Row(0).Text("res_anim/number_label") == "loc_package_limited(1)");
  CHECK(CountEvents(e_event_type_update_home_activity_icon) == 1);
}

TEST_CASE_FIXTURE(SuperGiftGame, "a pack whose goods come when the popup has closed is not sold again") {
  Tap(0);
  PayInStore();
  CloseWindow(WindowId::SuperGiftFace);
  Deliver();
  Fetched({2, 0, 0});
  // Pack 1 has reached its limit of 2, so it must drop out of the data even though no popup is
  // there to refresh.
  CHECK(GetFaceSuperGifts().size() == 2);
}

TEST_CASE_FIXTURE(SuperGiftGame, "a free pack is counted, and the popup closes when all are taken or over") {
  for (int times = 0; times < 2; ++times) {
    Tap(2);
    CHECK(Answer<Protocol2103>() == Protocol2103{eventId, 3});
    Fetched({0, 0, times + 1});
  }
  CHECK(Popup().RowCount() == 2);
  // The last fetch restarted the clocks. After 62 seconds pack 1, with its one minute, is over,
  // and pack 2 has about 58 seconds left, which is why the text is compared only up to the 5.
  Wait(62s);
  CHECK(Popup().RowCount() == 1);
  CHECK(Popup().Row(0).Text("res_anim/time_label").starts_with("loc_countdown {C=#D9851F}00:00:5"));
  Wait(60s);
  CHECK_FALSE(IsWindowShow(WindowId::SuperGiftFace));
}

// Condition gifts

struct ConditionGiftGame : OfferGame {
  ConditionGiftGame() {
    GivenRows<ct_recharge_condition_gift>({{.id = 1, .recharge_id = product, .res_reward = "5,300"}});
    for (const int64_t id : {1, 2, 3}) UpdateConditionGiftData(Gift(id));
    OpenWindow(WindowId::ConditionGift);
  }
  static ConditionGift Gift(int64_t id) {
    // A higher id means a shorter life: gifts 1, 2 and 3 last three, two and one minutes, so the
    // last page is the first to end.
    return {.id = id, .giftId = 1, .startAt = Now(), .duration = (4 - id) * 1min, .maxNum = 1};
  }
  static Seen Popup() { return Seen(WindowId::ConditionGift); }
  // Draws the row of dots as text, X for the page in view: "..X" is the last of three.
  static std::string Dots() {
    std::string dots;
    for (int64_t row = 0; row < Popup().RowCount("slider_dot"); ++row)
      dots += Popup().Row(row, "slider_dot").Skin() == "select" ? 'X' : '.';
    return dots;
  }
};

TEST_CASE_FIXTURE(ConditionGiftGame, "the pages go round, and a gift that ends gives way to its neighbour") {
  CHECK(Dots() == "X..");
  Popup().Press("shang");
  CHECK(Dots() == "..X");
  Popup().Press("xia");
  CHECK(Dots() == "X..");
  Popup().Press("shang");
  Wait(62s);
  // Gift 3 was in view when its minute ran out. Its neighbour, gift 2, takes over, which the order
  // below confirms by its goodsId.
  CHECK(Dots() == ".X");
  CHECK(CountEvents(e_event_type_update_home_activity_icon) == 1);
  Popup().Press("queren");
  CHECK(PayInStore() == Protocol3901{.rechargeType = RECHARGE_CONDITION_GIFT, .goodsId = 2});
  Wait(2min);
  CHECK_FALSE(IsWindowShow(WindowId::ConditionGift));
}

TEST_CASE_FIXTURE(ConditionGiftGame, "a gift that is pushed leaves the one that the player looks at under his finger") {
  ConditionGift pushed = Gift(1);
  pushed.id = 9;
  // The later start puts the pushed gift in front, so the chosen dot moves from first to second
  // while gift 1 stays in view.
  pushed.startAt += 1s;
  UpdateConditionGiftData(pushed);
  PushEvent(e_event_type_condition_gift_push);
  CHECK(Dots() == ".X..");
  Popup().Press("queren");
  CHECK(PayInStore().goodsId == 1);
}

TEST_CASE_FIXTURE(ConditionGiftGame, "a purchase loads the gifts anew, and a refusal of that loses none") {
  Deliver();
  Refuse<Protocol3902>();
  Wait(2s);
  // A refused fetch must not be taken for an empty list, which would close the popup as the last
  // answer of this test does.
  CHECK(Dots() == "X..");
  Deliver();
  Answer<Protocol3902>({.gifts = {Gift(2)}});
  CHECK(Dots() == "X");
  Deliver();
  Answer<Protocol3902>();
  CHECK_FALSE(IsWindowShow(WindowId::ConditionGift));
  // One event for each of the two answers; the refusal adds none.
  CHECK(CountEvents(e_event_type_update_home_activity_icon) == 2);
}

TEST_CASE_FIXTURE(ConditionGiftGame, "a gift whose goods come when the popup has closed is not sold again") {
  Popup().Press("queren");
  PayInStore();
  CloseWindow(WindowId::ConditionGift);
  Deliver();
  Answer<Protocol3902>({.gifts = {Gift(2), Gift(3)}});
  CHECK(GetConditionGiftData().size() == 2);
  CHECK(CountEvents(e_event_type_update_home_activity_icon) == 1);
}

TEST_CASE_FIXTURE(ConditionGiftGame, "the dots never grow wider than the screen allows") {
  const auto width = [] { return Popup().Node("slider_dot").getChildren().front()->getContentSize().width; };
  CHECK(width() == 39);
  // Ids 4 to 79 join the three gifts there are, which makes 79 dots, too many for their usual
  // width.
  for (int64_t id = 4; id < 80; ++id) {
    ConditionGift gift = Gift(1);
    gift.id = id;
    UpdateConditionGiftData(gift);
  }
  PushEvent(e_event_type_condition_gift_push);
  CHECK(width() == GetSafeAreaSize().width - 100);
}

// The rebate

struct RebateGame : OfferGame {
  // The message that names the rebate has to come before the window is opened, and REQUIRE ends
  // the test if opening fails, since no check after it would mean anything.
  const Seen rebate = [] {
    GivenTable("ct_battle_config", "id,value\n236,150\n237,401\n238,101\n");
    GivenRows<ct_hero>({{.hero_id = 401}});
    ServerSends(21140, Message21140{.amount = 7});
    REQUIRE(OpenPayRebateReceiveWindow());
    return Seen(WindowId::PayRebateBack);
  }();
};

TEST_CASE_FIXTURE(RebateGame, "after a lost connection the rebate's window offers what the server still names") {
  // Plays a reconnect in order: the login message, then the rebate if the server still names one,
  // then the end of loading. Leaving out the rebate tells the client that nothing is left to
  // claim.
  const auto reconnect = [](std::optional<Message21140> named) {
    ServerSends(11100, Message11100{});
    if (named) ServerSends(21140, *named);
    PushEvent(loadingQueueFinished);
  };
  rebate.Press("tag", {.id = 2});
  reconnect(Message21140{.amount = 7});
  CHECK(rebate.Skin() == "head");  // the tab stays
  reconnect(Message21140{.amount = 7, .commonClaimed = true});
  CHECK(rebate.Skin() == "rebate");
  CHECK_FALSE(rebate.Shows("tag_anim2"));
  reconnect({});
  CHECK_FALSE(IsWindowShow(WindowId::PayRebateBack));
}

TEST_CASE_FIXTURE(RebateGame, "the rebate and the common gift are claimed one by one, and then it is over") {
  CHECK(rebate.Text("scale_number") == "150%");
  // 7 at 150% is 10.5, and the half is dropped.
  CHECK(rebate.Text("settlement_number") == "10");

  rebate.Press("tag", {.id = 2});
  CHECK(rebate.Skin() == "head");
  rebate.Press("lingqu");
  CHECK(Refuse<Protocol1140>().common);
  // The refusal must leave the gift open, or the last claim of this test could not be made.
  CHECK_FALSE(gPromptData.commonClaimed);
  rebate.Press("tag", {.id = 1});
  rebate.Press("lingqu");
  CHECK_FALSE(Answer<Protocol1140>().common);
  // With the rebate claimed, the window turns to the common gift by itself and hides the second
  // tab's animation.
  CHECK(rebate.Skin() == "head");
  CHECK_FALSE(rebate.Shows("tag_anim2"));

  rebate.Press("lingqu");
  CHECK(Answer<Protocol1140>({.award = Tickets(1)}).common);
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK_FALSE(IsWindowShow(WindowId::PayRebateBack));
  CHECK_FALSE(gPromptData.isPayRebateOpen);
}

}  // namespace
}  // namespace game
