// What an elite troop is worth at a level, and what its bonuses add.
#include "core/config_model_group.h"
#include "core/rounding.h"
#include "host/data_player.h"
#include "records/army/data_elite_army.h"
#include "records/battle/config_battle_levels.h"
#include "records/events/data_activity_welfare.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_attribute_buff.h"
#include "tables/ct_entity_elite_unit.h"
#include "tables/ct_entity_level_common.h"
#include "tables/ct_equip_elite.h"
#include "tables/ct_new_elite_army.h"

namespace game {
namespace {

using namespace host::ENUM_INFOTIP_TYPE;
using ENUM_BUFFER_TYPE::BUFFER_TYPE_ELITE_ATTACK;
using ENUM_BUFFER_TYPE::BUFFER_TYPE_ELITE_HP;

/// The rows of one troop at one level.
struct Troop {
  // References into the tables, not copies; a Troop is meant for use within one call.
  const ct_new_elite_army& config;
  const ct_entity_elite_unit& unit;
  const ct_entity_level_common* values;  // may be null, and only the stats of a fight need it
};

std::string EntityIdOf(int64_t eliteId) { return GetEntityId(eliteId, host::DataPlayer::GetNationType()); }

std::optional<Troop> FindTroop(int64_t eliteId, int64_t level) {
  const ct_new_elite_army* config = GetEliteArmyCfg(eliteId, level);
  if (!config) return std::nullopt;
  const std::string entityId = EntityIdOf(eliteId);
  const ct_entity_elite_unit* unit = Table<ct_entity_elite_unit>().row(entityId);
  if (!unit) return std::nullopt;
  // Config and unit are required, but a missing row of values still gives a Troop. Whoever calls
  // HitPoints, Attack or Power must have tested `values` first.
  return Troop{*config, *unit, Table<ct_entity_level_common>().row(entityId, level)};
}

// Bonuses

/// What each source adds to a value: not rounded, and never below 0.
struct Bonus {
  double equipment, skins, vip;

  double Sum() const { return equipment + skins + vip; }
};

double EquipmentPercent(int64_t buffType) {
  double percent = 0;
  for (int64_t position = 1; position <= eliteEquipPositions; ++position) {
    const EliteEquip equip = GetEliteArmyEquipDataByIdx(position);
    // Locked positions add nothing. The percentages are summed before they are applied, so the
    // order of the positions does not matter.
    if (equip.isUnlock) percent += GetListedBuffValue(equip.cfg->attribute_type, equip.cfg->attribute_value, buffType);
  }
  return percent;
}

/// What is added to hit points, damage or healing. The equipment does nothing for healing.
Bonus BonusOn(double value, int64_t infoKind) {
  const bool isHp = infoKind == INFO_ELITE_ARMY_HP;
  const int64_t buffType = isHp ? BUFFER_TYPE_ELITE_HP : BUFFER_TYPE_ELITE_ATTACK;
  // Healing shares the attack buff with damage, so the equipment has to be left out explicitly.
  // Skins and VIP still count for it.
  const double equipment = infoKind == INFO_ELITE_ARMY_PERSECOND_HEAL ? 0 : EquipmentPercent(buffType);
  const double skins = isHp ? GetSkinAddEliteHpPro() : GetSkinAddEliteAtkPro();
  // All three start from the same value and do not build on each other: if equipment adds 100 and
  // skins 50 to 1000, the sum is 1150. A negative share is raised to 0.
  return {.equipment = std::max(PercentOf(value, equipment), 0.0),
          .skins = std::max(PercentOf(value, skins), 0.0),
          .vip = std::max(GetVipBuffValue(value, buffType, GetVipLevel()), 0.0)};
}

// The stats of a fight

double WithHandbook(double value, int64_t buffType) { return value + GetHeroCollectionValue(value, buffType); }
// The table value is rounded up before the handbook's share is worked out and added, so the result
// itself may have a fraction.
double HitPoints(const Troop& troop) { return WithHandbook(RoundUp(troop.values->hp), BUFFER_TYPE_ELITE_HP); }
double Attack(const Troop& troop) { return WithHandbook(troop.values->atk, BUFFER_TYPE_ELITE_ATTACK); }

/// A troop strikes `times` in `whole` frames.
double PerSecond(const Troop& troop, double attack) {
  constexpr double framesPerSecond = 60;
  // Without a duration there is no rate, and the division below would be by zero.
  if (troop.unit.whole <= 0) return 0;
  // An attack of 100, struck 2 times in 90 frames: 90 / 60 = 1.5 seconds, 100 / 1.5 * 2 = 133.3,
  // rounded up to 134.
  return RoundUp(attack / (static_cast<double>(troop.unit.whole) / framesPerSecond) *
                 static_cast<double>(troop.unit.times));
}

double Power(const Troop& troop, bool withBonuses) {
  double hp = WithHandbook(troop.values->hp, BUFFER_TYPE_ELITE_HP);  // unlike HitPoints, from the exact value
  double attack = Attack(troop);
  if (withBonuses) {
    // The bonuses are taken from the value that already includes the handbook.
    hp += BonusOn(hp, INFO_ELITE_ARMY_HP).Sum();
    attack += BonusOn(attack, INFO_ELITE_ARMY_PERSECOND_DAMAGE).Sum();
  }
  // The absolute value lets a negative attack add to the power instead of lowering it: 1000 hit
  // points at 0.5 and an attack of -200 at 2 make 500 + 400 = 900.
  return RoundUp(hp * troop.config.hp_para + std::abs(attack * troop.config.atk_para));
}

double HitPointsBonus(const Troop& troop) {
  const Bonus bonus = BonusOn(HitPoints(troop), INFO_ELITE_ARMY_HP);
  // Each source is rounded up by itself, so three shares of 10.2 make 33, where rounding their sum
  // would make 31.
  return RoundUp(bonus.equipment) + RoundUp(bonus.skins) + RoundUp(bonus.vip);
}

double PerSecondBonus(const Troop& troop, int64_t infoKind) {
  const double attack = Attack(troop);
  // The difference of two rounded rates, so that the base rate and this bonus add up exactly to
  // the rate with bonuses. Rates of 134 and 147 give 13.
  return PerSecond(troop, attack + BonusOn(attack, infoKind).Sum()) - PerSecond(troop, attack);
}

}  // namespace

double GetEliteArmyDataByInfoIndex(int64_t eliteId, int64_t level, int64_t infoKind, bool isUnlock) {
  const std::optional<Troop> troop = FindTroop(eliteId, level);
  if (!troop) return 0;
  // These four need no row of values and are answered before the test for it; moving that test up
  // would turn them into 0 for troops that lack the row.
  switch (infoKind) {
    case INFOTIP_UNIT_MOVESPEED: return troop->unit.speed;
    case INFOTIP_BULLET_FIRERANGE: return troop->unit.range_max;
    case INFOTIP_BULLET_FIRERANGE_MINI: return troop->unit.range_min;
    case INFOTIP_UNIT_PERSONSIZE: return static_cast<double>(troop->config.population);
  }
  if (!troop->values) return 0;
  switch (infoKind) {
    case INFO_ELITE_ARMY_HP: return HitPoints(*troop);
    case INFO_ELITE_ARMY_PERSECOND_DAMAGE:
    // Damage and healing have the same base rate; they part in GetEliteArmyInfoBonus, where the
    // equipment is left out for healing.
    case INFO_ELITE_ARMY_PERSECOND_HEAL: return PerSecond(*troop, Attack(*troop));
    // `isUnlock` matters for power alone: it decides whether the bonuses are included. The other
    // stats are returned without them.
    case INFO_BUILD_OR_ARMY_FIGHT: return Power(*troop, isUnlock);
    default: return 0;
  }
}

double GetEliteArmyInfoBonus(int64_t eliteId, int64_t level, int64_t infoKind) {
  const std::optional<Troop> troop = FindTroop(eliteId, level);
  if (!troop || !troop->values) return 0;
  switch (infoKind) {
    case INFO_ELITE_ARMY_HP: return HitPointsBonus(*troop);
    case INFO_ELITE_ARMY_PERSECOND_DAMAGE:
    case INFO_ELITE_ARMY_PERSECOND_HEAL: return PerSecondBonus(*troop, infoKind);
    default: return 0;
  }
}

ScriptRecord GetEliteArmySkillDescParam(int64_t eliteId, int64_t level) {
  const std::string entityId = EntityIdOf(eliteId);
  ScriptRecord record;
  if (const auto* values = Table<ct_entity_level_common>().row(entityId, level)) {
    record["hp"].value = values->hp;
    record["atk"].value = values->atk;
  }
  // These columns are written after the two above, so one named "hp" or "atk" would replace that
  // value.
  for (const auto& [name, cell] : GetEntityLevelColumns(entityId, level)) {
    ScriptValue& parameter = record[name];
    // A cell can hold one of several types; the generic lambda passes on whichever it has, without
    // converting it to text first.
    std::visit([&](const auto& value) { parameter.value = value; }, cell);
  }
  return record;
}

}  // namespace game
