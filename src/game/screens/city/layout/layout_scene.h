/// What the editor does to the buildings of the layout scene, which are copies of the city's. None of it changes the
/// current layout: TakeScenePlaces does.
#pragma once
#include "core/core.h"
#include "host/types.h"

namespace game {

/// Puts each where the current layout has it, and the others into the store. Answers how many take part in layouts.
int64_t ArrangeLayoutScene();

/// False when no building of the layout has that object id.
bool StoreLayoutBuilding(int64_t objectId);
void StoreAllLayoutBuildings();
/// Moves the buildings one after another; one that would stand where it may not stays.
void MoveAllLayoutBuildings(host::Point step);

enum class LayoutSelection { None, Placed, Blocked };
LayoutSelection GetLayoutSelection();
/// In a layout without a place for it, the ruin of the alliance building stands where the city has it, and so perhaps
/// on another building.
bool IsRuinInTheWay();
/// Puts the selected building back to where the current layout has it, or else into the store. False when none is
/// selected.
bool ResetSelectedLayoutBuilding();

}  // namespace game
