/// The parts of the player's panel, each in a file of its own.
#pragma once
#include "shared/hud/hud_part.h"

namespace game {

/// The node that holds all that the panel shows.
inline constexpr const char* playerPanel = "left_top";

/// The level with its pipe of experience.
class PlayerLevelPart : public HudPart {
 public:
  /// Celebrates the levels that were gained behind a window. False when that has opened none.
  virtual bool OpenLevelUp() = 0;

 protected:
  using HudPart::HudPart;
};
std::shared_ptr<PlayerLevelPart> MakePlayerLevelPart(WindowBase& window);

/// Opens the popups that wait for the player, one whenever nothing covers the scene.
std::shared_ptr<HudPart> MakePopupQueue(WindowBase& window, std::shared_ptr<PlayerLevelPart> level);

/// What the panel has on the shared world map: the place, the energy and the switch of the easy mode.
std::shared_ptr<HudPart> MakePlayerMapPart(WindowBase& window);

}  // namespace game
