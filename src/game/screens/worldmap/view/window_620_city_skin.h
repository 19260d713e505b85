#pragma once
#include "protocol/module_60_slg.h"
#include "ui/view.h"

namespace game {

/// Dresses a city or a shadow city as its owner has it. The player's own plays its landing when it has just moved.
void UpdateCitySkin(const View& city, const SLGUnitRecord& unit);

}  // namespace game
