/*
 * Sets up table rows and an event, pushes task updates and claims through the record, and compares
 * the sorted list, its states and the red dot. The second case follows a leaderboard request from
 * opening the view to the parameters of its window.
 */
#include "screens/events/ranks/window_966_activity_loop_rank.h"
#include "tables/ct_activity_daily_cycle_rank.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(EventGame, "a recurring task is found by its id, wherever it stood in the list") {
  GivenRows<ct_activity_daily_cycle>({{.id = 1, .activity_id = eventId},
                                      {.id = 2, .activity_id = eventId},
                                      {.id = 3, .activity_id = eventId},
                                      {.id = 4, .activity_id = 99}});
  // Task 4 is dropped because its row belongs to event 99, and task 2 is absent until an update
  // names it, so the list has two entries at first and three later.
  GivenEvent(ActivityType::dailyLoop, {.dailyCycle = {{.tasks = {{.taskId = 3}, {.taskId = 4}, {.taskId = 1}}}}});
  UpdateActivityLoopTaskRed(eventId, {{.taskId = 1, .progress = 5}});
  CHECK_FALSE(IsLit());
  CHECK(Each(GetActivityLoopTask(eventId), &ActivityLoopTask::progress) == Numbers{5, 0});
  UpdateActivityLoopTaskRed(eventId, {{.taskId = 3, .state = 1}, {.taskId = 2, .state = 1}});
  CHECK(IsLit());
  CHECK(IdsOf(GetActivityLoopTask(eventId)) == Numbers{2, 3, 1});

  MarkLoopTasksClaimed(eventId, 2);
  CHECK(StatesOf(GetActivityLoopTask(eventId)) == "cnd");
  // Without an id just the claimable entries are claimed: task 3 goes from c to d, while the
  // unfinished task 1 stays n.
  MarkLoopTasksClaimed(eventId);
  CHECK(StatesOf(GetActivityLoopTask(eventId)) == "ndd");
}

TEST_CASE_FIXTURE(EventGame, "a recurring leaderboard is asked for as its first band says, and not without one") {
  StandInFor(WindowId::ActivityLoopRank);
  GivenRows<ct_activity_daily_cycle_rank>({{.id = 2, .activity_id = eventId, .rank_range = 2, .rank_type = 12},
                                           {.id = 1, .activity_id = eventId, .rank_range = 2, .rank_type = 15}});
  OpenActivityLoopRankView(eventId, LoopRankRange::Players);
  CHECK(WaitingRequests().empty());
  OpenActivityLoopRankView(eventId, LoopRankRange::Alliances);
  // The band with the lowest id decides, not the row given first, hence 15 and not 12.
  CHECK(Answer<Protocol2116>({.self = RankEntry{.rank = 4}}) == Protocol2116{eventId, 15, 2});
  CHECK(ParamsOf<ActivityLoopRankParams>().rankData.self->rank == 4);
}

}  // namespace
}  // namespace game
