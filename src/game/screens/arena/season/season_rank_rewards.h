/// What the end of a season pays: by the tier, and within the highest one by the place on the leaderboard.
#pragma once
#include <span>
#include "ui/lists/list.h"

namespace game {

struct ct_seasons_rank_reward;

inline constexpr Size seasonRankBox{520, 330};

/// The rows of the current season, in the table's order.
std::span<const ct_seasons_rank_reward* const> GetSeasonRankRewardRows();
/// The rewards of a row, as many as a group of icons holds, in the order of their ids: the resource comes first.
std::vector<RewardEntry> ListSeasonRankRewards(const ct_seasons_rank_reward& row);
/// Shows the rewards in the group. Its animation `animation` followed by their number, such as "military3", arranges
/// the icons.
void ShowSeasonRankRewards(const Row& row, std::string_view group, const std::vector<RewardEntry>& rewards,
                           std::string_view animation = "");

}  // namespace game
