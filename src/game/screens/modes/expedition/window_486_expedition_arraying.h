#pragma once
#include "ui/view.h"

namespace game {

/// Sets the troops for a level and starts its battle.
struct ExpeditionArrayingParams {
  static constexpr WindowId window = WindowId::ExpeditionArraying;
  int64_t levelId;         // row of ct_expedition_information
  int64_t expeditionType;  // an ExpeditionType: which troops
};

/// Hero camps, elite troop and barracks. For heroes alone the window has the page of shared/lineups/hero_lineup.h.
std::shared_ptr<Screen> MakeExpeditionTroopPage(WindowBase& window, const ExpeditionArrayingParams& battle);

}  // namespace game
