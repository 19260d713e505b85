/// A label that counts down by itself, in a window, a page or a row of a list. It is drawn like any other text:
///
///   ShowTimeLeft(*this, row.At("time_label"), {.end = gift.expireTime, .key = "loc_guild_gift_auto_send"});
///
/// It only shows. What is due at the end belongs in OnSecond: `if (reset_.ComesDue(end)) …` with a timeutils::Reminder.
#pragma once
#include <variant>
#include "core/timeutils.h"
#include "ui/view.h"

namespace game {

struct TimeLeft {
  std::variant<milliseconds, seconds> end;  // of server time; the unit decides the rounding: see GetTimeLeft
  std::string key = {};                     // of a text that takes the time as its argument …
  std::string prefix = {};                  // … or a text that stands before it: `tr("loc_7days_countdown")`
  std::function<std::string(seconds left)> format = timeutils::FormatDaysAndTime;
};

/// Writes the label now and every second, down to 0. It stops when another text is written there, and with this opening
/// of the screen.
void ShowTimeLeft(Screen& screen, const View& label, TimeLeft timeLeft);

}  // namespace game
