/// What the HUD has to remember beyond its windows, which the host makes anew for every scene.
#pragma once
#include "core/core.h"

namespace game {

class Screen;

struct HudStore {
  std::weak_ptr<Screen*> resourcesBar;  // the one that was opened last
};
extern HudStore& gHudData;

/// For every HUD, each second. After a midnight, also one that has passed in a battle, the first of them announces that
/// a day of the server has begun, counts it, and fetches its timed events and what the server counts by the day.
void FollowServerDay();

}  // namespace game
