/*
 * Looks up the abilities and skills of commanders in their level and stage tables and draws them,
 * together with heads and tips, on views that the caller supplies. The lookups return small values
 * in which an id of 0 means none, and the drawing functions answer that by hiding the line or the
 * icon. The ability functions share DrawAbilityLine, which tells them whether there is anything
 * left to write. No state is kept here between calls.
 */
#include "screens/heroes/commanders/commander_view.h"
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "tables/ct_commander_attribute.h"
#include "tables/ct_commander_level.h"
#include "tables/ct_commander_skill.h"
#include "tables/ct_commander_stage.h"

namespace game {
namespace {

/// False when the line is hidden.
bool DrawAbilityLine(const View& line, const CommanderAbility& ability, std::string_view skin) {
  // Set in both cases, so that a line hidden for one commander appears again for the next.
  line.Show("", ability.attributeId != 0);
  if (ability.attributeId == 0) return false;
  const ct_commander_attribute* attribute = Table<ct_commander_attribute>().row(ability.attributeId);
  // An id that isn't 0 must exist in the table. Bad data stops here with the id in the message
  // instead of leaving a line half drawn.
  if (!attribute) throw std::out_of_range(fmt::format("无法找到attribute id {}", ability.attributeId));
  line.Skin("", skin);
  line.Picture("buff_icon", attribute->skin);
  line.Text("attribute", Local::GetCommanderAttributeName(ability.attributeId));
  return true;
}

// Turns the numbered columns of a stage into one value. Numbers are expected to be 1 to 4, and
// whatever isn't 1, 2 or 3 reads the fourth skill.
CommanderSkill SkillOf(const ct_commander_stage& stage, int64_t number) {
  switch (number) {
    case 1: return {stage.skill1_id, stage.skill1_unlock == 1};
    case 2: return {stage.skill2_id, stage.skill2_unlock == 1};
    case 3: return {stage.skill3_id, stage.skill3_unlock == 1};
    default: return {stage.skill4_id, stage.skill4_unlock == 1};
  }
}

void ShowGarrisonSkillTip(const View& anchor, const CommanderSkill& skill, bool isFriendship) {
  constexpr double leastX = 245;
  if (skill.skillId <= 0) return;
  const Tip tip = MakeSkillTip(skill);
  tip.Play("", "skill");
  DrawFriendshipState(tip.At("activate_anim"), skill.isActive);
  // The call above has written the friendship's wording, which doesn't fit an active garrison
  // skill, so the label is emptied afterwards. The order of the two matters.
  if (skill.isActive && !isFriendship) tip.Text("activate_anim/activation_label", "");
  const Offset corner = anchor.OnScreen("", {-22, 22});
  // Keeps the tip from starting too far left: a corner at x 200 moves to 245, one at 300 stays.
  tip.ShowAt({std::max(corner.x, leastX), corner.y});
}

}  // namespace

void DrawCommanderHead(const View& head, const ct_new_commander& model) {
  constexpr int64_t neutralFrame = 100;
  head.Picture("head_label", model.icon);
  // The frames follow one another by quality, so quality 3 takes texture 103.
  head.Node("baseIcon").changeTexture(neutralFrame + model.quality);
  head.Skin("skill_label", fmt::format("label{}", model.type));
}

void DrawRecruitedHead(const View& head, const CommanderRecord& commander) {
  const ct_new_commander& model = Table<ct_new_commander>().at(commander.heroId);
  head.Skin("", "recruited");
  DrawCommanderHead(head, model);
  head.Text("number", fmt::format("+{}", commander.stage));
  head.Text("lvLabel", tr("loc_commander_level", commander.level));
  head.Skin("stars", fmt::format("stars{}", model.star));
}

// Abilities

CommanderAbility GetCommanderAbility(int64_t commanderId, int64_t level, int64_t number) {
  const ct_commander_level& row = RowOrBlank<ct_commander_level>(commanderId, level);
  // Any number but 1 reads the second ability.
  if (number == 1) return {row.ability1_type, row.ability1_number};
  return {row.ability2_type, row.ability2_number};
}

void DrawAbility(const View& line, const CommanderAbility& ability) { DrawAbilityLine(line, ability, "recruitable"); }

void DrawAbilityValue(const View& line, const CommanderAbility& ability, std::string_view skin) {
  // The shared line has already written the bare name. The text below replaces it with the name
  // and percentage, so it must come second.
  if (!DrawAbilityLine(line, ability, skin)) return;
  line.Text("attribute",
            fmt::format("{} +{}%", Local::GetCommanderAttributeName(ability.attributeId), TextOf(ability.percent)));
}

void DrawAbilityRaise(const View& line, int64_t commanderId, int64_t level, int64_t number) {
  const CommanderAbility now = GetCommanderAbility(commanderId, level, number);
  // The ability of the present level decides whether the line is shown, not that of the next.
  if (!DrawAbilityLine(line, now, "raise")) return;
  const CommanderAbility next = GetCommanderAbility(commanderId, level + 1, number);
  // The doubled braces are fmt's escape for single ones, so the label receives the arrow's picture
  // tag between the two percentages.
  line.Text("attribute_raise",
            fmt::format("+{}%{{T=rich/arrow_left_yellow_13.png}}+{}%", TextOf(now.percent), TextOf(next.percent)));
}

// Skills

CommanderSkill GetCommanderSkill(int64_t commanderId, int64_t stage, int64_t number) {
  return SkillOf(RowOrBlank<ct_commander_stage>(commanderId, stage), number);
}

CommanderSkill GetNewestCommanderSkill(int64_t commanderId, int64_t stage) {
  // Walks down from the last skill and stops at 1 without testing it. With skills 1 and 2 unlocked
  // the result is 2, and with none it is 1.
  int64_t number = commanderSkills;
  while (number > 1 && !GetCommanderSkill(commanderId, stage, number).isActive) --number;
  return {GetCommanderSkill(commanderId, stage, number).skillId, true};
}

int64_t GetSkillUnlockQuality(int64_t commanderId, int64_t number) {
  // The first match wins, so the rows of a commander must come in the order of their stages.
  for (const ct_commander_stage* stage : Table<ct_commander_stage>().rows(&ct_commander_stage::id, commanderId)) {
    if (SkillOf(*stage, number).isActive) return stage->quality;
  }
  return 0;
}

CommanderSkill GetFriendshipSkill(int64_t commanderId) {
  return {Table<ct_new_commander>().at(commanderId).friendship_skill, IsFriendShipActive(commanderId)};
}

void DrawCommanderSkill(const View& icon, const CommanderSkill& skill) {
  // Clears the mark on a reused icon. A caller that wants it must show it after this call.
  icon.Show("new", false);
  icon.Text("new/wenzi", tr("loc_base_upgrade_new"));
  icon.Show("", skill.skillId != 0);
  if (skill.skillId == 0) return;
  icon.Picture("skill_icon", Table<ct_commander_skill>().at(skill.skillId).icon);
  icon.Skin("", skill.isActive ? "skill" : "skill_gray");
}

void DrawFriendshipState(const View& mark, bool isActive) {
  mark.Show("", true);
  mark.Skin("", isActive ? "activated" : "not_activated");
  mark.Text("activation_label",
            tr(isActive ? "loc_commander_friendship_enabled" : "loc_commander_friendship_disabled"));
}

Tip MakeSkillTip(const CommanderSkill& skill) {
  Tip tip("tips_item_specifics_popup.ani");
  DrawCommanderSkill(tip.At("icon_anim"), skill);
  tip.Text("name_label", Local::GetCommanderSkillName(skill.skillId));
  tip.Text("descLabel", Local::GetCommanderSkillDesc(skill.skillId));
  return tip;
}

void ShowGarrisonSkills(const Row& row, std::string_view icons, const CommanderRecord& commander,
                        std::string_view friendshipButton) {
  for (int64_t number = 1; number <= commanderSkills; ++number) {
    const CommanderSkill skill = GetCommanderSkill(commander.heroId, commander.stage, number);
    const Row icon = row.Cell(icons, number);
    DrawCommanderSkill(icon, skill);
    // The Row ends with this pass of the loop, so the closure holds a View of its own. It also
    // holds the skill as it was when drawn.
    icon.OnButton("skill", [icon = View(icon), skill] { ShowGarrisonSkillTip(icon, skill, /*isFriendship=*/false); });
  }
  // Here just the id is kept, so the friendship's state is the one at the time of the tap.
  row.OnButton(friendshipButton, [commanderId = commander.heroId](const Button& button) {
    ShowGarrisonSkillTip(button.view, GetFriendshipSkill(commanderId), /*isFriendship=*/true);
  });
}

}  // namespace game
