/*
 * Opens the season's windows, each after its own condition: an unlocked function, an answer from
 * the server, or a finished tutorial. Two flags in gBattleData announce a result or a new tier,
 * and are cleared as they are read.
 */
#include "screens/arena/season/season_openers.h"
#include "core/windows.h"
#include "host/data_player.h"
#include "records/battle/data_battle.h"
#include "records/player/data_function_unlock.h"
#include "screens/arena/season/window_603_pvp_battle_report_list.h"
#include "shared/hud/window_204_resources_bar.h"

namespace game {

void OpenPvpUI(Action onDone) {
  // On this early return onDone does not run.
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::pvp, /*showTip=*/true)) return;
  RequestPvpSeasonInfo([onDone] {
    OpenWithResourcesBar(WindowId::PvpSeason);
    // Reading clears the flag, so the result opens once, after the season's own window.
    if (std::exchange(gBattleData.pvpSeasonResult, false)) OpenWindow(WindowId::PvpSeasonResult);
    if (onDone) onDone();
  });
}

void OpenPvpBattleReportUI(PvpReportTab tab) {
  RequestPvpBattleReportList([tab](const Protocol1509Reply& reply) {
    OpenWindow(PvpBattleReportListParams{.battleReportList = reply.record, .selectTabIndex = tab});
  });
}

void OpenPvpAttackedListUI(Action onDone) {
  if (host::DataPlayer::IsInGuideStatus()) return;
  OpenWindow(WindowId::PvpAttackedList);
  if (onDone) onDone();
}

void OpenPvpTierChangeUI() {
  // Must stay ahead of the exchange, which would otherwise clear the flag with nothing shown.
  if (host::DataPlayer::IsInGuideStatus()) return;
  if (std::exchange(gBattleData.pvpIsTier, false)) OpenWindow(WindowId::PvpTierChange);
}

}  // namespace game
