/*
 * Builds one scrolling list out of headings, rows of icons and rows of text, all on the same row
 * layout with a different animation for each kind. Optional rules come first, then the icons of
 * the drops, then a line with the chance of each. Text rows are as high as their text, which is
 * measured on a hidden row beforehand.
 */
#include "screens/events/recruit/drop_table.h"
#include <cmath>
#include <utility>
#include "core/text/localization.h"
#include "shared/icons/reward_icons.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* rowLayout = "popup_activity_ss_unbox_word.ani";
constexpr size_t iconsPerRow = 9;

MixedRow MakeHeading(const char* key) {
  // The row is drawn later, so the key's pointer is kept. It must outlive the list, as the string
  // literals passed here do.
  return {rowLayout, 30, [key](const Row& row) {
            row.Play("", "title");
            row.Text("title_label", tr(key));
          }};
}

MixedRow MakeIconRow(const std::vector<Drop>& drops, size_t first) {
  std::vector<RewardEntry> rewards;
  // The last row may be short: 20 drops give rows that start at 0, 9 and 18, with 9, 9 and 2
  // icons.
  for (size_t index = first; index < std::min(first + iconsPerRow, drops.size()); ++index)
    rewards.push_back(drops[index].reward);
  return {rowLayout, 60, [rewards](const Row& row) {
            row.Play("", "prop");
            ShowRewardIcons(row, rewards, {.count = iconsPerRow});
          }};
}

}  // namespace

DropTable::DropTable(Screen& screen) : ruler_(screen, rowLayout), list_(screen, "slider_preview") {
  ruler_.Show("", false);
  ruler_.Play("", "word");
}

MixedRow DropTable::MakeTextRow(const std::string& text, double margin) const {
  // The text has to be on the ruler before its size is read. A height of 43.6 with a margin of 10
  // gives a row of 53.
  ruler_.Text("specifics_label", text);
  return {rowLayout, std::floor(ruler_.TextSize("specifics_label").height + margin), [text](const Row& row) {
            row.Play("", "word");
            row.Text("specifics_label", text);
          }};
}

void DropTable::Show(const std::vector<Drop>& drops, const DropTableLook& look) {
  std::vector<MixedRow> rows;
  if (!look.rules.empty()) rows = {MakeHeading("loc_activity_rules_title_ss"), MakeTextRow(look.rules, /*margin=*/20)};

  rows.push_back(MakeHeading("loc_activity_reward_show_title_ss"));
  for (size_t first = 0; first < drops.size(); first += iconsPerRow) rows.push_back(MakeIconRow(drops, first));

  rows.push_back(MakeHeading("loc_activity_weight_show_title_ss"));
  double totalWeight = 0;
  // Each chance needs the sum of all weights, so a loop of its own comes first. Weights of 1 and 3
  // are shares of a total of 4.
  for (const Drop& drop : drops) totalWeight += static_cast<double>(drop.weight);
  for (const Drop& drop : drops)
    rows.push_back(MakeTextRow(FormatDropRate(drop, totalWeight, look.times), /*margin=*/10));
  list_.Show(std::move(rows));
}

}  // namespace game
