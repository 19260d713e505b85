/// The logs of the alliance's wars and of its maze: lines by day, in a MixedList.
#pragma once
#include "protocol/common.h"
#include "ui/lists/mixed_list.h"

namespace game {

inline constexpr const char* commonLogRow = "reichtreasure_popup_battle_report_res_log.ani";

/// The newest line first. Days are those of UTC, while the time before each line is the device's.
std::vector<MixedRow> ListLogRows(std::vector<AllianceLogLine> lines,
                                  std::string (*describe)(const AllianceLogLine& line),
                                  const char* rowLayout = commonLogRow);

}  // namespace game
