/// What the popups about troops have in common.
#pragma once
#include "records/army/data_army.h"
#include "shared/icons/info_items.h"
#include "ui/window.h"

namespace game {

/// Dims what lies behind it, and is closed by a touch outside. Its "fanhui" leads back to the popup that it came from,
/// and its "guanbi" closes those behind it, too.
template <class Base> class TroopPopup : public Base {
 protected:
  explicit TroopPopup(const char* layout, Size size = {522, 322}) : Base(layout) {
    this->SetNeedMask(true);
    this->SetCloseableMask(true);
    this->SetClickBoundBoxSizeCenter(size.width, size.height);
  }

  void LeadsBackTo(std::vector<WindowId> behind) {
    this->ClosesOn("fanhui");
    this->OnButton("guanbi", [this, behind = std::move(behind)] {
      const auto opening = this->Opening();
      this->GoBack();
      if (opening.expired()) std::ranges::for_each(behind, CloseWindow);
    });
  }
};

/// The pictures of the player's own troops.
void LoadNationPictures();
/// The skin of a flag.
std::string_view GetOwnNationSkin();

/// The picture in "specifics_item" with its level, and the headings of the stats and the skill.
void DrawTroopPortrait(const View& popup, const ArmyLook& look, std::string_view level);
/// The same for an elite troop, with its flag. Answers what its panel of stats is to list.
InfoItems DrawElitePortrait(const View& popup, int64_t eliteId);
/// What the skill of the elite troop does at its present level.
std::string GetEliteSkillText(int64_t eliteId);
void DrawTroopSkill(const View& popup, std::string_view text);

/// Shows the picture in the skin that the player has chosen for the model.
void ShowModelIcon(const View& icon, int64_t modelId, std::string_view picture);

}  // namespace game
