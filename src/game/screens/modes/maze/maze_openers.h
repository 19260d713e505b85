#pragma once
#include "core/enums.h"

namespace game {

/// Fetches the current layer and opens the board, whether or not the maze is unlocked.
void OpenMazeView();
/// Sells the energy that is missing to the maximum.
void OpenBuyEnergyWindow(RecoverTimeType energy);

}  // namespace game
