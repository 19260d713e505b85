/*
 * Compares the level of the player's headquarters with the configured minimum for rebuilding, and
 * returns both verdict and minimum.
 */
#include "alliance/services/data_corps_building.h"
#include "host/data_building.h"

namespace game {

CorpsRebuildCheck CorpsBuildingIsCanRebuild() {
  const int64_t levelNeeded = GetCorpsConstValue(CORPS_CONST_KEY::rebuild_base_level);
  return {.isCanRebuild = host::DataBuilding::GetPlayerHQLevel() >= levelNeeded, .levelNeeded = levelNeeded};
}

}  // namespace game
