/// What a player looks at when he taps another one, or an alliance, in any list.
#pragma once
#include "core/core.h"

namespace game {

/// Fetches the player and opens his profile.
void OpenOtherPlayerInfoWindow(int64_t playerId);
/// Fetches the alliance and opens the window. Nothing for id 0.
void OpenAllianceInfo(int64_t allianceId);

}  // namespace game
