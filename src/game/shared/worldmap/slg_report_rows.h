/// The reports of the shared world map as rows of the mailbox, with all that their buttons do.
#pragma once
#include "core/timeutils.h"
#include "protocol/module_60_slg.h"
#include "shared/worldmap/window_641_slg_king_war_report.h"
#include "ui/lists/mixed_list.h"

namespace game {

/// "2024/03/08  14:05:09"
std::string FormatSLGReportTime(const timeutils::Date& date);

// One row for each report
MixedRow MakeMonsterReportRow(const SLGMonsterReport& report);
MixedRow MakeRallyReportRow(const SLGMonsterReport& report);
MixedRow MakeResourceReportRow(const SLGResourceReport& report);

/// The details of a battle between players that the player asks for.
struct SLGReportChoice {
  SLGReportTab tab;
  int64_t reportId;
};
struct PvpReportActions {
  std::function<void(const SLGReportChoice&)> openDetails;
  std::function<void(const MapTile&)> goTo;
};
/// All rows of one battle, which has the page to itself.
std::vector<MixedRow> MakePvpReportRows(const SLGPvpReport& report, bool isWin, const PvpReportActions& actions);

}  // namespace game
