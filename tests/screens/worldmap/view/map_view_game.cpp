/*
 * Sets up the world map for the tests of this folder and reads back what is drawn on it. The
 * constructor fills the config tables, makes two other players and their alliances known, and only
 * then enters the map scene, so a test starts on an open map. Show waits for the camera's request
 * and answers it, while the Push functions send news that nobody asked for. All, and Only on top
 * of it, search the map window's node tree for layouts. The free functions above the constructor
 * serve it and All, and positions go through CentreOf.
 */
#include "tests/screens/worldmap/view/map_view_game.h"
#include "host/small/world/scenes.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_corps.h"
#include "tables/ct_country_model.h"
#include "tables/ct_hero.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "tables/ct_slg_config.h"
#include "tables/ct_slg_hv_setting.h"
#include "tables/ct_slg_map_building.h"
#include "tables/ct_slg_map_union.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tables/ct_slg_resource.h"

namespace game {
namespace {

namespace small = host::small;

// Half of the map's 37120 by 18560. CentreOf measures from the lower left corner, but the camera
// and the screen functions measure from the middle, so this is subtracted on the way to them.
constexpr host::Point mapMiddle{18560, 9280};

// The bounds are scales times 10000: 8000 is scale 0.8. The levels leave gaps, so 0.7, which is
// 7000, belongs to none of them, and the camera tests rely on that.
void GivenViewLevels() {
  using Level = ct_slg_hv_setting;
  Level near{.ID = 1,
             .vision_min = 8000,
             .vision_max = 20000,
             .troop_line = 1,
             .head_show = 1,
             .harm_show = 1,
             .map_click = 1};
  // Must run before the copies below, since the other two levels take over each of these columns
  // that they don't set themselves.
  for (const auto column :
       {&Level::castle_self, &Level::castle_corps, &Level::castle_other, &Level::castle_self_shadow,
        &Level::castle_corps_shadow, &Level::monster, &Level::res_gold, &Level::res_oil, &Level::boss_type_1,
        &Level::boss_type_2, &Level::boss_type_3, &Level::boss_type_4, &Level::troop_self, &Level::troop_corps,
        &Level::troop_other, &Level::gather_self, &Level::gather_corps, &Level::gather_other}) {
    near.*column = "default";
  }
  // Each level is a copy of the one before, so only the differences are listed, and the last level
  // inherits the icons and the hidden columns of the middle one.
  Level middle = near;
  middle.ID = 2, middle.vision_min = 3000, middle.vision_max = 6000, middle.resolution_gear = 2;
  middle.troop_line = middle.head_show = middle.harm_show = 0;
  middle.monster = "monster_icon.ani", middle.castle_self = "city_icon.ani", middle.gather_self = "cart_icon.ani";
  middle.res_gold = middle.troop_other = middle.small_dec_show = "hide";
  Level far = middle;
  far.ID = 3, far.vision_min = 1000, far.vision_max = 2000, far.map_click = 0;
  GivenRows<Level>({near, middle, far});
}

void GivenUnitRows() {
  // The formation has two places, so one monster is drawn as two raiders. Tests read the second
  // with at(1), and Only("raider.ani") would fail.
  GivenRows<ct_slg_monster>({{.id = 1,
                              .level = 3,
                              .name = "loc_raiders",
                              .size = "1,1",
                              .formation = "0,0|14,-8",
                              .model = "raider.ani",
                              .power = 2500,
                              .reward = "180140007,2"}});
  GivenRows<ct_slg_resource>(
      {{.resource = 1, .model = "mine.ani", .name = "loc_mine", .level = 2, .id = 1, .speed = 2, .size = "1,1"},
       {.resource = 3, .model = "well.ani", .id = MapViewGame::oilWell, .size = "1,1"}});
  std::vector<ct_slg_monster_assemble> targets;
  // Id and type are the same number, so the header's boss constants serve as row ids and
  // target2.ani belongs to row 2. Row 1 alone has an even footprint, 2 by 2, whose middle lies
  // between tiles; the route tests need that.
  for (const int64_t type : {1, 2, 3, 4}) {
    targets.push_back({.id = type,
                       .type = type,
                       .level = 5,
                       .name = "loc_target",
                       .size = type == 1 ? "2,2" : "3,3",
                       .model = fmt::format("target{}.ani", type)});
  }
  GivenRows<ct_slg_monster_assemble>(targets);
  GivenRows<ct_slg_map_building>({{.id = 1,
                                   .type = 1,
                                   .name = "loc_fort",
                                   .size = "4,4",
                                   .res_slg = "fort.ani",
                                   .reward = "180140007,1",
                                   .time = 98}});
}

// Adds a node before its children and keeps the children's order, which gives the order from back
// to front. Nodes of other kinds or files are not added, but their children are still searched.
// Visibility is not looked at.
void Collect(host::engine::Node& node, std::string_view file, std::vector<Seen>& found) {
  auto* layout = dynamic_cast<host::NEAnimNode*>(&node);
  if (layout && layout->getFile() == file) found.emplace_back(View(*layout));
  for (const auto& child : node.getChildren()) Collect(*child, file, found);
}

}  // namespace

MapViewGame::MapViewGame() {
  GivenViewLevels();
  GivenUnitRows();
  GivenRows<ct_slg_config>({{110, "0"}, {111, "10"}, {408, "5"}, {409, "2"}, {413, "1000"}});
  GivenRows<ct_battle_config>({{.id = 275, .value = "12000"}});
  // The areas do not overlap, so a tile has one level at most: {144, 144} lies in the third, and
  // {50, 120} in none.
  GivenRows<ct_slg_map_union>({{.id = 1, .start = "0|0", .end = "289|99", .level = 1},
                               {.id = 2, .start = "100|100", .end = "139|139", .level = 5},
                               {.id = 3, .start = "140|140", .end = "149|149", .level = 6},
                               {.id = 4, .start = "0|100", .end = "9|109", .level = -1}});
  GivenRows<ct_hero>({{.hero_id = hero, .quality = 2, .slg_model = "hero.ani"}});
  GivenRows<ct_country_model>({{.id = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base}});
  GivenRows<ct_corps>({{.ID = 1}});
  GivenRows<ct_player_head>({{.id = 101, .icon = "face.png"}});
  GivenRows<ct_player_frame>({{.id = 10000}});
  // Each alliId of the players is described in the second list, so both players can be shown with
  // their alliance.
  See({.player = {{.playerId = ally, .name = "Carol", .baseLevel = 15, .serverId = 7, .alliId = ownAlliance},
                  {.playerId = enemy, .name = "Ingrid", .power = 104000, .serverId = 7, .alliId = otherAlliance}},
       .alliance = {{.alliId = ownAlliance, .name = "Iron", .flagBack = 1, .flagFront = 1, .zoneId = 7},
                    {.alliId = otherAlliance, .name = "Wolves", .flagBack = 1, .flagFront = 1, .zoneId = 7}}});

  for (const WindowId window : {WindowId::SLGTeamList, WindowId::SLGMarchRetreat, WindowId::SLGMarchSpeed,
                                WindowId::SLGAssembleSetFight, WindowId::SLGSupport}) {
    StandInFor(window);
  }
  // The map window has to be the real one, because All reads its nodes.
  UseRealWindows({WindowId::SLGUnionMap});
  small::RunTurn("entering", [] { small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION); });
}

// Returns at once if a request is already waiting. Otherwise it advances frame by frame, for 60
// frames at most, and then gives up without failing, so the caller's Answer is what meets the
// missing request. The camera tests see the request within 21 frames after a move.
void MapViewGame::AwaitQuestion() {
  const auto hasAsked = [] { return std::ranges::count(WaitingRequests(), Protocol6001::protocolNumber) > 0; };
  for (int frame = 0; frame < 60 && !hasAsked(); ++frame) small::AdvanceFrames(1);
}

Protocol6001 MapViewGame::Show(std::vector<SLGUnitRecord> units, std::vector<SLGMarchRecord> marches) {
  // Sets the camera to where it already is. A camera at rest asks only once, so without this a
  // second Show in the same place would wait in vain.
  small::SetCamera(small::camera);
  AwaitQuestion();
  Protocol6001Reply view{.unit = std::move(units), .march = std::move(marches)};
  // The parameters have been moved from by now, so the ids are read from the reply. Each record
  // needs its id in these lists as well.
  for (const SLGUnitRecord& unit : view.unit) view.unitId.push_back(unit.id);
  for (const SLGMarchRecord& march : view.march) view.marchId.push_back(march.id);
  return Answer<Protocol6001>(view);
}

// Needs no waiting request and, unlike Show, sends no list of all ids in sight.
void MapViewGame::PushUnits(std::vector<SLGUnitRecord> units) {
  ServerSends(26001, Message26001{.unit = std::move(units)});
}
void MapViewGame::PushMarches(std::vector<SLGMarchRecord> marches) {
  ServerSends(26002, Message26002{.march = std::move(marches)});
}

// For {10, 10} the centre is {18560, 17888}, so the camera goes to {0, 8608}. This does not wait
// for the request that follows the move.
void MapViewGame::LookAt(const MapTile& tile, double scale) {
  small::SetCamera({{CentreOf(tile).x - mapMiddle.x, CentreOf(tile).y - mapMiddle.y}, scale});
}

// The place on the screen depends on the camera, so a tile out of view needs LookAt first.
void MapViewGame::Tap(const MapTile& tile) { small::TouchScreen(OnScreen(tile)); }

std::vector<Seen> MapViewGame::All(std::string_view file) {
  std::vector<Seen> found;
  Collect(Seen(WindowId::SLGUnionMap).Node(), file, found);
  return found;
}

Seen MapViewGame::Only(std::string_view file) {
  const std::vector<Seen> found = All(file);
  // Ends the test case when there is none or more than one, so front() below has a layout to
  // return. To test for absence, use Count.
  REQUIRE_MESSAGE(found.size() == 1, "layouts of ", std::string(file));
  return found.front();
}

host::Point MapViewGame::CentreOf(const MapTile& tile) {
  // A step in x goes 64 right and 32 down, a step in y 64 left and 32 down; the 1 leads from the
  // tile's upper corner to its centre. {15, 5} gives 18560 + 640 = 19200 and 18560 - 672 = 17888.
  return {mapMiddle.x + 64.0 * (tile.x - tile.y), 2 * mapMiddle.y - 32.0 * (tile.x + tile.y + 1)};
}

host::Point MapViewGame::OnScreen(const MapTile& tile) {
  return small::ToScreen({CentreOf(tile).x - mapMiddle.x, CentreOf(tile).y - mapMiddle.y});
}

SLGMarchRecord MapViewGame::Marching(int64_t id, int64_t sender, std::vector<MapTile> line, seconds duration) {
  SLGMarchRecord march = March(id, sender);
  march.line = std::move(line);
  // Lengths count 500 to a tile. The duration is not derived from the line, so the caller has to
  // choose one that fits: {15, 5} to {10, 10} is 7.07 tiles, for which the fight tests pass 8
  // seconds.
  march.walking = SLGMarchWalking{.speed = 500, .timing = TimingRecord{Now(), duration}};
  march.hero = {{.modelId = hero, .star = 3}};
  march.power = 13900;
  return march;
}

}  // namespace game
