/*
 * Fills a rule window with an introduction and a two-column table of prizes and their chances. The
 * table is built anew from ct_activity_rice_noodle on each draw, in the sequence of its order
 * column, and handed to the rule list as a whole.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "shared/events/rule_list.h"
#include "tables/ct_activity_rice_noodle.h"
#include "ui/window.h"

namespace game {
namespace {

/// The rules of the promotion's lottery, and its prizes with their chances.
class WindowRiceNoddlesRule final : public WindowBase {
 public:
  WindowRiceNoddlesRule() : WindowBase(RuleList::windowLayout) {
    Title("loc_intro");
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    RuleTable table{.intro = tr("loc_rice_noodle_intro"),
                    .heading = {tr("loc_rice_noodle_item_name"), tr("loc_rice_noodle_item_rate")}};
    for (const auto* prize : Table<ct_activity_rice_noodle>().sortedBy(&ct_activity_rice_noodle::order)) {
      // The two cells follow the two headings. The first joins name and amount, so an item_num of
      // 3 ends in "x3".
      table.lines.push_back({fmt::format("{}x{}", Local::GetItemName(prize->item_id), prize->item_num),
                             FormatProbability(prize->show_weight)});
    }
    rules_.ShowTable(table);
  }

  RuleList rules_{*this};
};

}  // namespace
REGISTER_WINDOW(RiceNoodlesRule, WindowRiceNoddlesRule);

}  // namespace game
