/*
 * Shows the hero's first skill on two sides, before and after awakening, with a description of its
 * awakened form. Everything is read from the hero's present record, and nothing is drawn if he is
 * gone.
 */
#include "screens/heroes/growth/hero_success.h"
#include "shared/heroes/hero_text.h"

namespace game {
namespace {

/// Shows the hero's first skill before and after its awakening.
class WindowHeroAwakeSkillSuccess final : public HeroSuccessWindow<HeroAwakeSkillSuccessParams> {
 public:
  WindowHeroAwakeSkillSuccess() : HeroSuccessWindow(skillUpgradeLayout, "appear") {
    SetZOrderLayer(2);
    CloseAtAnyTouch();
    Text("name_label", tr("loc_hero_waken_succ"));
  }

 private:
  void UpdateUI() override {
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    if (!hero) return;
    const HeroState state = ToHeroState(*hero);
    const HeroSkillState skill = GetHeroSkillState(state, 1);
    // Both sides get the same skill id and level; the caption is what differs.
    ShowSkillSide(*this, 1, {skill.skillId, skill.skillLevel, tr("loc_hero_unawakened_tips")});
    ShowSkillSide(*this, 2, {skill.skillId, skill.skillLevel, tr("loc_hero_awakened_tips")});
    // The text comes from level 1 of the skill road, and stays empty if the hero has no such row.
    const ct_hero_awake* awakening = GetHeroAwakeCfg(hero->modelId, AwakeRoad::Skill, 1);
    Text("desc_label", awakening ? DescribeHeroSkill(tr(awakening->desc), state, 1) : "");
  }
};

}  // namespace
REGISTER_WINDOW(HeroAwakeSkillSuccess, WindowHeroAwakeSkillSuccess);

}  // namespace game
