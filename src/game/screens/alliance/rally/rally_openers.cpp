#include "screens/alliance/rally/rally_openers.h"
#include "core/windows.h"
#include "records/alliance/data_corps_rally.h"
#include "screens/army/formation/window_211_battle_hero_army.h"
#include "screens/hud/player/window_900_player_info_hud.h"
#include "screens/social/chat/window_321_chat_preview.h"
#include "shared/hud/window_204_resources_bar.h"

namespace game {

namespace {

void OpenRallyMapWindow() {
  for (const WindowId window : {WindowId::CorpsGVETeamInfo, WindowId::CorpsGVETeamList, WindowId::CorpsMain})
    CloseWindow(window);
  OpenWindow(WindowId::CorpsGVEMap);
  OpenWindow(PlayerInfoHudParams{.skinName = "hud", .animationName = "enter"});
  OpenWindow(ChatPreviewParams{.offsetX = 0, .animationName = "enter"});
  OpenWindow(ResourcesBarParams{.animationName = "enter"});
  OpenWindow(BattleHeroArmyParams{.offsetPos = {4, 49}, .animationName = "enter"});
}

}  // namespace

void OpenRallyList() {
  RequestRallyList([] {
    ClearNotReadRallyIdList();
    OpenWindow(WindowId::CorpsGVETeamList);
  });
}

void EnterCorpsRallyMap(int64_t rallyId, Action onDone) {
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
