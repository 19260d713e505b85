/*
 * Fills a card's list with rewards, one row each, with icon, name, number and a tip on click.
 */
#include "shared/events/reward_row.h"
#include <utility>
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

void DrawContent(const RewardEntry& reward, const Row& row) {
  const View icon = row.At("res_anim/pprop_anim");
  // One call draws the icon and returns the name. The count is left out there, as number_label
  // shows it; a reward without a count reads "x0".
  row.Text("res_anim/name_label", UpdateRewardIcon(icon, {reward.rewardId, /*rewardCount=*/{}, "reward"}));
  row.Text("res_anim/number_label", fmt::format("x{}", reward.rewardCount.value_or(0)));
  row.OnButton("ka", [icon, reward] { ShowRewardItemView(icon, reward); });
}

}  // namespace

void ShowPackContents(const Row& card, std::string_view path, std::vector<RewardEntry> rewards) {
  card.ShowList(path, {.row = "value_pack_reward_prop_btn_activity.ani", .rowHeight = 30, .keepsPlace = true},
                std::move(rewards), DrawContent);
}

}  // namespace game
