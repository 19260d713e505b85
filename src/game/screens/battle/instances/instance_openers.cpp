/*
 * Gates the instance list behind its unlock, with a tip when it is locked, and opens the warlord
 * window from the callback of its data request, on the tab kept in gBattleData.
 */
#include "screens/battle/instances/instance_openers.h"
#include "core/windows.h"
#include "records/battle/data_battle.h"
#include "records/player/data_function_unlock.h"
#include "screens/battle/instances/window_912_instance_list.h"
#include "screens/battle/instances/window_913_war_lord_list.h"

namespace game {

void OpenInstanceList(int64_t cfgId) {
  if (IsFuncOpen(FUNC_UNLOCK_TYPE::instanceBuild, /*showTip=*/true)) OpenWindow(InstanceListParams{.cfgId = cfgId});
}

void OpenWarLordUI() {
  RequestWarlordData([] { OpenWindow(WarLordListParams{.WarLordType = gBattleData.warLordTab}); });
}

}  // namespace game
