/*
 * Plays taps and camera jumps on the world map and checks what answers them: the marker of a free
 * tile, the panel of a march, the card of a unit, or a list when several things lie under the
 * finger. Units and marches arrive as server messages before the tap, and a jump to a stationed
 * troop leaves a wish behind that a later unit message fulfils. The last test covers the warning
 * mask that lies over the scene.
 */
#include "core/scenes.h"
#include "host/small/screen/display.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "records/events/data_activity.h"
#include "records/player/data_item.h"
#include "records/worldmap/slg_warning.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {
namespace {

namespace small = host::small;

constexpr const char *marker = "slg_map_land_mark_flit.ani", *panel = "slg_march_name_btn.ani";

TEST_CASE_FIXTURE(MapViewGame, "a tap on a free tile marks it, and one outside the playable map does nothing") {
  // One cell of the layer stands for ten by ten tiles: tile {10, 9} falls into cell {1, 0} and is
  // closed, while {9, 11} falls into {0, 1} and stays open. The exception is set before the scene
  // is entered.
  small::display.tileMap.layers["layer2"].exceptions = {{1, 0}};
  small::RunTurn("entering", [] { small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION); });
  Tap({9, 11});
  CHECK(Only(marker).Says("loc_slg_map_coordinate(9,11)"));
  CHECK(IsNear(PlaceOf(Only(marker)), CentreOf({9, 11})));
  // The first tile is closed by the layer, the other two lie beyond the left and right edges.
  for (const MapTile& tile : {MapTile{10, 9}, MapTile{-1, 10}, MapTile{290, 10}}) {
    LookAt(tile);
    Tap(tile);
    CHECK_FALSE(Only(marker).Shows(""));
  }
  // The three refused taps must also leave the remembered position alone, not just hide the
  // marker.
  CHECK(gSLGData.prepareMoveCityPos == MapTile{9, 11});
}

// The monster under the finger gets no card at this scale; the tap moves the camera to its tile
// and brings the scale from 0.15 to 1.2.
TEST_CASE_FIXTURE(MapViewGame, "from afar a tap only zooms in") {
  LookAt({10, 10}, 0.15);
  Show({Monster(1, {20, 20})});
  Tap({20, 20});
  Wait(1s);
  CHECK(gSLGData.centerTile == MapTile{20, 20});
  CHECK(small::camera.scale == 1.2);
  CHECK_FALSE(IsWindowShow(WindowId::SLGUnionMapTip));
}

TEST_CASE_FIXTURE(MapViewGame, "a march counts within 20 of the tile, but not on a shadow") {
  const auto isSelectedAfter = [](milliseconds time) {
    // Takes away the march of the previous call, so that the next one sets out from its start
    // again.
    ServerSends(26002, Message26002{.removed = {5}});
    PushMarches({Marching(5, ally, {{10, 10}, {15, 5}}, 60s)});  // 10 in a second
    Wait(time);
    LookAt({10, 10});
    Tap({10, 10});
    return Only(panel).Shows("");
  };
  // At 10 a second the march is 19.9 away after 1990 ms, just within reach, and 21 away after 2100
  // ms, just outside.
  CHECK(isSelectedAfter(1990ms));
  CHECK_FALSE(isSelectedAfter(2100ms));
  // With the shadow on the tile even a march at distance 0 is not selected, and no list is offered
  // instead.
  PushUnits(
      {{.id = 1, .type = SLGObjectType::shadowCity, .point = MapTile{10, 10}, .shadowCity = SLGUnitShadowCity{enemy}}});
  CHECK_FALSE(isSelectedAfter(0ms));
  CHECK_FALSE(IsWindowShow(WindowId::SLGUnionSelectTip));
}

TEST_CASE_FIXTURE(MapViewGame, "several things under the finger are offered in a list, the marches first") {
  PushUnits({City(1, enemy, {10, 10})});
  PushMarches({Marching(5, ally, {{10, 10}, {15, 5}}, 60s)});
  Tap({10, 10});
  const Seen list(WindowId::SLGUnionSelectTip);
  CHECK(list.Node("board_node").getContentSize().height == 160);
  CHECK(list.Row(0).Text("res_anim/name_label") == "loc_slg_troop_name(Carol)");
  CHECK(list.Row(0).Skin("res_anim") == "army");
  CHECK(list.Row(1).Text("res_anim/name_label") == "loc_slg_castle_name(Ingrid)");
  list.Row(0).Press("res");
  CHECK(Only(panel).Shows(""));
  CHECK_FALSE(IsWindowShow(WindowId::SLGUnionSelectTip));

  PushMarches({Marching(6, enemy, {{10, 10}, {5, 5}}, 60s), Marching(7, 999, {{10, 10}, {5, 5}}, 60s)});
  Tap({10, 10});
  // Two more rows make the board 96 higher, 48 for each. The march of the unknown player 999 gets
  // a row as well.
  CHECK(list.Node("board_node").getContentSize().height == 256);
  CHECK(list.RowCount() == 4);
  // Rows 0 to 2 are the three marches, so the city has moved from row 1 to row 3.
  list.Row(3).Press("res");
  CHECK(Seen(WindowId::SLGUnionMapTip).Text("name_label") == "Ingrid");
}

TEST_CASE_FIXTURE(MapViewGame,
                  "the HUD finds a troop: on the road it is selected, and where it is stationed the card opens") {
  SLGMarchRecord stationed = March(6, playerId);
  stationed.state = SLGTroopState::garrisoning;
  stationed.garrisoning = SLGMarchGarrisoning{.pos = MapTile{40, 40}};
  PushMarches({Marching(5, playerId, {{20, 20}, {25, 15}}, 600s), stationed});
  UpdateSLGTroop({{.troopId = 1, .heroId = {1}, .state = SLGTroopState::marching, .marchId = 5},
                  {.troopId = 2, .heroId = {2}, .state = SLGTroopState::garrisoning, .marchId = 6}});
  // A troop on the road has a march to select at once, so no wish remains in jumpTroopId.
  MoveSLGCameraToTroop(1);
  CHECK(Only(panel).Shows(""));
  CHECK(gSLGData.jumpTroopId == 0);

  MoveSLGCameraToTroop(2);
  Wait(600ms);
  CHECK(gSLGData.centerTile == MapTile{40, 40});
  // News of a unit on another tile must not be taken for the one at {40, 40} that the jump waits
  // for.
  PushUnits({Resource(2, {20, 20})});
  CHECK_FALSE(Only(marker).Shows(""));
  PushUnits({Resource(1, {40, 40})});
  CHECK(Seen(WindowId::SLGUnionMapTip).Animation() == "collect");
  CloseWindow(WindowId::SLGUnionMapTip);
  // The wish is used up by the first card. Without that, every later message about the tile would
  // open the closed card again.
  PushUnits({Resource(1, {40, 40})});
  CHECK_FALSE(IsWindowShow(WindowId::SLGUnionMapTip));
  // The camera already stands at {40, 40}, so no new unit message can be counted on; the card has
  // to open from the unit that is known.
  MoveSLGCameraToTroop(2);
  CHECK_MESSAGE(IsWindowShow(WindowId::SLGUnionMapTip), "a camera that is there already does not ask again");
}

TEST_CASE_FIXTURE(MapViewGame, "the card of a stationed troop's place never opens once the player has gone on") {
  SLGMarchRecord stationed = March(6, playerId);
  stationed.state = SLGTroopState::garrisoning;
  stationed.garrisoning = SLGMarchGarrisoning{.pos = MapTile{40, 40}};
  PushMarches({stationed});
  UpdateSLGTroop({{.troopId = 2, .heroId = {2}, .state = SLGTroopState::garrisoning, .marchId = 6}});
  MoveSLGCameraToTroop(2);
  // The camera has arrived by now, but no unit has been sent for {40, 40}, so the wish is still
  // open when each subcase cancels it.
  Wait(600ms);
  SUBCASE("by a touch on the map") { Tap({39, 39}); }
  SUBCASE("by another jump") { MoveSLGCameraToTile({.tile = {60, 60}}); }
  SUBCASE("to a window") { OpenWindow(WindowId::Mail); }
  PushUnits({Resource(1, {40, 40})});
  CHECK_FALSE(IsWindowShow(WindowId::SLGUnionMapTip));
}

TEST_CASE_FIXTURE(MapViewGame, "a city that stands on the map is no free tile after a lost connection") {
  Show({City(1, enemy, {9, 11})});
  ServerSends(11100, Message11100{});
  // If the reconnection had emptied the record of taken tiles while the city stayed visible, this
  // tap would set the marker instead of opening the card.
  Tap({9, 11});
  CHECK_FALSE(Only(marker).Shows(""));
  CHECK(Seen(WindowId::SLGUnionMapTip).Text("name_label") == "Ingrid");
}

TEST_CASE_FIXTURE(MapViewGame, "a lasting warning stays, and comes back after the moment of a lost battle") {
  ServerSends(26004, Message26004{.military = {{.march = March(1, enemy, SLGAtkType::attack, playerId)}}});
  Wait(2s);
  const Seen mask(WindowId::SLGFailMask);
  CHECK(mask.Skin() == "red");
  CHECK(mask.Node("mask").getContentSize() == host::Size{720, 360});
  // The mask covers the screen but must let touches through to the scene below.
  CHECK(small::TouchScreen({1, 1}).isScene);
  CHECK_MESSAGE(IsSceneView(), "or the HUD would keep back its popups");
  OpenWarningTipsView(SLGWarning::LostBattle);
  CHECK(mask.Node().getFile() == "slg_battle_settle_accounts_mask.ani");
  Wait(1s);
  CHECK(mask.Skin() == "red");

  // The moment of the lost battle outranks what happens to the attacks meanwhile: a second one
  // arrives and both are removed, yet the mask stays for its second. Then no attack is left to
  // return to, so the window closes instead of turning red.
  OpenWarningTipsView(SLGWarning::LostBattle);
  ServerSends(26004, Message26004{.military = {{.march = March(2, enemy, SLGAtkType::attack, playerId)}}});
  ServerSends(26004, Message26004{.removed = {1, 2}});
  CHECK(mask.Node().getFile() == "slg_battle_settle_accounts_mask.ani");
  CHECK_MESSAGE(IsWindowShow(WindowId::SLGFailMask), "the moment is not over");
  Wait(1s);
  CHECK_FALSE(IsWindowShow(WindowId::SLGFailMask));
}

}  // namespace
}  // namespace game
