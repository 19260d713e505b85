/// A row with a task of a table and a bar for its progress. Below such a list stands a ClaimAllButton.
#pragma once
#include "records/tasks/task.h"
#include "ui/lists/list.h"

namespace game {

/// The popup of the tasks of the wars, the mine and the maze.
inline constexpr const char* taskListLayout = "task_reward_popup_common1.ani";

inline constexpr ListLayout taskProgressRows{.row = "task_reward_popup_common1_progress_res_btn.ani", .rowHeight = 72};
/// `claim` runs only for a claimable one. The caller draws the rewards, in "res_anim/prop_anim".
void ShowTaskProgress(const Row& row, const TaskRow& cfg, const ServerTask& task, Action claim);

/// The skin of any such row, also of one with a goal.
std::string_view GetTaskRowSkin(ClaimState state);

}  // namespace game
