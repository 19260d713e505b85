/// What a hero's skill does, and when it gets better.
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/heroes/hero_bonus.h"
#include "shared/heroes/hero_text.h"
#include "shared/heroes/hero_tips.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_skill.h"

namespace game {
namespace {

// Types 0 to 2 pick a key in that order; another type gives an empty one instead of reading past
// the array.
std::string_view KeyOfKind(const ct_hero_skill& skill) {
  constexpr std::string_view keys[] = {"loc_hero_skill_attribute", "loc_hero_skill_manual", "loc_hero_skill_auto"};
  return skill.type >= 0 && skill.type < std::ssize(keys) ? keys[skill.type] : "";
}

std::string NameAtLevel(const HeroSkillState& skill, int64_t level) {
  return tr("loc_hero_skill_lvl_name", level, Local::GetCommanderSkillName(skill.skillId));
}

// Takes the hero by value because the loop raises its level as a trial. For a skill at level 2 it
// goes up from the present hero level and names the first one at which the skill is above 2. When
// the level table has no further row for the quality, the skill counts as fully raised.
std::string DescribeNextLevel(HeroState hero, int64_t skillIdx) {
  const HeroSkillState skill = GetHeroSkillState(hero, skillIdx);
  if (!skill.isUnlock) return tr("loc_hero_skill_unlock_level", skill.unlockLevel) + NameAtLevel(skill, 1);
  for (; Table<ct_hero_level>().row(hero.heroConfig->quality, hero.level); ++hero.level) {
    if (GetHeroSkillState(hero, skillIdx).skillLevel > skill.skillLevel) {
      return tr("loc_hero_skill_unlock_level", hero.level) + NameAtLevel(skill, skill.skillLevel + 1);
    }
  }
  return tr("loc_hero_skill_level_max");
}

/// What awakening adds to the first skill; null for any other, and for a hero that has none.
const ct_hero_awake* FindAwakening(const ct_hero& model, int64_t skillIdx) {
  return skillIdx == 1 && model.is_awake == 1 ? GetHeroAwakeCfg(model.hero_id, AwakeRoad::Skill, 1) : nullptr;
}

/// Returns the height that it takes at the bottom of the tip.
double DrawAwakening(const View& tip, const HeroState& hero, std::string_view description) {
  constexpr double headingHeight = 28;
  // A hero without a record counts as awakened, in keeping with its description at the highest
  // level.
  const bool isAwake = !hero.heroData || GetHeroIsAwake(hero.heroData->heroId);
  tip.Text("awaken_name_label",
           tr("loc_hero_waken_skill") + tr(isAwake ? "loc_hero_awakened_tips" : "loc_hero_unawakened_tips"));
  tip.Text("desc_label_1", description);
  // Measured after the text is set. A text 40 high gives 28 + 40 = 68, which is both where the
  // block is placed and the room it takes.
  const double height = headingHeight + tip.TextSize("desc_label_1").height;
  tip.Place("awaken", {tip.PositionOf("awaken").x, height});
  return height;
}

}  // namespace

void ShowHeroSkillTips(const View& parent, const HeroState& hero, int64_t skillIdx, Offset offsetPos) {
  constexpr double margin = 10, gap = 5;
  if (!hero.heroConfig) return;
  const HeroSkillState skill = GetHeroSkillState(hero, skillIdx);
  const ct_hero_skill* row = Table<ct_hero_skill>().row(skill.skillId);
  // Checked before the tip is created, so a skill without a row leaves no empty tip behind.
  if (!row) return;
  const ct_hero_awake* awakening = FindAwakening(*hero.heroConfig, skillIdx);

  const Tip tip("tips_skill_desc_hero.ani");
  tip.Skin("", awakening ? "awaken" : "ordinary");
  tip.Text("name_label", NameAtLevel(skill, GetShownLevel(skill)));
  tip.Text("info_label", tr(KeyOfKind(*row)));
  tip.Text("desc_label", DescribeHeroSkill(Local::GetHeroSkillDesc(skill.skillId), hero, skillIdx));
  tip.Text("upgrade_label", DescribeNextLevel(hero, skillIdx));
  // Has to run before the board is fitted, as its height is part of the bottom margin: 68 for the
  // block makes 10 + 68 = 78. Without awakening just the margin of 10 remains.
  const double awakeningHeight =
      awakening ? DrawAwakening(tip, hero, DescribeHeroSkill(tr(awakening->desc), hero, skillIdx)) : 0;
  tip.FitBoard("tips_bg", {{"name_label", margin}, {"info_label", gap}, {"desc_label", gap}, {"upgrade_label", margin}},
               margin + awakeningHeight);
  // Read after FitBoard, so that the place on screen is worked out from the final size.
  const Size size = tip.SizeOf("tips_bg");
  tip.ShowAt(KeepOnScreen(parent.OnScreen("", offsetPos), {.left = size.width, .above = size.height}), {.levels = 1});
}

}  // namespace game
