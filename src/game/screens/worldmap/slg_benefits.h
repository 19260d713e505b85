/// The bonuses that troops have on the shared world map, as rallies, reinforcements and reports list them.
#pragma once
#include "core/core.h"

namespace game {

enum class SLGBenefitGroup { Hp, Attack, Shield };

struct SLGBenefitKind {
  int64_t buffType;
  const char* nameKey;
};
/// The kinds of a group, in the order in which they are listed. Bonuses of other types are never shown.
std::vector<SLGBenefitKind> GetSLGBenefitKinds(SLGBenefitGroup group);

/// "+5.00%" for 0.05
std::string FormatSLGBenefit(double fraction);

}  // namespace game
