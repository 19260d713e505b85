/// What the reports of the alliance's wars have in common. Their logs are in alliance_log.h.
#pragma once
#include "protocol/common.h"
#include "ui/lists/list.h"

namespace game {

/// Writes the popup's title, and what it says while there is nothing to show.
void SetUpWarReport(const View& popup);
/// The tabs of the alliance war's and of the scuffle's reports.
std::vector<std::string> GetWarReportTabNames();

/// The end of a battle's headline: its local date and time, in white.
std::string FormatWarBattleTime(milliseconds time);

/// A battle, as the reports of the alliance war and of the card war both tell it.
struct WarBattle {
  const BattleReportSide& attacker;
  const BattleReportSide& defender;
  const std::vector<BattleArmy>& atkArmies;
  bool win;  // for the attacker
  int64_t battleStar;
};
template <class Report> WarBattle ToWarBattle(const Report& report) {
  return {*report.attacker, *report.defender, report.atkArmies, report.win, report.battleStar};
}
/// The outcome, the stars, and both sides' names and units, as one of the two players sees them. The attacker's nodes
/// end in 1, the defender's in 2. The caller draws the headline and the alliances.
void ShowWarBattle(const Row& row, const WarBattle& battle, int64_t viewerId);

}  // namespace game
