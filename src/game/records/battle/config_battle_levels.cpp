/*
 * Looks up what the tables say about the levels a player fights against: names, power, rewards,
 * defending heroes and the values of the entities. The kind of battle chooses the table and the
 * level's name the row, so a caller with only a pass id goes through GetPveLevelName first and
 * hands the result to GetPVELevelData or GetHeroCampDataForLevel. Lists inside a column are split
 * by ReadLevelHeroes and ReadLevelRewards. The entity functions are independent of that and lay
 * several tables over one another. Nothing is stored between calls.
 */
#include "records/battle/config_battle_levels.h"
#include "core/logger.h"
#include "core/rounding.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_world_map.h"
#include "host/enums.h"
#include "records/player/data_attribute_buff.h"
#include "tables/ct_activity_corps_scrum_level.h"
#include "tables/ct_entity_build.h"
#include "tables/ct_entity_level_.h"
#include "tables/ct_entity_level_common.h"
#include "tables/ct_entity_unit.h"
#include "tables/ct_entity_weapon.h"
#include "tables/ct_h3o_levels.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_skill_level.h"
#include "tables/ct_hero_stage.h"
#include "tables/ct_hero_star.h"
#include "tables/ct_instance_warlord.h"
#include "tables/ct_map_entity.h"

namespace game {
namespace {

constexpr int64_t eventBossLevel = 201, instanceBossLevel = 202;  // rows of ct_map_entity
constexpr std::string_view nothing = "-1";                        // in a column that holds a list

// Defenders

/// Works out a defender's values. He has neither equipment nor friends, and his awakening counts for nothing.
void AddHealthAndAttack(CampHeroDisplay& hero) {
  const ct_hero& model = Table<ct_hero>().at(hero.heroDataId);
  const ct_hero_level& level = Table<ct_hero_level>().at(model.quality, hero.heroLv);
  // The additions are summed and applied once, not multiplied with each other: 20, 10 and 5 give
  // 135 percent of the model's value.
  double hpPercent = 100, attackPercent = 100;
  const auto add = [&](const auto* row) {
    // A stage, star or skill level without a row adds nothing.
    if (!row) return;
    hpPercent += row->hp_addition;
    attackPercent += row->atk_addition;
  };
  add(&level);
  add(Table<ct_hero_stage>().row(model.quality, hero.heroStage));
  add(Table<ct_hero_star>().row(model.quality, hero.heroStar));
  // The skill's level is not part of the defender's entry; it follows from the row of his hero
  // level.
  add(Table<ct_hero_skill_level>().row(model.skill2_id, level.skill2_level));
  // Rounded up only after the sum: 135 percent of 1001 is 1351.35 and gives 1352.
  hero.heroHP = static_cast<int64_t>(RoundUp(PercentOf(static_cast<double>(model.hp), hpPercent)));
  hero.heroAttack = static_cast<int64_t>(RoundUp(PercentOf(static_cast<double>(model.atk), attackPercent)));
}

CampHeroDisplay ReadDefender(std::string_view entry) {
  const std::vector<int64_t> numbers = ParseNumbers(entry);
  // The first five numbers are required, in the order of the assignments below: 1, 1001, 30, 4, 2
  // is model 1001 at index 1 with level 30, star 4 and stage 2.
  if (numbers.size() < 5) logger::error("\"{}\" is no defending hero", entry);
  CampHeroDisplay hero;
  hero.heroBaseIndex = numbers[0];
  hero.heroDataId = numbers[1];
  hero.heroLv = numbers[2];
  hero.heroStar = numbers[3];
  hero.heroStage = numbers[4];
  // The sixth number is optional, and without it he is not awake. The size is tested first so that
  // nothing is read past the end.
  hero.isAwake = numbers.size() > 5 && numbers[5] == 1;
  // Has to come after the model, level, star and stage are set, as it calculates from them.
  AddHealthAndAttack(hero);
  return hero;
}

// Levels

template <class Row> const Row* FindLevel(std::string_view name) {
  const RowList<Row> rows = Table<Row>().rows(&Row::name, name);
  // If several rows bear the name, the first one counts.
  return rows.empty() ? nullptr : rows.front();
}

PveLevel Describe(const ct_map_entity& row) {
  return {tr(row.level_name), row.power, ReadLevelRewards(row.res_reward), ReadLevelRewards(row.item_reward)};
}
PveLevel Describe(const ct_h3o_levels& row) { return {tr("loc_hero_level", row.level) + tr(row.loc_name), row.power}; }
PveLevel Describe(const ct_instance_warlord& row) {
  return {tr("loc_hero_level", row.level) + tr("loc_instance_warlord"), row.power, ReadLevelRewards(row.res_reward),
          ReadLevelRewards(row.item_reward)};
}
// Reads nothing from the row, but a known name still gives an empty PveLevel, while an unknown one
// gives nullopt.
PveLevel Describe(const ct_activity_corps_scrum_level&) { return {}; }

template <class Row> std::optional<PveLevel> DescribeLevel(std::string_view name) {
  const Row* row = FindLevel<Row>(name);
  return row ? std::optional(Describe(*row)) : std::nullopt;
}

template <class Row> std::vector<CampHeroDisplay> GetDefenders(std::string_view levelName, std::string Row::* column) {
  const Row* row = FindLevel<Row>(levelName);
  // An unknown level reads as an empty text and so has no defenders. The text may be a temporary;
  // it lasts until ReadLevelHeroes has returned, and the heroes hold no view into it.
  return ReadLevelHeroes(row ? row->*column : "");
}

// Entities

template <class AnyTable, class... Key> TableColumns ColumnsOf(const AnyTable* table, const Key&... key) {
  // Both a missing table and a missing row end in empty columns, so callers can pass on what
  // FindOwnLevels answers without a check.
  const auto* row = table ? table->row(key...) : nullptr;
  return row ? table->columns(*row) : TableColumns();
}

TableColumns GetKindColumns(std::string_view entityId, BattleEntityKind kind) {
  switch (kind) {
    case BattleEntityKind::Unit: return ColumnsOf(&Table<ct_entity_unit>(), entityId);
    case BattleEntityKind::Build: return ColumnsOf(&Table<ct_entity_build>(), entityId);
    case BattleEntityKind::Weapon: return ColumnsOf(&Table<ct_entity_weapon>(), entityId);
  }
  return {};
}

// An entity may have a level table of its own, named after its id: "12" looks for
// ct_entity_level_12. Null when there is none.
const ConfigTable<ct_entity_level_>* FindOwnLevels(std::string_view entityId) {
  return FindTable<ct_entity_level_>(fmt::format("ct_entity_level_{}", entityId));
}

}  // namespace

std::vector<CampHeroDisplay> ReadLevelHeroes(std::string_view text) {
  std::vector<CampHeroDisplay> heroes;
  for (const std::string& entry : split(text, "|")) {
    // Empty parts and "-1" are skipped one by one, so a column of just "-1" gives no heroes. Any
    // other part must be a complete defender, or ReadDefender raises an error.
    if (!entry.empty() && entry != nothing) heroes.push_back(ReadDefender(entry));
  }
  return heroes;
}

std::vector<Amount> ReadLevelRewards(std::string_view text) {
  // Here "-1" is recognised only as the whole text, not as one part of a list.
  return text == nothing ? std::vector<Amount>() : SplitItemRewards(text);
}

std::vector<Amount> WithRaidBonus(std::vector<Amount> resources) {
  for (Amount& resource : resources) {
    const double bonus = getBuildOrArmyInfoBuff2(static_cast<double>(resource.count),
                                                 host::ENUM_BUFFER_TYPE::BUFFER_TYPE_RESOURCE_HARRY);
    // The buff gives the extra amount, not the new total, and its fraction is dropped: a bonus of
    // 12.9 adds 12.
    resource.count += static_cast<int64_t>(RoundDown(bonus));
  }
  return resources;
}

bool IsWorldMapBattle(int64_t pveType) {
  using namespace BattlePveType;
  return pveType == WorldMapPoint || pveType == NewHand || pveType == WorldMapArea;
}

std::string GetPveLevelName(int64_t pveType, int64_t passId) {
  // On the world map `passId` is not used; the name is that of the level now selected in the host.
  if (IsWorldMapBattle(pveType)) return host::DataWorldMap::getSelectLevel().levelName;
  switch (pveType) {
    case BattlePveType::GVE: return Table<ct_h3o_levels>().at(passId).name;
    case BattlePveType::WarLord: return Table<ct_instance_warlord>().at(passId).name;
    case BattlePveType::BossBattle: return Table<ct_map_entity>().at(eventBossLevel).name;
    case BattlePveType::InstanceBoss: return Table<ct_map_entity>().at(instanceBossLevel).name;
    default: return "";
  }
}

std::optional<PveLevel> GetPVELevelData(int64_t pveType, std::string_view levelName) {
  if (IsWorldMapBattle(pveType)) return DescribeLevel<ct_map_entity>(levelName);
  switch (pveType) {
    case BattlePveType::GVE: return DescribeLevel<ct_h3o_levels>(levelName);
    case BattlePveType::WarLord: return DescribeLevel<ct_instance_warlord>(levelName);
    case BattlePveType::BossBattle:
    case BattlePveType::InstanceBoss: return DescribeLevel<ct_map_entity>(levelName);
    case BattlePveType::corps4Battle: return DescribeLevel<ct_activity_corps_scrum_level>(levelName);
    default: return std::nullopt;
  }
}

std::vector<CampHeroDisplay> GetHeroCampDataForLevel(int64_t pveType, std::string_view levelName) {
  if (IsWorldMapBattle(pveType)) return GetDefenders(levelName, &ct_map_entity::level_hero);
  if (pveType == BattlePveType::GVE) return GetDefenders(levelName, &ct_h3o_levels::def_hero);
  if (pveType == BattlePveType::WarLord) return GetDefenders(levelName, &ct_instance_warlord::def_hero);
  // The two boss kinds and corps4Battle end here with no heroes, although GetPVELevelData does
  // describe their levels.
  return {};
}

TableColumns GetEntityLevelColumns(std::string_view entityId, int64_t level) {
  const auto* table = FindOwnLevels(entityId);
  if (!table) return {};
  // Finds the first row above the level; the one before it is the highest that does not exceed it.
  // This needs rows in ascending order of level. With rows 1, 5 and 10, level 7 takes row 5 and
  // level 12 takes row 10, while level 0 has nothing before it and gives empty columns.
  const ct_entity_level_* above = std::ranges::find_if(*table, [&](const auto& row) { return row.level > level; });
  return above == table->begin() ? TableColumns() : table->columns(above[-1]);
}

TableColumns GetBattleEntityParams(std::string_view entityId, int64_t level, BattleEntityKind kind) {
  TableColumns params = ColumnsOf(FindOwnLevels(entityId), level);
  // The row of exactly this level is preferred; only without one does the nearest lower level
  // stand in.
  if (params.empty()) params = GetEntityLevelColumns(entityId, level);
  // A merge leaves what is there, so the most special table comes first.
  params.merge(GetKindColumns(entityId, kind));
  // The common table is asked for exactly this level, with no lower row in its place, and fills
  // only the columns that are still missing.
  params.merge(ColumnsOf(&Table<ct_entity_level_common>(), entityId, level));
  return params;
}

}  // namespace game
