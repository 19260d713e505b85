/// How the draws, the wheels and the wishing pool tell their chances.
#pragma once
#include "core/core.h"

namespace game {

struct Drop {
  RewardEntry reward;
  int64_t weight = 0;  // how likely it is, compared with the others
};
/// "Gold x5  :    25.00%" as rich text. `times` stands between name and count.
std::string FormatDropRate(const Drop& drop, double totalWeight, std::string_view times = " x");

}  // namespace game
