/*
 * Draws the claim button of a task in one of three skins and wires its click only while the reward
 * can be claimed.
 */
#include "screens/events/task_row.h"
#include <utility>
#include "core/text/localization.h"

namespace game {

void ShowTaskClaim(const Row& row, ClaimState state, Action claim, const char* claimKey) {
  const View button = row.At("res_anim/btn_anim");
  const bool canClaim = state == ClaimState::Claimable;
  button.Skin("", canClaim ? "collect" : state == ClaimState::Claimed ? "receive" : "undone");
  // These three texts are set in every state; only the skin and the click depend on it.
  button.Text("btn_anim/btn_label", tr(claimKey));
  button.Text("undone_label", tr("loc_7days_task_not_finish"));
  button.Text("desc_label", tr("loc_shop_item_name_month_card_reward_got"));
  if (canClaim) row.OnButton("queren", std::move(claim));
}

}  // namespace game
