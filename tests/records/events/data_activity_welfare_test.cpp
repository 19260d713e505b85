/*
 * Checks the welfare pages: sign-ins, logins, seven-day aims, month cards, VIP and gifts for
 * money. Table rows give the rewards and limits, the fetched details give the progress, and the
 * getters join the two into sorted lists with states. Requests change the record when their answer
 * arrives, so several cases look at the state before and after it. Some facts, such as purchases,
 * must still be readable after the event has ended, whereas a month card stops counting.
 */
#include "records/events/data_activity_welfare.h"
#include "host/small/platform.h"
#include "records/events/data_offers.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "tables/ct_activity_config.h"
#include "tables/ct_activity_register.h"
#include "tables/ct_hero.h"
#include "tables/ct_recharge_card.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

// Prepares a sign-in on its fourth day with just day 1 signed, so that days 2 and 3 are missed.
// The four rows cover the sources of a reward: day 1 has both a resource and an item and gives the
// resource, day 2 has resource 0 and falls back to the item, and day 3 gives shards. The shard id
// comes from the hero's row, 1401 for hero 401 and 1402 for hero 402.
struct SignInGame : EventGame {
  SignInGame() {
    GivenRows<ct_activity_config>({{.para = "10,20", .id = 1}, {.para = "401,402", .id = 2}});
    GivenRows<ct_hero>({{.hero_id = 401, .shard_exchange_1 = 1401}, {.hero_id = 402, .shard_exchange_1 = 1402}});
    GivenRows<ct_activity_register>({{.id = 1, .res_reward = "1,500", .item_reward = "101,1"},
                                     {.id = 2, .res_reward = "0", .item_reward = "102,1"},
                                     {.id = 3, .hero_piece_reward = 5},
                                     {.id = 4, .res_reward = "2,500"}});
    GivenRows<ct_activity_register_days>({{.id = 1, .day = 3}, {.id = 2, .day = 1}});
    GivenEvent(ActivityType::dailySign, {.circleSign = {{.detail = {{.days = {1}, .currentDay = 4}}}}});
  }
  static Numbers Rewards() {
    return Each(GetDailySignReward(eventId), [](const SignInDay& day) { return day.reward.rewardId; });
  }
};

TEST_CASE_FIXTURE(SignInGame, "the days of the sign-in give a resource, an item or shards of the chosen hero") {
  using enum SignInState;
  CHECK(Each(GetDailySignReward(eventId), &SignInDay::state) == std::vector{Signed, Missed, Missed, Open});
  CHECK(Rewards() == Numbers{1, 102, 1401, 2});
  RequestDailySignChangeHero(eventId, 402);
  // The choice takes effect with the answer, so a refused change leaves the old hero in place. Day
  // 3 then gives 1402 instead of 1401.
  CHECK(GetDailySignHeroId(eventId) == 401);
  Answer<Protocol2105>();
  CHECK(Rewards() == Numbers{1, 102, 1402, 2});
}

TEST_CASE_FIXTURE(SignInGame, "days are made up one at a time, and one with shards fixes the hero") {
  host::small::player.diamond = 100;
  RequestSupplySign({.actId = eventId, .day = 2}, {ResourceType::Diamond, 10});
  // This call is dropped because day 2 is still waiting, and it costs nothing: 100 - 10 - 20 = 70
  // at the end.
  RequestSupplySign({.actId = eventId, .day = 3}, {ResourceType::Diamond, 10});
  Answer<Protocol2104>();
  CHECK(WaitingRequests().empty());
  CHECK(GetDailySignRevertsLeft(eventId) == 1);
  // Day 2 gives an item, so the hero can still be changed. Day 3 pays out shards of the chosen
  // hero, and from then on the choice is fixed.
  CHECK_FALSE(IsDailySignHeroFixed(eventId));
  RequestSupplySign({.actId = eventId, .day = 3}, {ResourceType::Diamond, 20});
  Answer<Protocol2104>();
  CHECK(GetDailySignReceivedDays(eventId) == Numbers{1, 2, 3});
  CHECK(IsDailySignHeroFixed(eventId));
  CHECK(host::small::player.diamond == 70);
}

TEST_CASE_FIXTURE(SignInGame, "a made-up day that was fetched before its late reply counts once") {
  RequestSupplySign({.actId = eventId, .day = 2}, {ResourceType::Diamond, 10});
  // The fetched detail already holds day 2 and its revert. The late answer must notice that, or
  // the day would be listed twice and one more revert used up.
  Fetch({.circleSign = {{.detail = {{.revertCount = 1, .days = {1, 2}, .currentDay = 4}}}}});
  const int64_t left = GetDailySignRevertsLeft(eventId);
  Answer<Protocol2104>();
  CHECK(GetDailySignReceivedDays(eventId) == Numbers{1, 2});
  CHECK(GetDailySignRevertsLeft(eventId) == left);
}

TEST_CASE_FIXTURE(SignInGame, "the rewards for signed days come by their days, and the last one stays") {
  // Reward 2 needs one signed day and comes before reward 1, which needs three. With one day
  // signed the first is claimable and the second is not reached.
  for (const auto& [rewardId, state] : {std::pair(2, ClaimState::Claimable), {1, ClaimState::NotReached}}) {
    CHECK(GetDailySignNextReward(eventId).cfg->id == rewardId);
    CHECK(GetDailySignNextReward(eventId).state == state);
    RequestAccSignReward(eventId, rewardId);
    // The server's answer is enough to mark a reward as claimed, even one that was not reached by
    // the local count.
    Answer<Protocol2106>();
  }
  // With nothing left to claim, the last reward is returned as claimed, so callers get a row to
  // show.
  CHECK(GetDailySignNextReward(eventId).cfg->id == 1);
  CHECK(GetDailySignNextReward(eventId).state == ClaimState::Claimed);
}

TEST_CASE_FIXTURE(EventGame, "the seven-day login shows its stage, whose days are counted on") {
  GivenRows<ct_activity_login>({{.id = 1, .activity_id = eventId, .stage = 1, .days = 7},
                                {.id = 2, .activity_id = eventId, .stage = 2, .days = 11, .hero_reward = "401,5,1,0"},
                                {.id = 3, .activity_id = eventId, .stage = 2, .days = 10, .item_reward = "101,2"},
                                {.id = 4, .activity_id = eventId, .stage = 2, .days = 9}});
  // Day 3 of stage 2 follows the 7 days of stage 1 and counts as day 10. Rows 4 and 3, for days 9
  // and 10, are therefore reached, and row 2, for day 11, is not.
  GivenEvent(ActivityType::sevenSign, {.login = {{.stage = 2, .currentDay = 3}}});
  UpdateRewardOverData(eventId, 4);
  const auto days = GetSevenDayLogin(eventId);
  REQUIRE(IdsOf(days) == Numbers{4, 3, 2});
  CHECK(StatesOf(days) == "dcn");
  // A row without a reward gives the empty alternative, so std::get on it for an entry or a hero
  // would throw.
  CHECK(std::holds_alternative<std::monostate>(days[0].reward));
  CHECK(std::get<RewardEntry>(days[1].reward).rewardCount == 2);
  CHECK(std::get<RewardHero>(days[2].reward).star == 5);
}

TEST_CASE_FIXTURE(EventGame, "the aims of a tab follow the server's progress, and only a claimable one moves the dot") {
  std::vector<ct_activity_seven_days> rows{{.id = 9, .activity_id = eventId, .begin_day = 1, .tab_order = 2}};
  for (const int64_t id : {1, 2, 3})
    rows.push_back({.id = id, .activity_id = eventId, .begin_day = 1, .tab_order = 1, .task_order = id});
  GivenRows<ct_activity_seven_days>(rows);
  GivenEvent(ActivityType::sevenHapply, {.sevenDays = {{.currentDay = 1, .tasks = {{.taskId = 1, .state = 2}}}}});
  // Claimed aims go last: task 1 has state 2 and falls behind 2 and 3, which the server has not
  // mentioned. Task 9 belongs to tab 2.
  CHECK(IdsOf(GetSevenTaskData(eventId, 1, 1)) == Numbers{2, 3, 1});
  // Clears the events counted while the case was set up, so that the counts below start from zero.
  ForgetEvents();
  UpdateSevenTaskData(eventId, {{.taskId = 2, .progress = 4}});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_activity_red_point_update) == 0);
  // Two aims become claimable in one update and give one notification, not two.
  UpdateSevenTaskData(eventId, {{.taskId = 3, .state = 1}, {.taskId = 9, .state = 1}});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_activity_red_point_update) == 1);
  CHECK(IsLit());
  CHECK(IdsOf(GetSevenTaskData(eventId, 1, 1)) == Numbers{3, 2, 1});

  RequestSevenTaskBuy({.actId = eventId, .id = 2}, {});
  // The bought aim takes its state from the reply. It joins task 1 among the claimed ones, where
  // task_order decides.
  Answer<Protocol2107>({.task = ServerTask{.taskId = 2, .state = 2}});
  CHECK(IdsOf(GetSevenTaskData(eventId, 1, 1)) == Numbers{3, 1, 2});
  AddSevenTaskTotalScore(eventId, 10);
  RequestSevenTaskProgressReward(eventId, 5);
  Answer<Protocol2108>();
  CHECK(GetSevenTaskProgressRewardState(eventId, {.id = 5, .score = 10}) == ClaimState::Claimed);
}

TEST_CASE_FIXTURE(EventGame, "the accumulated login adds up the first item of what was claimed") {
  // Rewards 1 and 2 count, 3 + 4 = 7. The 50 of item 102 is left out as a second item, reward 3 is
  // not claimed, and 99 has no row.
  GivenRows<ct_activity_accumulated_login>(
      {{.id = 1, .item_reward = "101,3|102,50"}, {.id = 2, .item_reward = "101,4"}, {.id = 3, .item_reward = "101,9"}});
  GivenEvent(ActivityType::accLogin, {.accLogin = {{.claimMap = {{1, true}, {3, false}, {99, true}}}}});
  SetAccLoginReward(eventId, 2);
  CHECK(GetAccLoginRewardNum(eventId) == 7);
}

TEST_CASE_FIXTURE(EventGame, "month cards are sold by platform, and card 5 never ends") {
  // Card 2 has a state but no row and is never listed. The others are sorted by order, so card 4,
  // whose order is not set, comes first where it is sold.
  GivenRows<ct_recharge_card>(
      {{.id = 1, .order = 9}, {.card_type = 3, .id = 3, .order = 1}, {.id = 4}, {.id = 5, .order = 5}});
  const milliseconds tomorrow = Now() + 24h;
  GivenEvent(ActivityType::monthCard,
             {.monthCard = MonthCardDetail{
                  {{1, true, Now()}, {2, false, tomorrow}, {3, true, tomorrow}, {4, true}, {5, true, 1ms}}}});
  // Card 3 is listed on ios and card 4 on android; 5 and 1 appear on all three. The subscription
  // check is true exactly where card 3 leads the list.
  for (const auto& [system, cards] : {std::pair("android", Numbers{4, 5, 1}), {"win32", {5, 1}}, {"ios", {3, 5, 1}}}) {
    host::small::build.operatingSystem = system;
    CHECK(Each(GetMonthCardAll(eventId), &MonthCard::cardId) == cards);
    CHECK(IsMonthSubCard() == (cards[0] == 3));
  }
  // Card 1 ends at this very moment and no longer counts, and card 2 was not bought. Card 5 counts
  // although its end time is long past. The loop has left the platform at ios.
  CHECK(Each(Numbers{1, 2, 3, 4, 5}, IsCardIsBuy) == std::vector{false, false, true, false, true});
  EndEvent();
  CHECK_FALSE(IsCardIsBuy(5));
}

TEST_CASE_FIXTURE(EventGame, "a card that is paid for counts, also when its page has closed") {
  GivenRows<ct_recharge_card>({{.id = 5}});
  GivenEvent(ActivityType::monthCard, {.monthCard = MonthCardDetail{}});
  // The payment message makes the game fetch the details itself; no page is opened and no request
  // is made here.
  ServerSends(13990, Message13990{});
  Answer<Protocol2101>({.activities = {{.activityId = eventId, .monthCard = MonthCardDetail{{{5, true, 1ms}}}}}});
  CHECK(IsCardIsBuy(5));
}

TEST_CASE_FIXTURE(EventGame, "the VIP event is fetched once") {
  GivenRows<ct_vip_level>({{.vip = 3, .buff = "1087,2"}});
  Announce({.activity_id = eventId, .module_id = ActivityType::vip});
  int64_t fetched = 0;
  FetchVip([&] { ++fetched; });
  Answer<Protocol2101>({.activities = {{.activityId = eventId, .vip = VipDetail{.level = 3}}}});
  // The detail is already there, so nothing is sent. Two calls leave the count at one, so a caller
  // cannot rely on its callback running each time.
  FetchVip([&] { ++fetched; });
  CHECK(WaitingRequests().empty());
  CHECK(fetched == 1);
  CHECK(GetVipBuffById(1087) == 2);
}

TEST_CASE_FIXTURE(EventGame, "gifts for money know their purchases, also when the event is over") {
  GivenRows<ct_activity_universal_gift>({{.id = 1, .activity_id = eventId}});
  // One event carries three kinds of purchase to keep the setup short. Gift 2 has no row, yet its
  // count of 3 is known, because it is read from the fetched detail.
  GivenEvent(ActivityType::specialSale, {.dailyOptionHero = {{.todayRecharge = true}},
                                         .buyout = {{.gifts = {{.id = 2, .buyCount = 3}}}},
                                         .zeroBuy = {{.buyIds = {4}}}});
  const auto bought = [] {
    return std::tuple(GetDailyOptionalGift(eventId).isSoldOut, GetDailyPayGift(eventId, 2), GetZeroBuyById(eventId, 4));
  };
  CHECK(bought() == std::tuple(true, 3, true));
  EndEvent();
  CHECK(bought() == std::tuple(true, 3, true));
}

}  // namespace
}  // namespace game
