/*
 * Words the winnings of players and lists them. Each line is put into a hidden row first to learn
 * its height, and the list then receives a drawing function that writes the same text into the
 * visible row.
 */
#include "shared/events/winner_log.h"
#include <cmath>
#include <utility>
#include "core/tables.h"
#include "core/text/localization.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_item.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* lineLayout = "tips_time_unbox_activity_word.ani";
constexpr std::string_view label = "specifics_label";
constexpr double lineMargin = 10;

}  // namespace

std::string GetColouredItemName(int64_t itemId) {
  // An item without a config row is coloured as quality 0.
  const ct_item* row = Table<ct_item>().row(itemId);
  return fmt::format("{}{}", GetItemQualityTag(row ? row->item_quality : 0), Local::GetItemName(itemId));
}

std::string DescribeWin(const PlayerText& playerName, Amount item) {
  return tr("loc_activity_broadcast", playerName, fmt::format("{} X{}", GetColouredItemName(item.id), item.count));
}

WinnerLog::WinnerLog(Screen& screen) : ruler_(screen, lineLayout), list_(screen, "tips/slider") {
  ruler_.Show("", false);
}

void WinnerLog::Show(const std::vector<std::string>& lines) {
  std::vector<MixedRow> rows;
  for (const std::string& line : lines) {
    ruler_.Text(label, line);
    // Rounded up, so that the row is no lower than text and margin: 20.2 + 10 gives 31. The line
    // is copied into the function that draws it later.
    rows.push_back({lineLayout, std::ceil(ruler_.TextSize(label).height + lineMargin),
                    [line](const Row& row) { row.Text(label, line); }});
  }
  list_.Show(std::move(rows));
}

}  // namespace game
