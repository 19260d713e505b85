/*
 * Shows the goals of one event in a list, with a way to claim a single goal or all of them at
 * once. ListGoals calls the function passed in the params and keeps no copy, so a redraw after
 * either of the two events picks up the current states. A claim is sent as Protocol2102, and its
 * reply enters the goals as claimed.
 */
#include "screens/tasks/book/window_1050_common_task_reward.h"
#include "core/text/localization.h"
#include "records/events/activity_lists.h"
#include "records/events/data_activity_games.h"
#include "screens/events/activity_openers.h"
#include "shared/tasks/claim_all_button.h"
#include "shared/tasks/goal_item.h"
#include "ui/window.h"

namespace game {
namespace {

/// The goals of an event.
class WindowCommonTaskReward final : public Window<CommonTaskRewardParams> {
 public:
  WindowCommonTaskReward() : Window("alliancescout_activity_popup_task.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_activity_reward_update, EVENT_TYPE::e_event_type_activity_red_point_update});
  }

 private:
  std::vector<ActivityGoal> ListGoals() const { return params.listGoals(params.actId); }

  void Fetch() override {
    // An event that is no longer open is not requested; the window goes back instead.
    GetActivityIsOpen(params.actId) ? RequestActivityById(params.actId, ThenRedraw()) : GoBack();
  }

  void UpdateUI() override {
    TitleText(tr(params.titleKey));
    claimAll_.Draw();
    list_.Show(ListGoals());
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
    // The claim and listGoals are captured by copy, and `this` is not, so the reply needs nothing
    // from the window.
    RequestGetReward(claim, [claim, listGoals = params.listGoals] {
      for (const ActivityGoal& goal : listGoals(claim.actId)) {
        // A claim for all names no goal, so allClaim lets them all through and the state decides:
        // of a claimed, a claimable and an unreached goal, just the second is added.
        const bool isMeant = claim.allClaim || goal.id == claim.id;
        if (isMeant && goal.state == ClaimState::Claimable) AddClaimedGoal(claim.actId, goal.id);
      }
    });
  }

  List<ActivityGoal> list_{*this, "slider", goalRows, &WindowCommonTaskReward::DrawGoal};
  ClaimAllButton claimAll_{*this, [this] { return HasClaimable(ListGoals()); },
                           [this] { Claim({.actId = params.actId, .allClaim = true}); }};
};

}  // namespace
REGISTER_WINDOW(CommonTaskReward, WindowCommonTaskReward);

}  // namespace game
