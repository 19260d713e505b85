/// Placing, constructing and upgrading buildings.
#include "host/game_queries.h"
#include "host/game_script_handler.h"
#include "host/small/commands.h"
#include "host/small/models.h"
#include "host/small/player.h"
#include "host/small/world/city_work.h"

namespace host {
namespace {
using namespace BUILDING_STATE;
using namespace ENUM_RSOURCE_PROP_TYPE;
using enum EVENT_TYPE;
using game::ZULBuilding;
using small::city;

/// As GameScriptHandler::callbackBuildTask numbers them.
enum class Order { Upgrade = 1, Construction = 2 };
/// As IsBuildingCanLevelup answers.
enum Refusal : int64_t { none, noSuchBuilding, notIdle, atHighestLevel };

// Null also for a building in another state, which keeps an order to speed up a construction from
// ending an upgrade.
ZULBuilding* BuildingIn(int64_t state, int64_t buildingId) {
  ZULBuilding* building = city.Building(buildingId);
  return building && building->state == state ? building : nullptr;
}

/// Nothing for a building that cannot be upgraded.
std::optional<Row> NextLevel(int64_t buildingId) {
  // Once this check is passed the building exists, so the pointer below can be followed. A missing
  // row for the next level also gives nothing.
  if (DataBuilding::IsBuildingCanLevelup(buildingId) != none) return {};
  const ZULBuilding& building = *city.Building(buildingId);
  return DataBuilding::GetSelfBuildingDataByGroupID(building.modelId, building.level + 1);
}

small::Price PriceOf(const Row& level) {
  return {{RESOURCE_PROP_TYPE_WOOD, level.intValue("cost_wood")},
          {RESOURCE_PROP_TYPE_OIL, level.intValue("cost_oil")},
          {RESOURCE_PROP_TYPE_IRON, level.intValue("cost_steel")}};
}

/// Without a free one, the game layer is asked to offer another queue.
bool HasFreeQueue(int64_t buildingId, Order order) {
  const int64_t queues = small::Call("callbackMaxBuildTask", GameScriptHandler::callbackMaxBuildTask);
  // Constructions and upgrades share the queues, while training and research take none. An answer
  // of 0 still counts as one queue; with 2 queues and one building worked on, there is a free one.
  if (std::ranges::count_if(city.buildings, small::IsWorkedOn) < std::max<int64_t>(queues, 1)) return true;
  small::Call("callbackBuildTask", GameScriptHandler::callbackBuildTask, buildingId, static_cast<int64_t>(order));
  return false;
}

// Expects the price to be paid already. State and end are set before the building is watched and
// reported, and its level stays as it is until FinishBuilding.
void BeginWork(ZULBuilding& building, int64_t state, const Row& level) {
  building.state = state;
  building.completeTime = small::ServerTime() + small::TimeToReach(level);
  small::WatchBuilding(building.id);
  small::ReportWork(building.id);
}

void FinishIf(int64_t state, int64_t buildingId) {
  // The end time is not checked, but the building must still be in the given state, so a second
  // call does nothing.
  if (BuildingIn(state, buildingId)) small::FinishBuilding(buildingId);
}

void SpeedUp(int64_t state, int64_t buildingId, EVENT_TYPE report) {
  const ZULBuilding* building = BuildingIn(state, buildingId);
  if (!building || !small::PayDiamonds(small::DiamondsUntil(building->completeTime))) return;
  small::FinishBuilding(buildingId);
  small::Push(event_building_message_back{small::NumberOf(report), buildingId});
}

/// The first cell on the diagonal on which nothing stands.
double FreeCell() {
  // With buildings at (0, 0), (1, 1) and (3, 2) the answer is 2: the third is off the diagonal and
  // blocks nothing.
  double cell = 0;
  while (std::ranges::any_of(city.buildings, [&](const auto& one) { return one.x == cell && one.y == cell; })) ++cell;
  return cell;
}

}  // namespace

bool small::IsWorkedOn(const ZULBuilding& building) {
  return building.state == kBuildingState_Build || building.state == kBuildingState_Levelup;
}

void small::StartConstruction(int64_t placedId, Shortage shortage) {
  const ZULBuilding* placed = BuildingIn(kBuildingState_Select_Place, placedId);
  const auto level = placed ? DataBuilding::GetSelfBuildingDataByGroupID(placed->modelId, 1) : std::nullopt;
  // The queue is checked before payment, so an order that cannot start costs nothing.
  if (!level || !HasFreeQueue(placedId, Order::Construction)) return;
  const Resumption resumption{.withDiamonds = e_event_building_message_back_use_diamond_to_build,
                              .withItems = e_event_building_message_use_item_back_to_build,
                              .buildingId = placedId,
                              .dropsBuildingOnCancel = true};
  if (!Pay(PriceOf(*level), shortage, resumption)) return;

  // The id of a placed building is used again for the next one, so a lasting id is taken here:
  // with 7 as the highest the new one is 8, and it is at least 1. The list cannot be empty, as the
  // placed building is in it.
  const int64_t id = std::max<int64_t>(std::ranges::max(city.buildings, {}, &ZULBuilding::id).id, 0) + 1;
  ZULBuilding& building = *city.Building(placedId);
  // The id changes before BeginWork, which passes it on to be watched and reported. A selection
  // under the old id is then moved to the new one.
  building.id = id;
  BeginWork(building, kBuildingState_Build, *level);
  if (placement.selected == placedId) Select(id);
  Push(e_event_building_build_start);
  Push(event_building_net_start_building{id});
}

void small::StartUpgrade(int64_t buildingId, Shortage shortage) {
  const auto level = NextLevel(buildingId);
  if (!level || !HasFreeQueue(buildingId, Order::Upgrade)) return;
  const Resumption resumption{.withDiamonds = e_event_building_message_back_use_diamond_to_upgrade,
                              .withItems = e_event_building_message_use_item_back_to_upgrade,
                              .buildingId = buildingId};
  if (!Pay(PriceOf(*level), shortage, resumption)) return;
  BeginWork(*city.Building(buildingId), kBuildingState_Levelup, *level);
  Push(event_building_upgrade_start{buildingId});
}

void small::FinishBuilding(int64_t buildingId) {
  ZULBuilding* building = city.Building(buildingId);
  if (!building || !IsWorkedOn(*building)) return;
  // Decided before the state is reset: an upgrade raises the level, while a construction ends at
  // the level it was placed with.
  if (building->state == kBuildingState_Levelup) ++building->level;
  building->state = kBuildingState_Normal;
  building->completeTime = {};
  ReportWork(buildingId);
  // Model and level are copied before the first push, so the building is not read again after
  // events have gone out.
  const event_trigger_event_building_up_to_level reached{building->modelId, building->level};
  Push(e_event_building_upgrade_complete);
  Push(reached);
}

void small::CancelBuilding(int64_t buildingId) {
  ZULBuilding* building = city.Building(buildingId);
  if (!building || !IsWorkedOn(*building)) return;
  // An upgrade was paid by the row of the level it leads to, so cancelling one from level 4 pays
  // back row 5, while a construction pays back the row of its own level. The refund does not
  // shrink with the time that has passed.
  const bool isNew = building->state == kBuildingState_Build;
  if (const auto level =
          DataBuilding::GetSelfBuildingDataByGroupID(building->modelId, building->level + (isNew ? 0 : 1)))
    PayBack(PriceOf(*level));
  if (isNew) {
    ReportWork(buildingId);
    return RemoveBuilding(buildingId);
  }
  building->state = kBuildingState_Normal;
  building->completeTime = {};
  ReportWork(buildingId);
  Push(event_building_message_back{NumberOf(e_event_building_message_back_cancel_upgrade), buildingId});
}

void small::RemoveBuilding(int64_t buildingId) {
  // Without such a building nothing is pushed, so AddPlayerBuilding can call this when none is
  // placed.
  if (!std::erase_if(city.buildings, [&](const ZULBuilding& building) { return building.id == buildingId; })) return;
  city.objects.erase(buildingId);
  placement.moved.erase(buildingId);
  if (placement.selected == buildingId) Select({});
  Push(event_building_message_back{NumberOf(e_event_building_message_back_remove_building), buildingId});
}

namespace DataBuilding {

void AddPlayerBuilding(int64_t modelId, int64_t nation, int64_t level) {
  small::Record("AddPlayerBuilding", modelId, nation, level);
  small::RemoveBuilding(highestIdWhilePlaced);  // one is placed at a time
  // Searched after the removal, so the cell of a building that was placed before and given up
  // counts as free.
  const double cell = FreeCell();
  city.buildings.push_back({.id = highestIdWhilePlaced,
                            .modelId = modelId,
                            .level = level,
                            .state = kBuildingState_Select_Place,
                            .nation = nation,
                            .x = cell,
                            .y = cell});
  small::Select(highestIdWhilePlaced);
}

int64_t IsBuildingCanLevelup(int64_t buildingId) {
  const ZULBuilding* building = city.Building(buildingId);
  if (!building) return noSuchBuilding;
  if (building->state != kBuildingState_Normal) return notIdle;
  return building->level < getBuildingMaxLevel(building->modelId) ? none : atHighestLevel;
}

void upgradeOneBuilding(int64_t buildingId) {
  small::Record("upgradeOneBuilding", buildingId);
  small::StartUpgrade(buildingId, small::Shortage::Ask);
}

void agreeUseDiamondToDirectUpgrade(int64_t buildingId) {
  small::Record("agreeUseDiamondToDirectUpgrade", buildingId);
  // NextLevel has to be asked first, as the cost of a building that cannot be upgraded is 0. The
  // diamonds stand for both resources and time, so neither Pay nor a free queue is needed.
  if (!NextLevel(buildingId) || !small::PayDiamonds(getBuildingDirectLevelUpCostDiamond(buildingId))) return;
  // FinishBuilding ignores idle buildings and raises the level only from this state.
  city.Building(buildingId)->state = kBuildingState_Levelup;
  small::FinishBuilding(buildingId);
}

int64_t getBuildingDirectLevelUpCostDiamond(int64_t buildingId) {
  const auto level = NextLevel(buildingId);
  return level ? small::DiamondsFor(PriceOf(*level)) + small::DiamondsFor(small::TimeToReach(*level)) : 0;
}

int64_t getBuildingOperationSpeedupDiamond(int64_t buildingId) {
  const ZULBuilding* building = city.Building(buildingId);
  if (!building) return 0;
  const bool isArmory = building->modelId == ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter;
  // While the armory researches, the time left is that of the technology, not of the building.
  const bool researches = isArmory && building->state == kBuildingState_Build_Busy && city.Research();
  return small::DiamondsUntil(researches ? city.Research()->completeTime : building->completeTime);
}

void speedupBuildOperation(int64_t buildingId) {
  small::Record("speedupBuildOperation", buildingId);
  SpeedUp(kBuildingState_Build, buildingId, e_event_building_message_back_speedup_build);
}

void speedupUpgradeOperation(int64_t buildingId) {
  small::Record("speedupUpgradeOperation", buildingId);
  SpeedUp(kBuildingState_Levelup, buildingId, e_event_building_message_back_speedup_upgrade);
}

void buildingBuildEndClientHandle(int64_t buildingId) {
  small::Record("buildingBuildEndClientHandle", buildingId);
  FinishIf(kBuildingState_Build, buildingId);
}

void buildingUpdateEndClientHandle(int64_t buildingId) {
  small::Record("buildingUpdateEndClientHandle", buildingId);
  FinishIf(kBuildingState_Levelup, buildingId);
}

void saveBuildingDataVersion(int64_t buildingId) { small::Record("saveBuildingDataVersion", buildingId); }

}  // namespace DataBuilding
}  // namespace host
