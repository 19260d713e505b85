/*
 * Checks what follows from moving the camera: which area the map requests, the view level, and
 * what the HUD learns about the player's city. Tests set the camera directly or through an event,
 * advance frames or time, and then read the request, gSLGData or the last event. Further cases
 * cover quitting and entering again, the ground layers and the frame rate watch, the last without
 * opening the map.
 */
#include "core/settings.h"
#include "host/event_classes.h"
#include "host/small/world/scenes.h"
#include "host/widgets.h"
#include "shared/worldmap/slg_easy_mode.h"
#include "tables/ct_slg_config.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;
namespace small = host::small;

TEST_CASE_FIXTURE(MapViewGame,
                  "the map opens at the player's city, and asks only for where the camera has come to rest") {
  CHECK(gSLGData.centerTile == MapTile{10, 10});
  LookAt({50, 60});
  // Follows at once on another move, so the place before must not be asked for.
  LookAt({100, 100});
  small::AdvanceFrames(17);
  CHECK(WaitingRequests().empty());
  small::AdvanceFrames(4);
  const Protocol6001 asked = Answer<Protocol6001>();
  // The corners lie 384 to either side and 192 above and below, just beyond half the screen of 720
  // by 360. They start at the lower left: {100, 106} is 6 * 64 to the left and 6 * 32 down.
  CHECK(*asked.area == SLGViewArea{MapTile{100, 106}, MapTile{94, 100}, MapTile{100, 94}, MapTile{106, 100}});
  CHECK(asked.layer == 1);
  small::AdvanceFrames(200);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MapViewGame, "the zoom chooses the view level, and between two it keeps the last") {
  // The order matters: 0.7 lies between two levels and gives 2 after 0.5, but 1 after 5. The
  // scales 5 and 0.05 lie outside all levels and get the nearest.
  const std::pair<double, int64_t> steps[] = {{0.5, 2}, {0.7, 2}, {5, 1}, {0.7, 1}, {0.05, 3}, {0.6, 2}};
  for (const auto& step : steps) {
    LookAt({100, 100}, step.first);
    CHECK(Show({}).layer == step.second);
  }
}

TEST_CASE_FIXTURE(MapViewGame, "a jump tells the host how far the map is to be shifted") {
  MoveSLGCameraToTile({.tile = {144, 144}, .moveTime = 800ms, .scale = 1.5});
  const auto move = LastEvent<host::event_scene_camera>().value();
  // The tile's centre is 32 above the map's middle, so the map itself has to move 32 down.
  CHECK(IsNear(move.m_posBase, {0, -32}));
  CHECK(move.m_nModifyFlag == 3);
  CHECK(move.m_fTransitionTime == 0.8);
  CHECK_FALSE(gSLGData.jumpTileParam);
  Wait(1s);
  CHECK(gSLGData.centerTile == MapTile{144, 144});
  CHECK(small::camera.scale == 1.5);

  PushEvent(e_event_type_slg_move_self_pos);
  CHECK(gSLGData.centerTile == MapTile{10, 10});
  CHECK(small::camera.scale == 1.5);
}

TEST_CASE_FIXTURE(MapViewGame, "the HUD learns the way to a city that has left the screen") {
  const host::Point home = small::camera.position;
  // Half a screen to the right, which puts the city's centre on the left edge; that still counts
  // as on the screen.
  small::SetCamera({{home.x + 360, home.y}, 1});
  CHECK(gSLGData.selfCityIsInScreen);
  LookAt({20, 20});
  CHECK_FALSE(gSLGData.selfCityIsInScreen);
  // The city is 10 tiles back in both coordinates, which is straight up, and hypot(10, 10) = 14.1
  // is given as 14.
  CHECK(gSLGData.selfCityAngle == doctest::Approx(-90));
  CHECK(gSLGData.selfCityDistance == 14);

  ForgetEvents();
  // Here the city moves and the camera does not, so the news of the unit alone must update the
  // HUD.
  PushUnits({City(1, playerId, {20, 21})});
  CHECK(gSLGData.selfCityIsInScreen);
  CHECK(CountEvents(e_event_type_slg_update_self_city_distance) == 1);
}

TEST_CASE_FIXTURE(MapViewGame, "after quitting nothing is left, and nothing that comes late is drawn") {
  Show({Monster(1, {11, 11})}, {Marching(5, ally, {{10, 10}, {40, 10}}, 30s)});
  PushEvent(SlgSelectMarch{5});
  // Leaves a request open while the map is quit, so that its answer below comes too late.
  AwaitQuestion();
  PushEvent(e_event_type_slg_quit);
  CHECK(Seen(WindowId::SLGUnionMap).Node().getChildren().empty());

  Answer<Protocol6001>({.unit = {Monster(2, {12, 12})}, .unitId = {2}});
  // Long enough for a camera at rest to ask, if anything of the map were still running.
  small::AdvanceFrames(120);
  CHECK(Seen(WindowId::SLGUnionMap).Node().getChildren().empty());
  CHECK(WaitingRequests().empty());

  small::RunTurn("entering", [] { small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION); });
  CHECK(Count("slg_march_hero_position.ani") == 0);
  Show({Monster(2, {12, 12})});
  CHECK(Count("slg_map_npc.ani") == 1);
}

TEST_CASE_FIXTURE(MapViewGame, "the developer sees the cells in place of the ground") {
  // The ground is the first child, behind all else. The cast throws if it is anything else, which
  // fails the test.
  const auto& ground = dynamic_cast<host::engine::TileMap&>(*Seen(WindowId::SLGUnionMap).Node().getChildren().front());
  const auto shown = [&] {
    return std::vector{ground.layer("layer1")->isVisible(), ground.layer("layer2")->isVisible(),
                       ground.layer("layer3")->isVisible()};
  };
  CHECK(shown() == std::vector{false, false, true});
  Settings::setBool("SLG_Show_Tile1001", true);
  // The setting is changed without telling the map; this event makes it look again.
  PushEvent(e_event_type_slg_update_tile_layer_visible);
  CHECK(shown() == std::vector{true, true, false});
}

TEST_CASE_FIXTURE(MapGame, "easy mode is offered after too many slow measurements in a row") {
  GivenRows<ct_slg_config>({{110, "20"}, {111, "10"}});
  SLGFrameRateWatch watch;
  const auto measure = [&](int times, int frames) {
    for (int time = 0; time < times; ++time) {
      for (int frame = 0; frame < frames; ++frame) watch.CountFrame();
      Wait(1s);
      // This frame comes after the second has passed and lets the watch notice that the
      // measurement is over.
      watch.CountFrame();
    }
  };
  measure(20, 19);
  // A single measurement of 20 frames breaks the row. The next 20 slow ones therefore start from
  // zero and are not enough, but one more is.
  measure(1, 20);
  measure(20, 19);
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));
  measure(1, 19);
  CHECK(IsWindowShow(WindowId::ConfirmDialog));
}

}  // namespace
}  // namespace game
