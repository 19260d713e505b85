#pragma once
#include "records/events/data_activity.h"

namespace game {

/// What the places of an event's leaderboard bring. Window 1122 takes the same, for the leaderboards of window 1121.
struct BossRankRewardParams {
  static constexpr WindowId window = WindowId::BossRankReward;
  RankBoard board;
  std::optional<int64_t> ownRank;  // absent when the player is not on it
};

}  // namespace game
