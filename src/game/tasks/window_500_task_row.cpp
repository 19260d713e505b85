/*
 * Draws what rows of tasks share: reward icons, progress, and a button area that offers the way to
 * a task or its claim, or shows it as claimed or locked. The claim state picks an animation, the
 * one visible part and, where there is something to tap, the handler.
 */
#include "tasks/window_500_task_row.h"
#include "core/localization.h"
#include "core/stringutils.h"
#include "ui/share_helper.h"
#include "ui/window.h"

namespace game {
namespace {

/// A row is reused for other tasks, so every part that one of them hides is decided for each.
void ShowOnly(const View& area, std::string_view animation, std::string_view shownPart) {
  area.Play("", animation);
  // A layout may lack some of these parts. An empty shownPart hides all that it has.
  for (const std::string_view part : {"btn", "collect_label", "lv_label"}) {
    if (area.Has(part)) area.Show(part, part == shownPart);
  }
}

}  // namespace

// Fills the places from 1 without gaps, experience last: two rewards and some experience take
// places 1 to 3, and that 3 is returned as text.
std::string DrawTaskRewards(const Row& icons, std::string_view rewards, int64_t exp) {
  int64_t count = 0;
  for (const RewardEntry& reward : GetRewardListByCfg2(rewards)) {
    ShowRewardIcon(icons.At("reward_anim", ++count), reward, taskRewardLook);
  }
  if (exp > 0) ShowExpIcon(icons.At("reward_anim", ++count), exp, taskRewardLook);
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
      ShowOnly(area, "go", button.showsGoTo ? "btn" : "");
      area.Text("btn/btn_label", tr("loc_task_button_goto"));
      return area.At("btn").OnButton("qianwang", button.goTo);
    case ClaimState::Claimable:
      ShowOnly(area, "confirm", "btn");
      area.Text("btn/btn_label", tr(button.claimKey));
      return area.At("btn").OnButton("confirm", button.claim);
    case ClaimState::Claimed:
      ShowOnly(area, "collect", "collect_label");
      return area.Text("collect_label", tr("loc_growth_fund_state_already_get"));
  }
}

// Uses the same area as DrawTaskButton, so whichever of the two runs last decides what the row
// shows.
void DrawTaskLock(const View& row, std::string_view condition) {
  ShowOnly(row.At("btn_anim"), "wait", "lv_label");
  row.Text("btn_anim/lv_label", condition);
}

View GetTaskButton(const View& row) { return row.At("btn_anim/btn"); }

void LeaveForTask(WindowBase& book, const TaskRow& task) {
  TaskGoToFunction(task);
  book.GoBack();
}

}  // namespace game
