/*
 * Presents the icon, name and description of the newest skill at the stage that the params carry,
 * and holds the popup open until its entrance has played.
 */
#include "screens/heroes/commanders/window_406_heroes_stage_up.h"
#include "core/text/localization.h"
#include "host/enums.h"
#include "host/sound.h"
#include "screens/heroes/commanders/commander_view.h"
#include "ui/window.h"

namespace game {
namespace {

/// Shows the skill that a commander's new stage has brought.
class WindowHeroesStageUp final : public Window<HeroesStageUpParams> {
 public:
  WindowHeroesStageUp() : Window("ui_skill_unlocker_ascend_commander.ani") { SetClickBoundBoxEmpty(); }

 private:
  void OnOpen() override {
    host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_HERO_STAGEUP);
    // Closing by the mask is shut off before the animation starts and given back at its end, so
    // that a hasty tap does not dismiss the skill before it has been seen.
    SetCloseableMask(false);
    PlayThen("", "appear", [this] { SetCloseableMask(true); });
  }

  void UpdateUI() override {
    if (!params.heroInfo) return;
    const CommanderSkill skill = GetNewestCommanderSkill(params.heroInfo->heroId, params.heroInfo->stage);
    DrawCommanderSkill(At("skill_icon"), skill);
    Text("name_label", tr("loc_commander_stageup_title"));
    Text("desc_label", Local::GetCommanderSkillName(skill.skillId));
    Text("info_label", Local::GetCommanderSkillDesc(skill.skillId));
  }
};

}  // namespace
REGISTER_WINDOW(HeroesStageUp, WindowHeroesStageUp);

}  // namespace game
