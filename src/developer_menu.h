/// What the host's debug menu lists, and what its buttons do. Published builds have window_temp_replace in its place.
#pragma once
#include "core/core.h"

namespace game {

void InstallDeveloperMenu();

}  // namespace game
