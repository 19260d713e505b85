/// A row with a number to reach and a strip of rewards, as several events, the card war and the maze list them.
#pragma once
#include "core/enums.h"
#include "ui/lists/list.h"

namespace game {

inline constexpr ListLayout goalRows{.row = "recur_activity_popup_task_res.ani", .rowHeight = 72};
struct GoalLine {
  std::string title;
  int64_t progress;  // written as it is, also beyond the target
  int64_t target;
  ClaimState state;
  std::vector<RewardEntry> rewards;
  Action claim;
  Action goTo = {};        // what the button does while it is not reached …
  bool showsGoTo = false;  // … and whether it says so
};
void ShowGoal(const Row& row, GoalLine goal);

}  // namespace game
