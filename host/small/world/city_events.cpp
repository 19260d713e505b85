/// What the city does about the events of the game layer: menu operations, resumed orders, the layout editor, the
/// camera.
#include <cmath>
#include "host/scenes.h"
#include "host/small/commands.h"
#include "host/small/network.h"
#include "host/small/screen/camera.h"
#include "host/small/world/city_work.h"
#include "host/small/world/world_map.h"

namespace host {
namespace small {
namespace {
using enum EVENT_TYPE;

constexpr std::chrono::seconds flightTime{1};

// Null without a scene or without a game in it. The raw pointer does not keep the game alive, so
// it is for use at once, not for storing.
SceneGame* CurrentGame() {
  const Scene* scene = SceneManager::GetCurScene();
  return scene ? scene->GetGame().get() : nullptr;
}

void PutBack(int64_t buildingId) {
  // The building stays in city.buildings; only its object counts as removed, until TakeFromStore
  // takes the id out again.
  placement.removed.insert(buildingId);
  if (placement.selected == buildingId) Select({});
  Push(e_event_city_layout_put_building_back);
}

void OpenWindowFor(int64_t windowId, const game::ZULBuilding& building) {
  OpenWindow(windowId, Event::Make(event_soldier_info{.m_iSoldierID = building.armyModelId,
                                                      .buildId = building.id,
                                                      .buildGroupID = building.modelId,
                                                      .buildLevel = building.level}));
}

/// Those that need a screen of the host's own are only recorded.
void Operate(const CityObject& object, int64_t operation) {
  using namespace BUILDING_MENU_OPERATION;
  using namespace WINDOW_TYPE;
  const int64_t id = BuildingIdOf(object);
  Record("operation", id, operation);
  // Handled before the lookup, as the info window needs no record in city.buildings, while the
  // operations below do.
  if (operation == kBuildingOperation_showInfo) {
    return OpenWindow(WINDOW_BUILDING_INFO, Event::Make(event_building_info{id, object.IsPlayerResourcePointObject()}));
  }
  game::ZULBuilding* building = city.Building(id);
  if (!building) return;
  switch (operation) {
    case kBuildingOperation_showUpgradeUI:
      // A real host asks first, in a screen of its own; that of the headquarters is the game layer's.
      if (building->modelId != ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base) return StartUpgrade(id, Shortage::Ask);
      return DataBuilding::showBuildingInfoOrUpgradeUI(object.GetObjID(), true, 0);
    case kBuildingOperation_confirmBuild: return StartConstruction(id, Shortage::Ask);
    case kBuildingOperation_cancelUpgrade:
    case kBuildingOperation_cancelBuildWhenBuilding: return CancelBuilding(id);
    case kBuildingOperation_cancelBuildWhenSelectPlace: return RemoveBuilding(id);
    case kBuildingOperation_remove: {
      // The headquarters level of the row guards removal too: a building that needs level 6 stays
      // while the headquarters is at 5. Without a row it can be removed.
      const auto row = DataBuilding::GetSelfBuildingDataByGroupID(building->modelId, building->level);
      if (row && row->intValue("hq_level") > DataBuilding::GetPlayerHQLevel()) return;
      return RemoveBuilding(id);
    }
    case kBuildingOperation_training_Cancel: return CancelTraining(id);
    case kBuildingOperation_soldierCenter_cancelUpgrade: return CancelResearch();
    case kBuildingOperation_superWeapon_putBack: return PutBack(id);
    case kBuildingOperation_superWeapon_switch:
      // No end time is set here. Cancelling and speeding up the switch have the same effect, which
      // is to put the state back.
      building->state = BUILDING_STATE::kBuildingState_Build_Busy;
      return RefreshMenu(id);
    case kBuildingOperation_superWeapon_cancelSwitch:
    case kBuildingOperation_superWeapon_speedUpSwitch:
      building->state = BUILDING_STATE::kBuildingState_Normal;
      return RefreshMenu(id);
    case kBuildingOperation_modifyUnit:
      // A model of 0 means that the barracks has no troop yet, so the list to choose from opens
      // instead.
      return OpenWindowFor(building->armyModelId != 0 ? WINDOW_BARRACKS : WINDOW_BARRACKS_TROOP_LIST, *building);
    case kBuildingOperation_soldierCenter_showSoldierUI: return OpenWindowFor(WINDOW_ARMORY, *building);
    case kBuildingOperation_ChangeNationUI: return OpenWindow(WINDOW_SELECTNATION_UI);
    case kBuildingOperation_shape_change: return OpenWindow(WINDOW_SHAPE_CHANGE);
    case kBuildingOperation_rebuilding: return Select(id);
    case kBuildingOperation_resource_gather: city.objects[id].outputState = 1; return;
    case kBuildingOperation_switch_patrol_ai: {
      using namespace ENUM_PATROL_AI_TYPE;
      // The lookup creates a script if there is none, and that starts with the station type, so a
      // first switch gives roam.
      int64_t& type = city.objects[id].aiType;
      type = type == PATROL_AI_TYPE_STATION ? PATROL_AI_TYPE_ROAM : PATROL_AI_TYPE_STATION;
    }
  }
}

/// The host's own reports travel in the same events, and ask for nothing.
void Resume(int64_t operation, int64_t buildingId, int64_t modelId) {
  // A building id of 0 stands for all barracks, as RefillAllBarracks names none in its resumption.
  const auto train = [&](Shortage shortage) {
    if (buildingId == 0) return RefillAllBarracks(shortage);
    StartTraining(buildingId, modelId, shortage);
  };
  // After items were used the order runs again with Shortage::Ask, since they may still not cover
  // the price; after a choice of diamonds it runs with Shortage::Buy. Reports such as that of a
  // cancelled training reach the default and start no new order.
  switch (static_cast<EVENT_TYPE>(operation)) {
    case e_event_building_message_use_item_back_to_build: return StartConstruction(buildingId, Shortage::Ask);
    case e_event_building_message_back_use_diamond_to_build: return StartConstruction(buildingId, Shortage::Buy);
    case e_event_building_message_use_item_back_to_upgrade: return StartUpgrade(buildingId, Shortage::Ask);
    case e_event_building_message_back_use_diamond_to_upgrade: return StartUpgrade(buildingId, Shortage::Buy);
    case e_event_technology_message_use_item_back_to_upgrade: return StartResearch(modelId, Shortage::Ask);
    case e_event_army_upgrade_message_back_use_diamond_buy_resource_to_upgrade:
      return StartResearch(modelId, Shortage::Buy);
    case e_event_soldier_message_use_item_back_to_train:
    case e_event_soldier_message_back_train_all: return train(Shortage::Ask);
    case e_event_soldier_message_back_use_diamond_to_train:
    case e_event_soldier_message_back_buy_resource_to_train_all: return train(Shortage::Buy);
    case e_event_soldier_message_back_direct_to_apeedup_all: return RefillAllBarracksAtOnce();
    default: return;
  }
}

Point CellAt(Point screenPoint) {
  // Rounding down rather than toward zero keeps the cells on both sides of the origin apart: with
  // a cell size of 16, an x of 40 gives cell 2, and -8 gives -1, not 0.
  const Point point = FromScreen(screenPoint);
  return {std::floor(point.x / cellSize), std::floor(point.y / cellSize)};
}

std::shared_ptr<CityObject> Selection() { return CurrentGame() ? CurrentGame()->GetCurSelectBuild() : nullptr; }

void TakeFromStore(const event_city_layout_create_new_building& drag) {
  // The building leaves the store and becomes the selection before the drag, as DragSelectionTo
  // moves whatever is selected and does nothing without a selection.
  placement.removed.erase(drag.m_lBuildingID);
  placement.selected = drag.m_lBuildingID;
  DragSelectionTo(drag.m_touchWorldPoint);
}

/// In the layout editor, a building that was dropped where it may not stand goes back into the store.
void Unselect() {
  const auto selected = Selection();
  if (selected && selected->IsCityLayoutObject() && selected->DoFreshCurPosition()) PutBack(BuildingIdOf(*selected));
  Select({});
}

void SelectObject(int64_t objectId) {
  if (SceneGame* game = CurrentGame()) game->SelectBuildingByObjId(objectId);
}

void SelectModel(int64_t modelId) {
  if (const game::ZULBuilding* building = city.FirstOfModel(modelId)) Select(building->id);
}

void Fly(const event_fly_resource_item& icons) {
  // The fields are captured by value, as the event itself may be gone when the flight is over.
  Schedule(flightTime, [=] { Push(event_fly_resource_item_move_end{icons.m_resourceType, icons.m_resourceValue}); });
}

void DropPlacedBuilding(int64_t buildingId) {
  // Ids up to this bound mark buildings that are still being placed. One under construction has a
  // lasting id from StartConstruction, and a cancelled placement must not remove it.
  if (buildingId <= DataBuilding::highestIdWhilePlaced) RemoveBuilding(buildingId);
}

// The pointer form of any_cast gives null for another type instead of throwing, so each check
// below picks its event by the type of the fields.
template <class Fields> const Fields* FieldsOf(const Event& event) { return std::any_cast<Fields>(&event.fields); }

void CarryOutOrder(const Event& event) {
  if (const auto* order = FieldsOf<event_building_operation_back>(event); order && order->m_pSender) {
    Operate(*order->m_pSender, order->m_iOperationId);
  }
  // What a message lacks is passed as 0: a building message names no model, and a technology
  // message no building.
  if (const auto* order = FieldsOf<event_building_message_back>(event))
    Resume(order->operationId, order->buildingId, 0);
  if (const auto* order = FieldsOf<event_army_technology_message_back>(event)) {
    Resume(order->operationID, 0, order->soldierID);
  }
  if (const auto* order = FieldsOf<event_soldier_message_back>(event)) {
    Resume(order->operationId, order->buildingId, order->soldierModelId);
  }
  if (const auto* order = FieldsOf<event_cancel_create_building>(event)) DropPlacedBuilding(order->m_lBuildingId);
}

void CarryOutSelection(const Event& event) {
  if (event.Is(e_event_game_city_unselect_building)) Unselect();
  if (const auto* drag = FieldsOf<event_city_layout_create_new_building>(event)) TakeFromStore(*drag);
  if (const auto* drag = FieldsOf<event_city_layout_touch_move_from_ui>(event))
    DragSelectionTo(drag->m_touchWorldPoint);
  if (const auto* move = FieldsOf<event_trigger_move_and_select_object>(event)) SelectObject(move->m_objectId);
  if (const auto* move = FieldsOf<event_trigger_action_move_and_select_building>(event)) {
    SelectModel(move->m_buildingModelId);
  }
  if (const auto* point = FieldsOf<event_trigger_event_auto_open_gve_point_window>(event))
    TapRallyPoint(point->m_pointId);
}

}  // namespace

void TapCity(Point screenPoint) {
  SceneGame* game = CurrentGame();
  // On the world map and while the building menu is locked a tap changes nothing, so the selection
  // stays.
  if (!game || game->GetGameType() == ENUM_GAME_DEF::GAME_MAP || bridge.isBuildingMenuLocked) return;
  for (const int64_t list : {1, 2}) {
    for (const auto& object : game->GetObjectList(list).m_objlist) {
      // Whole cells are compared, as a building takes just one. The first match wins, with list 1
      // before list 2, and an object without data cannot be hit.
      if (object->GetObjectData() && object->GetOrigin() == CellAt(screenPoint)) return Select(BuildingIdOf(*object));
    }
  }
  // A tap on the ground also settles a building dragged in the layout editor, as Unselect may put
  // it back into the store.
  Unselect();
  Push(e_event_click_scene_floor);
}

bool CanDragSelectionAt(Point screenPoint) {
  const auto selected = Selection();
  // The finger has to be on the cell where the building now stands, and the building must be one
  // that can be moved.
  return selected && selected->IsCityLayoutObject() && selected->IsCanBeMove() &&
         selected->GetOrigin() == CellAt(screenPoint);
}

void DragSelectionTo(Point screenPoint) {
  // This just notes the cell, and each call replaces the one before. Whether the building may
  // stand there is asked later, in DropSelection or Unselect.
  if (CurrentGame() && placement.selected) placement.moved[*placement.selected] = CellAt(screenPoint);
}

void DropSelection() {
  const auto selected = Selection();
  // Unlike Unselect, this keeps the building selected and out of the store, and only pushes an
  // event about its position.
  if (selected && selected->DoFreshCurPosition()) Push(e_event_city_layout_reset_pos);
}

void CarryOut(const Event& event) {
  // An event passes through each of these checks, and those meant for other fields do nothing, so
  // an unrelated event has no effect.
  CarryOutOrder(event);
  CarryOutSelection(event);
  if (const auto* move = FieldsOf<event_scene_camera>(event)) MoveCamera(*move);
  if (const auto* move = FieldsOf<event_corps_battle_map_move>(event)) MoveCamera(*move);
  if (const auto* icons = FieldsOf<event_fly_resource_item>(event)) Fly(*icons);
  // What visits find is kept by player in ofPlayers and is not cleared here.
  if (event.Is(e_event_enemy_city_data_release)) enemyCity.buildings.clear();
}

}  // namespace small

void DataBuilding::OpenInfoWindow(int64_t modelId, int64_t buildingId, int64_t level, bool isFromArmory) {
  small::Record("OpenInfoWindow", modelId, buildingId, level, isFromArmory);
  small::OpenWindow(WINDOW_TYPE::WINDOW_BUILDING_INFO,
                    Event::Make(event_soldier_info{.m_iSoldierID = modelId,
                                                   .buildId = buildingId,
                                                   .buildLevel = level,
                                                   .isFromSoldierUpgradeList = isFromArmory}));
}

/// Of the upgrade screens only that of the headquarters is the game layer's, and the small host has none of its own.
void DataBuilding::showBuildingInfoOrUpgradeUI(int64_t objectId, bool upgrade, int64_t shape) {
  small::Record("showBuildingInfoOrUpgradeUI", objectId, upgrade, shape);
  // The object is looked up in a city game made for this call, not in the game of the current
  // scene.
  const auto object = SceneGame(ENUM_GAME_DEF::GAME_CITY).GetObjectByObjID(objectId);
  // A request to upgrade anything but the headquarters ends here without a window, whereas info
  // opens for whatever object was found.
  if (!object || (upgrade && object->GetModelID() != ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base)) return;
  const event_building_info building{
      .m_lBuildingId = small::BuildingIdOf(*object), .m_nShape = shape, .m_bNeedBack = !upgrade};
  small::OpenWindow(upgrade ? WINDOW_TYPE::WINDOW_BASE_UPGRADE : WINDOW_TYPE::WINDOW_BUILDING_INFO,
                    Event::Make(building));
}

}  // namespace host
