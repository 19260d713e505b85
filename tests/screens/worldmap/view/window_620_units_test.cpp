/*
 * Checks how units on the map look and which tiles they hold: cities, monsters, resources, bosses
 * and fronts, with their boards, bubbles and clocks. Show answers a camera move with a full set of
 * units, so what is missing from it goes, while PushUnits and message 26001 change single ones.
 * UnitAt taps a tile and reads the card's parameters to learn who holds it.
 */
#include "core/settings.h"
#include "core/timeutils.h"
#include "records/player/data_cosmetic.h"
#include "screens/worldmap/targets/window_621_slg_union_map_tip.h"
#include "screens/worldmap/view/window_620_slg_union_map.h"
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
    // Closes the card of an earlier tap, which would otherwise be taken for the answer to this
    // one.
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
    // The same city comes twice in one reply and must still give one node and one board.
    Show({City(1, each.owner, {12, 11}), City(1, each.owner, {12, 11})});
    CHECK(IsNear(PlaceOf(Only(cityLayout)), CentreOf({12, 11})));
    // The order is 10000 plus the tile's y, 11 here, so a city lower on the map is drawn over one
    // behind it.
    CHECK(Only(cityLayout).Node().getZOrder() == 10011);
    CHECK(Only(board).Skin() == "city");
    CHECK(Only(board).Text("name_label") == each.name);
    CHECK(Only(board).Node("name_label").getTextColor() == each.color);
  }
  // This is a message about marches, but it brings the player's data, and a board already on the
  // map has to take up name, level and colour from it.
  ServerSends(26002, Message26002{.player = {{.playerId = 999, .name = "Zoe", .baseLevel = 4, .alliId = ownAlliance}}});
  CHECK(Only(board).Says("Zoe"));
  CHECK(Only(board).Text("lv_label") == "4");
  CHECK(Only(board).Node("name_label").getTextColor() == blue);
}

TEST_CASE_FIXTURE(UnitsGame, "the player's city lands where it has moved, and wears his new skins at once") {
  GivenRows<ct_skin_castle>({{.id = 10001, .res_slg = "palace.ani"}});
  GivenRows<ct_skin_name_board>({{.id = 10001, .res = "ribbon.ani"}});
  Show({City(1, playerId, {10, 10})});
  SUBCASE("alone") { PushUnits({City(1, playerId, {12, 13})}); }
  SUBCASE("after the shadow that it has left") {
    const SLGUnitRecord shadow{.id = 2,
                               .type = SLGObjectType::shadowCity,
                               .point = MapTile{10, 10},
                               .shadowCity = SLGUnitShadowCity{playerId}};
    // For a moment two cities are on the map, the shadow on the old place and the real one, so the
    // landing one is looked up by position.
    ServerSends(26001, Message26001{.unit = {shadow, City(1, playerId, {12, 13})},
                                    .player = {{.playerId = playerId, .name = "Alice"}}});
    const auto isCity = [](const Seen& city) { return IsNear(PlaceOf(city), CentreOf({12, 13})); };
    const std::vector<Seen> cities = All(cityLayout);
    CHECK(std::ranges::find_if(cities, isCity)->Animation() == "ui_build_down");
    ServerSends(26001, Message26001{.removed = {2}, .removedPos = {{10, 10}}});
  }
  CHECK(Only(cityLayout).Animation() == "ui_build_down");
  CHECK(IsNear(PlaceOf(Only(board)), CentreOf({12, 13})));
  // {9, 9} was a corner of the old place and must be free; {11, 12} is a corner of the new one.
  CHECK(UnitAt({9, 9}) == 0);
  CHECK(UnitAt({11, 12}) == 1);

  // The player's own skins are read from gCosmeticData; the event alone redraws the city and its
  // board, without a new unit message.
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
  // The test stops here if the count is wrong, since the next lines reach for the second figure.
  REQUIRE(Count("raider.ani") == 2);
  CHECK(IsNear(PlaceOf(All("raider.ani")[1]), {14, -8}));
  CHECK(All("raider.ani")[1].Skin() == "F10");

  LookAt({10, 10}, 0.5);
  // The camera has moved but no reply has come, so the monster keeps its full form and its scale.
  CHECK(Only(monsterLayout).Node().getScale() == 1);
  Show(units);
  CHECK(Only("monster_icon.ani").Text("lv_label") == "loc_hero_level(3)");
  // Icons are scaled by one over the camera's scale: 2 at 0.5 and, without waiting for a reply,
  // 2.5 at 0.4.
  CHECK(Only("monster_icon.ani").Node().getScale() == 2);
  CHECK(Count("mine.ani") + Count(bubble) + Count(board) + Count("raider.ani") == 0);
  // The resource is not drawn at this level, and a tap must not find it either.
  CHECK(UnitAt({12, 10}) == 0);
  LookAt({10, 10}, 0.4);
  CHECK(Only("monster_icon.ani").Node().getScale() == 2.5);

  LookAt({10, 10}, 1);
  Show(units);
  CHECK(Only(monsterLayout).Node().getScale() == 1);
  CHECK(Count("raider.ani") == 2);
  CHECK(Count(board) == 2);
  CHECK(Only(bubble).Skin() == "blue");
  // The same resource without an occupier: the bubble has to go while the unit stays.
  PushUnits({Resource(2, {12, 10})});
  CHECK(Count(bubble) == 0);
}

TEST_CASE_FIXTURE(UnitsGame, "the bubble over a resource follows how its gatherer stands to the player") {
  SLGUnitRecord mine = Resource(1, {12, 10});
  mine.resource.edit().occupier = SLGResourceOccupier{.pid = 999};
  Show({mine});
  CHECK(Only(bubble).Skin() == "red");
  // Sends the player's data alone; the resource itself is not sent again, so the bubble has to
  // react to the player.
  const auto joins = [](int64_t alliance) {
    ServerSends(26002, Message26002{.player = {{.playerId = 999, .alliId = alliance}}});
  };
  joins(ownAlliance);
  CHECK(Only(bubble).Skin() == "blue");
  joins(otherAlliance);
  CHECK(Only(bubble).Skin() == "red");
}

TEST_CASE_FIXTURE(UnitsGame, "a unit that is gone frees its tiles, but not those that another has taken") {
  Show({City(1, enemy, {12, 12})});
  // The monster takes the middle of the city's tiles in the same reply that drops the city.
  // Freeing all nine afterwards would lose the monster's tile. Nothing is drawn for the monster
  // with cfgId 77.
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
    // A boss with an alliance bears the alliance's name, and green if it is the player's own; one
    // without bears the name of the player who placed it, in blue or red.
    uint32_t color;
  } cases[] = {{{.cfgId = worldBoss, .pid = ally}, "Carol", "boss_name", blue},
               {{.cfgId = allianceBoss, .pid = ally, .alliId = ownAlliance}, "Iron", "boss_name", green},
               {{.cfgId = allianceBoss, .pid = ally, .alliId = otherAlliance}, "Wolves", "boss_name", red},
               {{.cfgId = upgradeBoss, .pid = enemy}, "Ingrid", "boss_lv", red}};
  // Copied, because the table of cases is constant and each boss gets a lifetime that starts now.
  for (auto each : cases) {
    each.boss.lifetime = TimingRecord{timeutils::Now(), 3s};
    PushUnits({Boss(1, {12, 12}, each.boss)});
    CHECK(Only(board).Text("name_label") == "loc_activity_slg_boss_belong(" + each.name + ",00:00:03)");
    CHECK(Only(board).Skin() == each.skin);
    CHECK(Only(board).Node("name_label").getTextColor() == each.color);
  }
  CHECK(Only("target4.ani").Node().getScale() == 2);
  for (int second = 0; second < 5; ++second) Wait(1s);
  // Five seconds have passed on a lifetime of three: the clock stops at its last full second and
  // shows neither zero nor a negative time.
  CHECK(Only(board).Says("00:00:01"));
}

TEST_CASE_FIXTURE(UnitsGame, "a front's board follows who holds it") {
  PushUnits({Front(1, {12, 12}, 0)});
  CHECK(Only("fort.ani").Skin() == "ui_build_yuandi");
  CHECK(Count(SLGLabelLayout::buildSign) == 0);

  // The hold began 97 seconds ago and five more pass, which would make 00:01:42. The sign is
  // expected at 00:01:39, so its clock does not simply run on.
  PushUnits({Front(1, {12, 12}, otherAlliance, {.cfgId = 1, .occupiedStartAt = timeutils::Now() - 97s})});
  for (int second = 0; second < 5; ++second) Wait(1s);
  CHECK(Only(SLGLabelLayout::buildSign).Skin() == "enemy");
  CHECK(Only(SLGLabelLayout::buildSign).Says("00:01:39"));

  // Holds on to the present sign to prove that the change of owner alters this very node and does
  // not build a new one.
  const Kept before(View(Only(SLGLabelLayout::buildSign).Node()));
  PushUnits({Front(1, {12, 12}, ownAlliance, {.cfgId = 1, .occupied = true})});
  CHECK(before.IsAttached());
  const Seen sign = Only(SLGLabelLayout::buildSign);
  CHECK(sign.Skin() == "own");
  CHECK(sign.Animation() == "belong");
  CHECK(sign.Says("Iron"));
  CHECK(sign.Node().getZOrder() == 22012);
}

}  // namespace
}  // namespace game
