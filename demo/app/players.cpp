/*
 * Resets the host's global stores and fills them with the state of one player. FindPlayer yields a
 * row of a constant table, and FillHostStores clears small::player, small::city and
 * small::worldMap before it calls that row's function. The fill functions add to the stores and
 * change single fields, so they rely on this reset. The order of the calls to Build counts too,
 * because it decides the ids by which later steps find a building.
 */
#include "demo/app/players.h"
#include "demo/app/words.h"
#include "host/small/models.h"
#include "host/small/player.h"
#include "host/small/world/city.h"
#include "host/small/world/world_map.h"

namespace demo {
namespace {

namespace small = host::small;
using namespace host::ENUM_BUILDING_MODEL_ID;
using namespace host::ENUM_OBJECT_TYPE;

constexpr int64_t gunTower = 1101, boulder = 1301, patrolCamp = 1302, rocketSilo = 1303;  // models of demo/city/
constexpr int64_t airfieldArea = 29;

/// The buildings stand in rows and are numbered from 1. A kind is named where the model does not tell it.
void Build(int64_t modelId, int64_t level, std::optional<int64_t> kind = {}) {
  constexpr double firstCell = 20, cellsApart = 4;
  constexpr int64_t inRow = 11;
  const auto count = std::ssize(small::city.buildings);
  // The id is the count before the insertion plus 1, and the place follows from the same count.
  // The eleventh building (count 10) stands at x = 20 + 4 * 10 = 60, y = 20. The twelfth (count
  // 11) begins the next row at x = 20, y = 24, since 11 / 11 is a whole 1.
  small::city.buildings.push_back({.id = count + 1,
                                   .modelId = modelId,
                                   .level = level,
                                   .nation = small::player.nation,
                                   .x = firstCell + cellsApart * static_cast<double>(count % inRow),
                                   .y = firstCell + cellsApart * static_cast<double>(count / inRow)});
  // The count was taken before the insertion, so count + 1 is still the id of the new building.
  // Without a kind, this function leaves the objects as they are.
  if (kind) small::city.objects[count + 1].type = kind;
}

void SetStorage(int64_t capacity) {
  small::player.maxGold = small::player.maxWood = small::player.maxOil = small::player.maxIron = capacity;
}

/// Of demo/army/. The second barracks is half empty, and the howitzers are still locked.
void FillAlicesArmy() {
  constexpr int64_t riflemen = 101, gunners = 102, lightTanks = 103, howitzers = 104, airStrike = 3001;
  // The building has to stand already, for the result of the lookup is dereferenced. Ids 2 and 3
  // are the two barracks that FillAlice builds right after the base.
  const auto station = [](int64_t barracksId, int64_t armyId, int64_t count) {
    small::city.Building(barracksId)->armyModelId = armyId;
    small::city.Building(barracksId)->armyCount = count;
  };
  station(2, riflemen, 50);
  station(3, gunners, 10);
  small::city.technologies = {{riflemen, 2}, {gunners, 1}, {lightTanks, 1}, {howitzers, 1}, {airStrike, 1}};
}

/// Two areas of demo/battle/instances/: the first is half won, the second out of reach.
void MapLevels() {
  constexpr int64_t point = 1, historic = 12;  // kinds of battle
  small::worldMap.levels = {{.ctCloudId = 4,
                             .type = point,
                             .areaId = 1,
                             .ownerId = 4,
                             .levelName = "outpost_1",
                             .isOccupied = true,
                             .perOutputType = 1,
                             .perOutputNum = 120},
                            {.ctCloudId = 5,
                             .type = point,
                             .areaId = 1,
                             .ownerId = 5,
                             .levelName = "sawmill",
                             .perOutputType = 2,
                             .perOutputNum = 90},
                            {.ctCloudId = 11,
                             .type = historic,
                             .areaId = 1,
                             .ownerId = 11,
                             .levelName = "river_crossing",
                             .perOutputType = 1,
                             .perOutputNum = 150},
                            {.ctCloudId = 12,
                             .type = historic,
                             .areaId = 2,
                             .ownerId = 12,
                             .levelName = "mountain_pass",
                             .perOutputType = 3,
                             .perOutputNum = 60}};
  // Area 2 stands in both lists, unlocked and yet out of reach. The airfield's area is unlocked
  // although none of the levels above lies in it.
  small::worldMap.unlockedAreas = {1, 2, airfieldArea};
  small::worldMap.areasOutOfReach = {2};
}

/// Has played for a month.
void FillAlice() {
  small::Player& player = small::player;
  player.level = 24;
  player.exp = 350;
  player.maxExp = 1'200;
  // FillHostStores has just set this to the present, and the subtraction makes it a month ago. A
  // second call without a reset would make it two months.
  player.createTime -= std::chrono::days(30);
  player.gold = 50'000;
  player.wood = 30'000;
  player.oil = 12'000;
  player.iron = 8'000;
  player.diamond = 1'500;
  player.badge = player.maxBadge = 420;
  SetStorage(200'000);
  // The order gives the ids: the base is 1, the barracks are 2 and 3. A building put in before
  // them would send the soldiers of FillAlicesArmy elsewhere, so new ones belong further down.
  Build(BUILDING_MODEL_ID_Base, 12);
  Build(BUILDING_MODEL_ID_AttackArmy, 8);
  Build(BUILDING_MODEL_ID_AttackArmy, 6);
  Build(BUILDING_MODEL_ID_MarshalCenter, 5);
  Build(BUILDING_MODEL_ID_SoldierCenter, 7);
  Build(BUILDING_MODEL_ID_Radar, 6);
  Build(BUILDING_MODEL_ID_ArmyGroup, 3);
  Build(BUILDING_MODEL_ID_Commander_Center, 6);
  Build(BUILDING_MODEL_ID_ELITE_ARMY, 2);
  Build(gunTower, 5);
  Build(gunTower, 3);
  Build(small::equipmentBuildingModel, 1);
  Build(boulder, 1);
  Build(patrolCamp, 1, OBJECT_PATROL_CAMP);
  Build(patrolCamp, 1, OBJECT_PATROL_CAMP);
  Build(rocketSilo, 1, OBJECT_BUILDING_SUPER_WEAPON);
  // Comes after the buildings, since it looks up the barracks among them.
  FillAlicesArmy();
  MapLevels();
}

/// Began yesterday, and is short of everything.
void FillBob() {
  small::Player& player = small::player;
  player.level = 3;
  player.exp = 20;
  player.maxExp = 100;
  player.createTime -= std::chrono::days(1);
  // Oil and iron are not set here, so they keep the values of a fresh small::Player.
  player.gold = 800;
  player.wood = 500;
  player.diamond = 20;
  SetStorage(10'000);
  Build(BUILDING_MODEL_ID_Base, 2);
  Build(BUILDING_MODEL_ID_AttackArmy, 1);
  Build(BUILDING_MODEL_ID_ArmyGroup, 1);
  // The last building is the one from the call just above, with id 3. Another Build between the
  // two lines would put the ruin on the wrong building.
  small::city.objects[small::city.buildings.back().id].armyGroupState = host::ARMY_GROUP_STATE::kArmyGroupState_Ruined;
}

// A new player needs an id of his own: FillHostStores takes an equal id for the same player coming
// back, and keeps his name and nation.
constexpr Player players[] = {{firstPlayer, 1001, host::ENUM_NATION_TYPE::NATION_TYPE_USA, FillAlice},
                              {"Bob", 1002, host::ENUM_NATION_TYPE::NATION_TYPE_GER, FillBob}};

}  // namespace

std::vector<std::string> PlayerNames() {
  std::vector<std::string> names;
  for (const Player& player : players) names.emplace_back(player.name);
  return names;
}

// The pointer leads into the constant table, so it stays valid for the whole run and nobody has to
// free it.
const Player* FindPlayer(std::string_view name) {
  const Player* found = std::ranges::find_if(players, [&](auto& player) { return IsSameWord(player.name, name); });
  return found == std::end(players) ? nullptr : found;
}

void FillHostStores(const Player& player) {
  // A copy, because the next statement overwrites the store, and the old name and nation may still
  // be needed.
  const small::Player before = small::player;
  small::player = {.id = player.id,
                   .name = std::string(player.name),
                   .createTime = std::chrono::floor<std::chrono::seconds>(small::ServerTime()),
                   .nation = player.nation};
  // With an equal id, the name, the nation and the marks of their changes survive, while level,
  // goods and the rest start again. If Alice has changed her nation, she keeps the new one and not
  // that of her row. This has to come before fillStores, since Build copies the player's nation
  // into each building.
  if (before.id == player.id) {  // the game starts anew to show another nation
    small::player.name = before.name;
    small::player.hasRenamed = before.hasRenamed;
    small::player.nation = before.nation;
    small::player.changeNationNum = before.changeNationNum;
  }
  // Build counts the buildings that are there. Any left over would shift the new ids, and Alice's
  // barracks would no longer be 2 and 3.
  small::city = {};
  small::worldMap = {};
  player.fillStores();
}

}  // namespace demo
