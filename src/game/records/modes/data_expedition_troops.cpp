/*
 * Edits and measures the troops in gExpeditionData.formData, which both attacking lands share:
 * their heroes, elite troop and barracks are in `soldier`, the defence's heroes and elite troop in
 * `defend`. The land's type picks the side, and the side picks the part. Setters store first and
 * then push the refresh event, whereas fitting to a level changes the formation without an event.
 * Power is worked out from the formation as it stands, so the fitting has to come first.
 */
#include "records/modes/data_expedition_troops.h"
#include "core/among.h"
#include "core/events.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/army/data_army.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/modes/data_expedition.h"
#include "tables/ct_expedition_information.h"

namespace game {
namespace {

HeroFormationMap& EditHeroes(FormationSide side) {
  ExpeditionFormation& formation = gExpeditionData.formData;
  return side == FormationSide::Attack ? formation.soldier.edit().hero : formation.defend.edit().hero;
}

int64_t& EditEliteId(FormationSide side) {
  ExpeditionFormation& formation = gExpeditionData.formData;
  return side == FormationSide::Attack ? formation.soldier.edit().eliteId : formation.defend.edit().eliteId;
}

// Replaces the whole entry of the barracks. The count is its capacity at this moment, so it goes
// stale when the capacity grows, until FitBarracks stores the troop again.
void StoreTroop(const ZULBuilding& barracks, int64_t armyId) {
  gExpeditionData.formData.soldier.edit().soldier[barracks.id] = {
      .bid = barracks.id, .modelId = armyId, .count = GetBarracksCapacity(barracks, armyId)};
}

void FitBarracks(const std::vector<int64_t>& bannedArmyIds) {
  // Goes through the slots and not through the stored troops, so entries can be erased or replaced
  // inside the loop. Entries whose barracks has no slot are left as they are.
  for (const BarrackSlot& slot : GetBarrackSlots()) {
    const int64_t armyId = slot.building ? GetExpeditionArmyId(slot.building->id) : 0;
    // Nothing is chosen here, or nothing is built; storing would create a troop without a kind.
    if (armyId <= 0) continue;
    if (IsAmong(armyId, bannedArmyIds))
      gExpeditionData.formData.soldier.edit().soldier.erase(slot.building->id);
    else
      StoreTroop(*slot.building, armyId);
  }
}

int64_t GetBarracksPower() {
  const ExpeditionFormation& formation = gExpeditionData.formData;
  int64_t power = 0;
  for (const BarrackSlot& slot : GetBarrackSlots()) {
    // A barracks without a stored troop adds nothing. Otherwise the power of one unit is
    // multiplied by the count: 12 for each of 50 units gives 600.
    if (const ExpeditionTroop* troop = slot.building ? formation.soldier->soldier.find(slot.building->id) : nullptr)
      power += formation.armyPower.get(troop->modelId) * troop->count;
  }
  return power;
}

}  // namespace

FormationSide GetExpeditionSide(int64_t type) {
  // The hero and soldier lands both attack, and so do unknown types.
  return type == ExpeditionType::Defend ? FormationSide::Defend : FormationSide::Attack;
}

int64_t GetExpeditionEliteId(FormationSide side) {
  const ExpeditionFormation& formation = gExpeditionData.formData;
  return side == FormationSide::Attack ? formation.soldier->eliteId : formation.defend->eliteId;
}

int64_t GetExpeditionArmyId(int64_t barracksId) {
  return gExpeditionData.formData.soldier->soldier.get(barracksId).modelId;
}

void SetExpeditionEliteId(FormationSide side, int64_t eliteId) {
  EditEliteId(side) = eliteId;
  PushEvent(EVENT_TYPE::e_event_type_expedition_elite_formation_refresh);
}

void SetExpeditionArmyId(const ZULBuilding& barracks, int64_t armyId) {
  StoreTroop(barracks, armyId);
  PushEvent(EVENT_TYPE::e_event_type_expedition_elite_formation_refresh);
}

void FitExpeditionTroopsToLevel(const ct_expedition_information& level, int64_t type) {
  const FormationSide side = GetExpeditionSide(type);
  int64_t number = 0;
  for (const HeroCampSlot& slot : GetHeroCampSlots(EmBattleType::Expedition, side)) {
    // Slots are counted, not heroes: with a limit of 3, the fourth slot and those after it are
    // emptied, even if an earlier one is vacant. A limit of 0 empties all. The formation's heroes
    // are keyed by building, so a slot without one has nothing to erase.
    if (++number > level.hero_limit && slot.building) EditHeroes(side).erase(slot.building->id);
  }
  if (level.elite_limit == ExpeditionEliteLimit::Banned) EditEliteId(side) = 0;
  // Barracks count only in the soldier land; in the others their troops stay chosen, untouched by
  // the level's bans.
  if (type == ExpeditionType::Soldier) FitBarracks(SplitNumberArray(level.soldier_limit));
}

int64_t GetExpeditionTroopPower(const ct_expedition_information& level, int64_t type) {
  const FormationSide side = GetExpeditionSide(type);
  // Starts from the barracks in the soldier land and from 0 elsewhere; heroes and the elite troop
  // are then added.
  int64_t power = type == ExpeditionType::Soldier ? GetBarracksPower() : 0;
  for (const HeroCampSlot& slot : GetHeroCampSlots(EmBattleType::Expedition, side)) {
    if (const Hero* hero = GetHeroDataByHeroId(slot.heroId)) power += GetHeroFightValue(*hero);
  }
  // The elite troop adds power only if the level allows it and its slot is built; a mere choice is
  // not enough.
  if (level.elite_limit == ExpeditionEliteLimit::Allowed && GetEliteSlot().state == EliteSlot::State::Built)
    power += gExpeditionData.formData.elitePower.get(GetExpeditionEliteId(side));
  return power;
}

std::string GetExpeditionHeroCondition(const ct_expedition_information& level) {
  if (level.hero_limit == 0) return tr("loc_expedition_limt_ban_hero");
  // A limit as large as the line-up itself restricts nobody, so it has a text of its own.
  return level.hero_limit == mostHeroesInLineup ? tr("loc_expedition_limt_nothing_hero") : "";
}

}  // namespace game
