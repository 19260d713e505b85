/*
 * Writes the fields of a date padded with zeros to fixed widths, so that, for years of four
 * digits, texts with one separator sort by time.
 */
#include "core/text/dates.h"

namespace game {

std::string FormatDay(const timeutils::Date& date, char separator) {
  return fmt::format("{:04}{}{:02}{}{:02}", date.year, separator, date.month, separator, date.day);
}

std::string FormatClock(const timeutils::Date& date) {
  return fmt::format("{:02}:{:02}:{:02}", date.hour, date.min, date.sec);
}

std::string FormatDayAndClock(const timeutils::Date& date, char separator, std::string_view gap) {
  return fmt::format("{}{}{}", FormatDay(date, separator), gap, FormatClock(date));
}

}  // namespace game
