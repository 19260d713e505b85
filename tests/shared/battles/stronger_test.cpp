#include "shared/battles/stronger.h"
#include "core/jump_func.h"
#include "core/scenes.h"
#include "core/window_970_switch_scene_cloud.h"
#include "host/small/world/scenes.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_jump.h"
#include "tables/ct_stronger.h"
#include "tests/support/blank_window.h"

namespace game {
namespace {

using host::SCENE_TYPE;

TEST_CASE_FIXTURE(Game, "a way to become stronger leaves the battle behind clouds, if it leaves at all") {
  GivenRows<ct_stronger>({{.id = 2, .icon = "shop.png", .name = "loc_shop", .jumpid = 20},
                          {.id = 1, .icon = "event.png", .name = "loc_event", .jumpid = 10},
                          {.id = 3, .jumpid = 30},
                          {.id = 4, .jumpid = 40}});
  GivenRows<ct_jump>({{.id = 10, .function_id = -1, .activity_id = 0},
                      {.id = 20, .function_id = -1, .activity_id = -1, .scene_id = 2, .ui_id = -1},
                      {.id = 30, .function_id = -1, .activity_id = -1, .scene_id = 15, .ui_id = -1},
                      {.id = 40, .function_id = -1, .activity_id = -1, .scene_id = -1, .ui_id = 990}});
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::SLGMap, .unlock = 1, .open = 1}});
  StandInFor(WindowId::SwitchSceneCloud);
  StandInFor(WindowId::ActivityMain);
  host::small::EnterScene(SCENE_TYPE::SCENE_BATTLE);
  BlankWindow& window = OpenBlankWindow(WindowId::BattleResult);
  window.parts.push_back(StrongJump(window, "strip"));
  window.Redraw();

  const Seen strip = Seen(WindowId::BattleResult).At("strip");
  CHECK(strip.Row(0).Text("icon_anim/icon_name") == "loc_event");
  CHECK(strip.Row(1).Picture("icon_anim/icon") == "shop.png");
  strip.Row(0).Press("icon");
  CHECK(host::small::toasts.Last() == "loc_activity_not_open");
  CHECK_FALSE(IsWindowShow(WindowId::SwitchSceneCloud));

  strip.Row(2).Press("icon");
  CHECK(host::small::toasts.Last() == "loc_slg_unlock_union");
  strip.Row(3).Press("icon");
  CHECK(IsWindowShow(WindowId::ActivityMain));
  CHECK_FALSE(IsWindowShow(WindowId::SwitchSceneCloud));

  strip.Row(1).Press("icon");
  ParamsOf<SwitchSceneCloudParams>().callBack();
  Wait(1s);
  CHECK(host::small::network.playerDataFetches > 0);
  CHECK(IsInScene(SCENE_TYPE::SCENE_MAIN_CITY));
}

}  // namespace
}  // namespace game
