#pragma once
#include "records/events/data_activity_loop.h"

namespace game {

/// The leaderboards of the recurring events. OpenActivityLoopRankView fetches the first one.
struct ActivityLoopRankParams {
  static constexpr WindowId window = WindowId::ActivityLoopRank;
  int64_t actId;
  LoopRankRange rankRange;
  ActivityRank rankData;  // of that event and range
};
/// Fetches a leaderboard and opens its window, unless its places bring nothing.
void OpenActivityLoopRankView(int64_t activityId, LoopRankRange range);

}  // namespace game
