/// The table of what a war pays for each way it can end, in the reward previews of the alliance war and the card war.
#pragma once
#include "ui/view.h"

namespace game {

/// The outcomes count from 1: a win, a tie, a defeat, and no opponent.
inline constexpr int64_t warOutcomeCount = 4;

/// The popup's title and the heads of its columns.
void ShowWarOutcomeHeads(const View& popup);

struct AllianceGain {
  int64_t score;
  int64_t goods;
};
/// The name of an outcome and what it brings the alliance. The caller draws what the members get.
void ShowWarOutcome(const View& line, int64_t outcome, const AllianceGain& gain);

}  // namespace game
