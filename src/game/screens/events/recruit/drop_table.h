/// The list of the layout "popup_activity_ss_unbox.ani": all that a draw can bring, first as icons and then with its
/// chances.
#pragma once
#include "records/events/drop_rate.h"
#include "ui/lists/mixed_list.h"
#include "ui/placed.h"

namespace game {

struct DropTableLook {
  std::string rules = {};         // a text above the drops; "" for none
  std::string_view times = " x";  // between a drop's name and its count
};

class DropTable {
 public:
  static constexpr const char* windowLayout = "popup_activity_ss_unbox.ani";

  explicit DropTable(Screen& screen);
  void Show(const std::vector<Drop>& drops, const DropTableLook& look = {});

 private:
  MixedRow MakeTextRow(const std::string& text, double margin) const;

  const Placed ruler_;  // a hidden row, on which texts are measured
  MixedList list_;
};

}  // namespace game
