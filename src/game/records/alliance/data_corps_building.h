/// The alliance building in the player's city: a ruin that is rebuilt once, then a building of several shapes.
#pragma once
#include "records/alliance/data_corps.h"
#include "tables/ct_trans.h"

namespace host {
class CityObject;
}

namespace game {

struct CorpsRebuildCheck {
  bool isCanRebuild = false;
  int64_t levelNeeded = 0;  // of the headquarters
};
CorpsRebuildCheck CorpsBuildingIsCanRebuild();
/// Whether the object is the alliance building, and lies in ruins.
bool IsCorpsBuildingRuin(const host::CityObject& object);
/// A ruin that can be rebuilt. Its copy in the editor of city layouts never can.
bool WaitsForRebuilding(const host::CityObject& object);

/// One row for each shape, by the technology that unlocks it.
std::vector<const ct_trans*> GetCorpsBuildAllCfg();
/// The contribution that a change to the shape costs; absent for a shape that the building's level does not have.
std::optional<int64_t> GetCorpsBuildCost(int64_t shape, int64_t buildingLevel);

/// `diamonds` is the price of missing gold, as CheckResourceEnough answers it.
void RequestRebuildCorpsBuilding(int64_t diamonds, Action onDone = {});
/// Changes the building's shape, for the player's `contributionNum`: see GetCorpsBuildCost.
void RequestCorpsChangeBuild(int64_t shape, Action onDone = {});

}  // namespace game
