#pragma once
#include "core/core.h"

namespace game {

/// Fetches the rallies and lists those that muster. They all count as seen then.
void OpenRallyList();
/// Leads to a rally to which a message calls, or tells why that cannot be. `onLeave` runs before another screen opens.
void GoToRally(int64_t rallyId, Action onLeave);
/// Fetches the map of a rally that fights and opens it.
void EnterCorpsRallyMap(int64_t rallyId, Action onDone = {});
/// After a battle: opens the map that was fetched last, if the player can go on fighting there.
void OpenRallyMapWindowFromBattle();

}  // namespace game
