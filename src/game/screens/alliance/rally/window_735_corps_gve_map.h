/// The parts of a rally's map. All of them show `rallyMapData` of gGVEData.
#pragma once
#include "protocol/module_18_teambattle.h"
#include "shared/hud/hud_part.h"

namespace game {

/// The node of a building, from 0 in the order of the map's data.
View GetRallyBuildingSlot(const View& window, size_t index);
/// Where the first building of that level stands in that order; absent for a level that the map lacks.
std::optional<size_t> FindRallyBuilding(int64_t level);

/// The panel with the attacks of the members, and its button. `target` is the window's, and absent while that shows no
/// rally.
std::shared_ptr<HudPart> MakeRallyAttackLog(WindowBase& window, const std::optional<RallyTarget>& target);

// What the player does with his attacks. Each redraws the window when it has changed their number.

/// Offers to attack the building, or to mop it up.
void ShowRallyAttackBubble(Screen& window, const View& picture, int64_t level);
void AskToBuyRallyAttack(Screen& window, Action onBought = {});

}  // namespace game
