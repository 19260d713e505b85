// The camps, the elite building and the barracks of the city as places for troops, and their dots.
#include "core/text/stringutils.h"
#include "host/data_building.h"
#include "records/army/data_embattle.h"
#include "records/city/config_building.h"
#include "records/city/data_building.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_player.h"
#include "tables/ct_new_buildings.h"

namespace game {
namespace {

using namespace host::BUILDING_STATE;

constexpr int64_t campModel = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_MarshalCenter;
constexpr int64_t barracksModel = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_AttackArmy;
constexpr int64_t eliteModel = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ELITE_ARMY;
constexpr size_t campCount = 5, barracksCount = 4;

/// Each with its unlock level and its building, and Locked or CanBuild. One that the table does not name is locked.
template <class Slot> std::vector<Slot> MakeSlots(int64_t modelId, size_t count, std::vector<ZULBuilding> buildings) {
  // Buildings still being placed go before the rest are matched to slots by position, so those
  // behind them move up and leave no gap.
  std::erase_if(buildings, IsBeingPlaced);
  const std::vector<int64_t> unlockLevels = GetBuildingUnlockLevels(modelId);
  const int64_t hqLevel = host::DataBuilding::GetPlayerHQLevel();
  std::vector<Slot> slots(count);
  for (size_t index = 0; index < count; ++index) {
    Slot& slot = slots[index];
    if (index < buildings.size()) slot.building = std::move(buildings[index]);
    // A slot past the end of the table's list stays Locked with an unlock level of 0, though it
    // may already hold a building.
    if (index >= unlockLevels.size()) continue;
    slot.unlockLevel = unlockLevels[index];
    // With unlock levels 1, 5 and 10 and a headquarters of level 5, the first two slots become
    // CanBuild and the third stays Locked. Whether a building stands there is not looked at; the
    // callers overwrite the state for that.
    if (slot.unlockLevel <= hqLevel) slot.state = Slot::State::CanBuild;
  }
  return slots;
}

}  // namespace

std::vector<HeroCampSlot> GetHeroCampSlots(EmBattleType type, FormationSide side) {
  using enum HeroCampSlot::State;
  const HeroFormationMap heroes = GetCampFormation(type, side);
  std::vector<ZULBuilding> camps = GetBuildingsByModelID(campModel);
  // MakeSlots hands out the camps by position, so they must be in order before the call.
  std::ranges::stable_sort(camps, {}, &ZULBuilding::id);
  auto slots = MakeSlots<HeroCampSlot>(campModel, campCount, std::move(camps));

  int64_t builtLeft = host::DataBuilding::GetBuildingNum(campModel);
  for (HeroCampSlot& slot : slots) {
    // The first slots, as many as the host counts camps, become NoHero whatever their unlock
    // level. With 3 counted, slots 0 to 2 change, and 3 and 4 keep Locked or CanBuild.
    if (builtLeft-- > 0) slot.state = NoHero;
    if (!slot.building) continue;
    if (slot.building->state == kBuildingState_Build) slot.state = InConstruction;
    const int64_t* heroId = heroes.find(slot.building->id);
    // An entry of 0 or less counts as no hero, just like a missing one. A camp under construction
    // stops here too and keeps InConstruction.
    if (slot.building->state != kBuildingState_Normal || !heroId || *heroId <= 0) continue;
    slot.heroId = *heroId;
    slot.state = side == FormationSide::Attack && CheckIsWoundHero(*heroId) ? Wounded : Ready;
  }
  return slots;
}

EliteSlot GetEliteSlot() {
  using enum EliteSlot::State;
  const ct_new_buildings* row = GetBuildingRow(eliteModel);
  if (!row) return {};
  EliteSlot slot;
  // Only the first level of the list counts: "12|20" gives 12.
  slot.unlockLevel = ToNumber(split(row->unlock_level, "|").front());
  if (slot.unlockLevel > host::DataBuilding::GetPlayerHQLevel()) return slot;

  if (const auto buildings = GetBuildingsByModelID(eliteModel); !buildings.empty() && !IsBeingPlaced(buildings[0])) {
    slot.building = buildings.front();
    slot.state = slot.building->state == kBuildingState_Build ? InConstruction : Built;
    return slot;
  }
  // With an `unlock_para` of 10 on day 7, 3 days are left and the slot stays Locked. From day 10
  // on the difference is held at 0 and it becomes CanBuild.
  if (static_cast<UnlockKind>(row->unlock) == UnlockKind::ZoneDay)
    slot.daysLeft = std::max<int64_t>(row->unlock_para - gPlayerData.zoneDay, 0);
  if (slot.daysLeft == 0) slot.state = CanBuild;
  return slot;
}

std::vector<BarrackSlot> GetBarrackSlots() {
  using enum BarrackSlot::State;
  auto slots = MakeSlots<BarrackSlot>(barracksModel, barracksCount, GetBuildingsByModelID(barracksModel));
  for (BarrackSlot& slot : slots) {
    if (!slot.building) continue;
    // A building in none of these states keeps the Locked or CanBuild that MakeSlots gave it.
    switch (slot.building->state) {
      case kBuildingState_Build: slot.state = InConstruction; break;
      case kBuildingState_Levelup: slot.state = Upgrading; break;
      case kBuildingState_Build_Busy: slot.state = Training; break;
      case kBuildingState_Normal: slot.state = Idle; break;
    }
  }
  return slots;
}

bool CheckEmbattleHeroRedState(EmBattleType type) {
  using enum HeroCampSlot::State;
  const auto wantsAttention = [](const HeroCampSlot& slot) {
    return slot.state == CanBuild || slot.state == NoHero || slot.state == Wounded;
  };
  return std::ranges::any_of(GetHeroCampSlots(type, FormationSide::Attack), wantsAttention) ||
         CheckCampHeroIsWound(type);
}

bool CheckEmbattleBarrackRedState() {
  using enum BarrackSlot::State;
  int64_t open = 0, ready = 0;
  for (const BarrackSlot& slot : GetBarrackSlots()) {
    // Three barracks with idle, full troops and a fourth that could be built give 4 open and 3
    // ready, so the dot shows. Locked slots and those under construction are not expected to be
    // ready.
    open += slot.state != Locked && slot.state != InConstruction;
    ready += slot.building && slot.building->armyModelId > 0 && slot.building->trainingArmyCount == 0;
  }
  return ready != open || host::DataBuilding::GetAttackBarracksState() != 0;
}

}  // namespace game
