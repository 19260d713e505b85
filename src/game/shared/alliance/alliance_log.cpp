/*
 * Turns log lines into the rows of a mixed list: for each day a heading, its lines and a low
 * decoration. GroupByDay sorts and splits the lines, and MakeRow wraps the drawing of a row in a
 * function for the list to call.
 */
#include "shared/alliance/alliance_log.h"
#include <algorithm>
#include <utility>
#include "core/text/dates.h"
#include "core/timeutils.h"

namespace game {
namespace {

struct Day {
  std::string date;
  std::vector<AllianceLogLine> lines = {};
};

std::vector<Day> GroupByDay(std::vector<AllianceLogLine> lines) {
  // The grouping below compares a line only with the last day, so lines of one day must lie
  // together. The sort is stable: lines of the same time keep the order in which they came.
  std::ranges::stable_sort(lines, std::greater(), &AllianceLogLine::time);
  std::vector<Day> days;
  for (AllianceLogLine& line : lines) {
    const timeutils::Date utc = timeutils::TimeStampToUTCDate(std::chrono::floor<seconds>(line.time));
    // The heading is also the key of the group: 5 March gives "3/5".
    const std::string date = fmt::format("{}/{}", utc.month, utc.day);
    if (days.empty() || days.back().date != date) days.push_back({date});
    days.back().lines.push_back(std::move(line));
  }
  return days;
}

std::string FormatLineTime(milliseconds time) {
  const timeutils::Date local = timeutils::TimeStampToDate(std::chrono::floor<seconds>(time));
  return fmt::format("[{}]", FormatClock(local));
}

/// One layout serves all rows: an animation says which it is.
MixedRow MakeRow(const char* layout, const char* animation, double height, const char* label = nullptr,
                 std::string text = "") {
  // Captures by value, as the function outlives this call. Of the layout, animation and label only
  // the pointers are copied, so they must point to lasting text such as literals.
  return {layout, height, [=](const Row& row) {
            row.Play("", animation);
            if (label) row.Text(label, text);
          }};
}

}  // namespace

std::vector<MixedRow> ListLogRows(std::vector<AllianceLogLine> lines, std::string (*describe)(const AllianceLogLine&),
                                  const char* rowLayout) {
  std::vector<MixedRow> rows;
  for (const Day& day : GroupByDay(std::move(lines))) {
    rows.push_back(MakeRow(rowLayout, "date", 16, "date_label", day.date));
    for (const AllianceLogLine& line : day.lines)
      rows.push_back(
          MakeRow(rowLayout, "specifics", 16, "specifics_label", FormatLineTime(line.time) + describe(line)));
    // With this row, a day of two lines has rows of 16 + 2 * 16 + 4 = 52 in height.
    rows.push_back(MakeRow(rowLayout, "decorate", 4));
  }
  return rows;
}

}  // namespace game
