/// Rows of tasks that several features list. Below such a list stands a ClaimAllButton.
#pragma once
#include "records/tasks/task.h"
#include "ui/lists/list.h"

namespace game {

/// The popup of the tasks of the wars, the mine and the maze.
inline constexpr const char* taskListLayout = "task_reward_popup_common1.ani";

// A task of a table, with a bar for its progress

inline constexpr ListLayout taskProgressRows{.row = "task_reward_popup_common1_progress_res_btn.ani", .rowHeight = 72};
/// `claim` runs only for a claimable one. The caller draws the rewards, in "res_anim/prop_anim".
void ShowTaskProgress(const Row& row, const TaskRow& cfg, const ServerTask& task, Action claim);

// A number to reach, with a strip of rewards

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
