/// Why a technology of the armory cannot be raised.
#pragma once
#include "core/core.h"

namespace game {

struct TechnologyLimitTexts {
  std::string label, toast;
};
/// `limit` is a Technology_Upgrade_LimitType. Both texts are empty where there is no reason to show.
TechnologyLimitTexts GetTechnologyLimitTexts(int64_t modelId, int64_t limit);

}  // namespace game
