/*
 * Gathers the numbers of a hero and its skill into a named record that a description script reads,
 * and wraps values in colour and arrow markup. DescribeHeroSkill hands the record of
 * GetHeroSkillDescParam to the script. That record starts from the row of the skill's shown level,
 * with buff ids turned into nested records, and then takes in the hero's totals and the model's
 * own numbers.
 */
#include "shared/heroes/hero_text.h"
#include <fmt/core.h>
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/globle_func.h"
#include "tables/ct_hero_skill_level.h"
#include "tables/ct_new_buff.h"

namespace game {
namespace {

using ScriptList = std::vector<ScriptValue>;

// A value of "5|10" becomes a list of two numbers. When the column is empty, the record has no
// "buff_value" at all.
ScriptRecord DescribeBuff(const ct_new_buff& buff) {
  ScriptRecord record{{"buff_duration", {buff.duration}}};
  if (buff.value.empty()) return record;
  ScriptList values;
  for (const std::string& value : split(buff.value, "|")) values.push_back({ToReal(value)});
  record["buff_value"] = {std::move(values)};
  return record;
}

/// Descriptions name a buff by its position, so one without a row keeps its place.
ScriptList DescribeBuffs(std::string_view buffIds) {
  ScriptList buffs;
  for (const int64_t buffId : ParseNumbers(buffIds, '|')) {
    const ct_new_buff* buff = Table<ct_new_buff>().row(buffId);
    buffs.push_back(buff ? ScriptValue{DescribeBuff(*buff)} : ScriptValue{});
  }
  return buffs;
}

// The names cross over: the script's "debuff" is filled from the column buff, and its "buff" from
// teammatebuff.
ScriptRecord DescribeSkill(const ct_hero_skill_level& skill) {
  return {{"skill_count", {skill.skill_count}},
          {"skill_time", {skill.skill_time}},
          {"skill_damage_para", {skill.skill_damage_para}},
          {"skill_para1", {skill.skill_para1}},
          {"skill_para2", {skill.skill_para2}},
          {"debuff", {DescribeBuffs(skill.buff)}},
          {"buff", {DescribeBuffs(skill.teammatebuff)}}};
}

}  // namespace

std::string HeroStat::Name() const { return tr(key); }
std::string HeroStat::Separated(const HeroState& hero) const { return host::GlobleFunc::FormatThousand(Of(hero)); }

// Doubled braces print single ones, so the markup reaches the text as {T=...} and {C=...}.
std::string GetRaiseText(std::string_view before, std::string_view after) {
  return fmt::format("{}{{T=rich/arrow_left_yellow_8.png}}{{C=#83f735}}{}", before, after);
}

std::string GetRaisedText(std::string_view after) {
  return fmt::format("{{C=#83F735}}{}{{T=rich/arrow_upper_green_11.png}}", after);
}

ScriptRecord GetHeroSkillDescParam(const ct_hero& heroConfig, const HeroRecord* heroData, int64_t skillIdx) {
  const HeroState hero = heroData ? HeroState{&heroConfig, heroData, heroData->level, heroData->star, heroData->stage}
                                  : ToHeroState(heroConfig);
  const HeroSkillState skill = GetHeroSkillState(hero, skillIdx);
  const ct_hero_skill_level* row = Table<ct_hero_skill_level>().row(skill.skillId, GetShownLevel(skill));
  // Without a level row the script still gets the skill's keys, with a count of 1 and defaults for
  // the rest; the keys added after the check below are then absent.
  ScriptRecord record = DescribeSkill(row ? *row : ct_hero_skill_level{.skill_count = 1});
  record.insert({{"hp", {GetHeroTotalHpValue(hero)}}, {"atk", {GetHeroTotalAttackValue(hero)}}});
  if (!row) return record;
  record.insert({{"hp_addition", {row->hp_addition}},
                 {"atk_addition", {row->atk_addition}},
                 {"cd", {heroConfig.cd}},
                 {"hp_origin", {static_cast<int64_t>(heroConfig.hp)}},
                 {"atk_origin", {static_cast<int64_t>(heroConfig.atk)}},
                 {"energy", {heroConfig.energy}},
                 {"energy_recovery", {heroConfig.energy_recovery}}});
  return record;
}

int64_t GetShownLevel(const HeroSkillState& skill) { return skill.isUnlock ? skill.skillLevel : 1; }

// Needs a heroConfig that is not null. The state is built anew from config and record, so a level,
// star or stage changed in hero alone does not reach the text.
std::string DescribeHeroSkill(std::string_view script, const HeroState& hero, int64_t skillIdx) {
  return ExecuteHeroSkillDescLuaScript(script, GetHeroSkillDescParam(*hero.heroConfig, hero.heroData, skillIdx));
}

}  // namespace game
