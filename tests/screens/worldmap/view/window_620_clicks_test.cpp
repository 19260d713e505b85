#include "host/small/screen/display.h"
#include "host/small/world/scenes.h"
#include "records/events/data_activity.h"
#include "records/player/data_item.h"
#include "records/worldmap/slg_warning.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {
namespace {

namespace small = host::small;

constexpr const char *marker = "slg_map_land_mark_flit.ani", *panel = "slg_march_name_btn.ani";

TEST_CASE_FIXTURE(MapViewGame, "a tap on a free tile marks it, and one outside the playable map does nothing") {
  small::display.tileMap.layers["layer2"].exceptions = {{1, 0}};
  small::RunTurn("entering", [] { small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION); });
  Tap({9, 11});
  CHECK(Only(marker).Says("loc_slg_map_coordinate(9,11)"));
  CHECK(IsNear(PlaceOf(Only(marker)), CentreOf({9, 11})));
  for (const MapTile& tile : {MapTile{10, 9}, MapTile{-1, 10}, MapTile{290, 10}}) {
    LookAt(tile);
    Tap(tile);
    CHECK_FALSE(Only(marker).Shows(""));
  }
  CHECK(gSLGData.prepareMoveCityPos == MapTile{9, 11});
}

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
    ServerSends(26002, Message26002{.removed = {5}});
    PushMarches({Marching(5, ally, {{10, 10}, {15, 5}}, 60s)});  // 10 in a second
    Wait(time);
    LookAt({10, 10});
    Tap({10, 10});
    return Only(panel).Shows("");
  };
  CHECK(isSelectedAfter(1990ms));
  CHECK_FALSE(isSelectedAfter(2100ms));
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
  CHECK(list.Node("board_node").getContentSize().height == 256);
  CHECK(list.RowCount() == 4);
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
  MoveSLGCameraToTroop(1);
  CHECK(Only(panel).Shows(""));
  CHECK(gSLGData.jumpTroopId == 0);

  MoveSLGCameraToTroop(2);
  Wait(600ms);
  CHECK(gSLGData.centerTile == MapTile{40, 40});
  PushUnits({Resource(1, {40, 40})});
  CHECK(Seen(WindowId::SLGUnionMapTip).Animation() == "collect");
  CloseWindow(WindowId::SLGUnionMapTip);
  PushUnits({Resource(1, {40, 40})});
  CHECK_FALSE(IsWindowShow(WindowId::SLGUnionMapTip));
}

TEST_CASE_FIXTURE(MapViewGame, "a lasting warning stays, and a lost battle after it has its own look again") {
  OpenWarningTipsView(SLGWarning::Attack);
  Wait(2s);
  const Seen mask(WindowId::SLGFailMask);
  CHECK(mask.Skin() == "red");
  CHECK(mask.Node("mask").getContentSize() == host::Size{720, 360});
  CHECK(small::TouchScreen({1, 1}).isScene);
  OpenWarningTipsView(SLGWarning::LostBattle);
  CHECK(mask.Node().getFile() == "slg_battle_settle_accounts_mask.ani");
}

// Placing

struct PlacingGame : MapViewGame {
  static constexpr const char *city = "slg_map_city.ani", *boss = "slg_map_event_boss.ani";

  static void BeginAt(const MapTile& tile) {
    LookAt(tile);
    Tap(tile);
    small::TouchScreen(OnScreen(tile), {&Only(marker).Node(), "qiancheng"});
    Wait(20ms);
  }
  static void DragTo(const char* layout, host::Point goal) {
    const Seen preview = Only(layout);
    small::DragScreen(preview.Node().convertToWorldSpace({}), goal,
                      {&preview.Node("body_btn"), layout == city ? "city" : "boss"});
  }
  /// A letter for each of the nine.
  static std::string TilesOf(const char* layout) {
    std::string letters;
    for (int number = 1; number <= 9; ++number)
      letters += Only(layout).Skin(fmt::format("tile_anim/tile_anim{}", number)).at(0);
    return letters;
  }
  static void PressPopup(int64_t id) { Seen(WindowId::FloatingLayer).Press("btn", {.id = id}); }
};

TEST_CASE_FIXTURE(PlacingGame, "a city needs nine free tiles in an area that is open to it") {
  small::display.tileMap.layers["layer1"].exceptions = {{3, 3}};
  small::RunTurn("entering", [] { small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION); });
  PushUnits({Monster(1, {21, 19})});
  const std::pair<MapTile, std::string> cases[] = {{{20, 20}, "ggrgggggg"}, {{29, 35}, "ggrggrggr"},
                                                   {{0, 5}, "rggrggrgg"},   {{5, 99}, "ggggggrrr"},
                                                   {{50, 99}, "ggggggrrr"}, {{110, 110}, "rrrrrrrrr"}};
  for (const auto& each : cases) {
    BeginAt(each.first);
    CHECK(TilesOf(city) == each.second);
    PressPopup(2);
    CHECK(small::toasts.Last() == "loc_migrate_location_invalid");
    Wait(20ms);
  }
  CHECK(std::ranges::count(WaitingRequests(), 6007) == 0);

  GivenRows<ct_activity>({{.activity_id = 7, .module_id = ActivityType::kingWar}});
  RequestAllActivity();
  Answer<Protocol2100>({.activities = {{.activityId = 7, .startAt = Now(), .duration = 1h}}});
  BeginAt({139, 139});
  CHECK(TilesOf(city) == "ggrggrrrr");
}

TEST_CASE_FIXTURE(PlacingGame, "the city is dragged to its place while the camera stands still") {
  BeginAt({2, 2});
  CHECK(small::camera.isInputLocked);
  DragTo(city, {OnScreen({2, 2}).x + 10, OnScreen({2, 2}).y});
  CHECK(gSLGData.prepareMoveCityPos == MapTile{2, 2});
  DragTo(city, OnScreen({-1, 0}));
  CHECK(IsNear(PlaceOf(Only(city)), CentreOf({1, 1})));
  CHECK(gSLGData.centerTile == MapTile{2, 2});

  SUBCASE("an item pays for it, if there is one") {
    ModifyItemNum(SLGItem::Relocation, 1);
    PressPopup(2);
    const Protocol6007 sent = Answer<Protocol6007>();
    CHECK(*sent.position == MapTile{1, 1});
    CHECK_FALSE(sent.useDiamond);
    CHECK(small::player.diamond == 100);
  }
  SUBCASE("or else diamonds, once") {
    PressPopup(2);
    CHECK(Answer<Protocol6007>().useDiamond);
    CHECK(small::player.diamond == 40);
  }
  SUBCASE("it can be cancelled") { PressPopup(1); }
  SUBCASE("or left by a touch on the map") { small::BeginTouch({1, 1}); }
  Wait(20ms);
  CHECK(Count(city) == 0);
  CHECK_FALSE(IsWindowShow(WindowId::FloatingLayer));
  CHECK_FALSE(small::camera.isInputLocked);
  CHECK(std::ranges::count(WaitingRequests(), 6007) == 0);
}

TEST_CASE_FIXTURE(PlacingGame, "a boss begins on the player's city and has to be dragged off it") {
  LookAt({50, 50});
  PrepareMoveBoss(7, worldBoss);
  Wait(20ms);
  CHECK(gSLGData.centerTile == MapTile{10, 10});
  CHECK(Only(boss).Node("body").getFile() == "target2.ani");
  CHECK(TilesOf(boss) == "rrrrrrrrr");
  PressPopup(2);
  CHECK(small::toasts.Last() == "loc_migrate_location_invalid");

  const double before = small::camera.position.x;
  DragTo(boss, OnScreen({12, 8}));
  CHECK(small::camera.position.x > before);
  CHECK(small::camera.position.x < before + 40);
  PressPopup(2);
  const Protocol6013 sent = Answer<Protocol6013>();
  CHECK(sent == Protocol6013{.activityId = 7, .cfgId = worldBoss, .point = MapTile{12, 8}});
  CHECK(Count(boss) == 0);
}

}  // namespace
}  // namespace game
