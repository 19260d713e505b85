/*
 * Presses ways to become stronger on the result window of a battle and follows where they lead.
 * Each ct_stronger row points by jumpid to a ct_jump row, which decides between a toast, another
 * scene and a window. Once the battle is left, the tests expect the city, and a jump that is still
 * to be made there waits in gJumpData.
 */
#include "shared/battles/stronger.h"
#include "core/jump_func.h"
#include "core/scenes.h"
#include "core/window_970_switch_scene_cloud.h"
#include "host/small/world/scenes.h"
#include "protocol/module_60_slg.h"
#include "records/alliance/data_corps.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_jump.h"
#include "tables/ct_stronger.h"
#include "tests/support/battles.h"
#include "tests/support/blank_window.h"

namespace game {
namespace {

using host::SCENE_TYPE;

TEST_CASE_FIXTURE(Game, "a way to become stronger leaves the battle behind clouds, unless it is closed") {
  // Given out of order: the strip sorts by id, so the event comes first.
  GivenRows<ct_stronger>({{.id = 2, .icon = "shop.png", .name = "loc_shop", .jumpid = 20},
                          {.id = 1, .icon = "event.png", .name = "loc_event", .jumpid = 10}});
  GivenRows<ct_jump>({{.id = 10, .function_id = -1, .activity_id = 0},
                      {.id = 20, .function_id = -1, .activity_id = -1, .scene_id = 2, .ui_id = -1}});
  StandInFor(WindowId::SwitchSceneCloud);
  host::small::EnterScene(SCENE_TYPE::SCENE_BATTLE);
  BlankWindow& window = OpenBlankWindow(WindowId::BattleResult);
  window.parts.push_back(StrongJump(window, "strip"));
  window.Redraw();

  const Seen strip = Seen(WindowId::BattleResult).At("strip");
  CHECK(strip.Row(0).Text("icon_anim/icon_name") == "loc_event");
  CHECK(strip.Row(1).Picture("icon_anim/icon") == "shop.png");
  strip.Row(0).Press("icon");
  CHECK(LastToast() == "loc_activity_not_open");
  CHECK_FALSE(IsWindowShow(WindowId::SwitchSceneCloud));

  strip.Row(1).Press("icon");
  ParamsOf<SwitchSceneCloudParams>().callBack();
  Wait(1s);
  CHECK(host::small::network.playerDataFetches == 1);
  CHECK(IsInScene(SCENE_TYPE::SCENE_MAIN_CITY));
}

TEST_CASE_FIXTURE(Game, "a way to become stronger that leads into no other scene ends in the city") {
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::SLGMap, .unlock = 1, .open = 1}});
  GivenRows<ct_stronger>({{.id = 1, .jumpid = 10}});
  ct_jump link{.id = 10, .function_id = -1, .activity_id = -1, .scene_id = 15, .ui_id = -1};
  // Does nothing but in the subcase that needs it; it has to run after the wait, when the request
  // is there to be refused.
  Action refuse = [] {};
  int64_t pendingLink = -1;
  SUBCASE("the shared map, for a player without an alliance") {}
  SUBCASE("the shared map, when the server refuses it") {
    // As a member of an alliance he gets as far as asking the server.
    gCorpsData.corpsId = 7;
    refuse = [] { Refuse<Protocol6000>(); };
  }
  SUBCASE("a window of any scene, which opens there") {
    link.scene_id = -1;
    // Kept for the city to carry out; -1 means that no jump is left.
    pendingLink = link.id;
  }
  GivenRows<ct_jump>({link});
  EnterBattle({BattleMode::PVP, BattlePvpType::Match});
  BlankWindow& window = OpenBlankWindow(WindowId::BattleResult);
  window.parts.push_back(StrongJump(window, "strip"));
  window.Redraw();

  Seen(WindowId::BattleResult).At("strip").Row(0).Press("icon");
  Wait(5s);
  refuse();
  Wait(100ms);
  CHECK(IsInScene(SCENE_TYPE::SCENE_MAIN_CITY));
  CHECK(gJumpData.jumpId == pendingLink);
}

}  // namespace
}  // namespace game
