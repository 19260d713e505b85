#pragma once
#include "records/battle/data_battle.h"
#include "screens/arena/season/season_openers.h"

namespace game {

/// The player's battles in the hero arena. RequestHeroArenaReportList fetches them first.
struct HeroArenaReportParams {
  static constexpr WindowId window = WindowId::HeroArenaReport;
  static constexpr bool isOptional = true;
  PvpReportTab reportType = PvpReportTab::Attacks;
};

}  // namespace game
