/// Items for the work in a building. speedup.h has the waits of all kinds, and what else ends them.
#pragma once
#include "protocol/module_12_building.h"
#include "records/city/speedup.h"

namespace game {

/// A building that is neither upgraded nor busy counts as under construction.
SpeedupKind GetBuildingWork(const ZULBuilding& building);
/// Spends items on the work that runs in the building. `finishes` says that they cover all that is left of it: then the
/// host finishes it when the reply has come. Does nothing for a building that is gone.
void RequestBuildingSpeedup(int64_t buildingId, const std::vector<Amount>& items, bool finishes, Action onDone = {});

}  // namespace game
