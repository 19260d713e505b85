/*
 * Plays the placing of a city or a boss: a preview with nine coloured tiles is dragged over the
 * map, and a popup confirms or cancels it. BeginAt opens the city's preview by way of the marker's
 * button, while PrepareMoveBoss starts a boss directly. A confirmed place becomes a request, 6007
 * for the city and 6013 for the boss; a refused one gives a toast.
 */
#include "host/small/screen/display.h"
#include "host/small/world/scenes.h"
#include "records/events/data_activity.h"
#include "records/player/data_item.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {
namespace {

namespace small = host::small;

constexpr const char* marker = "slg_map_land_mark_flit.ani";

struct PlacingGame : MapViewGame {
  static constexpr const char *city = "slg_map_city.ani", *boss = "slg_map_event_boss.ani";

  static void BeginAt(const MapTile& tile) {
    LookAt(tile);
    Tap(tile);
    // The button belongs to the marker, so the tap on the tile has to come first.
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
  // In turn: the monster on {21, 19}; the closed cell {3, 3}, which begins at x = 30; x = -1 off
  // the map; twice y = 100 beyond the open area; and a place wholly outside it.
  const std::pair<MapTile, std::string> cases[] = {{{20, 20}, "ggrgggggg"}, {{29, 35}, "ggrggrggr"},
                                                   {{0, 5}, "rggrggrgg"},   {{5, 99}, "ggggggrrr"},
                                                   {{50, 99}, "ggggggrrr"}, {{110, 110}, "rrrrrrrrr"}};
  for (const auto& each : cases) {
    BeginAt(each.first);
    CHECK(TilesOf(city) == each.second);
    PressPopup(2);
    CHECK(LastToast() == "loc_migrate_location_invalid");
    Wait(20ms);
  }
  CHECK(std::ranges::count(WaitingRequests(), 6007) == 0);

  GivenRows<ct_activity>({{.activity_id = 7, .module_id = ActivityType::kingWar}});
  RequestAllActivity();
  Answer<Protocol2100>({.activities = {{.activityId = 7, .startAt = Now(), .duration = 1h}}});
  BeginAt({139, 139});
  // While the activity runs, 138 and 139 are open, but 140 is not, in either direction: letters 3,
  // 6 and 9 for x, and 7 to 9 for y.
  CHECK(TilesOf(city) == "ggrggrrrr");
}

TEST_CASE_FIXTURE(PlacingGame, "the city is dragged to its place while the camera stands still") {
  BeginAt({2, 2});
  CHECK(small::camera.isInputLocked);
  // Ten points are too little to reach the next tile, so the city settles back on {2, 2}.
  DragTo(city, {OnScreen({2, 2}).x + 10, OnScreen({2, 2}).y});
  CHECK(gSLGData.prepareMoveCityPos == MapTile{2, 2});
  // The goal is pulled in to {1, 1}, the outermost place where all nine tiles still lie on the
  // map.
  DragTo(city, OnScreen({-1, 0}));
  CHECK(IsNear(PlaceOf(Only(city)), CentreOf({1, 1})));
  CHECK(gSLGData.centerTile == MapTile{2, 2});

  SUBCASE("a button that offers an item takes no diamonds, also when the item has gone meanwhile") {
    ModifyItemNum(SLGItem::Relocation, 1);
    // Dragging after the item has arrived brings the popup up to date. What it offers then is
    // binding: the request still asks for no diamonds once the item is gone.
    DragTo(city, OnScreen({3, 3}));
    ModifyItemNum(SLGItem::Relocation, -1);
    PressPopup(2);
    const Protocol6007 sent = Answer<Protocol6007>();
    CHECK(*sent.position == MapTile{3, 3});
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
  // Whichever way the placing ended, preview and popup must be gone, the camera free again and no
  // second request waiting.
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
  CHECK(LastToast() == "loc_migrate_location_invalid");

  const double before = small::camera.position.x;
  DragTo(boss, OnScreen({12, 8}));
  CHECK(small::camera.position.x > before);
  CHECK(small::camera.position.x < before + 40);
  PressPopup(2);
  CHECK(Count(boss) == 0);

  // The first request must keep activity 7 and its own tile although a new placing has begun; the
  // second is then sent with 8.
  PrepareMoveBoss(8, worldBoss);  // the next one, before the server has answered for the first
  Wait(20ms);
  DragTo(boss, OnScreen({12, 8}));
  CHECK(Answer<Protocol6013>() == Protocol6013{.activityId = 7, .cfgId = worldBoss, .point = MapTile{12, 8}});
  PressPopup(2);
  CHECK(Answer<Protocol6013>().activityId == 8);
}

}  // namespace
}  // namespace game
