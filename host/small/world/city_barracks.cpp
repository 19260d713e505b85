/// The barracks and their training.
#include <cmath>
#include <utility>
#include "host/data_library.h"
#include "host/small/commands.h"
#include "host/small/models.h"
#include "host/small/player.h"
#include "host/small/world/city_work.h"

namespace host {
namespace {
using namespace BUILDING_STATE;
using namespace ENUM_INFOTIP_TYPE;
using enum EVENT_TYPE;
using game::ZULBuilding;
using small::city;
using std::chrono::milliseconds;

/// What it takes to fill a barracks with a troop.
struct Refill {
  // The count is of troops still to be trained, not of the whole barracks. The price is what
  // remains after crediting replaced troops, and the time is that of the whole batch.
  int64_t buildingId = 0, armyModelId = 0, count = 0;
  small::Price price;
  milliseconds time{};
};

/// Copies, as the events of one barracks may change the city.
std::vector<ZULBuilding> AllBarracks() {
  // Erasing keeps the order of city.buildings, so a position in this list is the index that
  // GetAttackBarracksIndexByUID gives and GetAttackBarracksState takes.
  std::vector<ZULBuilding> all = city.buildings;
  std::erase_if(all, [](const ZULBuilding& building) { return !small::IsBarracks(building.modelId); });
  return all;
}

// The model has to be checked too, since the same busy state also marks an armory at research and
// a superweapon during a switch.
bool IsTraining(const ZULBuilding& building) {
  return small::IsBarracks(building.modelId) && building.state == kBuildingState_Build_Busy;
}

double TroopStat(int64_t armyModelId, int64_t infoKind) {
  const int64_t level = DataArmyTechnology::getTechnologyLevelByGroupID(armyModelId);
  return DataArmy::getArmyDataByInfoIndex(armyModelId, level, infoKind);
}

std::optional<Row> FindTroop(int64_t armyModelId) {
  return DataArmy::GetSelfArmyDataByGroupID(armyModelId, DataArmyTechnology::getTechnologyLevelByGroupID(armyModelId));
}

// The product is cut to a whole number once for the batch, not per troop: a cost of 15, a sale
// value of 0.5 and 3 troops give 22 from 22.5, where cutting per troop would give 21.
small::Price PriceOf(int64_t armyModelId, double count) {
  const auto troop = FindTroop(armyModelId);
  small::Price price = small::ParsePrice(troop ? troop->strValue("cost_train_res") : "");
  const double sale = DataLibrary::GetSoldierSaleValue(armyModelId);
  for (auto& [type, amount] : price) amount = static_cast<int64_t>(static_cast<double>(amount) * sale * count);
  return price;
}

/// Nothing when the barracks is at work or full, or a row is missing. But another troop may replace one that is still
/// in training. What has to go is paid back.
std::optional<Refill> PlanRefill(const ZULBuilding& barracks, int64_t armyModelId) {
  const auto building = DataBuilding::GetSelfBuildingDataByGroupID(barracks.modelId, barracks.level);
  const bool isChange = armyModelId != barracks.armyModelId;
  const bool isFree = barracks.state == kBuildingState_Normal || (isChange && IsTraining(barracks));
  if (!building || !FindTroop(armyModelId) || !isFree) return {};
  // The lower bound of 1 keeps the division below from going by zero. With a population of 20 and
  // a size of 3, 6 troops fit: if 2 of the same kind stand there, 4 are planned, while a change of
  // troop plans the full 6.
  const double size = std::max(TroopStat(armyModelId, INFOTIP_UNIT_PERSONSIZE), 1.0);
  const double count =
      std::floor(building->doubleValue("population") / size) - static_cast<double>(isChange ? 0 : barracks.armyCount);
  if (count <= 0) return {};

  small::Price price = PriceOf(armyModelId, count);
  if (isChange) {
    const auto units = static_cast<double>(barracks.armyCount + barracks.trainingArmyCount);
    for (const auto& [type, amount] : PriceOf(barracks.armyModelId, units)) {
      // The credit for old troops covers at most the cost of the same resource: a cost of 100
      // against a credit of 130 gives 0, and the other 30 is not paid out.
      price[type] = std::max<int64_t>(price[type] - amount, 0);
    }
  }
  const auto time = small::FromSeconds(TroopStat(armyModelId, INFOTIP_UNIT_TRAINTIME) * count);
  return Refill{barracks.id, armyModelId, static_cast<int64_t>(count), price, std::chrono::ceil<milliseconds>(time)};
}

std::vector<Refill> PlanAllRefills() {
  std::vector<Refill> refills;
  for (const ZULBuilding& barracks : AllBarracks()) {
    // Asked with its own troop, a barracks in training gives no plan, so a refill of all leaves
    // running trainings alone.
    if (const auto refill = PlanRefill(barracks, barracks.armyModelId)) refills.push_back(*refill);
  }
  return refills;
}

small::Price PriceOf(const std::vector<Refill>& refills) {
  small::Price sum;
  for (const Refill& refill : refills) {
    for (const auto& [type, amount] : refill.price) sum[type] += amount;
  }
  return sum;
}

int64_t DiamondsForRunningTrainings() {
  int64_t diamonds = 0;
  for (const ZULBuilding& barracks : AllBarracks()) {
    if (IsTraining(barracks)) diamonds += small::DiamondsUntil(barracks.completeTime);
  }
  return diamonds;
}

void Begin(const Refill& refill) {
  ZULBuilding& barracks = *city.Building(refill.buildingId);
  // Standing troops of another kind are dropped here, as the price of the plan has already
  // credited them. Those of the same kind stay, and the new ones join them when the training ends.
  if (std::exchange(barracks.armyModelId, refill.armyModelId) != refill.armyModelId) barracks.armyCount = 0;
  barracks.state = kBuildingState_Build_Busy;
  barracks.trainingArmyCount = refill.count;
  barracks.startTime = small::ServerTime();
  // The original end and the start measure the whole training, from which
  // getShowSoldierNumAtBusyModeByBuildingId works out the progress; the time left is counted to
  // completeTime.
  barracks.completeTime = barracks.origCompleteTime = barracks.startTime + refill.time;
  small::WatchBuilding(barracks.id);
  // Queued, as it stands for the server's reply. It names no operation.
  EventManager::PushEvent(Event::Make(event_soldier_message_back{0, barracks.id, refill.armyModelId}));
  small::RefreshMenu(barracks.id);
}

// The troops are the new total, not an addition: FinishTraining passes standing and trained ones
// together, CancelTraining those that are ready by then. The troop's model stays, so the barracks
// can be refilled with it.
void End(ZULBuilding& barracks, int64_t troops) {
  barracks.state = kBuildingState_Normal;
  barracks.armyCount = troops;
  barracks.trainingArmyCount = 0;
  barracks.startTime = barracks.completeTime = barracks.origCompleteTime = {};
  city.hasTrainingEnded = true;
  small::RefreshMenu(barracks.id);
}

void FinishAllTrainings() {
  for (const ZULBuilding& barracks : AllBarracks()) small::FinishTraining(barracks.id);
  small::Push(event_soldier_message_back{small::NumberOf(e_event_soldier_message_back_speedup_train)});
}

void Add(std::vector<ArmyCount>& counts, int64_t armyModelId, int64_t count) {
  // Leaving out zero counts lets hasArmyAvailableAttack go by whether the list is empty.
  if (count <= 0) return;
  const auto found = std::ranges::find(counts, armyModelId, &ArmyCount::id);
  (found == counts.end() ? counts.emplace_back(ArmyCount{armyModelId}) : *found).count += count;
}

}  // namespace

bool small::IsBarracks(int64_t modelId) {
  using namespace ENUM_BUILDING_MODEL_ID;
  return modelId == BUILDING_MODEL_ID_AttackArmy || modelId == BUILDING_MODEL_ID_HeroAttackArmy ||
         modelId == BUILDING_MODEL_ID_EMPLOYATTACKBARRCK;
}

bool small::StartTraining(int64_t buildingId, int64_t armyModelId, Shortage shortage) {
  const ZULBuilding* barracks = city.Building(buildingId);
  const auto refill = barracks && IsBarracks(barracks->modelId) ? PlanRefill(*barracks, armyModelId) : std::nullopt;
  const Resumption resumption{e_event_soldier_message_back_use_diamond_to_train,
                              e_event_soldier_message_use_item_back_to_train, buildingId, armyModelId};
  // Payment is the last condition, so an order without a plan costs nothing and an unpaid one
  // begins nothing. If Resume repeats the order later, it is planned and priced anew.
  if (!refill || !Pay(refill->price, shortage, resumption)) return false;
  Begin(*refill);
  return true;
}

void small::RefillAllBarracks(Shortage shortage) {
  const std::vector<Refill> refills = PlanAllRefills();
  // It names no building, as Resume takes a building id of 0 for an order to refill all barracks.
  const Resumption resumption{e_event_soldier_message_back_use_diamond_to_train,
                              e_event_soldier_message_use_item_back_to_train};
  if (Pay(PriceOf(refills), shortage, resumption)) std::ranges::for_each(refills, Begin);
}

void small::RefillAllBarracksAtOnce() {
  // These diamonds already cover the resources and the time of the refills, so Begin follows
  // without Pay. The cost has to be worked out before Begin, since a barracks at work yields no
  // plan.
  if (!PayDiamonds(DataBuilding::getTrainSpeedupDirectCostDiamond())) return;
  std::ranges::for_each(PlanAllRefills(), Begin);
  FinishAllTrainings();
}

void small::FinishTraining(int64_t buildingId) {
  ZULBuilding* barracks = city.Building(buildingId);
  // The end time is not checked, so a call ends the training whenever it comes; once it has ended,
  // another call does nothing.
  if (barracks && IsTraining(*barracks)) End(*barracks, barracks->armyCount + barracks->trainingArmyCount);
}

void small::CancelTraining(int64_t buildingId) {
  ZULBuilding* barracks = city.Building(buildingId);
  if (!barracks || !IsTraining(*barracks)) return;
  // This is read before End clears the times it is worked out from. With 4 troops standing and 6
  // in training, a third of the way through 6 are ready, so 4 are missing and paid back.
  const int64_t troops = DataBuilding::getShowSoldierNumAtBusyModeByBuildingId(buildingId);
  const int64_t missing = barracks->armyCount + barracks->trainingArmyCount - troops;
  PayBack(PriceOf(barracks->armyModelId, static_cast<double>(missing)));
  End(*barracks, troops);
  Push(event_soldier_message_back{NumberOf(e_event_soldier_message_back_cancel_train), buildingId,
                                  barracks->armyModelId});
}

namespace DataBuilding {

bool trainSoldier(int64_t buildingId, int64_t armyModelId) {
  small::Record("trainSoldier", buildingId, armyModelId);
  return small::StartTraining(buildingId, armyModelId, small::Shortage::Ask);
}

void speedupTrainSoldier(int64_t buildingId) {
  small::Record("speedupTrainSoldier", buildingId);
  const ZULBuilding* barracks = city.Building(buildingId);
  if (!barracks || !IsTraining(*barracks) || !small::PayDiamonds(small::DiamondsUntil(barracks->completeTime))) return;
  small::FinishTraining(buildingId);
  small::Push(event_soldier_message_back{small::NumberOf(e_event_soldier_message_back_speedup_train), buildingId,
                                         barracks->armyModelId});
}

void speedupAllTrain() {
  small::Record("speedupAllTrain");
  if (small::PayDiamonds(DiamondsForRunningTrainings())) FinishAllTrainings();
}

void clientHandleTrainSoldierFinish(int64_t buildingId) {
  small::Record("clientHandleTrainSoldierFinish", buildingId);
  small::FinishTraining(buildingId);
}

int64_t GetAttackBarracksSupplementGoldCost() {
  return PriceOf(PlanAllRefills())[ENUM_RSOURCE_PROP_TYPE::RESOURCE_PROP_TYPE_GOLD];
}

int64_t getTrainSpeedupDirectCostDiamond() {
  const std::vector<Refill> refills = PlanAllRefills();
  // Resources are summed first and converted together, while times are converted barracks by
  // barracks. Running trainings are added because RefillAllBarracksAtOnce ends them too.
  int64_t diamonds = DiamondsForRunningTrainings() + small::DiamondsFor(PriceOf(refills));
  for (const Refill& refill : refills) diamonds += small::DiamondsFor(refill.time);
  return diamonds;
}

int64_t GetAttackBarracksIndexByUID(int64_t buildingId) {
  const std::vector<ZULBuilding> all = AllBarracks();
  const auto found = std::ranges::find(all, buildingId, &ZULBuilding::id);
  return found == all.end() ? -1 : found - all.begin();
}

int64_t GetAttackBarracksState(std::optional<int64_t> index) {
  // The two are bits, so 3 means that one barracks can be refilled while another is in training. A
  // single barracks has at most one of them, as a busy one gets no plan for its own troop.
  constexpr int64_t canBeRefilled = 1, isInTraining = 2;
  int64_t state = 0, position = 0;
  for (const ZULBuilding& barracks : AllBarracks()) {
    if (index && index != position++) continue;
    if (PlanRefill(barracks, barracks.armyModelId)) state |= canBeRefilled;
    if (IsTraining(barracks)) state |= isInTraining;
  }
  return state;
}

std::vector<ArmyCount> GetBuildingArmyCount() {
  std::vector<ArmyCount> counts;
  for (const ZULBuilding& barracks : AllBarracks()) Add(counts, barracks.armyModelId, barracks.armyCount);
  return counts;
}

std::vector<ArmyCount> GetBuildingArmySupplyCount() {
  std::vector<ArmyCount> counts;
  for (const Refill& refill : PlanAllRefills()) Add(counts, refill.armyModelId, refill.count);
  return counts;
}

int64_t getShowSoldierNumAtBusyModeByBuildingId(int64_t buildingId) {
  const ZULBuilding* barracks = city.Building(buildingId);
  if (!barracks) return 0;
  const milliseconds whole = barracks->origCompleteTime - barracks->startTime;
  if (!IsTraining(*barracks) || whole <= milliseconds::zero()) return barracks->armyCount;
  // Held between zero and the whole, so the answer stays between the standing troops and the full
  // number even when the clock has passed the end.
  const milliseconds left = std::clamp(barracks->completeTime - small::ServerTime(), milliseconds::zero(), whole);
  // The division cuts to whole troops: 7 in training at half time add 3, not 3.5.
  return barracks->armyCount + barracks->trainingArmyCount * (whole - left) / whole;
}

bool hasArmyAvailableAttack() { return !GetBuildingArmyCount().empty(); }
void recordArmyTrainCountBeforeBattle() { small::Record("recordArmyTrainCountBeforeBattle"); }
bool checkTrainFinishAtWorldMap() { return std::exchange(city.hasTrainingEnded, false); }

}  // namespace DataBuilding
}  // namespace host
