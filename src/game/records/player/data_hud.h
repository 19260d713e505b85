/// What the HUD has to remember beyond its windows, which the host makes anew for every scene.
#pragma once
#include "core/core.h"

namespace game {

class Screen;

struct HudStore {
  seconds announcedDayEnd{};            // of the day whose beginning was announced last
  std::weak_ptr<Screen*> resourcesBar;  // the one that was opened last
};
extern HudStore& gHudData;

/// Announces that a day of the server has begun, counts it, and fetches its timed events and what the server counts by
/// the day. Only once, however many HUDs have seen its midnight pass.
void BeginServerDay();

}  // namespace game
