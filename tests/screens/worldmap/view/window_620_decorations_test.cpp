/*
 * Checks how the scenery listed in the map tables appears, blocks tiles, gives way to units and
 * changes with the zoom. The fixture supplies three kinds of decoration and places them by a text
 * of x, y and skin; the tests then move the camera, let the server answer through Show, and count
 * the nodes that remain.
 */
#include "core/settings.h"
#include "tables/ct_slg_map_decoration.h"
#include "tables/ct_slg_map_union.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {
namespace {

struct SceneryGame : MapViewGame {
  SceneryGame() {
    GivenRows<ct_slg_map_decoration>(
        {{.id = 1, .skin = "trees", .size = "2,2", .dec_type = 1, .dtype = 1},
         {.id = 2, .skin = "rock", .size = "2,1", .block_param = "0,1", .dec_type = 2, .resolution = 1},
         {.id = 601, .skin = "slg_map_building_castle_moat", .size = "1,1", .dec_type = 1, .dtype = 2}});
    GivenRows<ct_slg_map_union>({{.id = 1,
                                  .start = "0|0",
                                  .end = "99|99",
                                  .level = 1,
                                  .plants = "10,10,trees|8,10,rock|9,9,slg_map_building_castle_moat|60,60,trees"}});
    RefreshTables();
  }
};

TEST_CASE_FIXTURE(SceneryGame, "decorations come with the screen and go, one in a frame, well behind it") {
  Settings::setBool("SLG_Show_Block_Tile1001", true);
  Show({});
  // The trees cover two by two tiles from {10, 10}, so their centre lies 32 below that of their
  // first tile.
  CHECK(IsNear(PlaceOf(Only("trees.ani")), {CentreOf({10, 10}).x, CentreOf({10, 10}).y + 32}));
  CHECK(Only("slg_map_building_castle_moat.ani").Node().getZOrder() == 9);
  CHECK(IsNear(PlaceOf(Only("slg_build_terrain_tile_state_res.ani")), {64, -64}));

  LookAt({15, 15});
  Show({});
  CHECK(Only("trees.ani").Shows(""));
  LookAt({30, 30});
  Show({});
  CHECK_FALSE(Only("trees.ani").Shows(""));
  host::small::AdvanceFrames(1);
  // Trees and rock are both due to go: one is left after the first frame and none after the
  // second. The moat stays, however far the camera is.
  CHECK(Count("trees.ani") + Count("rock.ani") == 1);
  host::small::AdvanceFrames(1);
  CHECK(Count("trees.ani") + Count("rock.ani") == 0);
  CHECK(Only("slg_map_building_castle_moat.ani").Shows(""));

  // No Show follows this move, and the rock's node has gone, yet {9, 10} must still refuse the
  // marker: blocking does not hang on what is drawn.
  LookAt({10, 10});
  Tap({9, 10});
  CHECK_FALSE(gSLGData.prepareMoveCityPos);
  Tap({8, 10});
  CHECK(gSLGData.prepareMoveCityPos == MapTile{8, 10});
  // A blocked tile refuses a city's place, but a unit standing on it can still be tapped.
  PushUnits({Monster(1, {9, 10})});
  Tap({9, 10});
  CHECK(IsWindowShow(WindowId::SLGUnionMapTip));
}

TEST_CASE_FIXTURE(SceneryGame, "trees give way to a unit, and come back when it has left") {
  Show({Monster(1, {11, 11})});
  CHECK(Count("trees.ani") == 0);
  // {12, 11} lies just beside the trees, which reach to {11, 11}, while {11, 10} is one of their
  // tiles again.
  Show({Monster(1, {12, 11})});
  PushUnits({Monster(1, {11, 10})});
  CHECK_FALSE(Only("trees.ani").Shows(""));
  PushUnits({Monster(1, {12, 11})});
  host::small::AdvanceFrames(3);
  CHECK(Only("trees.ani").Shows(""));
}

TEST_CASE_FIXTURE(SceneryGame, "from afar, small decorations go and the others are lighter") {
  Show({});
  CHECK(Count("slg_map_mountain.ani") == 16);
  LookAt({10, 10}, 0.5);
  Show({});
  host::small::AdvanceFrames(1);
  CHECK(Count("trees.ani") == 0);
  // The rock, the one row with a resolution, changes to a lighter layout; the trees vanish, and
  // the moat keeps its own.
  CHECK(Only("rock_hv_thumbnail2.ani").Skin() == "state2");
  CHECK(Only("slg_map_building_castle_moat.ani").Shows(""));
  CHECK(Count("slg_map_mountain_hv_thumbnail2.ani") == 16);
  const Seen corner = All("slg_map_corner_decorate_hv_thumbnail2.ani").at(0);
  CHECK(corner.Animation() == "up_right");
  CHECK(IsNear(PlaceOf(corner), {37056 + 256, 18528 + 163.2}));
}

}  // namespace
}  // namespace game
