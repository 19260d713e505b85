/*
 * Fills the rule window's list with rows whose heights must be known before they are drawn. A text
 * row is measured on a hidden row of the same layout, while table rows have fixed heights. Both
 * ways of showing build a complete set of rows and hand it to the list at once.
 */
#include "shared/events/rule_list.h"
#include <cmath>
#include <utility>
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* textLayout = "popup_common_rule_explain_small_word_anim2.ani";
constexpr const char* tableLayout = "popup_common_rule_explain_small_integral_anim.ani";

struct LineLook {
  const char *animation, *leftLabel, *rightLabel;
};

MixedRow MakeTableRow(const RuleTable::Line& line, const LineLook& look) {
  // Line and look are captured by value, since the row is drawn after this function has returned.
  return {tableLayout, 21, [line, look](const Row& row) {
            row.Play("", look.animation);
            row.Text(look.leftLabel, line.left);
            row.Text(look.rightLabel, line.right);
          }};
}

}  // namespace

RuleList::RuleList(Screen& window) : ruler_(window.Add("", textLayout)), list_(window, "slider") {
  ruler_.Show("", false);
}

MixedRow RuleList::MakeTextRow(const std::string& text, double margin) const {
  // The text must be in the ruler before its size is read. A text 33.6 high with a margin of 10
  // gives a row of 43.
  ruler_.Text("infoLabel", text);
  return {textLayout, std::floor(ruler_.TextSize("infoLabel").height + margin),
          [text](const Row& row) { row.Text("infoLabel", text); }};
}

void RuleList::ShowTexts(const std::vector<std::string>& texts) {
  std::vector<MixedRow> rows;
  for (const std::string& text : texts) rows.push_back(MakeTextRow(text, /*margin=*/10));
  list_.Show(std::move(rows));
}

void RuleList::ShowTable(const RuleTable& table) {
  // A table with three lines makes six rows: the intro, the heading, the lines and a closing edge
  // 14 high.
  std::vector<MixedRow> rows = {MakeTextRow(table.intro, /*margin=*/20),
                                MakeTableRow(table.heading, {"title", "sum_label", "integral_label"})};
  for (const RuleTable::Line& line : table.lines)
    rows.push_back(MakeTableRow(line, {"number", "sum_number_label", "integral_number_label"}));
  rows.push_back({tableLayout, 14, [](const Row& row) { row.Play("", "bottom"); }});
  list_.Show(std::move(rows));
}

}  // namespace game
