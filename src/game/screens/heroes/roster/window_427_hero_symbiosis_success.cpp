/*
 * Compares a hero before and after its symbiosis, both sides drawn by `DrawSide` from a hero
 * record. Side 1 gets a copy with the symbiosis taken out, side 2 the record as it stands. Below
 * them come the skills that differ between the two levels. If the hero is not found, the sides and
 * skills are left undrawn.
 */
#include "screens/heroes/roster/window_427_hero_symbiosis_success.h"
#include "screens/heroes/growth/hero_success.h"
#include "screens/heroes/hero_card.h"
#include "shared/heroes/hero_text.h"

namespace game {
namespace {

/// Shows the hero with its own level and stage, and with those of the symbiosis.
class WindowHeroSymbiosisSuccess final : public Window<HeroSymbiosisSuccessParams> {
 public:
  WindowHeroSymbiosisSuccess() : Window("popup_427.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(240, 300);
    Text("name_label", tr("loc_hero_symbiosis_succ"));
    Text("tips_label", tr("loc_hero_symbiosis_succ_tips"));
  }

 private:
  void OnOpen() override { Play("", "appear"); }

  void UpdateUI() override {
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    if (!hero) return;
    const HeroRecord own = WithoutSymbiosis(*hero);
    DrawSide(1, own);
    DrawSide(2, *hero);

    const std::vector<HeroSkillRaise> raises = GetHeroSkillRaises(hero->modelId, own.level, hero->level);
    // The number of raised skills picks the skin: none gives "ordinary", two give "skill2". The
    // animation therefore needs a skin for each count that can occur.
    Skin("", raises.empty() ? "ordinary" : fmt::format("skill{}", raises.size()));
    int64_t pair = 0;
    // The skill places count from 1, hence the increment before use.
    for (const HeroSkillRaise& raise : raises) ShowSkillRaise(At("skill", ++pair), hero->modelId, raise);
  }

  void DrawSide(int64_t side, const HeroRecord& hero) {
    const HeroState state = ToHeroState(hero);
    ShowHeroCardIcon(At("hero_card", side), ToHeroIcon(hero, "card"));
    At("hp_label", side).Text("", heroHp.Name() + TextOf(heroHp.Of(state)));
    At("dps_label", side).Text("", heroDps.Name() + TextOf(heroDps.Of(state)));
  }
};

}  // namespace
REGISTER_WINDOW(HeroSymbiosisSuccess, WindowHeroSymbiosisSuccess);

}  // namespace game
