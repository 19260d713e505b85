#include "screens/tasks/book/window_1050_common_task_reward.h"
#include "core/text/localization.h"
#include "records/events/activity_lists.h"
#include "screens/events/activity_openers.h"
#include "shared/tasks/claim_all_button.h"
#include "shared/tasks/goal_item.h"
#include "ui/window.h"

namespace game {
namespace {

/// The goals of an event. It works on the list that it was handed.
class WindowCommonTaskReward final : public Window<CommonTaskRewardParams> {
 public:
  WindowCommonTaskReward() : Window("alliancescout_activity_popup_task.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_activity_reward_update, EVENT_TYPE::e_event_type_activity_red_point_update});
  }

 private:
  void Fetch() override {
    if (!params.listGoals) return;
    RequestActivityById(params.actId, WhileOpen([this] {
                          params.taskList = params.listGoals(params.actId);
                          Redraw();
                        }));
  }

  void UpdateUI() override {
    TitleText(tr(params.titleKey));
    claimAll_.Draw();
    list_.Show(params.taskList);
  }

  void DrawGoal(const ActivityGoal& goal, const Row& row) {
    ShowGoal(row, {.title = tr(params.taskDescKey, goal.progressMax),
                   .progress = goal.progress,
                   .target = goal.progressMax,
                   .state = goal.state,
                   .rewards = goal.rewards,
                   .claim = [this, id = goal.id] { Claim({.actId = params.actId, .id = id}); },
                   .goTo = [] { OpenPayShopView(); }});
  }

  void Claim(const Protocol2102& claim) {
    RequestGetReward(claim, WhileOpen([this, claim] { MarkClaimed(claim); }));
  }

  void MarkClaimed(const Protocol2102& claim) {
    for (ActivityGoal& goal : params.taskList) {
      if (claim.allClaim ? goal.state == ClaimState::Claimable : goal.id == claim.id) goal.state = ClaimState::Claimed;
    }
    std::ranges::stable_sort(params.taskList, {},
                             [](const ActivityGoal& goal) { return std::pair(goal.state, goal.id); });
    Redraw();
  }

  List<ActivityGoal> list_{*this, "slider", goalRows, &WindowCommonTaskReward::DrawGoal};
  ClaimAllButton claimAll_{*this, [this] { return HasClaimable(params.taskList); },
                           [this] { Claim({.actId = params.actId, .allClaim = true}); }};
};

}  // namespace
REGISTER_WINDOW(CommonTaskReward, WindowCommonTaskReward);

}  // namespace game
