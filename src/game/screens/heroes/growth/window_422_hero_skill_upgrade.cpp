/*
 * Shows one skill as it was and as it is after a level raised it. The raise comes with the
 * parameters, while the description is made from the hero's present state. Closing goes through
 * GoBack, which passes the caller's callback on.
 */
#include "screens/heroes/growth/hero_success.h"
#include "shared/heroes/hero_text.h"

namespace game {
namespace {

/// Shows a skill before and after the level that has raised it.
class WindowHeroSkillUpgrade final : public Window<HeroSkillUpgradeParams> {
 public:
  WindowHeroSkillUpgrade() : Window(skillUpgradeLayout) {
    SetZOrderLayer(2);
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("name_label", tr("loc_hero_skill_upgrade_tips"));
  }
  void GoBack() override { CloseAfter(params.callback); }

 private:
  void OnOpen() override { PlayOpening("appear"); }

  void UpdateUI() override {
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    if (!hero) return;
    const HeroSkillRaise& raise = params.skillLevelUpInfo;
    ShowSkillRaise(*this, hero->modelId, raise);
    const int64_t skillId = GetHeroSkillId(hero->modelId, raise.skillIdx);
    // An id of 0 or less has no text to look up, so an empty script is described instead.
    const std::string script = skillId > 0 ? Local::GetHeroSkillDesc(skillId) : "";
    Text("desc_label", DescribeHeroSkill(script, ToHeroState(*hero), raise.skillIdx));
  }
};

}  // namespace
REGISTER_WINDOW(HeroSkillUpgrade, WindowHeroSkillUpgrade);

}  // namespace game
