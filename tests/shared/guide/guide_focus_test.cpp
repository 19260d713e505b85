/*
 * Checks where the guide takes the player: into a building's menu, on to a speed-up item, or to an
 * area or battle of the world map. The city cases put one building into the host's shared city,
 * call a guide function and read what it leaves in the selection, in gUnforcedGuideData or among
 * the events. The building's state and times decide the outcome, so they are set before the call.
 */
#include "shared/guide/guide_focus.h"
#include "core/enums.h"
#include "host/event_classes.h"
#include "host/small/world/city.h"
#include "records/player/data_guide.h"
#include "records/player/data_item.h"
#include "tables/ct_item.h"
#include "tables/ct_worldmap_area.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using namespace host::BUILDING_STATE;
using namespace host::ENUM_BUILDING_MODEL_ID;

constexpr int64_t buildingId = 7;

struct City : Game {
  static ZULBuilding& Build(int64_t modelId, int64_t state) {
    // The list is replaced as a whole, so the city holds one building; the reference lets a case
    // change it in place.
    small::city.buildings = {{.id = buildingId, .modelId = modelId, .level = 1, .state = state}};
    return small::city.buildings.front();
  }
};

TEST_CASE_FIXTURE(City, "work of more than five minutes opens the menu, and with an item points at the speed-up") {
  ZULBuilding& building = Build(BUILDING_MODEL_ID_Base, kBuildingState_Levelup);
  // Time left counts in whole seconds: 300'999 ms is still 300, and the 1 ms added below makes
  // 301, the first value above five minutes.
  building.completeTime = small::ServerTime() + 300'999ms;
  CheckSpeedUpGuide(buildingId);
  CheckSpeedUpGuide(buildingId + 1);
  CHECK_FALSE(small::placement.selected);

  building.completeTime += 1ms;
  CheckSpeedUpGuide(buildingId);
  CHECK(small::placement.selected == buildingId);
  CHECK_FALSE(gUnforcedGuideData.isInUnforcedGuide);

  GivenRows<ct_item>({{.ID = 101, .item_type = "all_speedup"}});
  UpdatePlayerItems({{.itemId = 101, .count = 1}}, {});
  CheckSpeedUpGuide(buildingId);
  CHECK(gUnforcedGuideData.unforcedGuideBuildingOperationType ==
        BUILDING_MENU_OPERATION::kBuildingOperation_speedUpItem);
  CHECK(gUnforcedGuideData.unforcedGuideBuildingObjId ==
        LastEvent<host::event_trigger_move_and_select_object>().value().m_objectId);
}

TEST_CASE_FIXTURE(City, "an armory at work takes its time from the research") {
  Build(BUILDING_MODEL_ID_SoldierCenter, kBuildingState_Build_Busy);
  // The building gets no completeTime of its own, so the hour can come from the research alone.
  small::city.technologies = {{.modelId = 1, .completeTime = small::ServerTime() + 1h}};
  CheckSpeedUpGuide(buildingId);
  CHECK(small::placement.selected == buildingId);
}

TEST_CASE_FIXTURE(City, "the guide leads to the armory only while that is at work") {
  CHECK_FALSE(GuideToArmorySpeedUp());
  Build(BUILDING_MODEL_ID_SoldierCenter, kBuildingState_Normal);
  CHECK_FALSE(GuideToArmorySpeedUp());
  Build(BUILDING_MODEL_ID_SoldierCenter, kBuildingState_Build_Busy);
  CHECK(GuideToArmorySpeedUp());
  CHECK(gUnforcedGuideData.isInUnforcedGuide);
  CHECK(small::placement.selected == buildingId);
}

TEST_CASE_FIXTURE(City, "a history battle opens with the radar, but not with one that is still being built") {
  // The ids run against the radar levels: level 1 reaches area 2 alone, while level 3 reaches both
  // and takes area 1, which asks for more.
  GivenRows<ct_worldmap_area>(
      {{.id = 1, .map_entity_id = 5, .radar_level = 2}, {.id = 2, .map_entity_id = 5, .radar_level = 1}});
  const auto openArea = [] { return FindReachableArea(5) ? FindReachableArea(5)->id : 0; };
  CHECK(openArea() == 0);
  ZULBuilding& radar = Build(BUILDING_MODEL_ID_Radar, kBuildingState_Build);
  // Its level 1 would do for area 2; the state alone holds it back.
  CHECK(openArea() == 0);
  radar.state = kBuildingState_Normal;
  CHECK(openArea() == 2);
  radar.level = 3;
  CHECK(openArea() == 1);
}

TEST_CASE_FIXTURE(Game, "the world map moves to a level, and then points at its battle or opens its rally point") {
  using namespace host;
  const EventId move = event_trigger_action_move_world_map_to_point_by_levelId::event,
                arrow = event_trigger_layer_set_focus_arrow::event,
                battle = event_trigger_focus_world_map_history_battle::event,
                rally = event_trigger_event_auto_open_gve_point_window::event;
  FocusOneWorldMapHistoryBattle(3);
  FocusOneWorldMapHistoryBattle(3, 8);
  // Without a second argument the move is followed by arrow and battle, with 8 by the rally
  // window.
  CHECK(EventsAmong({move, arrow, battle, rally}) == std::vector{move, arrow, battle, move, rally});
  CHECK(LastEvent<event_trigger_layer_set_focus_arrow>().value().m_offset.y == 14.5);
}

}  // namespace
}  // namespace game
