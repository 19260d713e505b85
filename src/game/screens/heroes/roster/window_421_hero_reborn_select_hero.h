#pragma once
#include "core/core.h"

namespace game {

/// Chooses the model that a rebirth aims at. The choice comes back as e_event_type_hero_reborn_select_target.
struct HeroRebornSelectHeroParams {
  static constexpr WindowId window = WindowId::HeroRebornSelectHero;
  int64_t selectRebornTargetId;  // so far; 0 for none
};

}  // namespace game
