/// What the box of rewards beside a game counts towards.
#pragma once
#include "records/events/data_activity.h"

namespace game {

/// The number that the first unclaimed reward asks for or, once all are claimed, the last. 0 without any.
inline int64_t GetNextGoal(const std::vector<ActivityGoal>& sortedByState) {
  if (sortedByState.empty()) return 0;
  const bool areAllClaimed = sortedByState.front().state == ClaimState::Claimed;
  return (areAllClaimed ? sortedByState.back() : sortedByState.front()).progressMax;
}

}  // namespace game
