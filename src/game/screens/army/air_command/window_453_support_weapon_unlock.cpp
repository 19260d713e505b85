/*
 * Celebrates a newly gained support weapon with an animation, a sound, and the weapon's picture,
 * name and description. The weapon's id comes with the params, and its data is looked up for the
 * player's nation.
 */
#include "screens/army/air_command/window_453_support_weapon_unlock.h"
#include "core/config_model_group.h"
#include "core/enums.h"
#include "core/text/localization.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/sound.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowSupportWeaponUnlock final : public Window<SupportWeaponUnlockParams> {
 public:
  WindowSupportWeaponUnlock() : Window("ui_skill_unlocker_ascend_commander.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("name_label", tr("ct_weapon_unlock_title"));
    Skin("skill_icon", "super_weapon");
    Text("skill_icon/wenzi", tr("loc_base_upgrade_new"));
  }

 private:
  void OnOpen() override {
    Play("", "appear");
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_support_weapon_unlock);
  }

  // Sent on closing rather than on opening, so that whoever listens can go on once the player has
  // seen the weapon.
  void OnClose() override { PushEvent(host::event_trigger_event_support_weapon_unlock_close{params.weaponModelId}); }

  void UpdateUI() override {
    const auto weapon = GetEntityDataModel(params.weaponModelId, host::DataPlayer::GetNationType());
    // Without data for this nation the fixed texts of the constructor remain, and the weapon's own
    // picture and texts are left out.
    if (!weapon) return;
    Picture("skill_icon/super_weapon_icon", fmt::format("{}_bg.png", weapon->model_icon));
    Text("desc_label", tr(weapon->namekey));
    Text("info_label", tr(weapon->note));
  }
};

}  // namespace

REGISTER_WINDOW(SupportWeaponUnlock, WindowSupportWeaponUnlock);

}  // namespace game
