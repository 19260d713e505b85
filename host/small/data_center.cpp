/// The records of the player and the city: how they come and go as messages, and the plain questions about them.
#include "host/globle_func.h"
#include "host/pb.h"
#include "host/small/commands.h"
#include "host/small/login.h"
#include "host/small/player.h"
#include "host/small/world/city_work.h"
#include "host/small/world/world_map.h"
#include "protocol/game_data.h"

namespace host {
namespace {
using namespace BUILDING_STATE;
using namespace ENUM_BUILDING_MODEL_ID;
using game::ZULBuilding;
using small::city;
using small::player;

/// In place of the record with the same key, if there is one.
template <class Record> void Store(std::vector<Record>& records, Record record, int64_t Record::* key) {
  // A known key has its record replaced whole and in place; fields are not merged. An unknown key
  // goes to the end, so the list keeps the order of first arrival, which getFirstBuildingLevel()
  // goes by. Appending may move the storage, so hold no pointer into the list across this call.
  const auto found = std::ranges::find(records, record.*key, key);
  (found == records.end() ? records.emplace_back() : *found) = std::move(record);
}

void StoreTechnology(std::string_view bytes) {
  Store(city.technologies, pb::decode<game::ZULTechnology>(bytes), &game::ZULTechnology::modelId);
  small::WatchResearch();
}

// A message may carry only some fields, and an empty one leaves the player as he was: a record
// with nothing but gold = 50 changes the gold and keeps name, level and limits.
void StorePlayer(const game::ZULGamePlayer& record) {
  using namespace ENUM_RSOURCE_PROP_TYPE;
  const auto take = [](auto& member, const auto& field) { member = field.value_or(member); };
  // LoadPlayer() empties the player first, which is what lets another login bring another id.
  if (!player.id) player.id = record.id;  // only a login says who he is
  take(player.name, record.name);
  take(player.level, record.level);
  take(player.exp, record.exp);
  take(player.maxExp, record.maxExp);
  take(player.createTime, record.createTime);
  take(player.nation, record.nation);
  take(player.changeNationNum, record.changeNationNum);
  take(player.hasRenamed, record.hasRenamed);
  take(player.isInGuide, record.isInGuide);
  take(player.maxGold, record.maxGold);
  take(player.maxWood, record.maxWood);
  take(player.maxOil, record.maxOil);
  take(player.maxIron, record.maxIron);
  take(player.maxBadge, record.maxBadge);
  // Amounts go through SetResourceByType(), which turns a negative one into 0 and keeps maxBadge
  // from falling below the badges held. They come after the limits for that reason: with 90 badges
  // held, a message of maxBadge 70 and badge 60 stores 70, then raises it to 90 before the badges
  // fall to 60.
  const std::pair<int64_t, std::optional<int64_t>> amounts[] = {
      {RESOURCE_PROP_TYPE_GOLD, record.gold},       {RESOURCE_PROP_TYPE_WOOD, record.wood},
      {RESOURCE_PROP_TYPE_OIL, record.oil},         {RESOURCE_PROP_TYPE_IRON, record.iron},
      {RESOURCE_PROP_TYPE_DIAMOND, record.diamond}, {RESOURCE_PROP_TYPE_BADGE, record.badge}};
  for (const auto& [type, amount] : amounts) {
    if (amount) DataPlayer::SetResourceByType(type, *amount);
  }
}

// Only a fall in a resource has an event of its own, while a limit counts in both directions. Gold
// from 100 to 150 gives just the closing e_event_player_data_modify, which comes every time; from
// 150 to 100 the gold event goes out before it.
void AnnounceChanges(const small::Player& before) {
  using enum EVENT_TYPE;
  const std::pair<bool, EVENT_TYPE> changes[] = {
      {player.gold < before.gold, e_event_resource_gold_reduce},
      {player.wood < before.wood, e_event_resource_wood_reduce},
      {player.oil < before.oil, e_event_resource_oil_reduce},
      {player.iron < before.iron, e_e_event_resource_iron_reduce},
      {player.maxGold != before.maxGold, e_event_resource_max_gold_change},
      {player.maxWood != before.maxWood, e_e_event_resource_max_wood_change},
      {player.maxOil != before.maxOil, e_event_resource_max_oil_change},
      {player.maxIron != before.maxIron, e_event_resource_max_iron_change},
  };
  for (const auto& [hasHappened, event] : changes) {
    if (hasHappened) small::Push(event);
  }
  small::Push(e_event_player_data_modify);
}

/// One that is only being placed does not count yet.
std::vector<int64_t> LevelsOf(int64_t modelId) {
  std::vector<int64_t> levels;
  for (const ZULBuilding& building : city.buildings) {
    if (building.modelId == modelId && building.state != kBuildingState_Select_Place) levels.push_back(building.level);
  }
  return levels;
}

}  // namespace

// The player is emptied before the record is stored, or fields that the message leaves out would
// keep the values of the player before. The city is assigned as a whole, so what is not named
// here, such as its objects, goes back to its defaults. The watches come last, as they go by the
// new city.
void small::LoadPlayer(const game::Message11100& data) {
  player = {};
  StorePlayer(*data.player);
  city = {.buildings = data.buildings, .technologies = data.technologies};
  placement = {};
  for (const ZULBuilding& building : city.buildings) WatchBuilding(building.id);
  WatchResearch();
}

bool DataPlayer::IsLevelUpSth() {
  return city.Research() || std::ranges::count(city.buildings, kBuildingState_Levelup, &ZULBuilding::state) > 0;
}

namespace GameScriptDataCenter {

std::string GetAllBuildings() { return pb::encode(game::ZULBuildingList{.allBuildings = city.buildings}); }

std::string GetBuidlingsByModelID(int64_t modelId) {
  game::ZULBuildingList list;
  std::ranges::copy_if(city.buildings, std::back_inserter(list.allBuildings),
                       [&](const ZULBuilding& building) { return building.modelId == modelId; });
  return pb::encode(list);
}

// The record is stored before anything is told of it, because the watch, the report and the menu
// are given only the id.
void UpdateBuilding(std::string_view bytes, bool isOrdinary) {
  const auto building = pb::decode<ZULBuilding>(bytes);
  small::Record("UpdateBuilding", building.id, isOrdinary);
  Store(city.buildings, building, &ZULBuilding::id);
  // Only an update that is not ordinary marks the army group as built; an ordinary one leaves that
  // state alone.
  if (!isOrdinary) city.objects[building.id].armyGroupState = ARMY_GROUP_STATE::kArmyGroupState_Built;
  small::WatchBuilding(building.id);
  small::IsWorkedOn(building) ? small::ReportWork(building.id) : small::RefreshMenu(building.id);
}

// Without research the caller still gets an encoded record, one with default fields.
std::string GetCurrentTechnology() { return pb::encode(city.Research() ? *city.Research() : game::ZULTechnology{}); }

void UpdateTechnology(std::string_view technology) {
  small::Record("UpdateTechnology");
  StoreTechnology(technology);
}

void InsertOneTechnology(std::string_view technology) {
  small::Record("InsertOneTechnology");
  StoreTechnology(technology);
}

void UpdatePlayer(std::string_view bytes) {
  small::Record("UpdatePlayer");
  // A copy, as StorePlayer() writes into the player itself and the old amounts would be lost for
  // the comparison.
  const small::Player before = player;
  StorePlayer(pb::decode<game::ZULGamePlayer>(bytes));
  AnnounceChanges(before);
}

void EnemyAddBuilding(std::string_view building) {
  Store(small::enemyCity.buildings, pb::decode<ZULBuilding>(building), &ZULBuilding::id);
}

void UpdateGvePointData(std::string_view point) {
  Store(small::worldMap.rallyPoints, pb::decode<game::ZULGvePoint>(point), &game::ZULGvePoint::pointId);
}

int64_t GetPressBattleAreaId(Vector position, int64_t distance) {
  // The first area within reach wins, even if a later one is nearer. The edge belongs to the area:
  // from (0,0,0) to a middle at (3,4,0) is 5, which a distance of 5 still takes in. 0 means that
  // none is near enough.
  for (const auto& [id, middle] : small::guide.battleAreas) {
    if (CameraBase::GetDistance(position, middle) <= static_cast<double>(distance)) return id;
  }
  return 0;
}

void TriggerLayerFocusBattleArea(int64_t areaId) { small::Record("TriggerLayerFocusBattleArea", areaId); }

}  // namespace GameScriptDataCenter

namespace DataBuilding {

int64_t GetPlayerHQLevel() { return getFirstBuildingLevel(BUILDING_MODEL_ID_Base); }
int64_t GetCommanderBuildingLevel() { return getFirstBuildingLevel(BUILDING_MODEL_ID_Commander_Center); }
int64_t getArmyGroupBuildingLevel() { return getFirstBuildingLevel(BUILDING_MODEL_ID_ArmyGroup); }
int64_t GetBuildingNum(int64_t modelId) { return std::ssize(LevelsOf(modelId)); }
bool IsHaveBuildingByTypeID(int64_t modelId) { return GetBuildingNum(modelId) > 0; }

// Of two buildings with levels 3 and 7, stored in this order, it gives 3, where
// GetHaveBuildingLevelToTargetLevel() gives 7. 0 stands for no building that counts.
int64_t getFirstBuildingLevel(int64_t modelId) {
  const std::vector<int64_t> levels = LevelsOf(modelId);
  return levels.empty() ? 0 : levels.front();
}

int64_t GetHaveBuildingLevelToTargetLevel(int64_t modelId) {
  const std::vector<int64_t> levels = LevelsOf(modelId);
  return levels.empty() ? 0 : std::ranges::max(levels);
}

std::optional<std::string> getBuildingDataByBuildingId(int64_t buildingId) {
  const ZULBuilding* building = city.Building(buildingId);
  return building ? std::optional(pb::encode(*building)) : std::nullopt;
}

int64_t getSuperWeaponModelId(int64_t buildingId) { return city.ScriptOf(buildingId).superWeaponId; }
int64_t getResourceBuildingOutputState(int64_t buildingId) { return city.ScriptOf(buildingId).outputState; }

bool isSoldierCenterUpgrade() {
  // Asks the one building that FirstOfModel() finds; without one the answer is false.
  const ZULBuilding* armory = city.FirstOfModel(BUILDING_MODEL_ID_SoldierCenter);
  return armory && armory->state == kBuildingState_Levelup;
}

void updateBuildingProgressPipe() {
  small::Record("updateBuildingProgressPipe");
  small::Push(EVENT_TYPE::e_event_building_update_progress_pipe);
}

}  // namespace DataBuilding
}  // namespace host
