#pragma once
#include "records/events/data_activity_loop.h"

namespace game {

/// The rewards of a leaderboard, and what the player's own place earns. Window 982 is the same for the SSS event, which
/// ranks players only: `OpenWindow(params, WindowId::ActivitySSSRankReward)`.
struct ActivityLoopRankRewardParams {
  static constexpr WindowId window = WindowId::ActivityLoopRankReward;
  int64_t actId;
  LoopRankRange tabIndex = LoopRankRange::Players;  // shown first
};

}  // namespace game
