/// What lies outside the player's city: the world map of computer opponents, resource points and other cities.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace host {

/// A level of the world map: a point, or the historic battle of an area.
struct WorldMapLevel {
  int64_t ctCloudId = 0;  // what selects it: the `pointId` of the operations below
  int64_t type = 0;       // the game layer's BattlePveType
  int64_t areaId = 0;     // row of ct_worldmap_area
  int64_t ownerId = 0;    // row of ct_worldmap_point
  std::string levelName;
  bool isOccupied = false;    // the player holds it
  int64_t perOutputType = 0;  // the ENUM_RSOURCE_PROP_TYPE that it yields
  int64_t perOutputNum = 0;   // in an hour
};

namespace DataWorldMap {

/// The host's own list, which it keeps up to date in place.
extern const std::vector<WorldMapLevel>& m_pLevel_Data;

/// Refreshes the map and switches to it, through the loading scene. The argument is always false.
void DoShowWorldMap(bool unused = false);
bool IsNeedUpdateWorldMap();
void SetNeedUpdateWorldMap(bool need);
/// Areas that have opened and were not seen yet.
int64_t GetNewAreaNum();
/// How many points of that yield the player holds.
int64_t GetGoldIslandSize();
int64_t GetWoodIslandSize();
int64_t GetOilIslandSize();
int64_t GetIronIslandSize();
bool areaIsUnlock(int64_t areaId);
/// 0 for none.
void SetUnlockArea(int64_t areaId);
bool checkAreaCanAttack(int64_t areaId);
/// Window 921 names the point by its `ownerId`, so take that as well as its `ctCloudId`.
bool checkPointCanAttack(int64_t areaId, int64_t pointId);
/// That row of ct_map_entity is a historic battle that is still to be won.
bool isInCurHistoryBattle(int64_t mapEntityId);
/// 0 for none.
void SetSelectLevelKey(int64_t pointId);
/// An empty level when none is selected.
WorldMapLevel getSelectLevel();
/// For the selected level; the mode is always 1. The host answers with GameScriptHandler::callbackOnPVEBattle.
void enterBattle(int64_t mode);
/// Removes every rally point.
void ClearGvePointData();

}  // namespace DataWorldMap

/// The city that is visited or attacked.
namespace DataEnemyCity {
/// Fetches the city and switches to the scene of a visit.
void VisitPlayerCityById(int64_t playerId);
/// These three prepare an empty city: for a visit, for a battle of the world map, for the tutorial's battle.
void setVisitCityBattleData();
void setBattleData();
void setLoadDemoBattleData();
/// Takes a level file (".ld") as the visited city.
void loadLocalFileVisit(std::string_view file);
/// The guide's value that the next battle request carries; 0 for none.
int64_t GetNextRequestGuideValue();
void SetNextRequestGuideValue(int64_t value);
}  // namespace DataEnemyCity

namespace DataPlayerCity {
/// Loads the player's own city, after the first choice of a nation.
void LoadLevelData();
}  // namespace DataPlayerCity

namespace DataPlayerResourcePoint {
/// ZULBuilding.
std::optional<std::string> getBuildingDataById(int64_t buildingId);
/// 0 for none, both.
int64_t GetUnionBattlePointId();
int64_t GetTeamPvpBattlePointId();
}  // namespace DataPlayerResourcePoint

namespace DataBattleHistory {
/// Entries that were not seen yet.
int64_t GetnewHistoryNum();
}  // namespace DataBattleHistory

}  // namespace host
