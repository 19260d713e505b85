/// What the end of a season pays: by the tier, and within the highest one by the place on the leaderboard.
#pragma once
#include <span>
#include "ui/lists/list.h"

namespace game {

struct ct_seasons_rank_reward;

inline constexpr Size seasonRankBox{520, 330};

/// Of the current season, in the table's order.
std::span<const ct_seasons_rank_reward* const> GetSeasonRankRewardRows();
/// As many as a group of icons holds, by their ids: the resource comes first.
std::vector<RewardEntry> ListSeasonRankRewards(const ct_seasons_rank_reward& row);
/// The group plays the animation of that name followed by their number, which arranges its icons.
void ShowSeasonRankRewards(const Row& row, std::string_view group, const std::vector<RewardEntry>& rewards,
                           std::string_view animation = "");

}  // namespace game
