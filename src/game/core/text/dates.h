/// How a moment is written. Periods are in core/timeutils.h.
#pragma once
#include "core/timeutils.h"

namespace game {

/// "2024-03-08" or "2024/03/08"
std::string FormatDay(const timeutils::Date& date, char separator);
/// "14:05:09"
std::string FormatClock(const timeutils::Date& date);
/// Both, with the gap between them.
std::string FormatDayAndClock(const timeutils::Date& date, char separator, std::string_view gap = " ");

}  // namespace game
