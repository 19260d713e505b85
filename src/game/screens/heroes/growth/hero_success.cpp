/*
 * Fills the paired nodes with which celebrations compare a skill before and after. ShowSkillRaise
 * finds the skill's id once and draws side 1 with the old level and side 2 with the new one.
 */
#include "screens/heroes/growth/hero_success.h"
#include "core/row_or_blank.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_skill.h"

namespace game {

void ShowSkillSide(const View& pair, int64_t side, const ShownSkill& skill) {
  const ct_hero_skill* row = Table<ct_hero_skill>().row(skill.skillId);
  // Without a table row the icon stays as the layout has it, while level and name are still
  // written.
  if (row) pair.At("skill_icon", side).Picture("", row->icon);
  pair.At("lv_label", side).Text("", tr("loc_hero_level", skill.level));
  pair.At("name_label", side).Text("", Local::GetCommanderSkillName(skill.skillId) + skill.afterName);
}

void ShowSkillRaise(const View& pair, int64_t modelId, const HeroSkillRaise& raise) {
  const int64_t skillId = GetHeroSkillId(modelId, raise.skillIdx);
  ShowSkillSide(pair, 1, {skillId, raise.oldSkillLevel});
  ShowSkillSide(pair, 2, {skillId, raise.newSkillLevel});
}

int64_t GetHeroSkillId(int64_t modelId, int64_t skillIdx) {
  const ct_hero& model = RowOrBlank<ct_hero>(modelId);
  // Any index other than 1 means the second skill.
  return skillIdx == 1 ? model.skill1_id : model.skill2_id;
}

}  // namespace game
