/*
 * Leads the player from a task to the place where it can be done. A task either has a link, which
 * is passed on to the jump manager, or a guide chosen by its type. Guides for the world map select
 * a level there; the others point at a building, a button or a window in the city. If the player
 * is in another scene, a city task is first stored in gTaskData.taskCfg and the city is entered,
 * so that the guide can be resumed there. Many guides end silently when there is nothing to point
 * at.
 */
#include "shared/tasks/task_go_to.h"
#include "core/among.h"
#include "core/jump_func.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/data_world_map.h"
#include "host/event_classes.h"
#include "host/scene_game.h"
#include "protocol/game_data.h"
#include "records/alliance/data_corps_building.h"
#include "records/alliance/data_corps_donate.h"
#include "records/alliance/data_corps_help.h"
#include "records/alliance/data_corps_rally.h"
#include "records/city/data_building.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_item.h"
#include "records/tasks/data_task.h"
#include "screens/alliance/rally/rally_openers.h"
#include "screens/army/troops/window_800_soldier_upgrade_list.h"
#include "shared/guide/guide_focus.h"
#include "tables/ct_prop.h"

namespace game {
namespace {

using namespace host::BUILDING_MENU_OPERATION;
using namespace host::BUILDING_STATE;
using namespace host::ENUM_BUILDING_MODEL_ID;
using namespace host::ENUM_OBJECT_TYPE;
using namespace game::BUILDING_MENU_OPERATION;
using host::CityObject;
using host::SCENE_TYPE;

/// The column `jump_type`.
constexpr int64_t byLink = 1, byGuide = 2;

/// The values of `task_type` that have a guide, by where it leads.
namespace TaskType {
constexpr int64_t Build = 1, Upgrade = 2, Collect = 4, Produce = 5, HeroCamp = 16, CarrierPlane = 19;
constexpr int64_t TrainTroop = 3, TrainAnyTroop = 32, UpgradeSoldier = 6, UpgradeAnySoldier = 33;
constexpr int64_t JoinAlliance = 17, Donate = 18, HelpAllies = 21, RallyOfLevel = 36, Rally = 39;
// These are sorted out before the scene is looked at, so GuideInCity has no case for them.
constexpr int64_t onWorldMap[] = {7, 8, 25};
}  // namespace TaskType

// Buildings

int64_t StateOf(const CityObject& building) { return getZULBuildingByObj(building).value().state; }

/// Points at whatever ends the construction or the upgrade of the building sooner.
void GuideToWorkAt(const CityObject& building) {
  constexpr int64_t bubbleWaits = 1;
  // The order matters: a waiting bubble comes first, then the speed-up button if the player has an
  // item for it, and otherwise just the building's menu.
  if (building.GetIconState() == bubbleWaits) return FocusOneBuildingBubble(building.GetObjID());
  if (IsHasBuildingSpeedItem()) return GuideToOperation(building.GetObjID(), kBuildingOperation_speedUpItem);
  OpenOneBuildingMenu(building.GetObjID());
}

// The records and the scene number buildings differently: building.id belongs to the record, while
// the guides need the object's id. The result may be null, which the callers check.
std::shared_ptr<CityObject> FindObjectOf(const host::SceneGame& city, const ZULBuilding& building) {
  return city.GetObjectByObjID(city.GetObjIdByBuildId(building.id));
}

void GuideToConstruction(const host::SceneGame& city, int64_t modelId, int64_t count) {
  if (!RequireBuilding(modelId, count)) return;
  const std::vector<ZULBuilding> buildings = GetBuildingsByModelID(modelId);
  const auto begun = std::ranges::find(buildings, kBuildingState_Build, &ZULBuilding::state);
  // Only a building under construction can be pointed at, and the first one found is taken.
  if (begun == buildings.end()) return;
  if (const auto building = FindObjectOf(city, *begun)) GuideToWorkAt(*building);
}

/// The building that will reach the level soonest. One that has reached it already is of no use to the task.
std::shared_ptr<CityObject> FindNextToReach(const host::SceneGame& city, int64_t modelId, int64_t level) {
  std::vector<ZULBuilding> buildings = GetBuildingsByModelID(modelId);
  // With level 10 wanted and buildings at 4, 7 and 10, the last is removed and 7 is chosen; of
  // equal ones the first wins. If none is left, the city is asked for a building near the level,
  // and that may be null too.
  std::erase_if(buildings, [&](const ZULBuilding& building) { return building.level >= level; });
  const auto highest = std::ranges::max_element(buildings, {}, &ZULBuilding::level);
  if (highest == buildings.end()) return city.GetNearLevelObjectBuilding(modelId, level);
  return FindObjectOf(city, *highest);
}

void GuideToUpgrade(const host::SceneGame& city, int64_t modelId, std::string_view countAndLevel) {
  // This one parameter holds both numbers: how many buildings the task wants and at which level.
  const auto [count, level] = ToAmount(countAndLevel);
  if (!RequireBuilding(modelId, count)) return;
  const auto building = FindNextToReach(city, modelId, level);
  if (!building) return;
  // An idle building is led to its upgrade and one being worked on to whatever shortens the work.
  // A busy one just gets its menu, and in other states nothing happens.
  switch (StateOf(*building)) {
    case kBuildingState_Normal: return GuideToOperation(building->GetObjID(), kBuildingOperation_showUpgradeUI);
    case kBuildingState_Build:
    case kBuildingState_Levelup: return GuideToWorkAt(*building);
    case kBuildingState_Build_Busy: return OpenOneBuildingMenu(building->GetObjID());
  }
}

void GuideToProducer(int64_t resource) {
  // The task names a resource, and its row in ct_prop tells which building model it comes from.
  const int64_t modelId = Table<ct_prop>().at(resource).from;
  if (RequireBuilding(modelId)) FocusOneBuilding(modelId);
}

void GuideToCarrierPlane(const host::SceneGame& city) {
  constexpr int64_t selectable = 4;
  const auto plane = city.GetObjectByObjType(OBJECT_CARRIER_PLANE);
  // Without a plane, or with one in another state, nothing happens.
  if (plane && plane->GetState() == selectable) TriggerMoveToObject(plane->GetObjID());
}

// The army

bool CanBeRefilled(const ZULBuilding& barracks) {
  constexpr int64_t refillable = 1, refillableAndTraining = 3;
  using namespace host::DataBuilding;
  // The state is kept by the index of the barracks, so the id of the building has to be turned
  // into that index first.
  const int64_t state = GetAttackBarracksState(GetAttackBarracksIndexByUID(barracks.id));
  return state == refillable || state == refillableAndTraining;
}

/// Empty barracks, or else some with room. None can train while it is being built or upgraded.
std::optional<int64_t> ChooseBarracks() {
  std::vector<ZULBuilding> barracks = GetBuildingsByModelID(BUILDING_MODEL_ID_AttackArmy);
  std::erase_if(barracks, [](const ZULBuilding& one) {
    return one.state == kBuildingState_Build || one.state == kBuildingState_Levelup;
  });
  // With armies of 30, 0 and 12 the second barracks are chosen. Only if no army is 0 does the
  // search turn to barracks that can be refilled.
  auto chosen = std::ranges::find(barracks, 0, &ZULBuilding::armyCount);
  if (chosen == barracks.end()) chosen = std::ranges::find_if(barracks, CanBeRefilled);
  // The id is returned and not the iterator, which points into the local list.
  return chosen == barracks.end() ? std::nullopt : std::optional(chosen->id);
}

void GuideToTraining(const host::SceneGame& city) {
  const std::optional<int64_t> barracksId = ChooseBarracks();
  // With no suitable barracks the building itself is shown, without its menu.
  if (!barracksId) return FocusOneBuilding(BUILDING_MODEL_ID_AttackArmy);
  OpenOneBuildingMenu(city.GetObjIdByBuildId(*barracksId));
  // The event names a button inside the building menu, so the menu is opened first.
  PushEvent(host::event_trigger_action_focus_ui_node{.m_windowId = static_cast<int64_t>(WindowId::BuildingMenu),
                                                     .m_nodePathName = "button3"});
}

void GuideToArmory(int64_t soldierId) {
  // The order of the two tests counts: without the building the speed-up is not tried, and if the
  // speed-up has guided the player, the list stays closed.
  if (!RequireBuilding(BUILDING_MODEL_ID_SoldierCenter) || GuideToArmorySpeedUp()) return;
  OpenWindow(SoldierUpgradeListParams{.buildId = GetFirstArmoryId(), .sliderId = soldierId});
}

void GuideToHeroCamp() {
  const FreeCamp camp = CheckGarrisonAttackIsFree();
  if (!camp.isFree) return GuideToBuild(BUILDING_MODEL_ID_MarshalCenter);
  // A negative id means that there is no object to point at, so nothing happens; 0 is a valid one.
  if (camp.objectId >= 0) GuideToOperation(camp.objectId, kBuildingOperation_heroCamp);
}

// The alliance

/// A player who is no member yet is led to the next step on the way into an alliance.
bool CheckIsInAlliance(const host::SceneGame& city) {
  // The steps are checked in the order in which a player takes them: the level needed, the
  // building, its rebuilding and then membership. Only a member gets true, and all other ways out
  // stop the caller.
  if (const CorpsRebuildCheck check = CorpsBuildingIsCanRebuild(); !check.isCanRebuild) {
    Warn("loc_guild_create_tip_level_not_enough", check.levelNeeded);
    return false;
  }
  const auto building = city.GetObjectByObjType(OBJECT_BUILDING_ARMYGROUP);
  if (!building) return false;
  if (WaitsForRebuilding(*building)) {
    GuideToOperation(building->GetObjID(), kBuildingOperation_rebuilding);
    return false;
  }
  if (IsHasCorps()) return true;
  OpenWindow(WindowId::CorpsJoinOrCreate);
  return false;
}

// The action runs once the data has come, so it keeps the window's id by value. The main window is
// opened first so that the other lies over it.
Action ThenOpenOverAlliance(WindowId window) {
  return [window] {
    OpenWindow(WindowId::CorpsMain);
    OpenWindow(window);
  };
}

void OpenRallies() {
  OpenWindow(WindowId::CorpsMain);
  // While rallies are locked the player still gets the alliance's main window.
  if (IsFuncOpen(FUNC_UNLOCK_TYPE::corpsAssemble)) OpenRallyList();
}

void GuideToAlliance(const host::SceneGame& city, int64_t type) {
  if (!CheckIsInAlliance(city)) return;
  // The reply comes later, so the callback keeps the type alone and not the city. JoinAlliance has
  // no case in it, since a member has nothing left to do for that task.
  RequestCorpsInfo(gCorpsData.corpsId, [type](const AllianceInfo&) {
    switch (type) {
      case TaskType::Donate: return RequestCorpsDonateInfo(ThenOpenOverAlliance(WindowId::CorpsDonate));
      case TaskType::HelpAllies: return RequestCorpsHelp(ThenOpenOverAlliance(WindowId::CorpsHelp));
      case TaskType::RallyOfLevel:
      case TaskType::Rally: return OpenRallies();
    }
  });
}

// The scenes

void GuideInCity(const host::SceneGame& city, const TaskRow& task) {
  using namespace TaskType;
  // The meaning of para1 depends on the type: a building model for Build and Upgrade, a resource
  // for Collect and Produce, a soldier for the armory. Types without a case do nothing.
  switch (task.task_type) {
    case Build: return GuideToConstruction(city, task.para1, ToNumber(task.para2));
    case Upgrade: return GuideToUpgrade(city, task.para1, task.para2);
    case Collect:
    case Produce: return GuideToProducer(task.para1);
    case TrainTroop:
    case TrainAnyTroop: return GuideToTraining(city);
    case UpgradeSoldier:
    case UpgradeAnySoldier: return GuideToArmory(task.para1);
    case HeroCamp: return GuideToHeroCamp();
    case CarrierPlane: return GuideToCarrierPlane(city);
    case JoinAlliance:
    case Donate:
    case HelpAllies:
    case RallyOfLevel:
    case Rally: return GuideToAlliance(city, task.task_type);
  }
}

/// By value, as the task may be the pending one. That is forgotten first, so that a guide which fails is not tried
/// again at every arrival in the city.
void TaskGoToSpecial(const TaskRow task) {
  gTaskData.taskCfg.reset();
  if (IsAmong(task.task_type, TaskType::onWorldMap)) {
    // On arrival the resource bar selects the level.
    return IsInScene(SCENE_TYPE::SCENE_WORLD_MAP) ? WorldSelectPoint() : EnterWorldMapScene();
  }
  // The scene is dereferenced without a check, which relies on the player being in the main city.
  if (IsInScene(SCENE_TYPE::SCENE_MAIN_CITY)) return GuideInCity(*GetSceneGame(), task);
  // Stored before the scene changes, so that it is there on arrival. Tasks for the world map are
  // not stored, as they need no more than the selection of a level.
  gTaskData.taskCfg = task;
  EnterMainCityScene();
}

bool CanBeAttacked(const host::WorldMapLevel& level) {
  constexpr int64_t secondKindOfPoint = 2;
  // An occupied level is ruled out before its type counts. Points are then checked by area and
  // cloud id, whole areas by the area alone, and unknown types are refused.
  if (level.isOccupied) return false;
  switch (level.type) {
    case BattlePveType::WorldMapPoint:
    case secondKindOfPoint:
    case BattlePveType::NewHand: return host::DataWorldMap::checkPointCanAttack(level.areaId, level.ctCloudId);
    case BattlePveType::WorldMapArea: return host::DataWorldMap::checkAreaCanAttack(level.areaId);
    default: return false;
  }
}

}  // namespace

// A jump_type other than these two does nothing.
void TaskGoToFunction(const TaskRow& task) {
  switch (task.jump_type) {
    case byLink: return JumpToManager(ToNumber(task.jump_para));
    case byGuide: return TaskGoToSpecial(task);
  }
}

void WorldSelectPoint() {
  if (host::DataPlayer::IsInGuideStatus()) return;
  const std::vector<host::WorldMapLevel>& levels = host::DataWorldMap::m_pLevel_Data;
  // The search runs from the end: if the second and the fourth of five levels can be attacked, the
  // fourth is selected. If none can, the selection stays as it is and no event is sent.
  const auto last = std::find_if(levels.rbegin(), levels.rend(), CanBeAttacked);
  if (last == levels.rend()) return;
  // The event does not say which level is meant, so the key has to be set before it is pushed.
  host::DataWorldMap::SetSelectLevelKey(last->ctCloudId);
  PushEvent(host::event_map_move_level{.state = 0});
}

}  // namespace game
