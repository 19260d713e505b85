/*
 * Sets the hero's former stage beside the one he has just reached. The record already holds the
 * new stage, so UpdateUI copies the state, takes one stage off and has hp and dps computed from
 * both.
 */
#include "host/sound.h"
#include "screens/heroes/growth/hero_success.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_text.h"

namespace game {
namespace {

/// Shows the hero before and after its new stage.
class WindowHeroStageSuccess final : public HeroSuccessWindow<HeroStageSuccessParams> {
 public:
  WindowHeroStageSuccess() : HeroSuccessWindow("ui_advanced_success_eff_hero.ani", "appear") {
    CloseAtAnyTouch();
    Text("name_label", tr("loc_stage_up_succeed"));
    Text("hp1_attribute_label", heroHp.Name());
    Text("hp2_attribute_label", tr("loc_stage_up_hp_change"));
    Text("dps1_attribute_label", heroDps.Name());
    Text("dps2_attribute_label", tr("loc_stage_up_atk_change"));
  }

 private:
  void OnOpen() override {
    // Keeps the base window's opening, which this override would otherwise replace, and adds the
    // sound.
    HeroSuccessWindow::OnOpen();
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_hero_up_stge_success);
  }

  void UpdateUI() override {
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    if (!hero) return;
    const HeroState after = ToHeroState(*hero);
    HeroState before = after;
    // A hero now at stage 4 is compared with himself at stage 3, with the same level and star.
    --before.stage;
    const std::string name = Local::GetCommanderName(hero->modelId);

    // Both cards are drawn from the present record and look alike. The name tells them apart: here
    // it carries the former stage, such as "+3".
    ShowHeroCardIcon(At("card1_icon"), ToHeroIcon(*hero, "card"));
    Text("card1_icon/name_label", fmt::format("{}+{}", name, before.stage));
    Text("hp1_number_label", heroHp.Separated(before));
    Text("dps1_number_label", heroDps.Separated(before));

    ShowHeroCardIcon(At("card2_icon"), ToHeroIcon(*hero, "card"));
    Text("card2_icon/name_label", tr("loc_stage_up_stage_change_tips", name, after.stage));
    Text("hp2_number_label", GetRaisedText(heroHp.Separated(after)));
    Text("dps2_number_label", GetRaisedText(heroDps.Separated(after)));
  }
};

}  // namespace
REGISTER_WINDOW(HeroStageSuccess, WindowHeroStageSuccess);

}  // namespace game
