// What the tables make of a piece: its quality, its score and its percentages.
#include "core/rounding.h"
#include "core/text/stringutils.h"
#include "records/equipment/data_equip.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_config.h"
#include "tables/ct_hero_equipment_forge.h"
#include "tables/ct_hero_equipment_gear_addition.h"

namespace game {
namespace {

using Model = ct_hero_equipment;
using Gear = ct_hero_equipment_gear_addition;

constexpr int64_t qualityBandsRow = 4;  // of ct_hero_equipment_config
// Gears are ids of ct_hero_equipment_gear_addition rows; forging raises the top of the range from
// 15 to 29.
constexpr int64_t lowestGear = 1, highestGear = 15, highestForgedGear = 29;

/// Hit points and attack follow the same rules, each with columns of its own.
struct Attribute {
  double Model::* init;
  double Model::* raise;
  double Gear::* initAddition;
  double Gear::* raiseAddition;

  double Raise(const Model& model, const Gear& gear) const { return model.*raise * (1 + gear.*raiseAddition); }
  // With init 100, raise 10 and additions of 0.2 and 0.5, level 3 gives 100 * 1.2 + 10 * 1.5 * 2 =
  // 150. The first level has no raise, and lower levels count like it.
  double At(const Model& model, const Gear& gear, int64_t level) const {
    const auto raises = static_cast<double>(std::max<int64_t>(level - 1, 0));
    return model.*init * (1 + gear.*initAddition) + Raise(model, gear) * raises;
  }
};
constexpr Attribute hp{&Model::hp_init, &Model::hp_raise, &Gear::hp_init_addition, &Gear::hp_raise_addition};
constexpr Attribute attack{&Model::atk_init, &Model::atk_raise, &Gear::atk_init_addition, &Gear::atk_raise_addition};

struct GearRange {
  int64_t lowest, highest;

  GearRange operator+(int64_t gear) const { return {lowest + gear, highest + gear}; }
};

// An absent range starts as the single gear, so no artificial starting bounds are needed.
void Widen(std::optional<GearRange>& range, int64_t gear) {
  range = range ? GearRange{std::min(range->lowest, gear), std::max(range->highest, gear)} : GearRange{gear, gear};
}

// Takes the least and greatest values from the ends of each range, which relies on the additions
// not falling as the gear rises.
EquipAttrRange RangeOf(const EquipRecord& equip, GearRange hpGears, GearRange attackGears, int64_t level) {
  const Model& model = Table<Model>().at(equip.cfgId);
  const auto& gears = Table<Gear>();
  return {.minHp = hp.At(model, gears.at(hpGears.lowest), level),
          .maxHp = hp.At(model, gears.at(hpGears.highest), level),
          .minAtk = attack.At(model, gears.at(attackGears.lowest), level),
          .maxAtk = attack.At(model, gears.at(attackGears.highest), level)};
}

/// What forging can add to each of the two gears.
GearRange ForgeGain(int64_t totalGear) {
  const auto& outcomes = Table<ct_hero_equipment_forge>();
  // The total gear selects the column: 12 reads gear_weight_12. If only the outcomes that add 1
  // and 3 have a weight there, the gain is 1 to 3; with no weighted outcome it is 0.
  const std::string weight = "gear_weight_" + std::to_string(totalGear);
  std::optional<GearRange> gain;
  for (const ct_hero_equipment_forge& outcome : outcomes) {
    if (outcomes.integer(outcome, weight) > 0) Widen(gain, outcome.gear_add);
  }
  return gain.value_or(GearRange{0, 0});
}

// Gears of this quality that are not below the piece's own. With own gear 7 and a quality spanning
// 5 to 9, the range is 7 to 9; if none qualifies, the own gear is the whole range.
GearRange GearsOfQuality(int64_t quality, int64_t ownGear) {
  std::optional<GearRange> gears;
  for (const Gear* gear : Table<Gear>().rows(&Gear::quality, quality)) {
    if (gear->id >= ownGear) Widen(gears, gear->id);
  }
  return gears.value_or(GearRange{ownGear, ownGear});
}

std::vector<EquipQualityBand> ReadQualityBands() {
  std::vector<EquipQualityBand> bands;
  for (const std::string& band : split(Table<ct_hero_equipment_config>().at(qualityBandsRow).para, "|")) {
    const std::vector<int64_t> numbers = ParseNumbers(band);
    // A band is lowest gear, highest gear and quality, in that order; an entry without exactly
    // three numbers is dropped.
    if (numbers.size() == 3) bands.push_back({.minGear = numbers[0], .maxGear = numbers[1], .quality = numbers[2]});
  }
  return bands;
}

int64_t AdditionScore(const Equip& equip) {
  int64_t score = 0;
  for (const int64_t additionId : equip.Additions()) {
    // An addition missing from the table scores nothing.
    if (const auto* addition = Table<ct_hero_equipment_addition>().row(additionId)) score += addition->score;
  }
  return score;
}

}  // namespace

// Entries beyond maxEquipAdditions are ignored, and a shorter list is used whole. The span refers
// to this piece, so it must not outlive it.
std::span<const int64_t> Equip::Additions() const {
  return std::span(addition).first(std::min(addition.size(), maxEquipAdditions));
}

const Gear* GetEquipGearCfg(int64_t gear) { return Table<Gear>().row(gear); }

// Both ends of a band belong to it, and the first match wins. A gear outside all bands has quality
// 1.
int64_t GetEquipQuality(int64_t totalGear) {
  for (const EquipQualityBand& band : gEquipData.qualityGearArray.Get(ReadQualityBands)) {
    if (band.minGear <= totalGear && totalGear <= band.maxGear) return band.quality;
  }
  return 1;
}

// Checks the three rows that ExtendEquipData reads, so it has to hold before a record is handed to
// that function.
bool IsEquipInTables(const EquipRecord& equip) {
  return Table<Model>().row(equip.cfgId) && GetEquipGearCfg(equip.hpGear) && GetEquipGearCfg(equip.atkGear);
}

Equip ExtendEquipData(const EquipRecord& record) {
  const Model& model = Table<Model>().at(record.cfgId);
  const Gear& hpGear = Table<Gear>().at(record.hpGear);
  const Gear& attackGear = Table<Gear>().at(record.atkGear);
  const double gearScore = static_cast<double>(hpGear.score + attackGear.score) * model.score_param;

  Equip equip{record};
  // Adds the `gear` values of the two rows, not their ids; the quality follows from this sum.
  equip.totalGear = hpGear.gear + attackGear.gear;
  equip.quality = GetEquipQuality(equip.totalGear);
  // Only the gear part is scaled and rounded down. Gear scores of 120 and 95 with a parameter of
  // 1.1 give 236.5, so 236, and additions worth 30 make it 266.
  equip.score = static_cast<int64_t>(RoundDown(gearScore)) + AdditionScore(equip);
  equip.curHp = hp.At(model, hpGear, record.lvl);
  equip.curAtk = attack.At(model, attackGear, record.lvl);
  return equip;
}

EquipAttr GetEquipBaseAttrValue(const EquipRecord& equip, std::optional<int64_t> level, bool forged) {
  const Model& model = Table<Model>().at(equip.cfgId);
  const Gear& hpGear = Table<Gear>().at(equip.hpGear);
  const Gear& attackGear = Table<Gear>().at(equip.atkGear);
  const GearRange possible{lowestGear, forged ? highestForgedGear : highestGear};

  // The range is that of level 1 over all possible gears, whereas the current values below use the
  // piece's own gears and the given level, or its own level if none is given.
  EquipAttr values{RangeOf(equip, possible, possible, 1)};
  values.curHp = hp.At(model, hpGear, level.value_or(equip.lvl));
  values.curAtk = attack.At(model, attackGear, level.value_or(equip.lvl));
  values.hpRaise = hp.Raise(model, hpGear);
  values.atkRaise = attack.Raise(model, attackGear);
  // These point to rows of the table, not to copies.
  values.curHpGearCfg = &hpGear;
  values.curAtkGearCfg = &attackGear;
  return values;
}

EquipAttrRange GetEquipAfterForgeAttrValue(const Equip& equip, int64_t level) {
  // The total gear before forging decides the possible gains, and the same gain range is then
  // added to each gear separately.
  const GearRange gain = ForgeGain(equip.totalGear);
  return RangeOf(equip, gain + equip.hpGear, gain + equip.atkGear, level);
}

EquipAttrRange GetEquipForgeBaseAttrValue(const EquipRecord& equip, int64_t gearQuality, int64_t level) {
  // Each attribute's range starts from its own gear, so the two can differ within one quality.
  return RangeOf(equip, GearsOfQuality(gearQuality, equip.hpGear), GearsOfQuality(gearQuality, equip.atkGear), level);
}

}  // namespace game
