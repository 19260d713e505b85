/// How pages word the time that their event has left, for ActivityPage::ShowCountdown.
#pragma once
#include "core/timeutils.h"

namespace game {

using CountdownText = std::function<std::string(seconds left)>;

/// The text with "1d 02:03:04" behind it.
CountdownText TimeLeftBehind(std::string_view key = "loc_7days_countdown");
/// The text takes the time as its argument: `ShowCountdown("time_label", TimeLeftIn(timeutils::FormatTimePeriod4));`
CountdownText TimeLeftIn(CountdownText format, std::string key = "loc_activity_loop_countdown");
/// The text takes the event's first day, its last day and "1d 02:03:04".
CountdownText DaysAndTimeLeftIn(std::string key, int64_t activityId);

}  // namespace game
