/*
 * Leads the player to a button, a building or a place on the world map, mostly by pushing events
 * that the host's layers act on. The arrow's look travels in an event of its own, sent ahead of
 * the one that names the target. Guides to a building's menu first record the wanted operation and
 * then select the building. The checks further down decide whether such a guide is due, and start
 * it themselves.
 */
#include "shared/guide/guide_focus.h"
#include "core/enums.h"
#include "core/events.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "host/anim_node.h"
#include "host/data_building.h"
#include "host/event_classes.h"
#include "host/game_script_handler.h"
#include "host/scene_game.h"
#include "protocol/game_data.h"
#include "records/city/data_building.h"
#include "records/player/data_guide.h"
#include "records/player/data_item.h"
#include "tables/ct_worldmap_area.h"

namespace game {
namespace {

using namespace BUILDING_MENU_OPERATION;
using namespace host::BUILDING_STATE;
using namespace host::ENUM_BUILDING_MODEL_ID;

constexpr int64_t plainArrow = 0;

/// The end of a research is kept with the technology, not with the armory.
milliseconds GetCompleteTime(const ZULBuilding& building) {
  // Only a busy armory counts as researching; in other states, and for other buildings, the
  // building's own time holds. Without a current technology the time comes from a blank record.
  const bool isResearching =
      building.state == kBuildingState_Build_Busy && building.modelId == BUILDING_MODEL_ID_SoldierCenter;
  if (!isResearching) return building.completeTime;
  return GetCurrentTechnology().value_or(ZULTechnology{}).completeTime;
}

}  // namespace

void SetFocusArrow(int64_t arrowKind, Offset offset) {
  PushEvent(host::event_trigger_layer_set_focus_arrow{.m_arrowType = arrowKind, .m_offset = {offset.x, offset.y}});
}

void FocusOneButton(const View& button, int64_t arrowKind, Offset offset) {
  const auto node = button.Node().shared_from_this();  // held first: whoever hears of the arrow may close its window
  SetFocusArrow(arrowKind, offset);
  PushEvent(host::event_trigger_layer_focus_button{.m_pButtonNode = node});
}

void FocusOneBuilding(int64_t buildingModelId) {
  constexpr double cameraSpeed = 100;
  SetFocusArrow(plainArrow);
  PushEvent(host::event_trigger_action_move_and_select_building{.m_buildingModelId = buildingModelId,
                                                                .m_speed = cameraSpeed});
}

void FocusOneBuildingBubble(int64_t objectId) {
  SetFocusArrow(plainArrow);
  PushEvent(host::event_trigger_move_and_select_building_bubble{.m_objId = objectId});
}

void TriggerMoveToObject(int64_t objectId) {
  PushEvent(host::event_trigger_move_and_select_object{.m_objectId = objectId});
}

void OpenOneBuildingMenu(int64_t objectId) {
  TriggerMoveToObject(objectId);
  // The event is pushed in either case, but the menu needs the game scene, so outside it nothing
  // is selected.
  if (const auto game = GetSceneGame()) game->SelectBuildingByObjId(objectId);
}

void GuideToOperation(int64_t objectId, int64_t operation) {
  // The operation is recorded before the menu is opened, so that it is already known when the
  // building gets selected.
  GuideToBuildingMenu(objectId, operation);
  OpenOneBuildingMenu(objectId);
}

void GuideToBuild(int64_t buildingModelId) {
  GuideToNewBuilding(buildingModelId);
  PushEvent(EVENT_TYPE::e_event_type_task_focus_building_list_button);
}

// False means that the guide to build one has been started, so a caller can simply stop there.
bool RequireBuilding(int64_t buildingModelId, int64_t count) {
  if (host::DataBuilding::GetBuildingNum(buildingModelId) >= count) return true;
  GuideToBuild(buildingModelId);
  return false;
}

std::shared_ptr<host::CityObject> FindHighestBuilding(int64_t buildingModelId) {
  // The host looks for the building nearest to a given level. A level above all real ones makes
  // that the highest building.
  constexpr int64_t aboveEveryLevel = 1000;
  const auto game = GetSceneGame();
  return game ? game->GetNearLevelObjectBuilding(buildingModelId, aboveEveryLevel) : nullptr;
}

void FocusOneWorldMapHistoryBattle(int64_t levelId, std::optional<int64_t> rallyPointId) {
  constexpr Offset aboveTheBattle{0, 14.5};
  PushEvent(host::event_trigger_action_move_world_map_to_point_by_levelId{.m_levelId = levelId});
  // With a rally point its window opens instead, and neither arrow nor battle focus is sent.
  if (rallyPointId) return PushEvent(host::event_trigger_event_auto_open_gve_point_window{.m_pointId = *rallyPointId});
  SetFocusArrow(plainArrow, aboveTheBattle);
  PushEvent(host::event_trigger_focus_world_map_history_battle{.m_mapPointId = levelId});
}

const ct_worldmap_area* FindReachableArea(int64_t mapEntityId) {
  const int64_t radarLevel = host::DataBuilding::getFirstBuildingLevel(BUILDING_MODEL_ID_Radar);
  for (const ct_worldmap_area* area : Table<ct_worldmap_area>().rows(&ct_worldmap_area::map_entity_id, mapEntityId)) {
    // With a radar of level 3, an area that needs 4 is skipped and the first one that needs 3 or
    // less is returned.
    if (area->radar_level > radarLevel) continue;
    // Only level 1 against level 1 is ambiguous and needs the building's state; an area that needs
    // less is returned at once.
    if (radarLevel != 1 || area->radar_level != 1) return area;

    // A radar has level 1 while it is still being built.
    const auto radar = FindHighestBuilding(BUILDING_MODEL_ID_Radar);
    if (!radar) return nullptr;
    if (getZULBuildingByObj(*radar).value().state != kBuildingState_Build) return area;
  }
  return nullptr;
}

void CheckSpeedUpGuide(int64_t buildingId) {
  constexpr seconds soonDone = 5min;
  constexpr int64_t ownCity = 1;
  const std::optional<ZULBuilding> record = GetBuildingDataByBuildingId(buildingId);
  if (!record) return;
  const milliseconds now{host::GameNetRequest::getServerTime()};
  // Rounded down to whole seconds: 5 min 0.9 s left counts as 5 min and starts no guide, and
  // neither does a time that has passed.
  if (floor<seconds>(GetCompleteTime(*record) - now) <= soonDone) return;

  const auto game = GetSceneGame();
  const auto building = game ? game->GetBuildingByGid(ownCity, buildingId) : nullptr;
  if (!building) return;
  // With a speed-up item in stock the guide points to its operation; without one the menu merely
  // opens.
  if (IsHasBuildingSpeedItem()) return GuideToOperation(building->GetObjID(), kBuildingOperation_speedUpItem);
  OpenOneBuildingMenu(building->GetObjID());
}

// Needs at least one armory, as the first entry of the list is read.
int64_t GetFirstArmoryId() { return GetBuildingsByModelID(BUILDING_MODEL_ID_SoldierCenter).at(0).id; }

bool GuideToArmorySpeedUp() {
  if (host::DataBuilding::GetBuildingNum(BUILDING_MODEL_ID_SoldierCenter) == 0) return false;
  const auto armory = FindHighestBuilding(BUILDING_MODEL_ID_SoldierCenter);
  // An idle armory has nothing to speed up, so no guide starts and the caller gets false.
  if (!armory || !armory->isBusy()) return false;
  GuideToOperation(armory->GetObjID(), kBuildingOperation_speedUpItem);
  return true;
}

}  // namespace game
