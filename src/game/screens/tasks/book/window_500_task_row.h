/// What the pages of the task book have in common, and nobody else needs.
#pragma once
#include "records/tasks/task.h"
#include "shared/icons/reward_icons.h"

namespace game {

inline constexpr RewardIconLook taskRewardLook{.icon = "", .button = "tanchuang"};

/// A table's rewards, and behind them the experience if there is any. Returns the number of icons as a text: layouts
/// arrange their icons by a skin or an animation of that name.
std::string DrawTaskRewards(const Row& row, std::string_view icons, std::string_view rewards, int64_t exp);

/// "3/10" and its bar.
void DrawTaskProgress(const View& row, int64_t progress, int64_t goal, double barWidth);

struct TaskButton {
  Action claim;
  Action goTo;
  bool showsGoTo = true;
  const char* claimKey = "loc_report_button_2";
};
/// One of the two buttons, or the note that the reward was claimed.
void DrawTaskButton(const Row& row, const ServerTask& task, const TaskButton& button);
/// In place of the buttons, what it takes to unlock the task.
void DrawTaskLock(const View& row, std::string_view condition);
/// For the tutorial to point at.
View GetTaskButton(const View& row);

/// Leads the player to where the task is done and closes the book. If the way raises an error, the book stays open.
void LeaveForTask(WindowBase& book, const TaskRow& task);

}  // namespace game
