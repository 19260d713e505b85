/*
 * Requests a player or an alliance and opens the window from the reply's callback, handing the
 * reply over in its parameters.
 */
#include "shared/players/profile_openers.h"
#include "core/windows.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_player_profile.h"
#include "shared/players/window_707_corps_info.h"
#include "shared/players/window_901_player_info_main.h"

namespace game {

void OpenOtherPlayerInfoWindow(int64_t playerId) {
  RequestPlayerProfile(playerId, [](const Protocol1121Reply& player) { OpenWindow(PlayerInfoMainParams{player}); });
}

void OpenAllianceInfo(int64_t allianceId) {
  // Negative ids are dropped like 0, before any request goes out.
  if (allianceId <= 0) return;
  RequestCorpsInfo(allianceId, [](const AllianceInfo& alliance) { OpenWindow(CorpsInfoParams{alliance}); });
}

}  // namespace game
