/*
 * Gives the rest of the game typed access to configuration tables, so that callers need not know
 * key columns or separators. Lookups of a single row by key return a pointer that is null when
 * there is no such row. The queries about function unlocks build on one list sorted by level and
 * filter it for what is coming or what has just opened.
 */
#include "core/config_data_model.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "tables/ct_activity_corps_scrum_skill.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_country_gift.h"
#include "tables/ct_equip_chip.h"
#include "tables/ct_function_task.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_hero_config.h"
#include "tables/ct_instance_boss_score.h"
#include "tables/ct_instance_config.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_army_country.h"
#include "tables/ct_new_buff.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_new_elite_army.h"
#include "tables/ct_new_weapon.h"
#include "tables/ct_stronger.h"

namespace game {
namespace {

// The value of `unlock` that marks a function opened by player level; `unlock_para` is then that
// level.
constexpr int64_t unlockByPlayerLevel = 1;
constexpr size_t comingFunctionsShown = 3;

/// In the order of the levels that open them; also those that are switched off.
RowList<ct_function_unlock> FunctionsThatOpenByLevel() {
  // Filters by the first column and sorts by the last. GetFuncUnlockCfgNum depends on this order
  // when it stops early.
  return Table<ct_function_unlock>().rows(&ct_function_unlock::unlock, unlockByPlayerLevel,
                                          &ct_function_unlock::unlock_para);
}

}  // namespace

const ct_new_buildings* GetBuildingEntityDataModel(int64_t dataId) { return Table<ct_new_buildings>().row(dataId); }
const ct_new_army* GetArmyEntityDataModel(int64_t dataId) { return Table<ct_new_army>().row(dataId); }
const ct_new_elite_army* GetEliteArmyEntityDataModel(int64_t dataId) { return Table<ct_new_elite_army>().row(dataId); }
const ct_new_weapon* GetSupportWeaponEntityDataModel(int64_t dataId) { return Table<ct_new_weapon>().row(dataId); }
const ct_new_army_country* GetArmyCountryConfig(int64_t id) { return Table<ct_new_army_country>().row(id); }
const ct_instance_config* GetInstanceConfig(int64_t id) { return Table<ct_instance_config>().row(id); }
const ct_instance_boss_score* GetInstanceBossScore(int64_t id) { return Table<ct_instance_boss_score>().row(id); }

const ct_activity_corps_scrum_skill* GetBCorpsBattle4SkillById(int64_t id) {
  return Table<ct_activity_corps_scrum_skill>().row(id);
}

const ct_country_gift* GetCountryGiftCfg(int64_t nation) {
  const auto gifts = Table<ct_country_gift>().rows(&ct_country_gift::country_id, nation);
  // Only the first gift of a nation counts; null if it has none.
  return gifts.empty() ? nullptr : gifts.front();
}

// The key has two parts, so each level of a position has its own row.
const ct_equip_chip* GetEquipChipCfg(int64_t position, int64_t level) {
  return Table<ct_equip_chip>().row(position, level);
}

std::vector<const ct_stronger*> GetStrongerGoto() {
  const auto ways = Table<ct_stronger>().sortedBy(&ct_stronger::id);
  return {ways.begin(), ways.end()};
}

std::string GetBattleCfgValue(int64_t row) { return Table<ct_battle_config>().at(row).value; }
std::string GetHeroCommonCfg(int64_t row) { return Table<ct_hero_config>().at(row).value; }
// Lists in the hero configuration are separated by commas, those in the buff values below by
// vertical bars.
std::vector<std::string> GetHeroCommonCfgList(int64_t row) { return split(GetHeroCommonCfg(row), ","); }
std::vector<std::string> GetCountryGiftValue(int64_t buffId) {
  return split(Table<ct_new_buff>().at(buffId).value, "|");
}

const ct_function_unlock* GetFuncUnlockCfg(int64_t functionId) { return Table<ct_function_unlock>().row(functionId); }
const ct_function_task* GetFuncUnlockTaskCfg(int64_t id) { return Table<ct_function_task>().row(id); }

// The next functions worth announcing, at most three. One that opens exactly at `level` still
// counts: with unlock levels 5, 8, 8, 12 and 15, level 8 yields 8, 8 and 12.
std::vector<const ct_function_unlock*> GetFuncUnlockCfgNum(int64_t level) {
  std::vector<const ct_function_unlock*> coming;
  for (const ct_function_unlock* function : FunctionsThatOpenByLevel()) {
    if (function->open == 1 && function->levelup_show == 1 && function->unlock_para >= level)
      coming.push_back(function);
    // The rows come by rising level, so the first three hits are the nearest ones and the rest can
    // be skipped.
    if (coming.size() == comingFunctionsShown) break;
  }
  return coming;
}

std::vector<const ct_function_unlock*> GetFuncUnlockCfgTotal(int64_t fromLevel, int64_t toLevel) {
  std::vector<const ct_function_unlock*> opened;
  for (const ct_function_unlock* function : FunctionsThatOpenByLevel()) {
    // The lower end is excluded and the upper included: going from 5 to 8 reports levels 6, 7 and
    // 8. Successive calls that start where the last one ended thus report no function twice.
    const bool isReached = fromLevel < function->unlock_para && function->unlock_para <= toLevel;
    if (function->open == 1 && function->unlock_view == 1 && isReached) opened.push_back(function);
  }
  return opened;
}

std::vector<const ct_function_unlock*> GetFuncTaskList() {
  // Only `task_show` decides here; unlike the level queries, this list does not look at `open`.
  const auto functions =
      Table<ct_function_unlock>().rows(&ct_function_unlock::task_show, 1, &ct_function_unlock::task_order);
  return {functions.begin(), functions.end()};
}

// The tasks keep the order in which the function lists their ids. An unknown function gives an
// empty list.
std::vector<const ct_function_task*> GetFuncTaskById(int64_t functionId) {
  const ct_function_unlock* function = GetFuncUnlockCfg(functionId);
  if (!function) return {};
  std::vector<const ct_function_task*> tasks;
  for (const int64_t id : ParseNumbers(function->task_inside)) {
    // Ids without a row are left out, so the result can be shorter than the list but holds no
    // null.
    if (const ct_function_task* task = GetFuncUnlockTaskCfg(id)) tasks.push_back(task);
  }
  return tasks;
}

}  // namespace game
