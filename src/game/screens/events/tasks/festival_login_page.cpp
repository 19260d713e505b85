/*
 * Lists the tasks of a festival with their rewards and a claim button each. UpdateUI hands the
 * stored tasks to the list, and DrawTask, which needs nothing from the page, draws them one by
 * one. ShowTaskClaim decides whether the claim passed to it is wired at all.
 */
#include "core/text/localization.h"
#include "records/events/data_activity_festival.h"
#include "records/tasks/task.h"
#include "screens/events/task_row.h"
#include "shared/events/activity_page.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

using LoginTask = ActivityEntry<ct_activity_universal_task>;

void DrawTask(const LoginTask& task, const Row& row) {
  const std::vector<RewardEntry> rewards = GetRewardListByCfg(*task.cfg);
  // The skin name carries the number of rewards: three choose "prop3" and none would ask for
  // "prop0". The layout needs a skin for each number that the config uses.
  row.Skin("res_anim/prop_anim", fmt::format("prop{}", rewards.size()));  // which hides the other places
  ShowRewardIcons(row, rewards,
                  {.place = "res_anim/prop_anim/item", .count = std::ssize(rewards), .look = {.icon = ""}});
  row.Text("res_anim/name_label", GetTaskDescById(*task.cfg));
  ShowTaskClaim(row, task.state, [activityId = task.cfg->activity_id, id = task.cfg->id] {
    // The ids are copied into the follow-up, which updates the task's record and does not itself
    // ask for a redraw.
    RequestActivityTaskReward(activityId, id, [=] { UpdateActivityTask(activityId, id); });
  });
}

/// The tasks of a festival, mostly for logging in.
class PageFestivalLogin final : public ActivityPage {
 public:
  explicit PageFestivalLogin(const ActivityPageContext& page) : ActivityPage(page) {
    ShowCountdown("login_festival_time");
  }

 private:
  void UpdateUI() override {
    Text("login_festival_label", tr(GetCfg().title));
    tasks_.Show(GetActivityTask(activityId));
  }

  List<LoginTask> tasks_{*this, "slider_login_festival", {.row = rowLayout.c_str(), .rowHeight = 75}, DrawTask};
};

[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageFestivalLogin>({.hub = WindowId::ActivityMain2, .key = "login_festival"});

}  // namespace
}  // namespace game
