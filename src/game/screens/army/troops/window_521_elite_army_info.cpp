/*
 * Shows the portrait, stats and skill of one elite troop, all looked up by params.eliteId at each
 * draw.
 */
#include "screens/army/troops/window_521_elite_army_info.h"
#include "core/jump_func.h"
#include "screens/army/troops/troop_popup.h"

namespace game {
namespace {

class WindowEliteArmyInfo final : public TroopPopup<Window<EliteArmyInfoParams>> {
 public:
  WindowEliteArmyInfo() : TroopPopup("popup_army_elite_specifics.ani") { LeadsBackTo({WindowId::EliteArmyList}); }

 private:
  void UpdateUI() override {
    TitleText(GetArmyLook(params.eliteId).name);
    ShowInfoSlots(At("info_icon"), DrawElitePortrait(*this, params.eliteId));
    DrawTroopSkill(*this, GetEliteSkillText(params.eliteId));
  }
};

// The constant exists for its initializer, which registers the popup at program start, so that a
// jump with a "modelId" can open it.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(
    WindowId::EliteArmyInfo, "modelId", [](int64_t id) { OpenWindow(EliteArmyInfoParams{.eliteId = id}); });

}  // namespace

REGISTER_WINDOW(EliteArmyInfo, WindowEliteArmyInfo);

}  // namespace game
