/// The war intelligence of the shared world map, and who may join the player's rallies.
#include "core/own_player.h"
#include "records/worldmap/data_slg.h"

namespace game {
namespace {

// A march need not have a city as its target, so `city` is tested before it is read.
bool GoesToOwnCity(const SLGMarchRecord& march) { return march.city && IsOwnPlayer(march.city->pid); }

// A rally already in battle is left out, here and in JoinsOrAttacksOthers.
bool IsRally(const SLGMarchRecord& march) {
  return march.state != SLGTroopState::battling && march.action == SLGAtkType::rally;
}

// A join counts whatever its target is. An attack counts only against somebody else's city; one on
// the own city belongs to GetSLGMarchesToOwnCity.
bool JoinsOrAttacksOthers(const SLGMarchRecord& march) {
  if (march.state == SLGTroopState::battling) return false;
  if (march.action == SLGAtkType::join) return true;
  return march.action == SLGAtkType::attack && march.city && !GoesToOwnCity(march);
}

void AddMarches(std::vector<SLGMilitaryRow>& rows, bool (*isListed)(const SLGMarchRecord&)) {
  for (const auto& [marchId, entry] : gSLGData.slgMilitary) {
    if (isListed(*entry.march)) rows.emplace_back(entry);
  }
}

}  // namespace

// Lists bosses first, then rallies, then the rest. The two filters ask for different actions, so
// no march appears twice.
std::vector<SLGMilitaryRow> GetSLGRallies() {
  std::vector<SLGMilitaryRow> rows;
  for (const auto& [bossId, entry] : gSLGData.slgBossMilitary) rows.emplace_back(entry);
  AddMarches(rows, IsRally);
  AddMarches(rows, JoinsOrAttacksOthers);
  return rows;
}

std::vector<SLGMilitaryRow> GetSLGMarchesToOwnCity() {
  std::vector<SLGMilitaryRow> rows;
  AddMarches(rows, GoesToOwnCity);
  return rows;
}

// Bosses are not counted.
int64_t GetMilitaryRedNum() { return std::ssize(gSLGData.slgMilitary); }

void UpdateSLGMilitary(const std::vector<SLGMilitaryEntry>& marches, const std::vector<SLGBossMilitaryEntry>& bosses) {
  for (const SLGMilitaryEntry& entry : marches) gSLGData.slgMilitary[entry.march->id] = entry;
  for (const SLGBossMilitaryEntry& entry : bosses) gSLGData.slgBossMilitary[entry.bossId] = entry;
}

// An id may be that of a march or of a boss. Erasing one that a map lacks does nothing.
void UpdateSLGMilitaryRemoved(const std::vector<int64_t>& ids) {
  for (const int64_t id : ids) {
    gSLGData.slgMilitary.erase(id);
    gSLGData.slgBossMilitary.erase(id);
  }
}

// Marches to the player's own city stay, since they concern him without an alliance too.
void ForgetAllianceMilitary() {
  std::erase_if(gSLGData.slgMilitary, [](const auto& entry) { return !GoesToOwnCity(*entry.second.march); });
  gSLGData.slgBossMilitary.clear();
  PushEvent(EVENT_TYPE::e_event_type_slg_update_military);
}

int64_t GetAssemblePower(int64_t rallyType) {
  const SLGRallyPower* setting = FindOrNull(gSLGData.assemblePower, rallyType);
  return setting ? setting->power : 0;
}

bool GetAssemblePowerIsOpen(int64_t rallyType) {
  const SLGRallyPower* setting = FindOrNull(gSLGData.assemblePower, rallyType);
  return setting && setting->alwaysOpen;
}

// Creates the setting if it is missing and leaves its other field alone, so the two setters may be
// called in either order.
void SetAssemblePower(int64_t rallyType, int64_t power) { gSLGData.assemblePower[rallyType].power = power; }

void SetAssemblePowerIsOpen(int64_t rallyType, bool alwaysOpen) {
  gSLGData.assemblePower[rallyType].alwaysOpen = alwaysOpen;
}

}  // namespace game
