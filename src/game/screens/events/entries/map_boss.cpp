/*
 * Brings the player to a boss on the world map, once CanGoToMapBoss has let him through.
 */
#include "screens/events/entries/map_boss.h"
#include "core/enums.h"
#include "core/toast.h"
#include "core/windows.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_function_unlock.h"
#include "records/worldmap/data_slg_server.h"

namespace game {

bool CanGoToMapBoss() {
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap, /*showTip=*/true)) return false;
  if (!IsHasCorps()) Warn("loc_server_guild_manage_msg_20000");
  return IsHasCorps();
}

// Does not ask CanGoToMapBoss itself. With a placement the camera goes to its tile, and both ids
// stay unused.
void GoToMapBoss(int64_t activityId, int64_t bossCfgId, const std::optional<MapBossPlacement>& placement) {
  CloseWindow(WindowId::ActivityMain);
  placement ? MoveSLGCameraToTile({.tile = *placement->mapPoint}) : PrepareMoveBoss(activityId, bossCfgId);
}

}  // namespace game
