/*
 * Reads the current season's rank reward rows and turns one of them into at most four icons in a
 * window's group. A caller picks a row, passes it to ListSeasonRankRewards and hands the result to
 * ShowSeasonRankRewards.
 */
#include "screens/arena/season/season_rank_rewards.h"
#include <algorithm>
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "screens/arena/season/season.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_seasons_rank_reward.h"

namespace game {

constexpr int64_t iconsInGroup = 4;

RowList<ct_seasons_rank_reward> GetSeasonRankRewardRows() {
  return Table<ct_seasons_rank_reward>().rows(&ct_seasons_rank_reward::season_id, GetSeasonId());
}

std::vector<RewardEntry> ListSeasonRankRewards(const ct_seasons_rank_reward& row) {
  std::vector<RewardEntry> rewards = ParseRewardList(row.item_reward);
  // A cell with fewer than two numbers, such as an empty one, adds no resource.
  if (const std::vector<int64_t> resource = SplitNumberArray(row.res_reward); resource.size() >= 2)
    rewards.push_back({resource[0], resource[1]});
  // The sort runs before the cut, so of five rewards the one with the highest id is dropped. Equal
  // ids keep the item rewards before the resource.
  std::ranges::stable_sort(rewards, {}, &RewardEntry::rewardId);
  if (std::ssize(rewards) > iconsInGroup) rewards.resize(iconsInGroup);
  return rewards;
}

void ShowSeasonRankRewards(const Row& row, std::string_view group, const std::vector<RewardEntry>& rewards,
                           std::string_view animation) {
  const std::string place = fmt::format("{}/reward_anim", group);
  if (!rewards.empty()) row.Play(group, fmt::format("{}{}", animation, rewards.size()));
  ShowRewardIcons(row, rewards, {.place = place, .count = iconsInGroup, .look = {.icon = "", .button = "daoju"}});
}

}  // namespace game
