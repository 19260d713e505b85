/// The recurring event: daily tasks, the player's best power, and leaderboards of players and of alliances.
#pragma once
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"
#include "tables/ct_activity_daily_cycle.h"

namespace game {

struct ActivityLoopTask : ActivityEntry<ct_activity_daily_cycle> {
  int64_t progress = 0;
};
std::vector<ActivityLoopTask> GetActivityLoopTask(int64_t activityId);
bool GetActivityLoopTaskRed(int64_t activityId);
int64_t GetActivityLoopFight(int64_t activityId);
/// The open recurring events, the lowest id first.
std::vector<const Activity*> GetActivityLoopList();

enum class LoopRankRange { Players = 1, Alliances = 2 };
/// Whether the places on that leaderboard bring anything.
bool HasActivityLoopBoard(int64_t activityId, LoopRankRange range);
/// Names the leaderboard for RequestActivityRank. Its `rankType` is what the event counts: 11 power, 12 speed-ups, 15
/// draws, 16 items.
RankBoard GetActivityLoopBoard(int64_t activityId, LoopRankRange range);

/// Marks one task as claimed or, without `taskId`, all that could be claimed.
void MarkLoopTasksClaimed(int64_t activityId, std::optional<int64_t> taskId = {});
/// Stores tasks that have changed. If one can be claimed, the event's dot is read anew.
void UpdateActivityLoopTaskRed(int64_t activityId, const std::vector<ServerTask>& tasks);

}  // namespace game
