/*
 * Lists an event's tasks with their progress and lets the player claim them singly or together.
 * Both ways go through ClaimLoopTask(), which marks the tasks in the local record once the
 * request's callback runs. Fetch() requests the event anew, or leaves when it is not open. The
 * window redraws on the events for rewards, red points and tasks.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/events/data_activity_loop.h"
#include "records/tasks/task.h"
#include "screens/events/popups/windows_activity.h"
#include "shared/tasks/claim_all_button.h"
#include "shared/tasks/goal_item.h"
#include "shared/tasks/task_go_to.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

/// Claims the task or, without one, all that can be claimed.
void ClaimLoopTask(int64_t activityId, std::optional<int64_t> taskId = {}) {
  // Task 7 goes out as id 7 with allClaim off. Without a task the id is 0 and allClaim is on. The
  // callback passes on the same optional, so what is marked matches what was asked for.
  RequestGetReward({.actId = activityId, .id = taskId.value_or(0), .allClaim = !taskId},
                   [=] { MarkLoopTasksClaimed(activityId, taskId); });
}

void DrawTask(const ActivityLoopTask& task, const Row& row) {
  const ct_activity_daily_cycle& cfg = *task.cfg;
  const int64_t target = ToNumber(cfg.para2);
  // A target of 0 means that the task's text gets no number to fill in. The two button actions
  // carry their own copies of what they need, as they run long after this row was drawn.
  ShowGoal(row, {.title = target == 0 ? tr(cfg.task_content) : tr(cfg.task_content, target),
                 .progress = task.progress,
                 .target = target,
                 .state = task.state,
                 .rewards = GetRewardListByCfg(cfg),
                 .claim = [activityId = cfg.activity_id, id = cfg.id] { ClaimLoopTask(activityId, id); },
                 .goTo = [way = TaskRow(cfg)] { TaskGoToFunction(way); },
                 .showsGoTo = TaskIsShowGoToFunction(cfg)});
}

/// The tasks of a recurring event.
class WindowActivityLoopTaskLayer final : public RefreshingPopup<Window<ActivityLoopTaskParams>> {
 public:
  WindowActivityLoopTaskLayer() : RefreshingPopup("recur_activity_popup_task.ani") {
    Title("loc_activity_loop_rank_task");
    RedrawOn({EVENT_TYPE::e_event_activity_reward_update, EVENT_TYPE::e_event_type_activity_red_point_update,
              EVENT_TYPE::e_event_type_task_updated});
  }

 private:
  void Fetch() override {
    GetActivityIsOpen(params.actId) ? RequestActivityById(params.actId, ThenRedraw()) : GoBack();
  }

  void UpdateUI() override {
    claimAll_.Draw();
    list_.Show(GetActivityLoopTask(params.actId));
  }

  List<ActivityLoopTask> list_{*this, "slider", goalRows, DrawTask};
  // The first function tells the button whether there is something to claim, and the second claims
  // it all by naming no task.
  ClaimAllButton claimAll_{*this, [this] { return GetActivityLoopTaskRed(params.actId); },
                           [this] { ClaimLoopTask(params.actId); }};
};

}  // namespace
REGISTER_WINDOW(ActivityLoopTask, WindowActivityLoopTaskLayer);

}  // namespace game
