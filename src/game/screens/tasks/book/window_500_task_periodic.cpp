/*
 * Draws the daily or the weekly tasks with one page class, told apart by the family it is built
 * with. On each redraw it reads the period's points and refresh time, lays the reward boxes along
 * the point bar and passes the tasks to a list, which calls DrawTask back for its rows. Claims
 * leave as requests with the family and an id. The page changes no task or box itself, so a claim
 * becomes visible when a later redraw reads the changed records.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/tasks/data_task.h"
#include "records/tasks/task.h"
#include "screens/tasks/book/window_500_task.h"
#include "screens/tasks/book/window_500_task_row.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_daily_weekly_activation.h"
#include "tables/ct_daily_weekly_task.h"
#include "ui/controls/countdown.h"
#include "ui/controls/progress_bar.h"
#include "ui/window.h"

namespace game {
namespace {

using Task = TaskEntry<ct_daily_weekly_task>;

constexpr ListLayout listLayout{.row = "res_specifics_task_daily.ani", .rowHeight = 52};
constexpr double taskBarWidth = 306, pointBarWidth = 375;
constexpr int64_t boxPlaces = 5;
constexpr int64_t claimButtonId = 2;  // a box has it only while it glows

struct PeriodLook {
  const char *skin, *pointsKey, *countdownKey;
};
constexpr PeriodLook dailyLook{"daily", "loc_task_daily_activity", "loc_task_daily_countdown"};
constexpr PeriodLook weeklyLook{"weekly", "loc_task_weekly_activity", "loc_task_weekly_countdown"};

struct BoxLook {
  const char *animation, *iconSkin;
};
// The first text is played on the box's place, the second is the skin of the icon in it. A state
// that is neither claimable nor claimed gets the idle look.
BoxLook LookOf(ClaimState box) {
  if (box == ClaimState::Claimable) return {"effects", "effects"};
  return box == ClaimState::Claimed ? BoxLook{"complete", "reward_complete"} : BoxLook{"idle", "reward"};
}

/// The tasks of the day or of the week, under the boxes that their points open.
class PeriodicTaskPage final : public Screen {
 public:
  PeriodicTaskPage(WindowBase& window, ServerTaskType family) : Screen(window), family_(family) {
    OnEvent(EVENT_TYPE::e_event_type_task_updated, [this] { tasks_.ScrollToTop(); });
  }

 private:
  void UpdateUI() override {
    const PeriodLook& look = family_ == ServerTaskType::DAILY ? dailyLook : weeklyLook;
    const PeriodicTasks& period = GetPeriodicTasks(family_);
    Skin("", look.skin);
    Text("activity_label", tr(look.pointsKey));
    Text("number_label", period.totalScore);
    ShowTimeLeft(*this, At("time_label"), {.end = period.refreshTime, .key = look.countdownKey});
    DrawBoxes(Row(At("activation_daily"), *this), period.totalScore);
    tasks_.Show(GetPeriodicTaskList(family_));
  }

  // The full bar stands for the highest price among the boxes, not for the last one in the vector.
  // With prices 20, 50 and 100 and 60 points, the bar is drawn as 60 of 100.
  void DrawBoxes(const Row& strip, int64_t points) {
    const std::vector<PointBox> boxes = GetPointBoxes(family_);
    int64_t mostPoints = 0;
    for (const PointBox& box : boxes) mostPoints = std::max(mostPoints, box.cfg->activation);
    // Places count from 1 and the vector from 0, so place 3 shows boxes[2]. A sixth box would get
    // no place, yet its price would still stretch the bar.
    for (int64_t number = 1; number <= boxPlaces; ++number) {
      const View price = strip.At("number_label", number);
      const Row place = strip.At("reward_activation_anim", number);
      const bool isUsed = number <= std::ssize(boxes);  // the other tab may have more boxes
      price.Show("", isUsed);
      place.Show("", isUsed);
      if (!isUsed) continue;
      price.Text("", boxes[number - 1].cfg->activation);
      DrawBox(boxes[number - 1], place);
    }
    DrawProgressBar(strip.At("progress_bar"), pointBarWidth, points, mostPoints);
  }

  void DrawBox(const PointBox& box, const Row& place) {
    const View icon = place.At("prop_anim");
    const Amount reward = ToAmount(box.cfg->task_reward);
    const BoxLook look = LookOf(box.state);
    const bool isClaimable = box.state == ClaimState::Claimable;
    place.Play("", look.animation);
    UpdateItemIcon(icon, {.itemId = reward.id, .count = reward.count, .skin = look.iconSkin});
    isClaimable ? icon.Play("", "effects") : icon.Hold("", "Push", 0);
    // The handlers copy what they need, because the box belongs to a vector that is gone once
    // DrawBoxes returns.
    place.OnButton("prop", [=] { ShowItemTips(icon, reward.id, reward.count); });
    // The same button carries the tips and the claim. An idle or claimed box asks for 0 claim ids,
    // a claimable one for a single id, 2.
    const ButtonIds claim{.count = isClaimable ? 1 : 0, .first = claimButtonId};
    place.OnButton("prop", claim, [this, id = box.cfg->id](const Button&) { RequestTaskBox(family_, id); });
  }

  void DrawTask(const Task& task, const Row& row) {
    const TaskRow cfg = *task.cfg;
    row.Text("rersname_label", tr("loc_task_activity", GetTaskName(cfg), task.cfg->activation));
    row.Text("desc_label", GetTaskDescById(cfg));
    row.Skin("reward_prop", DrawTaskRewards(row, "reward_prop", task.cfg->task_reward, task.cfg->player_exp));

    const Unlock unlock = GetTaskUnlock(task.cfg->task_unlock);
    row.Show("progress_bar", unlock.isUnlock);
    if (!unlock.isUnlock) {
      // The early return skips DrawTaskProgress, which writes this label otherwise. Without the
      // blank text, a locked task could keep numbers drawn before.
      row.Text("number_label", "");
      return DrawTaskLock(row, unlock.condition);
    }
    const int64_t goal = GetTaskMaxProgressById(cfg);
    // Progress can run past the goal, so it is capped: 12 of 10 reads "10/10".
    DrawTaskProgress(row, std::min(task.progress, goal), goal, taskBarWidth);
    DrawTaskButton(row, task,
                   {.claim = [this, id = task.taskId] { RequestTaskReward(family_, id); },
                    .goTo = [this, cfg] { LeaveForTask(OwnWindow(), cfg); },
                    .showsGoTo = TaskIsShowGoToFunction(cfg)});
  }

  const ServerTaskType family_;
  List<Task> tasks_{*this, "slider_daily", listLayout, &PeriodicTaskPage::DrawTask};
};

}  // namespace

std::shared_ptr<Screen> MakePeriodicTaskPage(WindowBase& window, ServerTaskType family) {
  return std::make_shared<PeriodicTaskPage>(window, family);
}

}  // namespace game
