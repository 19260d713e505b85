/*
 * Leads the player into the alliance's rallies from a list, a message or a finished battle.
 * GoToRally splits by whether the player already belongs to the rally, and each branch checks what
 * can be told from stored data before it asks the server. The windows read their data from the
 * shared rally records, so each opener nests its requests and opens windows only in the last
 * reply. Refusals end in a warning and leave the current screen alone.
 */
#include "screens/alliance/rally/rally_openers.h"
#include "core/network.h"
#include "core/timeutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_rally.h"
#include "records/player/data_function_unlock.h"
#include "screens/alliance/rally/windows_rally.h"
#include "screens/army/formation/window_211_battle_hero_army.h"
#include "screens/hud/player/window_900_player_info_hud.h"
#include "screens/social/chat/window_321_chat_preview.h"
#include "shared/hud/window_204_resources_bar.h"

namespace game {
namespace {

void OpenRallyMapWindow() {
  // The rally's own popups and the alliance window go first, so that none of them stays open over
  // the map. The HUD parts follow the map and enter with it.
  for (const WindowId window : {WindowId::CorpsGVETeamInfo, WindowId::CorpsGVETeamList, WindowId::CorpsMain})
    CloseWindow(window);
  OpenWindow(WindowId::CorpsGVEMap);
  OpenWindow(PlayerInfoHudParams{.skinName = "hud", .animationName = "enter"});
  OpenWindow(ChatPreviewParams{.offsetX = 0, .animationName = "enter"});
  OpenWindow(ResourcesBarParams{.animationName = "enter", .opener = WindowId::CorpsGVEMap});
  OpenWindow(BattleHeroArmyParams{.offsetPos = {4, 49}, .animationName = "enter"});
}

// The way from a message

/// The key of the reason; null when the player could join.
const char* WhyNotToJoin(const RallySummary& rally) {
  // The order decides which reason is told when several hold. A target whose time is over outranks
  // an ended muster, and a full team comes last: with member_max at 5, a fifth member makes it
  // full, but only if the rally still musters.
  if (rally.gve->endAt <= timeutils::Now()) return "loc_gve_tips_battle_failed";
  if (rally.endAt <= timeutils::Now()) return "loc_gve_tips_no_team";
  if (rally.state == RallyState::Fight) return "loc_gve_tips_start_battle";
  if (rally.joined >= GetCorpsConstValue(CORPS_RALLY_KEY::member_max)) return "loc_gve_tips_team_full";
  return nullptr;
}

void OpenMusteringRally(int64_t rallyId, const Action& onLeave) {
  EndIfTooLate("open a rally");
  // The caller's screen is left only here, after the replies, so a refusal or a lost request keeps
  // it open. The list opens before the team, which then lies on top of it.
  onLeave();
  ClearNotReadRallyIdList();
  OpenWindow(WindowId::CorpsGVETeamList);
  OpenWindow(CorpsGVETeamInfoParams{rallyId});
}

void GoToOthersRally(int64_t rallyId, const Action& onLeave) {
  const int64_t mostRallies = GetCorpsConstValue(CORPS_RALLY_KEY::join_max);
  if (std::ssize(gGVEData.myJoinRallyIds) >= mostRallies) return Warn("loc_gve_tips_team_limited", mostRallies);
  const RallySummary* rally = GetRallyDataById(rallyId);
  // A rally that is not among the stored ones is told like one whose muster has ended.
  if (const char* reason = rally ? WhyNotToJoin(*rally) : "loc_gve_tips_no_team") return Warn(reason);
  RequestRallyList([=] { RequestRallyDetailData(rallyId, [=] { OpenMusteringRally(rallyId, onLeave); }); });
}

void GoToOwnRally(int64_t rallyId, const Action& onLeave) {
  const RallySummary* rally = GetRallyDataById(rallyId);
  if (!rally) return Warn("loc_gve_tips_no_team");
  if (rally->gve->endAt <= timeutils::Now()) return Warn("loc_gve_tips_battle_failed");

  // Both facts are read before the request and captured as values, so the reply does not touch the
  // summary pointer, which the fetch may have outdated.
  const bool isLeader = LeadsRally(*rally), isFighting = rally->state == RallyState::Fight;
  RequestRallyDetailData(rallyId, [=] {
    const RallyDetail* detail = GetRallyDetailDataById(rallyId);
    if (!detail) return;
    // A stored membership can be stale: the fresh member list shows whether the player has been
    // removed meanwhile. The leader is exempt from this test.
    if (!isLeader && !IsAmongMembers(*detail)) return Warn("loc_gve_tips_kicked_out");
    if (isFighting) return EnterCorpsRallyMap(rallyId, onLeave);
    RequestRallyList([=] { OpenMusteringRally(rallyId, onLeave); });
  });
}

}  // namespace

void OpenRallyList() {
  RequestRallyList([] {
    EndIfTooLate("open the rallies");
    ClearNotReadRallyIdList();
    OpenWindow(WindowId::CorpsGVETeamList);
  });
}

void GoToRally(int64_t rallyId, Action onLeave) {
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::corpsAssemble, /*showTip=*/true)) return;
  GetIsJoinRally(rallyId) ? GoToOwnRally(rallyId, onLeave) : GoToOthersRally(rallyId, onLeave);
}

void EnterCorpsRallyMap(int64_t rallyId, Action onDone) {
  // An id of 0 means no rally; nothing is fetched and `onDone` does not run.
  if (rallyId == 0) return;
  RequestRallyDetailData(rallyId, [=] {
    RequestRallyMapData(rallyId, [=] {
      OpenRallyMapWindow();
      if (onDone) onDone();
    });
  });
}

void OpenRallyMapWindowFromBattle() {
  if (CheckBattleRallyIsExist()) OpenRallyMapWindow();
}

}  // namespace game
