#include "shared/tasks/task_item.h"
#include "core/text/localization.h"
#include "shared/icons/reward_icons.h"
#include "ui/share_helper.h"

namespace game {
namespace {

std::string_view GetRowSkin(ClaimState state) {
  if (state == ClaimState::Claimed) return "receive";
  return state == ClaimState::Claimable ? "ordinary" : "unlocked";
}

void DrawGoalButton(const View& button, const GoalLine& goal) {
  if (goal.state == ClaimState::Claimable) {
    button.Text("btn_label", tr("loc_report_button_2"));
    button.Play("", "effect");
    button.Skin("", "green0_effect");
  } else if (goal.state == ClaimState::NotReached) {
    button.Text("btn_label", tr(goal.showsGoTo ? "loc_task_button_goto" : "loc_not_reach"));
    button.Hold("", "Push", 0);
    button.Skin("", goal.showsGoTo ? "blue0" : "grey0");
  }
}

}  // namespace

void ShowTaskProgress(const Row& row, const TaskRow& cfg, const ServerTask& task, Action claim) {
  constexpr double barWidth = 252;
  const Row line = row.At("res_anim");
  const ClaimState state = GetClaimState(task);
  line.Skin("", GetRowSkin(state));
  line.Text("name_label", GetTaskName(cfg));
  line.Text("desc_label", GetTaskDescById(cfg));

  const int64_t target = GetTaskMaxProgressById(cfg);
  DrawProgressBar(line.At("exp_progress"), barWidth, task.progress, target);
  line.Text("exp_label", fmt::format("{} / {}", task.progress, target));

  const bool canClaim = state == ClaimState::Claimable;
  line.Text("btn_anim/btn_label", tr(canClaim ? "loc_growth_fund_dimond_back" : "loc_not_reach"));
  line.Text("receive_label", tr("loc_growth_fund_state_already_get"));
  line.OnButton("queren", [canClaim, claim = std::move(claim)] {
    if (canClaim) claim();
  });
}

void ShowGoal(const Row& row, GoalLine goal) {
  row.Skin("", GetRowSkin(goal.state));
  row.Text("title_label", goal.title);
  row.Text("number_label", fmt::format("{}/{}", goal.progress, goal.target));
  row.Text("receive_label", tr("loc_shop_item_name_month_card_reward_got"));
  DrawGoalButton(row.At("receive_anim"), goal);
  ShowRewardStrip(row, "slider_prop", std::move(goal.rewards));
  row.OnButton("lingqu", [state = goal.state, claim = std::move(goal.claim), goTo = std::move(goal.goTo)] {
    if (state == ClaimState::Claimable) claim();
    if (state == ClaimState::NotReached && goTo) goTo();
  });
}

}  // namespace game
