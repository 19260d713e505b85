/*
 * Holds the world map and the player's resource point as plain state and answers the game layer's
 * queries straight from it. Taps by the player pick a level or rally point and open the matching
 * window. Commands from the game layer are mostly recorded first, then change the state, replace
 * the scene or hand over a callback. The enemy city's state, declared elsewhere, is filled or
 * emptied here around visits and battles.
 */
#include "host/small/world/world_map.h"
#include "host/game_script_handler.h"
#include "host/pb.h"
#include "host/scenes.h"
#include "host/small/commands.h"
#include "host/small/world/city_work.h"

namespace host::small {
WorldMap& worldMap = NewState<WorldMap>();
ResourcePoint& resourcePoint = NewState<ResourcePoint>();
}  // namespace host::small

namespace host {
namespace {
using small::enemyCity;
using small::worldMap;

// Levels of the type that are not occupied are left out: with three gold levels, two of them
// occupied, the answer is 2.
int64_t CountIslands(int64_t resourceType) {
  return std::ranges::count_if(worldMap.levels, [&](const WorldMapLevel& level) {
    return level.isOccupied && level.perOutputType == resourceType;
  });
}

void PrepareEnemyCity(std::string_view command) {
  small::Record(command);
  enemyCity.buildings.clear();
}
}  // namespace

void small::TapLevel(int64_t pointId, Point screenPoint) {
  // Set before the window opens, so that a window that calls getSelectLevel() while opening gets
  // the tapped level and not the one before.
  worldMap.selectedLevel = pointId;
  OpenWindow(WINDOW_TYPE::WINDOW_WORLD_MAP_BOX, Event::Make(event_world_map_box{screenPoint}));
}

void small::TapRallyPoint(int64_t pointId) {
  constexpr int64_t teamWindow = 732;
  const auto point = std::ranges::find(worldMap.rallyPoints, pointId, &game::ZULGvePoint::pointId);
  // The test for end() has to come first, since `point` may be read only if it was found. A point
  // with rallyId 5 opens window 732; one with rallyId 0, or one that is not in the list, opens
  // WINDOW_RALLY_POINT.
  const bool hasRally = point != worldMap.rallyPoints.end() && point->rallyId > 0;
  OpenWindow(hasRally ? teamWindow : WINDOW_TYPE::WINDOW_RALLY_POINT, Event::Make(event_script{.key = pointId}));
}

namespace DataWorldMap {

// A reference, so later changes to the levels show through it. It must stay below the definition
// of worldMap, because variables of one file are initialised in their order.
const std::vector<WorldMapLevel>& m_pLevel_Data = worldMap.levels;

void DoShowWorldMap(bool unused) {
  constexpr int64_t step = 15;
  small::Record("DoShowWorldMap", unused);
  // Queued before the scene is replaced, so that the step is already there when the change begins.
  // The request is passed as a function, not called here.
  SceneManager::PushLoadingCommand(step, "Fetching Worldmap Data",
                                   static_cast<int32_t>(EVENT_TYPE::e_event_fetch_worldmap_done),
                                   GameNetRequest::DoSyncWorldMapData);
  SceneManager::ReplaceScene(SCENE_TYPE::SCENE_WORLD_MAP);
}

bool IsNeedUpdateWorldMap() { return worldMap.needsUpdate; }
void SetNeedUpdateWorldMap(bool need) { worldMap.needsUpdate = need; }
int64_t GetNewAreaNum() { return worldMap.newAreas; }
int64_t GetGoldIslandSize() { return CountIslands(ENUM_RSOURCE_PROP_TYPE::RESOURCE_PROP_TYPE_GOLD); }
int64_t GetWoodIslandSize() { return CountIslands(ENUM_RSOURCE_PROP_TYPE::RESOURCE_PROP_TYPE_WOOD); }
int64_t GetOilIslandSize() { return CountIslands(ENUM_RSOURCE_PROP_TYPE::RESOURCE_PROP_TYPE_OIL); }
int64_t GetIronIslandSize() { return CountIslands(ENUM_RSOURCE_PROP_TYPE::RESOURCE_PROP_TYPE_IRON); }
bool areaIsUnlock(int64_t areaId) { return worldMap.unlockedAreas.contains(areaId); }

void SetUnlockArea(int64_t areaId) {
  small::Record("SetUnlockArea", areaId);
  // Area 0 is recorded but never unlocked by this call.
  if (areaId != 0) worldMap.unlockedAreas.insert(areaId);
}

bool checkAreaCanAttack(int64_t areaId) { return areaIsUnlock(areaId) && !worldMap.areasOutOfReach.contains(areaId); }

bool checkPointCanAttack(int64_t areaId, int64_t pointId) {
  // Depends on the point's own entry and on the area being unlocked; areasOutOfReach plays no part
  // here.
  return areaIsUnlock(areaId) && !worldMap.pointsOutOfReach.contains(pointId);
}

bool isInCurHistoryBattle(int64_t mapEntityId) { return worldMap.historyBattles.contains(mapEntityId); }
void SetSelectLevelKey(int64_t pointId) { worldMap.selectedLevel = pointId; }

WorldMapLevel getSelectLevel() {
  const auto found = std::ranges::find(worldMap.levels, worldMap.selectedLevel, &WorldMapLevel::ctCloudId);
  // Without a match the caller gets a default level, and otherwise a copy, so changing the result
  // leaves the map as it was.
  return found == worldMap.levels.end() ? WorldMapLevel{} : *found;
}

void enterBattle(int64_t mode) {
  small::Record("enterBattle", mode);
  small::AfterCallback([] { small::Call("callbackOnPVEBattle", GameScriptHandler::callbackOnPVEBattle); });
}

void ClearGvePointData() { worldMap.rallyPoints.clear(); }

}  // namespace DataWorldMap

namespace DataEnemyCity {

void VisitPlayerCityById(int64_t playerId) {
  small::Record("VisitPlayerCityById", playerId);
  // A copy, made before the scene is replaced: when a later battle command clears `buildings`, the
  // player's entry in ofPlayers stays intact.
  enemyCity.buildings = enemyCity.ofPlayers[playerId];
  SceneManager::ReplaceScene(SCENE_TYPE::SCENE_VISIT_CITY);
}

void setVisitCityBattleData() { PrepareEnemyCity("setVisitCityBattleData"); }
void setBattleData() { PrepareEnemyCity("setBattleData"); }
void setLoadDemoBattleData() { PrepareEnemyCity("setLoadDemoBattleData"); }
void loadLocalFileVisit(std::string_view file) { small::Record("loadLocalFileVisit", file); }
int64_t GetNextRequestGuideValue() { return enemyCity.nextRequestGuideValue; }
void SetNextRequestGuideValue(int64_t value) { enemyCity.nextRequestGuideValue = value; }

}  // namespace DataEnemyCity

void DataPlayerCity::LoadLevelData() { small::Record("LoadLevelData"); }

std::optional<std::string> DataPlayerResourcePoint::getBuildingDataById(int64_t buildingId) {
  const auto& buildings = small::resourcePoint.buildings;
  const auto found = std::ranges::find(buildings, buildingId, &game::ZULBuilding::id);
  // The first building with the id is encoded as a message. An unknown id gives nullopt, which
  // callers must tell apart from an encoded text.
  return found == buildings.end() ? std::nullopt : std::optional(pb::encode(*found));
}

int64_t DataPlayerResourcePoint::GetUnionBattlePointId() { return small::resourcePoint.unionBattlePointId; }
int64_t DataPlayerResourcePoint::GetTeamPvpBattlePointId() { return small::resourcePoint.teamPvpBattlePointId; }
int64_t DataBattleHistory::GetnewHistoryNum() { return worldMap.newHistoryEntries; }

}  // namespace host
