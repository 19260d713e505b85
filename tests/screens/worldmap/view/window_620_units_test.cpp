#include "core/settings.h"
#include "core/timeutils.h"
#include "records/player/data_cosmetic.h"
#include "screens/worldmap/targets/window_621_slg_union_map_tip.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_skin_castle.h"
#include "tables/ct_skin_name_board.h"
#include "tables/ct_slg_map_decoration.h"
#include "tables/ct_slg_map_union.h"
#include "tests/screens/worldmap/view/map_view_game.h"
#include "ui/placed.h"

namespace game {
namespace {

constexpr const char *cityLayout = "slg_map_city.ani", *monsterLayout = "slg_map_npc.ani";
constexpr const char *board = SLGLabelLayout::objText, *bubble = "slg_map_resource_state_bubble.ani";
constexpr uint32_t green = 0x70ED24FF, blue = 0x89CFEFFF, red = 0xFF8080FF;

struct UnitsGame : MapViewGame {
  /// Whose card a tap opens; 0 for none.
  static int64_t UnitAt(const MapTile& tile) {
    StandInFor(WindowId::SLGUnionMapTip);
    CloseWindow(WindowId::SLGUnionMapTip);
    Tap(tile);
    return IsWindowShow(WindowId::SLGUnionMapTip) ? ParamsOf<SLGUnionMapTipParams>().unit.id : 0;
  }
};

TEST_CASE_FIXTURE(UnitsGame, "a city bears its owner's name in the colour of how he stands to the player") {
  const struct {
    int64_t owner;
    std::string name;
    uint32_t color;
  } cases[] = {{ally, "loc_commander_battle_server1(7)Carol", blue},
               {enemy, "loc_commander_battle_server1(7)Ingrid", red},
               {999, "", red}};
  for (const auto& each : cases) {
    Show({City(1, each.owner, {12, 11}), City(1, each.owner, {12, 11})});
    CHECK(IsNear(PlaceOf(Only(cityLayout)), CentreOf({12, 11})));
    CHECK(Only(cityLayout).Node().getZOrder() == 10011);
    CHECK(Only(board).Skin() == "city");
    CHECK(Only(board).Text("name_label") == each.name);
    CHECK(Only(board).Node("name_label").getTextColor() == each.color);
  }
  ServerSends(26002, Message26002{.player = {{.playerId = 999, .name = "Zoe", .baseLevel = 4, .alliId = ownAlliance}}});
  CHECK(Only(board).Says("Zoe"));
  CHECK(Only(board).Text("lv_label") == "4");
  CHECK(Only(board).Node("name_label").getTextColor() == blue);
}

TEST_CASE_FIXTURE(UnitsGame, "the player's city lands where it has moved, and wears his new skins at once") {
  GivenRows<ct_skin_castle>({{.id = 10001, .res_slg = "palace.ani"}});
  GivenRows<ct_skin_name_board>({{.id = 10001, .res = "ribbon.ani"}});
  Show({City(1, playerId, {10, 10})});
  PushUnits({City(1, playerId, {12, 13})});
  CHECK(Only(cityLayout).Animation() == "ui_build_down");
  CHECK(IsNear(PlaceOf(Only(board)), CentreOf({12, 13})));
  CHECK(UnitAt({9, 9}) == 0);
  CHECK(UnitAt({11, 12}) == 1);

  gCosmeticData.useCastleSkin.cfgId = gCosmeticData.useNameBoardSkin.cfgId = 10001;
  PushEvent(EVENT_TYPE::e_event_type_player_castle_skin_update);
  CHECK(Only(cityLayout).Node("body").getFile() == "palace.ani");
  CHECK(Only(board).Node("name_frame_anim").getFile() == "ribbon.ani");
}

TEST_CASE_FIXTURE(UnitsGame, "a zoom changes the form of units with the next reply, and icons keep their size") {
  SLGUnitRecord mine = Resource(2, {12, 10});
  mine.resource.edit().occupier = SLGResourceOccupier{.pid = ally};
  const std::vector units{Monster(1, {11, 11}), mine};
  Show(units);
  REQUIRE(Count("raider.ani") == 2);
  CHECK(IsNear(PlaceOf(All("raider.ani")[1]), {14, -8}));
  CHECK(All("raider.ani")[1].Skin() == "F10");

  LookAt({10, 10}, 0.5);
  CHECK(Only(monsterLayout).Node().getScale() == 1);
  Show(units);
  CHECK(Only("monster_icon.ani").Text("lv_label") == "loc_hero_level(3)");
  CHECK(Only("monster_icon.ani").Node().getScale() == 2);
  CHECK(Count("mine.ani") + Count(bubble) + Count(board) + Count("raider.ani") == 0);
  CHECK(UnitAt({12, 10}) == 0);
  LookAt({10, 10}, 0.4);
  CHECK(Only("monster_icon.ani").Node().getScale() == 2.5);

  LookAt({10, 10}, 1);
  Show(units);
  CHECK(Only(monsterLayout).Node().getScale() == 1);
  CHECK(Count("raider.ani") == 2);
  CHECK(Count(board) == 2);
  CHECK(Only(bubble).Skin() == "blue");
  PushUnits({Resource(2, {12, 10})});
  CHECK(Count(bubble) == 0);
}

TEST_CASE_FIXTURE(UnitsGame, "a unit that is gone frees its tiles, but not those that another has taken") {
  Show({City(1, enemy, {12, 12})});
  Show({Monster(2, {12, 12}), Monster(3, {9, 9}, /*cfgId=*/77)});
  CHECK(Count(cityLayout) == 0);
  CHECK(Count(monsterLayout) == 1);
  CHECK(UnitAt({12, 12}) == 2);
  CHECK(UnitAt({11, 11}) == 0);

  ServerSends(26001, Message26001{.removed = {2}, .removedPos = {{12, 12}}});
  CHECK(Count(monsterLayout) + Count(board) == 0);
  CHECK(UnitAt({12, 12}) == 0);
}

TEST_CASE_FIXTURE(UnitsGame, "a placed boss says whose it is, until its time is over") {
  const struct {
    SLGUnitPlacementBoss boss;
    std::string name, skin;
    uint32_t color;
  } cases[] = {{{.cfgId = worldBoss, .pid = ally}, "Carol", "boss_name", blue},
               {{.cfgId = allianceBoss, .pid = ally, .alliId = ownAlliance}, "Iron", "boss_name", green},
               {{.cfgId = allianceBoss, .pid = ally, .alliId = otherAlliance}, "Wolves", "boss_name", red},
               {{.cfgId = upgradeBoss, .pid = enemy}, "Ingrid", "boss_lv", red}};
  for (auto each : cases) {
    each.boss.lifetime = TimingRecord{timeutils::Now(), 3s};
    PushUnits({Boss(1, {12, 12}, each.boss)});
    CHECK(Only(board).Text("name_label") == "loc_activity_slg_boss_belong(" + each.name + ",00:00:03)");
    CHECK(Only(board).Skin() == each.skin);
    CHECK(Only(board).Node("name_label").getTextColor() == each.color);
  }
  CHECK(Only("target4.ani").Node().getScale() == 2);
  for (int second = 0; second < 5; ++second) Wait(1s);
  CHECK(Only(board).Says("00:00:01"));
}

TEST_CASE_FIXTURE(UnitsGame, "a front's board follows who holds it") {
  PushUnits({Front(1, {12, 12}, 0)});
  CHECK(Only("fort.ani").Skin() == "ui_build_yuandi");
  CHECK(Count(SLGLabelLayout::buildSign) == 0);

  PushUnits({Front(1, {12, 12}, otherAlliance, {.cfgId = 1, .occupiedStartAt = timeutils::Now() - 97s})});
  for (int second = 0; second < 5; ++second) Wait(1s);
  CHECK(Only(SLGLabelLayout::buildSign).Skin() == "enemy");
  CHECK(Only(SLGLabelLayout::buildSign).Says("00:01:39"));

  const Kept before(View(Only(SLGLabelLayout::buildSign).Node()));
  PushUnits({Front(1, {12, 12}, ownAlliance, {.cfgId = 1, .occupied = true})});
  CHECK(before.IsAttached());
  const Seen sign = Only(SLGLabelLayout::buildSign);
  CHECK(sign.Skin() == "own");
  CHECK(sign.Animation() == "belong");
  CHECK(sign.Says("Iron"));
  CHECK(sign.Node().getZOrder() == 22012);
}

// Decorations

struct SceneryGame : UnitsGame {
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
  CHECK(Count("trees.ani") + Count("rock.ani") == 1);
  host::small::AdvanceFrames(1);
  CHECK(Count("trees.ani") + Count("rock.ani") == 0);
  CHECK(Only("slg_map_building_castle_moat.ani").Shows(""));

  LookAt({10, 10});
  Tap({9, 10});
  CHECK_FALSE(gSLGData.prepareMoveCityPos);
  Tap({8, 10});
  CHECK(gSLGData.prepareMoveCityPos == MapTile{8, 10});
}

TEST_CASE_FIXTURE(SceneryGame, "trees give way to a unit, and come back when it has left") {
  Show({Monster(1, {11, 11})});
  CHECK(Count("trees.ani") == 0);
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
  CHECK(Only("rock_hv_thumbnail2.ani").Skin() == "state2");
  CHECK(Only("slg_map_building_castle_moat.ani").Shows(""));
  CHECK(Count("slg_map_mountain_hv_thumbnail2.ani") == 16);
  const Seen corner = All("slg_map_corner_decorate_hv_thumbnail2.ani").at(0);
  CHECK(corner.Animation() == "up_right");
  CHECK(IsNear(PlaceOf(corner), {37056 + 256, 18528 + 163.2}));
}

}  // namespace
}  // namespace game
