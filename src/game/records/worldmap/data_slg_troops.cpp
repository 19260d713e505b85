/// The player's troops on the shared world map, and the energy and gather slots that they use.
#include "core/among.h"
#include "core/events.h"
#include "core/share.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "records/alliance/data_corps.h"
#include "records/events/data_activity_welfare.h"
#include "records/player/data_function_unlock.h"
#include "records/worldmap/data_slg.h"

namespace game {
namespace {

constexpr int64_t troopLevelsRow = 301;  // of ct_slg_config
// The card adds its troops on top of those that the headquarters level unlocks.
constexpr int64_t troopCardId = 5, troopsOfCard = 2;
// The time in which one point of energy comes back.
constexpr milliseconds energyInterval = 1min;

bool HasHealingBegun(const SLGTroopRecord& troop) {
  // A treatment whose start time is 0 is known but not yet running. The state is tested first, as
  // `treating` is read only for a troop in that state.
  return troop.state == SLGTroopState::treating && troop.treating->timing->startTime > 0ms;
}

/// How long it has healed, with what was skipped; never below 0, even when the device's clock is a little behind the
/// server's.
seconds GetTimeHealed(const SLGTroopTreating& healing) {
  // Started 90.7 seconds ago with 30 seconds skipped, it counts as 120 seconds: the elapsed time
  // is cut to whole seconds before the skipped time is added.
  return std::max(std::chrono::floor<seconds>(timeutils::ServerTime() - healing.timing->startTime) + healing.speedup,
                  0s);
}

bool IsHealingOver(const SLGTroopTreating& healing) { return GetTimeHealed(healing) >= healing.timing->duration; }

}  // namespace

const SLGTroopRecord* GetSLGTroopById(int64_t troopId) { return FindOrNull(gSLGData.troop, troopId); }

const SLGTroopRecord* FindFormedSLGTroop(int64_t troopId) {
  // A stored troop may have no heroes, as UpdateSomeSLGTroops takes in whatever it is given. Hence
  // being known is not enough to count as formed.
  const SLGTroopRecord* troop = GetSLGTroopById(troopId);
  return troop && !troop->heroId.empty() ? troop : nullptr;
}

bool HeroIsInSLGTroop(int64_t heroId) {
  return std::ranges::any_of(gSLGData.troop, [=](const auto& troop) { return IsAmong(heroId, troop.second.heroId); });
}

std::string GetSLGTroopState(const SLGTroopRecord& troop) {
  // The stored state stays at treating when the time runs out, as nothing here changes it. The end
  // is worked out from the clock instead, so ask this method rather than the field.
  return HasHealingBegun(troop) && IsHealingOver(*troop.treating) ? SLGTroopState::idling : troop.state;
}

int64_t SumOf(const SLGTroopPropParts& parts) {
  return parts.hero + parts.soldier + parts.elite + parts.build + parts.alli;
}

double SLGTroopHp::Share() const { return ShareOf(current, maximum); }

SLGTroopHp GetSLGTroopHp(const SLGTroopRecord& troop) {
  const int64_t maximum = SumOf(*troop.props->hpBase) + SumOf(*troop.props->hpAdd);
  // Damage beyond the maximum counts as no health left, not as a negative one.
  const int64_t wounded = std::max<int64_t>(maximum - troop.damage, 0);
  const bool isAtHome = troop.state == SLGTroopState::idling || troop.state == SLGTroopState::treating;
  if (!isAtHome) return {.current = wounded, .maximum = maximum};
  // At home a troop counts as full unless a healing is under way, whatever its damage says. A
  // healing with a duration of 0 is over at once and leaves here, so the division below never
  // meets a 0.
  if (!HasHealingBegun(troop) || IsHealingOver(*troop.treating)) return {.current = maximum, .maximum = maximum};

  const seconds healed = GetTimeHealed(*troop.treating), duration = troop.treating->timing->duration;
  // With a maximum of 1000, damage of 400 and 25 of 100 seconds healed, 600 + 400 * 25 / 100 gives
  // 700, with 75 seconds left. The cap matters when the damage is above the maximum, as the healed
  // share could then exceed it.
  return {.current = std::min(maximum, wounded + FloorDiv(troop.damage * healed.count(), duration.count())),
          .maximum = maximum,
          .healingLeft = duration - healed};
}

std::vector<int64_t> GetSLGTroopUnlockLevels() { return ParseNumbers(GetSLGCfgById(troopLevelsRow)); }

SLGTeamNum GetUnlockTeamNumSLG() {
  const int64_t headquarters = host::DataBuilding::GetPlayerHQLevel();
  // With levels 5, 10 and 20 and headquarters at 12, two troops are unlocked; the card makes it
  // four. The order of the levels does not matter.
  const int64_t byLevel =
      std::ranges::count_if(GetSLGTroopUnlockLevels(), [=](int64_t level) { return level <= headquarters; });
  const int64_t byCard = IsCardIsBuy(troopCardId) ? troopsOfCard : 0;
  return {.total = byLevel + byCard, .byLevel = byLevel, .byCard = byCard};
}

int64_t GetGatherQueueRedNum() {
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap) || !IsHasCorps()) return 0;
  const SLGGatherQueue& slots = gSLGData.slgGatherQueue;
  // The free slots. Should more marches gather than the limit allows, the result is 0.
  return std::max<int64_t>(slots.limit - std::ssize(slots.marchId), 0);
}

void RecoverSLGEnergy() {
  SLGEnergyRecord& energy = gSLGData.energyData;
  // `recoverAt` is when the next point is due. At 61 seconds overdue, two points are added and the
  // time moves on by 120 seconds, so the next is due in 59. Energy at or above its maximum gives
  // no points, and is neither cut nor are its times changed.
  const milliseconds overdue = timeutils::Now() - std::chrono::floor<seconds>(energy.recoverAt);
  const int64_t points = std::min(CeilDiv(overdue.count(), energyInterval.count()), energy.maxValue - energy.value);
  if (points <= 0) return;
  energy.value += points;
  energy.recoverAt += points * energyInterval;
}

seconds GetTimeToFullSLGEnergy() {
  const SLGEnergyRecord& energy = gSLGData.energyData;
  const seconds toNextPoint = timeutils::GetTimeLeft(std::chrono::floor<seconds>(energy.recoverAt));
  // At 97 of 100 with the next point in 20 seconds, it is 20 + 2 * 60 = 140 seconds, as the first
  // of the three points has its own time. The sum holds only for energy below its maximum.
  return toNextPoint + (energy.maxValue - energy.value - 1) * std::chrono::floor<seconds>(energyInterval);
}

void AddSLGEnergy(int64_t points) {
  // There is no cap here: bought energy may go above the maximum, and RecoverSLGEnergy then adds
  // nothing until it has fallen below again.
  gSLGData.energyData.value += points;
  PushEvent(EVENT_TYPE::e_event_type_slg_update_energy);
}

void UpdateSLGTroop(const std::vector<SLGTroopRecord>& troops) {
  // The list is complete, so the old troops go first. Entries without an id or without heroes are
  // left out.
  gSLGData.troop.clear();
  for (const SLGTroopRecord& troop : troops) {
    if (troop.troopId > 0 && !troop.heroId.empty()) gSLGData.troop[troop.troopId] = troop;
  }
  PushEvent(EVENT_TYPE::e_event_type_slg_update_hud_team_state);
}

void UpdateSomeSLGTroops(const std::vector<SLGTroopRecord>& troops) {
  // Only the troops named here change, the others stay. One without heroes is stored as well, so
  // that it overwrites what it was before.
  for (const SLGTroopRecord& troop : troops) gSLGData.troop[troop.troopId] = troop;
  PushEvent(EVENT_TYPE::e_event_type_slg_update_hud_team_state);
}

}  // namespace game
