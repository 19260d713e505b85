/// The list of the layout "popup_common_rule_explain_small.ani": texts that are as high as they need to be, or a text
/// over a table of two columns.
#pragma once
#include "ui/lists/mixed_list.h"

namespace game {

struct RuleTable {
  struct Line {
    std::string left, right;
  };
  std::string intro;
  Line heading;
  std::vector<Line> lines = {};
};

class RuleList {
 public:
  static constexpr const char* windowLayout = "popup_common_rule_explain_small.ani";

  explicit RuleList(Screen& window);
  void ShowTexts(const std::vector<std::string>& texts);
  void ShowTable(const RuleTable& table);

 private:
  MixedRow MakeTextRow(const std::string& text, double margin) const;

  const View ruler_;  // a hidden row, on which texts are measured
  MixedList list_;
};

}  // namespace game
