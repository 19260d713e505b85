/// What other players have won, in the list "tips/slider" of a screen: `WinnerLog log_{*this};`
#pragma once
#include "ui/lists/mixed_list.h"
#include "ui/placed.h"

namespace game {

/// The item's name as rich text, in the colour of its quality.
std::string GetColouredItemName(int64_t itemId);
/// "Ingrid has won Shard X10", with such a name.
std::string DescribeWin(const PlayerText& playerName, Amount item);

class WinnerLog {
 public:
  explicit WinnerLog(Screen& screen);
  /// Each line is as high as its text needs.
  void Show(const std::vector<std::string>& lines);

 private:
  const Placed ruler_;  // a hidden row, on which the lines are measured
  MixedList list_;
};

}  // namespace game
