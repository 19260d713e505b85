/// The player's city. Its records pass as encoded messages (host/pb.h). A row is good until the tables are reloaded.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>
#include "host/enums.h"
#include "host/td.h"
#include "host/types.h"

namespace host {

/// Values by ENUM_INFOTIP_TYPE. A stat that the thing lacks has no entry. Health, damage and power are what
/// getBuildOrArmyInfoBase and getBuildOrArmyFight answer (host/game_queries.h). None includes the bonus that
/// getBuildOrArmyInfoBuff answers: the windows show that beside it.
using Stats = std::map<int64_t, double>;

/// A list of these names each troop once, wherever its units are.
struct ArmyCount {
  int64_t id = 0;  // the troop's model
  int64_t count = 0;
  bool operator==(const ArmyCount&) const = default;
};

namespace GameScriptDataCenter {

/// ZULBuildingList.
std::string GetAllBuildings();
/// ZULBuildingList, always in the same order, by which barracks keep their places on the screen.
std::string GetBuidlingsByModelID(int64_t modelId);
/// ZULBuilding, in place of the city's record of that id. `isOrdinary` is false only for the alliance building that was
/// just rebuilt: its object is no ruin from then on. The record is stored either way.
void UpdateBuilding(std::string_view building, bool isOrdinary = true);
/// ZULTechnology of the running research; an empty one when none runs.
std::string GetCurrentTechnology();
/// ZULTechnology, both.
void UpdateTechnology(std::string_view technology);
void InsertOneTechnology(std::string_view technology);
/// ZULGamePlayer.
void UpdatePlayer(std::string_view player);
/// ZULBuilding, into the city that is visited or attacked.
void EnemyAddBuilding(std::string_view building);
/// ZULGvePoint: adds a rally point to the world map, or changes it.
void UpdateGvePointData(std::string_view point);
/// The guide's area of the battlefield within that distance of a tap; 0 for none.
int64_t GetPressBattleAreaId(Vector position, int64_t distance);
void TriggerLayerFocusBattleArea(int64_t areaId);

}  // namespace GameScriptDataCenter

namespace DataBuilding {

// What stands in the city. A level is 0 where there is no such building.

int64_t GetPlayerHQLevel();
int64_t GetCommanderBuildingLevel();
/// The level of the alliance building.
int64_t getArmyGroupBuildingLevel();
int64_t getFirstBuildingLevel(int64_t modelId);
/// The highest level that a building of that model has reached.
int64_t GetHaveBuildingLevelToTargetLevel(int64_t modelId);
int64_t GetBuildingNum(int64_t modelId);
bool IsHaveBuildingByTypeID(int64_t modelId);
/// ZULBuilding.
std::optional<std::string> getBuildingDataByBuildingId(int64_t buildingId);
/// The row of ct_superweapon that the building is armed with; 0 for none.
int64_t getSuperWeaponModelId(int64_t buildingId);
/// How full it is, from 1 to 3.
int64_t getResourceBuildingOutputState(int64_t buildingId);
/// The armory is being upgraded.
bool isSoldierCenterUpgrade();

// Configuration

/// The building's row of ct_new_buildings at that level.
std::optional<Row> GetBuildingDataByGroupID(int64_t modelId, int64_t nation, int64_t level = 1);
/// The same for the player's nation.
std::optional<Row> GetSelfBuildingDataByGroupID(int64_t modelId, int64_t level);
/// The weapon's row of ct_superweapon.
std::optional<Row> getSuperWeaponSetById(int64_t superWeaponId);
int64_t getBuildingMaxLevel(int64_t modelId);
/// Its level follows a technology, as that of mines does.
bool isBuildingLevelByTechLevel(int64_t modelId);
/// In the player's language.
std::string GetBuildingName(int64_t modelId);
/// A text key, like a row's "namekey".
std::string getObstacleName(int64_t modelId, int64_t nation);
/// Each value is there twice: under its kind, and under its kind less ENUM_INFOTIP_TYPE::INFOTIP_BASE.
Stats getBuildingInfoData(int64_t modelId, int64_t nation, int64_t level, int64_t shape = 0, int64_t superWeaponId = 0,
                          int64_t buildingId = 0);
/// The ENUM_RSOURCE_PROP_TYPE that it yields; 0 for none.
int64_t getResourceBuildingOutputType(int64_t modelId);

// Windows

/// Opens window 310 about that model at that level. `isFromArmory`: it is asked for as a technology, and `buildingId`
/// is the armory's.
void OpenInfoWindow(int64_t modelId, int64_t buildingId, int64_t level, bool isFromArmory);
/// Opens the information about, or the upgrade of, the object with that CityObject::GetObjGID().
void showBuildingInfoOrUpgradeUI(int64_t objectId, bool upgrade, int64_t shape);
/// Redraws the progress bars over the buildings, and pushes e_event_building_update_progress_pipe: the windows that
/// show the same work follow that.
void updateBuildingProgressPipe();

// Construction and upgrades. The host checks and takes the costs, and deals with a shortage itself.

/// A building that is being placed has this id or a lower one.
inline constexpr int64_t highestIdWhilePlaced = -100'000;

/// Starts placing a new building.
void AddPlayerBuilding(int64_t modelId, int64_t nation, int64_t level);
/// 0 when it can; any other number is a reason against.
int64_t IsBuildingCanLevelup(int64_t buildingId);
void upgradeOneBuilding(int64_t buildingId);
/// At once, for diamonds.
void agreeUseDiamondToDirectUpgrade(int64_t buildingId);
int64_t getBuildingDirectLevelUpCostDiamond(int64_t buildingId);
/// The price of finishing whatever the building works on, be it a training or a research.
int64_t getBuildingOperationSpeedupDiamond(int64_t buildingId);
/// These two finish a construction, an upgrade for that price.
void speedupBuildOperation(int64_t buildingId);
void speedupUpgradeOperation(int64_t buildingId);
/// A construction, an upgrade was finished with items.
void buildingBuildEndClientHandle(int64_t buildingId);
void buildingUpdateEndClientHandle(int64_t buildingId);
/// Called around a request that changes the building, so that the host can tell a stale reply.
void saveBuildingDataVersion(int64_t buildingId);

// Barracks

/// Fills the barracks with that troop, which replaces another kind, also one in training. It costs what the player is
/// shown: the price of the new units less that of all the replaced ones. False when the order was not taken.
bool trainSoldier(int64_t buildingId, int64_t armyModelId);
/// Finishes one training, or all, for diamonds.
void speedupTrainSoldier(int64_t buildingId);
void speedupAllTrain();
/// A training was finished with items.
void clientHandleTrainSoldierFinish(int64_t buildingId);
/// The price of refilling every barracks: in gold, or at once in diamonds.
int64_t GetAttackBarracksSupplementGoldCost();
int64_t getTrainSpeedupDirectCostDiamond();
/// From 0; -1 for a building that is no barracks.
int64_t GetAttackBarracksIndexByUID(int64_t buildingId);
/// The state of one barracks or of all together: 0 nothing to do, 1 can be refilled, 2 in training, 3 both.
int64_t GetAttackBarracksState(std::optional<int64_t> index = {});
/// The troops that are ready.
std::vector<ArmyCount> GetBuildingArmyCount();
/// The troops that a refill of all barracks would train, in the order in which they are shown.
std::vector<ArmyCount> GetBuildingArmySupplyCount();
/// The troops to show as present, with those that a running training has finished.
int64_t getShowSoldierNumAtBusyModeByBuildingId(int64_t buildingId);
bool hasArmyAvailableAttack();
void recordArmyTrainCountBeforeBattle();
/// A training has ended since the last call.
bool checkTrainFinishAtWorldMap();

}  // namespace DataBuilding

}  // namespace host
