/*
 * Lists the tasks of a battle pass, with one task standing for each chain. ListTasks groups the
 * server's tasks by group_id, lets PickShownTask choose from each group and sorts the choices by
 * Shelf. For each row DrawTask fills in the texts, progress and icon, and DrawTaskButton adds the
 * button if the task is unlocked. That button claims the reward or closes the hub and leads the
 * player to the task.
 */
#include <utility>
#include "core/text/localization.h"
#include "records/events/data_activity_festival.h"
#include "records/tasks/task.h"
#include "screens/events/offers/battle_pass_page.h"
#include "shared/icons/icons.h"
#include "shared/tasks/task_go_to.h"
#include "shared/tips/tips.h"
#include "ui/controls/progress_bar.h"

namespace game {
namespace {

using PassTask = TaskEntry<ct_activity_battle_pass_task>;

/// The task that stands for a chain: the first to claim, else the first to do, else the last.
PassTask PickShownTask(std::vector<PassTask> chain) {
  // The chain must not be empty, since back() is called on it below. It is taken by value so that
  // it can be sorted here.
  std::ranges::stable_sort(chain, {}, [](const PassTask& task) { return task.cfg->group_order; });
  // State goes before place in the chain: of claimed, in progress and claimable, in that order,
  // the third is picked.
  for (const int64_t state : {TaskState::Claimable, TaskState::InProgress}) {
    if (const auto found = std::ranges::find(chain, state, &PassTask::state); found != chain.end()) return *found;
  }
  return chain.back();
}

// The sequence of the values is the sequence on screen, as ListTasks sorts by them.
enum class Shelf { ToClaim, ToDo, Locked, Claimed };

// Claimed is tested first, so such a task stays at the end whatever its lock. The lock is tested
// before the rest, so a locked task is never listed as one to claim.
Shelf ShelfOf(const PassTask& task) {
  if (task.state == TaskState::Claimed) return Shelf::Claimed;
  if (!BattlePassTaskIsUnlock(task.taskId)) return Shelf::Locked;
  return task.state == TaskState::Claimable ? Shelf::ToClaim : Shelf::ToDo;
}

/// The tasks that are shown: one of each chain.
std::vector<PassTask> ListTasks(const BattlePassDetail& pass) {
  std::map<int64_t, std::vector<PassTask>> chains;
  for (const ServerTask& task : pass.tasks) {
    // Tasks without a configuration are dropped. A chain is created only together with its first
    // task, so none is empty.
    if (const auto* cfg = GetBattlePassTaskCfg(task.taskId)) chains[cfg->group_id].push_back({task, cfg});
  }
  std::vector<PassTask> shown;
  for (auto& [groupId, chain] : chains) shown.push_back(PickShownTask(std::move(chain)));
  // Within a shelf the lower task id comes first.
  std::ranges::stable_sort(shown, {}, [](const PassTask& task) { return std::pair(ShelfOf(task), task.taskId); });
  return shown;
}

void DrawTask(const PassTask& task, const Row& row) {
  constexpr double barWidth = 306;
  const ct_activity_battle_pass_task& cfg = *task.cfg;
  const Unlock unlock = GetTaskUnlock(cfg.task_unlock);
  const View line = row.At("res_anim");
  // The skin named "unlocked" is shown while the task is still locked, together with the
  // condition.
  line.Skin("", !unlock.isUnlock ? "unlocked" : task.state == TaskState::Claimed ? "receive" : "ordinary");
  line.Text("unlocked_label", unlock.condition);
  line.Text("name_label", GetTaskName(cfg) + tr("loc_battle_pass_task_exp", cfg.activity_exp));
  line.Text("desc_label", GetTaskDescById(cfg));

  // Progress is capped for display: 12 of 10 shows "10/10".
  const int64_t target = GetTaskMaxProgressById(cfg), progress = std::min(task.progress, target);
  line.Text("exp_label", unlock.isUnlock ? fmt::format("{}/{}", progress, target) : "");
  line.Show("exp_progress", unlock.isUnlock);
  DrawProgressBar(line.At("exp_progress"), barWidth, progress, target);

  const View icon = line.At("prop_anim1/item1");
  UpdateBattlePassExpIcon(icon, cfg.activity_exp);
  row.OnButton("item", [icon, exp = cfg.activity_exp] { ShowBattlePassExpTips(icon, exp); });
}

/// Draws the button of a task that is unlocked.
void DrawTaskButton(const PassTask& task, const Row& row, int64_t activityId, const Action& closeHub) {
  const View button = row.At("res_anim/confirm_anim");
  const auto draw = [&](const char* skin, const char* key, bool isShown = true) {
    button.Show("", isShown);
    button.Skin("", skin);
    button.Text("btn_label", tr(key));
  };
  // A claimed task gets no handler here.
  if (task.state == TaskState::Claimed) return draw("grey0", "loc_growth_fund_state_already_get");
  if (task.state == TaskState::Claimable) {
    draw("green0", "loc_report_button_2");
    return row.OnButton("queren", [activityId, id = task.taskId] { RequestActivityTaskReward(activityId, id); });
  }
  const TaskRow way(*task.cfg);
  // Without a place to go to, the button is hidden and gets no handler.
  draw("blue0", "loc_task_button_goto", TaskIsShowGoToFunction(way));
  if (!TaskIsShowGoToFunction(way)) return;
  // Both are captured by value, since the tap comes after this function has returned.
  row.OnButton("queren", [closeHub, way] {
    closeHub();
    TaskGoToFunction(way);
  });
}

}  // namespace

void ShowBattlePassTasks(Screen& page, int64_t activityId, const Action& closeHub) {
  constexpr ListLayout layout{.row = "battle_pass_task_res_activity_btn.ani", .rowHeight = 55, .keepsPlace = true};
  // Copies the id and closeHub into the function that draws the rows.
  const auto draw = [=](const PassTask& task, const Row& row) {
    DrawTask(task, row);
    if (BattlePassTaskIsUnlock(task.taskId)) DrawTaskButton(task, row, activityId, closeHub);
  };
  Row(page).ShowList("slider_daily", layout, ListTasks(*ReadActivity(activityId).battlePass), draw);
}

}  // namespace game
