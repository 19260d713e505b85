/*
 * Computes the stats and the power of buildings and troops. A table row is read into TableStats,
 * ValueOf picks the stat, and the garrison's and the handbook's shares are added to give the base;
 * the attribute buffs come on top through getBuildOrArmyInfoBuff2. The kind of stat decides at
 * each stage what applies, so a new one has to be entered in ValueOf, in the buff switches and, if
 * a garrison raises it, in GarrisonPercent. InstallStatQueries gives the host access to the same
 * functions.
 */
#include "records/player/object_stats.h"
#include <algorithm>
#include <cmath>
#include "core/guard.h"
#include "core/logger.h"
#include "core/rounding.h"
#include "core/scenes.h"
#include "host/game_queries.h"
#include "host/scene_game.h"
#include "records/city/data_building.h"
#include "records/city/data_building_garrison.h"
#include "records/player/data_attribute_buff.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_trans.h"

namespace game {
namespace {

using namespace ENUM_BUFFER_TYPE;
using namespace host::ENUM_BUFFER_TYPE;
using namespace host::ENUM_INFOTIP_TYPE;

constexpr int64_t noBuff = 0;

// Converts to a whole number by rounding up, so it belongs at the end of a calculation: each
// further use can add almost 1.
int64_t AsShown(double value) { return static_cast<int64_t>(RoundUp(value)); }

// What the tables say

struct TableStats {
  double hp = 0, damage = 0, damagePerSecond = 0;
  double hpWeight = 0, damageWeight = 0;  // in the power
};

template <class Row> TableStats ReadFighter(const Row& row) {
  const double damage = std::abs(static_cast<double>(row.atk));  // a healer's is below 0
  const double shots = static_cast<double>(std::max<int64_t>(row.atk_count, 0));
  // The time of one round is the attack time plus the pause. Negative values count as 0, so that
  // one cannot shorten the other.
  const double interval = std::max(row.atk_speed, 0.0) + std::max(row.cd, 0.0);
  // Damage 30 with 4 shots, an attack time of 0.5 and a pause of 1.5 gives 120 / 2 = 60 per
  // second. Without any interval the answer is 0 instead of a division by zero.
  return {.hp = static_cast<double>(row.hp),
          .damage = damage,
          .damagePerSecond = interval > 0 ? damage * shots / interval : 0,
          .hpWeight = row.hp_para,
          .damageWeight = row.atk_para};
}

TableStats ReadShape(const ct_trans& shape) {
  // A shape names its damage per second itself. The weights stay 0, so the power of a shape comes
  // out as 0.
  return {.hp = static_cast<double>(shape.hp),
          .damage = std::abs(static_cast<double>(shape.atk)),
          .damagePerSecond = std::abs(static_cast<double>(shape.dps))};
}

TableStats ReadStats(const StatObject& object) {
  if (object.kind == ObjectKind::Building) {
    return object.useTrans ? ReadShape(Table<ct_trans>().at(object.modelId))
                           : ReadFighter(Table<ct_new_buildings>().at(object.modelId));
  }
  if (object.kind != ObjectKind::Army) logger::error("objects of kind {} have no stats", static_cast<int>(object.kind));
  TableStats stats = ReadFighter(Table<ct_new_army>().at(object.modelId));
  if (object.useTrans) stats.damagePerSecond = 0;  // a shape names its own, and troops have no shapes
  return stats;
}

double ValueOf(const TableStats& stats, int64_t infoKind) {
  // Several kinds share a number, because the lists of buildings, troops and stationed troops name
  // the same stat differently.
  switch (infoKind) {
    case INFOTIP_BUILD_HP:
    case INFOTIP_STAY_ARMY_HP:
    case INFOTIP_UNIT_HP: return stats.hp;
    case INFOTIP_BULLET_PERSECOND_HEAL:
    case INFOTIP_BULLET_PERSECOND_DAMAGE:
    case INFOTIP_STAY_ARMY_PER_DAMAGE: return stats.damagePerSecond;
    case INFOTIP_BULLET_DAMAGE: return stats.damage;
    default: return 0;
  }
}

// Which buff raises a stat

int64_t BuffOfBuildingStat(int64_t infoKind) {
  // Covers more than ValueOf does: for energy, output and storage the caller of
  // getBuildOrArmyInfoBuff brings the value along, and only the buff is looked up here.
  switch (infoKind) {
    case INFOTIP_BUILD_HP: return BUFFER_TYPE_DEFINE_HP;
    case INFOTIP_BULLET_DAMAGE:
    case INFOTIP_BULLET_PERSECOND_HEAL:
    case INFOTIP_BULLET_PERSECOND_DAMAGE: return BUFFER_TYPE_DEFINE;
    // Troops stationed in a building are raised by the attack buffs, unlike the building's own
    // health and damage above.
    case INFOTIP_STAY_ARMY_HP: return BUFFER_TYPE_ATTACK_HP;
    case INFOTIP_STAY_ARMY_PER_DAMAGE: return BUFFER_TYPE_ATTACK;
    case INFOTIP_BUILD_ENERGYPROVIDE: return BUFFER_TYPE_BATTEL_ENERGY;
    case INFOTIP_BUILD_PROTECTED: return BUFFER_TYPE_BUILD_PROTECTED;
    case INFOTIP_BUILD_PERHOUR_GOLD: return BUFFER_TYPE_GOLD_CREATE;
    case INFOTIP_BUILD_PERHOUR_WOOD: return BUFFER_TYPE_WOOD_CREATE;
    case INFOTIP_BUILD_PERHOUR_OIL: return BUFFER_TYPE_OIL_CREATE;
    case INFOTIP_BUILD_PERHOUR_IRON: return BUFFER_TYPE_STEEL_CREATE;
    case INFOTIP_RESOURCE_EXTEND_GOLD:
    case INFOTIP_RESOURCE_EXTEND_WOOD:
    case INFOTIP_RESOURCE_EXTEND_OIL:
    case INFOTIP_RESOURCE_EXTEND_IRON: return BUFFER_TYPE_BUILD_VALUE;
    default: return noBuff;
  }
}

int64_t BuffOfTroopStat(int64_t infoKind) {
  // INFOTIP_BUILD_HP is listed for troops, too, because getBuildOrArmyFight asks for health under
  // that kind whatever the object is. Without it, troops would lose their health buff in the
  // power.
  switch (infoKind) {
    case INFOTIP_UNIT_HP:
    case INFOTIP_STAY_ARMY_HP:
    case INFOTIP_BUILD_HP: return BUFFER_TYPE_ATTACK_HP;
    case INFOTIP_BULLET_DAMAGE:
    case INFOTIP_BULLET_PERSECOND_HEAL:
    case INFOTIP_BULLET_PERSECOND_DAMAGE:
    case INFOTIP_STAY_ARMY_PER_DAMAGE: return BUFFER_TYPE_ATTACK;
    default: return noBuff;
  }
}

int64_t InfoBuffChangeAttrBuff(ObjectKind kind, int64_t infoKind) {
  switch (kind) {
    case ObjectKind::Building: return BuffOfBuildingStat(infoKind);
    case ObjectKind::Army: return BuffOfTroopStat(infoKind);
  }
  // Reached when the host sends a number outside the enum, since the cast in InstallStatQueries
  // does not check it.
  return noBuff;
}

// The garrison

/// In a battle the id names one of its objects, anywhere else a building of the player's city.
std::optional<ZULBuilding> FindBuilding(int64_t buildingId) {
  const auto game = GetSceneGame();
  // Without a scene there are no battle objects to search, so the player's own city answers then
  // as well.
  if (!game || game->IsPeaceGame()) return GetBuildingDataByBuildingId(buildingId);
  const auto object = game->GetObjectByObjID(buildingId);
  return object ? getZULBuildingByObj(*object) : std::nullopt;
}

GarrisonAttrAdd GarrisonOf(const StatObject& object) {
  // Both ids are needed: the group tells from which level a garrison counts, the building tells
  // its level and its hero.
  if (object.countryModelId <= 0 || object.buildingId <= 0) return {};
  const int64_t fromLevel = Table<ct_country_model>().at(object.countryModelId).garrison_on;
  // A `garrison_on` of 0 means that the group takes no garrison, and the search for the building
  // is spared.
  const std::optional<ZULBuilding> building = fromLevel > 0 ? FindBuilding(object.buildingId) : std::nullopt;
  // The order matters, for the building must be known to exist before its level and hero are read.
  // With `garrison_on` at 10, a building of level 9 gets nothing and one of level 10 does.
  if (!building || building->level < fromLevel || building->garrisonHero->heroId <= 0) return {};
  return GetGarrisonAttrAdd(object.countryModelId, *building->garrisonHero);
}

double GarrisonPercent(const StatObject& object, int64_t infoKind) {
  switch (infoKind) {
    case INFOTIP_BUILD_HP:
    case INFOTIP_BULLET_DAMAGE: return GarrisonOf(object).hp;  // a single shot goes by the health bonus, too
    case INFOTIP_STAY_ARMY_PER_DAMAGE:
    case INFOTIP_BULLET_PERSECOND_DAMAGE: return GarrisonOf(object).damage;
    default: return 0;
  }
}

double WithAllBonuses(const StatObject& object, int64_t infoKind) {
  // The base is already rounded up here, and the buff is calculated from that rounded number, as
  // when the two are asked for separately.
  const auto base = static_cast<double>(getBuildOrArmyInfoBase(object, infoKind));
  return base + getBuildOrArmyInfoBuff2(base, InfoBuffChangeAttrBuff(object.kind, infoKind));
}

}  // namespace

int64_t getBuildOrArmyInfoBase(const StatObject& object, int64_t infoKind) {
  const double value = ValueOf(ReadStats(object), infoKind);
  // Both additions are taken from the table's value, so they do not multiply each other: 1000 with
  // a garrison of 10 percent and 50 from the handbook gives 1150. Rounding comes once, after the
  // sum.
  return AsShown(value + PercentOf(value, GarrisonPercent(object, infoKind)) +
                 GetHeroCollectionValue(value, InfoBuffChangeAttrBuff(object.kind, infoKind)));
}

int64_t getBuildOrArmyInfoBuff(double value, int64_t infoKind, ObjectKind kind) {
  const int64_t buffType = InfoBuffChangeAttrBuff(kind, infoKind);
  // Kinds without a buff stop here and are not passed on as buff type 0.
  return buffType == noBuff ? 0 : AsShown(getBuildOrArmyInfoBuff2(value, buffType));
}

int64_t getBuildOrArmyFight(const StatObject& object) {
  const TableStats stats = ReadStats(object);
  // Damage counts per shot, not per second. Health 1000 at weight 0.5 and damage 200 at weight 2
  // give 500 + 400 = 900.
  return AsShown(WithAllBonuses(object, INFOTIP_BUILD_HP) * stats.hpWeight +
                 std::abs(WithAllBonuses(object, INFOTIP_BULLET_DAMAGE)) * stats.damageWeight);
}

void InstallStatQueries() {
  // The host passes the model before the kind, while StatObject begins with the kind. The braces
  // fill its fields by position, so their order must follow the struct.
  INSTALL_CALLBACK(getBuildOrArmyInfoBase, [](int64_t modelId, int64_t kind, bool useTrans, int64_t infoKind,
                                              int64_t buildingId, int64_t countryModelId) {
    return getBuildOrArmyInfoBase({static_cast<ObjectKind>(kind), modelId, useTrans, buildingId, countryModelId},
                                  infoKind);
  });
  INSTALL_CALLBACK(getBuildOrArmyInfoBuff, [](double value, int64_t infoKind, int64_t kind) {
    return getBuildOrArmyInfoBuff(value, infoKind, static_cast<ObjectKind>(kind));
  });
  INSTALL_CALLBACK(getBuildOrArmyInfoBuff2, getBuildOrArmyInfoBuff2);
  // The host names no shape in this query, so `modelId` is always a row of the ordinary tables.
  INSTALL_CALLBACK(getBuildOrArmyFight, [](int64_t modelId, int64_t kind, int64_t buildingId, int64_t countryModelId) {
    return getBuildOrArmyFight(
        {static_cast<ObjectKind>(kind), modelId, /*useTrans=*/false, buildingId, countryModelId});
  });
}

}  // namespace game
