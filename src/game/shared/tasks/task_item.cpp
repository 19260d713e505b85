#include "shared/tasks/task_item.h"
#include "core/text/localization.h"
#include "ui/controls/progress_bar.h"

namespace game {

void ShowTaskProgress(const Row& row, const TaskRow& cfg, const ServerTask& task, Action claim) {
  constexpr double barWidth = 252;
  const Row line = row.At("res_anim");
  const ClaimState state = GetClaimState(task);
  line.Skin("", GetTaskRowSkin(state));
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

std::string_view GetTaskRowSkin(ClaimState state) {
  if (state == ClaimState::Claimed) return "receive";
  return state == ClaimState::Claimable ? "ordinary" : "unlocked";
}

}  // namespace game
