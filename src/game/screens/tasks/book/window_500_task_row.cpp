/*
 * Draws the parts that the rows of the task book share: reward icons, progress, and the area that
 * holds a button or a note. The functions keep no state; the caller passes the row and, for the
 * buttons, the actions to run. A row uses either DrawTaskButton or DrawTaskLock, since both set
 * the animation of the same area.
 */
#include "screens/tasks/book/window_500_task_row.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "shared/tasks/task_go_to.h"
#include "ui/controls/progress_bar.h"
#include "ui/window.h"

namespace game {

// The counter gives each icon the next cell from 1 on. Two rewards with 50 experience fill cells 1
// to 3 and return "3"; with 0 experience the result is "2".
std::string DrawTaskRewards(const Row& row, std::string_view icons, std::string_view rewards, int64_t exp) {
  const std::string place = fmt::format("{}/reward_anim", icons);
  int64_t count = 0;
  for (const RewardEntry& reward : ParseRewardList(rewards)) {
    ShowRewardIcon(row.Cell(place, ++count), reward, taskRewardLook);
  }
  if (exp > 0) ShowExpIcon(row.Cell(place, ++count), exp, taskRewardLook);
  return TextOf(count);
}

void DrawTaskProgress(const View& row, int64_t progress, int64_t goal, double barWidth) {
  row.Text("number_label", fmt::format("{}/{}", progress, goal));
  DrawProgressBar(row.At("progress_bar"), barWidth, progress, goal);
}

void DrawTaskButton(const Row& row, const ServerTask& task, const TaskButton& button) {
  const Row area = row.At("btn_anim");
  switch (GetClaimState(task)) {
    case ClaimState::NotReached:
      area.Play("", "go");
      // A task that leads nowhere keeps this animation, but its button is hidden.
      area.Show("btn", button.showsGoTo);
      area.Text("btn/btn_label", tr("loc_task_button_goto"));
      return area.At("btn").OnButton("qianwang", button.goTo);
    case ClaimState::Claimable:
      area.Play("", "confirm");
      area.Show("btn", true);
      area.Text("btn/btn_label", tr(button.claimKey));
      return area.At("btn").OnButton("confirm", button.claim);
    case ClaimState::Claimed:
      area.Play("", "collect");
      return area.Text("collect_label", tr("loc_growth_fund_state_already_get"));
  }
}

void DrawTaskLock(const View& row, std::string_view condition) {
  row.Play("btn_anim", "wait");
  row.Text("btn_anim/lv_label", condition);
}

View GetTaskButton(const View& row) { return row.At("btn_anim/btn"); }

void LeaveForTask(WindowBase& book, const TaskRow& task) {
  TaskGoToFunction(task);
  book.GoBack();
}

}  // namespace game
