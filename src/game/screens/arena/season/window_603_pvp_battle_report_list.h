#pragma once
#include "records/battle/data_battle.h"
#include "screens/arena/season/season_openers.h"

namespace game {

/// The player's battles in the city-attack season. OpenPvpBattleReportUI fetches and opens them.
struct PvpBattleReportListParams {
  static constexpr WindowId window = WindowId::PvpBattleReportList;
  std::vector<SeasonBattleReport> battleReportList;
  PvpReportTab selectTabIndex = PvpReportTab::Attacks;
};

}  // namespace game
