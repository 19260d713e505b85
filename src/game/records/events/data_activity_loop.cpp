/*
 * Joins the server's tasks of a recurring event with their table rows, and finds its leaderboards
 * in the table of rank bands. The tasks live in one list within `dailyCycle`: the readers look
 * them up there by id, and the two writers change them in place, or do nothing while the detail is
 * missing.
 */
#include "records/events/data_activity_loop.h"
#include "core/windows.h"
#include "records/events/activity_lists.h"
#include "records/tasks/task.h"
#include "tables/ct_activity_daily_cycle_rank.h"

namespace game {
namespace {

/// It says what the leaderboard counts.
const ct_activity_daily_cycle_rank* FindFirstBand(int64_t activityId, LoopRankRange range) {
  using Row = ct_activity_daily_cycle_rank;
  // The rows are sorted by id before they are filtered, so the first one left is the band with the
  // lowest id.
  const auto bands = KeepRows(GetActivityRows(activityId, &Row::id), &Row::rank_range, static_cast<int64_t>(range));
  return bands.empty() ? nullptr : bands.front();
}

}  // namespace

std::vector<ActivityLoopTask> GetActivityLoopTask(int64_t activityId) {
  const std::vector<ServerTask>& tasks = ReadActivity(activityId).dailyCycle->tasks;
  std::vector<ActivityLoopTask> list;
  for (const auto* cfg : GetActivityRows(activityId, &ct_activity_daily_cycle::id)) {
    // A row for which the server has sent no task is left out of the list.
    if (const ServerTask* task = FindActivityTask(tasks, cfg->id))
      list.push_back({{cfg, GetClaimState(*task)}, task->progress});
  }
  return SortedByState(std::move(list));
}

bool GetActivityLoopTaskRed(int64_t activityId) { return HasClaimableTask(ReadActivity(activityId).dailyCycle->tasks); }

int64_t GetActivityLoopFight(int64_t activityId) {
  return ReadActivity(activityId).dailyCycle->historyMaxPower.value_or(0);
}

std::vector<const Activity*> GetActivityLoopList() { return GetActivityListByModuleId(ActivityType::dailyLoop); }

bool HasActivityLoopBoard(int64_t activityId, LoopRankRange range) {
  return FindFirstBand(activityId, range) != nullptr;
}

RankBoard GetActivityLoopBoard(int64_t activityId, LoopRankRange range) {
  const auto* band = FindFirstBand(activityId, range);
  // A leaderboard without bands gets the type 0; ask HasActivityLoopBoard first.
  return {.actId = activityId, .rankRange = static_cast<int64_t>(range), .rankType = band ? band->rank_type : 0};
}

void MarkLoopTasksClaimed(int64_t activityId, std::optional<int64_t> taskId) {
  DailyCycleDetail* cycle = EditActivity(activityId, &Activity::dailyCycle);
  if (!cycle) return;
  for (ServerTask& task : cycle->tasks) {
    // With a `taskId` the present state is not asked. Without one, tasks still in progress stay as
    // they are.
    if (taskId ? task.taskId == *taskId : task.state == TaskState::Claimable) task.state = TaskState::Claimed;
  }
}

void UpdateActivityLoopTaskRed(int64_t activityId, const std::vector<ServerTask>& tasks) {
  DailyCycleDetail* cycle = EditActivity(activityId, &Activity::dailyCycle);
  if (!cycle) return;
  StoreActivityTasks(cycle->tasks, tasks);
  // Looks at the changed tasks alone, after they were stored, so that the dot is read from the new
  // state.
  if (HasClaimableTask(tasks)) SetActivityShowRed(activityId);
}

}  // namespace game
