/*
 * Shows the picture, stats and skill of one ordinary troop at the level that the player has
 * reached. UpdateUI looks everything up again by params.armyId, so the window keeps no state of
 * its own.
 */
#include "screens/army/troops/window_512_assembly_area_army_info.h"
#include "core/text/localization.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "screens/army/troops/troop_popup.h"

namespace game {
namespace {

class WindowAssemblyAreaArmyInfo final : public TroopPopup<Window<AssemblyAreaArmyInfoParams>> {
 public:
  WindowAssemblyAreaArmyInfo() : TroopPopup("popup_army_ordinary_specifics.ani") {
    LeadsBackTo({WindowId::AssemblyAreaArmyList, WindowId::AssemblyAreaChangeArmy});
  }

 private:
  void UpdateUI() override {
    const ArmyLook look = GetArmyLook(params.armyId);
    const int64_t level = GetArmyLevel(params.armyId);
    TitleText(look.name);
    DrawTroopPortrait(*this, look, tr("loc_level_num", level));
    ShowInfoSlots(At("info_icon"),
                  {.groupId = params.armyId, .nation = host::DataPlayer::GetNationType(), .level = level});
    DrawTroopSkill(*this, tr(look.note));
  }
};

}  // namespace

REGISTER_WINDOW(AssemblyAreaArmyInfo, WindowAssemblyAreaArmyInfo);

AssemblyAreaArmyInfoParams AssemblyAreaArmyInfoParams::From(const host::Event& event) {
  // The window for changing troops reads the same event but takes its buildId; here the soldier's
  // id is what counts.
  return {.armyId = ReadEvent<host::event_soldier_info>(event).m_iSoldierID};
}

}  // namespace game
