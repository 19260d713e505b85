/*
 * Checks when an event shows a red dot. DotGame sets up goals and the player's level so that most
 * rewards are reached at 5, and MakeRules pairs a record that lights the dot with a similar one
 * that does not. One loop takes each pair through the same steps: announce the event, fetch the
 * dark record, fetch the lit one, end the event. The tests after it cover dots that follow a free
 * gift, an item in the bag or a message from the server.
 */
#include "host/small/world/city.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity_recruit.h"
#include "records/player/data_item.h"
#include "tables/ct_activity_alliance_treasure.h"
#include "tables/ct_activity_recharge_task.h"
#include "tables/ct_activity_turntable.h"
#include "tables/ct_exchange_shop.h"
#include "tables/ct_holiday_turntable_task.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

struct DotGame : EventGame {
  /// One reward of each kind, reached at 5.
  DotGame() {
    constexpr int64_t id = eventId;
    host::small::player.level = 5;
    host::small::city.buildings = {
        {.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, .level = 5}};
    // Exactly the price of the goods in the exchange shop below, so these are affordable for both
    // records of that event. The record's red point alone decides.
    ModifyItemNum(ticket, 5);
    GivenRows<ct_recharge_first>({{.id = 1, .activity_id = id}});
    GivenRows<ct_recharge_daily_first>({{.id = 1, .activity_id = id, .add_price = 4.5}});
    // The same 4.5 as for the daily recharge, but judged differently. The daily goal is met at
    // exactly 4.5, while this one is still dark at 4.9 and lights at 5.
    GivenRows<ct_recharge_accumulate>({{.id = 1, .activity_id = id, .add_price = 4.5}});
    // Gift 2 has a recharge id and so costs money. It must not light the dot even while it is
    // unsold.
    GivenRows<ct_recharge_super>({{.id = 1, .buy_nums = 1}, {.id = 2, .buy_nums = 1, .recharge_id = 3}});
    GivenRows<ct_recharge_super_score>({{.id = 1, .score = 5}});
    // Level 6 is out of reach for a player of level 5, so claiming row 1 is enough to put the dot
    // out. The main city levels below work the same way with the headquarters.
    GivenRows<ct_recharge_growth>({{.id = 1, .player_lv = 5}, {.id = 2, .player_lv = 6}});
    // Day 12 is the fifth day of stage 2, after the seven days of stage 1. A current day of 5
    // therefore reaches it, and 4 does not.
    GivenRows<ct_activity_login>({{.id = 1, .activity_id = id, .stage = 2, .days = 12}});
    // The number of signed days counts, not the latest: days 1 and 3 together meet this goal of 2,
    // day 3 alone does not.
    GivenRows<ct_activity_register_days>({{.id = 1, .day = 2}});
    GivenRows<ct_activity_seven_days>({{.id = 1, .activity_id = id, .begin_day = 5}});
    GivenRows<ct_activity_seven_days_score>({{.id = 1, .activity_id = id, .score = 5}});
    GivenRows<ct_activity_recruit_deadline>({{.id = 1, .activity_id = id, .accumulate_times = 5}});
    GivenRows<ct_activity_accumulated_login>({{.id = 1, .activity_id = id, .days = 5}});
    GivenRows<ct_activity_main_city_level>(
        {{.id = 1, .activity_id = id, .level = 5}, {.id = 2, .activity_id = id, .level = 6}});
    GivenRows<ct_activity_recharge_task>({{.id = 1, .activity_id = id, .buy_nums = 5}});
    // Type 2 looks at the player's own progress. The same 5 as progress of the alliance leaves the
    // dot dark.
    GivenRows<ct_activity_alliance_treasure>({{.id = 1, .activity_id = id, .type = 2, .recharge_score = 5}});
    // An optional slot lights the dot until an option is chosen. Index 0 is already a choice.
    GivenRows<ct_activity_turntable>({{.id = 1, .activity_id = id, .is_optional = 1}});
    GivenRows<ct_holiday_turntable_task>({{.id = 1, .activity_id = id, .score = 5}});
    GivenRows<ct_exchange_shop>({{.id = 1, .limit = 1, .cost = ticket, .origin_price = 5}});
    // A claim is stored under the number of days, so the dark record holds a claimed 5 and not a
    // row id.
    GivenRows<ct_recharge_ss_login>({{.activity_id = id, .days = 5}});
    GivenRows<ct_activity_universal_task>({{.id = 1, .activity_id = id, .para2 = "5"}});
  }
};

// One expectation: the two records should differ only in what the rule looks at, or a dark result
// would prove little. A kind of event with several reasons for a dot has several entries.
struct Rule {
  int64_t moduleId;
  ActivityRecord lit, dark;
  // True if the dot goes out when the event ends. For the other kinds it stays due.
  bool endsWithEvent = false;
};

// The battle pass needs free award 0 marked as claimed in all its records, because an untouched
// level 0 would light the dot by itself. For the double surprise the pair is purchases and claims:
// 2 and 1 leave one to claim, 2 and 2 leave none.
std::vector<Rule> MakeRules(milliseconds now) {
  using namespace ActivityType;
  // State 1 is a finished task whose reward waits, and state 2 one whose reward was taken.
  const std::vector<ServerTask> claimable{{.taskId = 1, .state = 1}}, claimed{{.taskId = 1, .state = 2}};
  // A card lights the dot while it runs and today's reward is not taken. One that ends exactly now
  // is already over.
  const auto card = [](milliseconds end, bool isClaimed) {
    return ActivityRecord{.monthCard = MonthCardDetail{{{1, true, end, isClaimed}}}};
  };
  // clang-format off
  return {
      {firstpay, {.firstRecharge = {{.detail = {{1, now}}}}}, {.firstRecharge = {{.detail = {{1, now, {1}}}}}}},
      {dailyAccumulate, {.dailyRecharge = {{.addPrice = 4.5}}}, {.dailyRecharge = {{.addPrice = 4.4}}}},
      {accumulate, {.accRecharge = {{.addPrice = 5}}}, {.accRecharge = {{.addPrice = 4.9}}}},
      {packGift, {.superGift = {{.detail = {{.id = 1}}}}}, {.superGift = {{.detail = {{1, 1}, {.id = 2}}}}}},
      {packGift, {.superGift = {{.score = 5}}}, {.superGift = {{.score = 5, .scoreId = {1}}}}},
      {growth, {.growth = GrowthDetail{}}, {.growth = {{.claimed = {1}}}}},
      {monthCard, card(now + 1s, false), card(now, false)},
      {monthCard, card(now + 1s, false), card(now + 1s, true)},
      {sevenSign, {.login = {{.stage = 2, .currentDay = 5}}}, {.login = {{.stage = 2, .currentDay = 4}}}},
      {dailySign, {.circleSign = {{.detail = {{.days = {1, 3}}}}}}, {.circleSign = {{.detail = {{.days = {3}}}}}}},
      {sevenHapply, {.sevenDays = {{.currentDay = 5, .tasks = claimable}}},
                    {.sevenDays = {{.currentDay = 4, .tasks = claimable}}}},
      {sevenHapply, {.sevenDays = {{.totalScore = 5}}}, {.sevenDays = {{.totalScore = 5, .claimed = {1}}}}},
      {recruitLimit, {.limitRecruit = {{.progress = 5}}}, {.limitRecruit = {{.progress = 4}}}},
      {accLogin, {.accLogin = {{.loginDay = 5}}}, {.accLogin = {{.loginDay = 5, .claimMap = {{1, true}}}}}},
      {cityUp, {.mainCityLv = MainCityLvDetail{}}, {.mainCityLv = {{.claimed = {1}}}}},
      {ssActivity, {.ssGift = {{.login = {{.days = 5}}}}}, {.ssGift = {{.login = {{.days = 5, .claimed = {5}}}}}}},
      {sssActivity, {.sssGift = {{.task = {{.value = 5}}}}}, {.sssGift = {{.task = {{.value = 4}}}}}},
      {dailyLoop, {.dailyCycle = {{.tasks = claimable}}}, {.dailyCycle = {{.tasks = claimed}}}},
      {alliancescout, {.allianceTreasure = {{.mineProgress = 5}}}, {.allianceTreasure = {{.allianceProgress = 5}}}},
      {doubleSurprise, {.doubleSurprise = {{.tasks = {{1, {2, 1}}}}}}, {.doubleSurprise = {{.tasks = {{1, {2, 2}}}}}}, true},
      {turnTable, {.turntable = TurntableDetail{}}, {.turntable = {{.optionalSelect = {{1, 0}}}}}, true},
      {vip, {.vip = VipDetail{}}, {.vip = {{.todayAward = true}}}, true},
      {battlePass, {.battlePass = {{.paid = true, .freeAwardId = {0}}}}, {.battlePass = {{.freeAwardId = {0}}}}, true},
      {battlePass, {.battlePass = {{.freeAwardId = {0}, .tasks = claimable}}}, {.battlePass = {{.freeAwardId = {0}}}}, true},
      {bingo, {.bingo = {{.totalScore = 2, .claimed = {1}}}}, {.bingo = {{.totalScore = 1, .claimed = {1}}}}, true},
      {festivalTurnTable, {.holidayTurntable = {{.score = 5}}}, {.holidayTurntable = {{.score = 4}}}, true},
      {loginReward, {.accLogin2 = {{.tasks = claimable}}}, {.accLogin2 = {{.tasks = claimed}}}, true},
      {convertShop, {.exchangeShop = {{.redPoint = true}}}, {.exchangeShop = ExchangeShopDetail{}}, true},
      {community, {.community = {{.channelDetails = {{2, 9}}}}},
                  {.community = {{.channelDetails = {{2, 9}}, .awardDetails = {{2, true}}}}}, true},
      {ActivityType::bind, {.bind = {{.isBind = true}}}, {.bind = {{.isBind = true, .awarded = true}}}, true},
  };
  // clang-format on
}

TEST_CASE_FIXTURE(DotGame, "each kind of event has its dot by its own rule, and none without details") {
  for (const Rule& rule : MakeRules(Now())) {
    CAPTURE(rule.moduleId);
    // Clears the records and the event table, so that the dot of the previous rule cannot carry
    // over to this one.
    gActivityData = {};
    GivenRows<ct_activity>({});
    Announce({.activity_id = eventId, .module_id = rule.moduleId, .param2 = "1"});
    // The event is announced but has no details yet, and no rule may light a dot from the
    // announcement alone.
    CHECK_FALSE(IsActivityDotDue(eventId));
    // Dark comes first, so the lit record has to change the answer and cannot pass on an older
    // state.
    Fetch(rule.dark);
    CHECK_FALSE(IsLit());
    Fetch(rule.lit);
    CHECK(IsLit());
    EndEvent();
    // Comparing the two flags with != asks for opposites: due if the rule outlives the event, not
    // due if it ends with it.
    CHECK(IsActivityDotDue(eventId) != rule.endsWithEvent);
  }
}

TEST_CASE_FIXTURE(EventGame, "a limited gift has a dot while one is left that costs no money") {
  GivenRows<ct_activity_universal_gift>({{.id = 1, .activity_id = eventId, .buy_nums = 1},
                                         {.id = 2, .activity_id = eventId, .buy_nums = 1, .recharge_id = 3}});
  GivenEvent(ActivityType::limitGift, {});
  // A gift that the record does not list counts as not bought, so free gift 1 is still left.
  CHECK(IsLit());
  Fetch({.limitGift = {{.gifts = {{.id = 1, .buyCount = 1}}}}});
  // Gift 1 has reached its limit of one purchase. Gift 2 is still for sale but needs a recharge,
  // so it does not count.
  CHECK_FALSE(IsLit());
}

TEST_CASE_FIXTURE(EventGame, "the promotion has a dot while the player holds a ticket") {
  GivenEvent(ActivityType::riceNoddles, {});
  CHECK_FALSE(IsLit());
  // The event's record stays empty throughout. The number of items held decides.
  ModifyItemNum(Rice_Noddle_ItemId, 1);
  CHECK(IsActivityDotDue(eventId));
}

TEST_CASE_FIXTURE(EventGame, "the server lights an event without a rule, and with it the HUD, until it is read anew") {
  Announce({.activity_id = eventId, .type = FUNC_UNLOCK_TYPE::payRoom, .module_id = ActivityType::diamondShop});
  // No event has the id 99, so neither the message nor the reading of it may send an update.
  ServerSends(12180, Message12180{.activityId = 99});
  SetActivityShowRed(99);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_activity_red_point_update) == 0);
  ServerSends(12180, Message12180{.activityId = eventId});
  CHECK(GetActivityHUDRed(FUNC_UNLOCK_TYPE::payRoom));
  // The HUD gathers dots by the type of the event, so the entry of another type stays dark.
  CHECK_FALSE(GetActivityHUDRed(FUNC_UNLOCK_TYPE::welfare));
  SetActivityShowRed(eventId);
  CHECK_FALSE(GetActivityHUDRed(FUNC_UNLOCK_TYPE::payRoom));
  // One update for lighting the dot and one for reading it.
  CHECK(CountEvents(EVENT_TYPE::e_event_type_activity_red_point_update) == 2);

  ServerSends(12180, Message12180{.activityId = eventId});
  // A light from the server does not outlast the event, even if the player never looked at it.
  EndEvent();
  CHECK_FALSE(GetActivityHUDRed(FUNC_UNLOCK_TYPE::payRoom));
}

}  // namespace
}  // namespace game
