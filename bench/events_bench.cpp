/*
 * Measures how long it takes to find that no event needs a red dot. The setup writes table rows
 * for each event, then builds events whose progress is high and whose claims name those same rows;
 * RowIds supplies the ids to both sides, so they have to change together. Each timed pass asks the
 * rule of every event, stores the answer in the event, and then asks for the icon of each hub. An
 * icon that lights up makes the result an error.
 */
#include <benchmark/benchmark.h>
#include <fmt/ranges.h>
#include <numeric>
#include "core/tables.h"
#include "core/timeutils.h"
#include "host/small/runtime.h"
#include "host/small/td.h"
#include "records/events/data_activity.h"

namespace game {
namespace {

namespace small = host::small;

// Must not exceed 100: the ids of neighbouring events are 100 apart, and a row's place is worked
// out from the last two digits of its id.
constexpr int64_t rowsOfAnEvent = 12;

/// The ids of an event's rows in each of its tables.
std::vector<int64_t> RowIds(int64_t activityId) {
  std::vector<int64_t> ids(rowsOfAnEvent);
  // Event 3 gets the ids 300 to 311.
  std::iota(ids.begin(), ids.end(), activityId * 100);
  return ids;
}

/// `cells` is a line of CSV, in which {0} is the row's id, {1} the event and {2} the row's place in it, from 1.
void PutRows(std::string_view table, std::string_view columns, std::string_view cells, int64_t eventCount) {
  std::string csv = fmt::format("{}\n", columns);
  for (int64_t activityId = 1; activityId <= eventCount; ++activityId) {
    // The pattern is known only at run time, hence fmt::runtime. For the third row of event 3,
    // "{0},{1},{2}" becomes "302,3,3".
    for (const int64_t id : RowIds(activityId))
      csv += fmt::format(fmt::runtime(cells), id, activityId, id % 100 + 1) + "\n";
  }
  small::SetTable(table, csv, "the benchmark");
}

void PutTables(int64_t events) {
  PutRows("ct_recharge_first", "id,activity_id,tab_order", "{0},{1},{2}", events);
  PutRows("ct_recharge_daily_first", "id,activity_id,add_price", "{0},{1},{2}", events);
  PutRows("ct_recharge_accumulate", "id,activity_id,add_price", "{0},{1},{2}", events);
  PutRows("ct_recharge_super", "id,activity_id,buy_nums", "{0},{1},1", events);
  // Tables that are given 1 instead of the number of events hold just the rows 100 to 111, which
  // MakeSpentEvent names as `shared`.
  PutRows("ct_recharge_super_score", "id,score", "{0},{2}", 1);
  PutRows("ct_recharge_growth", "id,player_lv", "{0},0", 1);
  // The days here are row ids, not places, so a list of claimed ids is also a list of claimed
  // days.
  PutRows("ct_recharge_ss_login", "activity_id,days", "{1},{0}", events);
  PutRows("ct_recharge_ss_task", "id,activity_id,activation", "{0},{1},{2}", events);
  // The price holds a comma, so it is quoted to stay one cell.
  PutRows("ct_recharge_ss_gift", "id,activity_id,buy_type,buy_nums,price", "{0},{1},1,1,\"5,0\"", events);
  PutRows("ct_recharge_ss_progress", "id,activity_id,round,times", "{0},{1},1,{2}", events);
  PutRows("ct_activity_login", "id,activity_id,stage,days", "{0},{1},1,{2}", events);
  PutRows("ct_activity_register_days", "id,day", "{0},{2}", 1);
  PutRows("ct_activity_seven_days_score", "id,activity_id,score", "{0},{1},{2}", events);
  PutRows("ct_activity_recruit_deadline", "id,activity_id,accumulate_times", "{0},{1},{2}", events);
  PutRows("ct_activity_accumulated_login", "id,activity_id,days", "{0},{1},{2}", events);
  PutRows("ct_activity_main_city_level", "id,activity_id,level", "{0},{1},0", events);
  PutRows("ct_activity_recharge_task", "id,activity_id,buy_nums", "{0},{1},3", events);
  PutRows("ct_activity_alliance_treasure", "id,activity_id,type,recharge_score", "{0},{1},1,{2}", events);
  PutRows("ct_activity_turntable", "id,activity_id,order", "{0},{1},{2}", events);
  PutRows("ct_activity_universal_task", "id,activity_id,para2", "{0},{1},{2}", events);
  PutRows("ct_activity_universal_gift", "id,activity_id,buy_type,buy_nums,price", "{0},{1},1,1,\"5,0\"", events);
  PutRows("ct_activity_universal_progress", "id,activity_id,round,times", "{0},{1},\"1,5\",{2}", events);
  PutRows("ct_holiday_turntable_task", "id,activity_id,score", "{0},{1},{2}", events);
  // There is no event column here; the same ids stand in param2 of the event's row in ct_activity.
  PutRows("ct_exchange_shop", "id,limit,cost,origin_price", "{0},-1,180140001,{2}", events);
}

/// The details of every kind, with all reached and all claimed: no rule finds anything, so each reads to its end.
Activity MakeSpentEvent(int64_t activityId) {
  // More than the places in the tables, which end at 12, and than the days of
  // ct_recharge_ss_login, which reach 6011 with 60 events.
  constexpr int64_t much = 100'000;
  const std::vector<int64_t> all = RowIds(activityId), shared = RowIds(1);  // tables without an event
  const SSRecruit draws{.round = 1, .progress = much, .claimed = all};
  Activity event{{.activityId = activityId, .startAt = timeutils::ServerTime(), .duration = 24h}};
  event.dailyRecharge = DailyRechargeDetail{much, all};
  event.accRecharge = AccRechargeDetail{much, all};
  event.superGift = SuperGiftDetail{.score = much, .scoreId = shared};
  event.growth = GrowthDetail{.claimed = shared};
  event.monthCard = MonthCardDetail{{{1, true, event.EndTime(), true}, {2, true}, {3, true}, {4, true}, {5, true}}};
  event.login = LoginDetail{1, much, all};
  event.circleSign.edit().detail = CircleSignState{.days = all, .accId = shared};
  event.sevenDays = SevenDaysDetail{.totalScore = much, .claimed = all};
  event.limitRecruit = LimitRecruitDetail{much, all};
  event.mainCityLv = MainCityLvDetail{all};
  event.allianceTreasure = AllianceTreasureDetail{.allianceProgress = much, .claimed = all};
  event.turntable = TurntableDetail{};
  event.holidayTurntable = HolidayTurntableDetail{.score = much, .claimed = all};
  event.exchangeShop = ExchangeShopDetail{.redPoint = true};
  event.bingo = BingoDetail{.totalScore = 9, .claimed = {1, 2, 3, 4, 5, 6, 7, 8, 9}};
  event.vip = VipDetail{.todayAward = true};
  event.accLogin.edit().loginDay = much;
  // Has to follow the assignments above: setting superGift as a whole after this loop would throw
  // away the purchases added here.
  for (const int64_t id : all) {
    event.firstRecharge.edit().detail.push_back({.id = id, .claimedDay = {1, 2, 3}});
    event.superGift.edit().detail.push_back({.id = id, .buyCount = 1});
    event.accLogin.edit().claimMap[id] = true;
    event.doubleSurprise.edit().tasks[id] = {1, 1};
    event.limitGift.edit().gifts.push_back({id, 1});
    event.accLogin2.edit().tasks.push_back({.taskId = id, .state = 2});
  }
  // Copies the twelve tasks that the loop has just put into accLogin2, so it cannot move above the
  // loop.
  event.sevenDays.edit().tasks = event.dailyCycle.edit().tasks = event.accLogin2->tasks;
  // Levels 0 to 40, so that both claim lists of the battle pass reach its level of 40.
  std::vector<int64_t> levels(41);
  std::iota(levels.begin(), levels.end(), 0);
  event.battlePass = BattlePassDetail{40, 0, true, levels, levels, event.accLogin2->tasks};
  const SSTask tasks{much, all};
  // A reference into limitGift, which must not change until the gifts have been copied below.
  const auto& gifts = event.limitGift->gifts;
  // Throws unless ct_activity already has a row for this event. Every kind other than ssActivity
  // gets the second detail, whether or not it is an sssActivity.
  if (Table<ct_activity>().at(activityId).module_id == ActivityType::ssActivity)
    event.ssGift = SSGiftDetail{.login = SSLogin{much, all}, .task = tasks, .gifts = gifts, .recruit = draws};
  else
    event.sssGift = SSSGiftDetail{.recruit = draws, .task = tasks, .gifts = gifts};
  return event;
}

// Used both to place the events and to choose the icons asked for, so no event sits in a hub that
// is left out.
constexpr int64_t hubs[] = {FUNC_UNLOCK_TYPE::welfare, FUNC_UNLOCK_TYPE::payRoom, FUNC_UNLOCK_TYPE::activity,
                            FUNC_UNLOCK_TYPE::activityMain2};

/// Of the kinds that have a rule, in turn.
void StartWithEvents(int64_t count) {
  using namespace ActivityType;
  // With 28 kinds and 4 hubs, a kind meets the same hub each time. Event 60 takes kind 60 % 28 =
  // 4, sevenSign, and hub 60 % 4 = 0, welfare.
  constexpr int64_t kinds[] = {
      firstpay,       dailyAccumulate,   accumulate,  packGift,    sevenSign,   dailySign,  sevenHapply,
      growth,         recruitLimit,      accLogin,    cityUp,      ssActivity,  dailyLoop,  sssActivity,
      doubleSurprise, alliancescout,     turnTable,   monthCard,   vip,         battlePass, bingo,
      limitGift,      festivalTurnTable, riceNoddles, loginReward, convertShop, community,  ActivityType::bind};
  small::Reset();
  ResetAll();
  small::ProvideSchemaTables();
  PutTables(count);
  std::string csv = "activity_id,module_id,type,param2\n";
  for (int64_t id = 1; id <= count; ++id) {
    // The joined ids contain commas, so the last cell is quoted.
    csv += fmt::format("{},{},{},\"{}\"\n", id, kinds[id % std::ssize(kinds)], hubs[id % std::ssize(hubs)],
                       fmt::join(RowIds(id), ","));
  }
  small::SetTable("ct_activity", csv, "the benchmark");
  // Comes after ct_activity is set, because MakeSpentEvent looks up the event's row there.
  for (int64_t id = 1; id <= count; ++id) gActivityData.activities[id] = MakeSpentEvent(id);
}

/// The rule of every event, and then the icons of the HUD.
void EventDots(benchmark::State& state) {
  StartWithEvents(state.range(0));
  int64_t lit = 0;
  for (auto _ : state) {
    for (auto& [activityId, event] : gActivityData.activities) event.showRed = IsActivityDotDue(activityId);
    for (const int64_t hub : hubs) lit += GetActivityHUDRed(hub);
  }
  // The sum covers all passes and is checked after the loop, outside the timing.
  if (lit > 0) state.SkipWithError("a rule has found something, and so has not read to its end");
}
// Sixty events are enough for each of the 28 kinds to occur at least twice.
BENCHMARK(EventDots)->Arg(60)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
