#include "shared/tasks/goal_item.h"
#include "core/text/localization.h"
#include "shared/icons/reward_icons.h"
#include "shared/tasks/task_item.h"

namespace game {
namespace {

void DrawButton(const View& button, const GoalLine& goal) {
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

void ShowGoal(const Row& row, GoalLine goal) {
  row.Skin("", GetTaskRowSkin(goal.state));
  row.Text("title_label", goal.title);
  row.Text("number_label", fmt::format("{}/{}", goal.progress, goal.target));
  row.Text("receive_label", tr("loc_shop_item_name_month_card_reward_got"));
  DrawButton(row.At("receive_anim"), goal);
  ShowRewardStrip(row, "slider_prop", std::move(goal.rewards));
  row.OnButton("lingqu", [state = goal.state, claim = std::move(goal.claim), goTo = std::move(goal.goTo)] {
    if (state == ClaimState::Claimable) claim();
    if (state == ClaimState::NotReached && goTo) goTo();
  });
}

}  // namespace game
