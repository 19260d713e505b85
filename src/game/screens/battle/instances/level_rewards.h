/// What a level brings, as the windows before a battle show it.
#pragma once
#include "ui/lists/list.h"

namespace game {

std::vector<RewardEntry> ToRewardEntries(const std::vector<Amount>& amounts);
/// The highest quality first. One without a row in ct_item raises an error.
void SortItemsByQuality(std::vector<RewardEntry>& items);
/// Small icons side by side, so far apart. The tip of an item does not repeat its count.
void ShowSmallRewardStrip(const Row& row, std::string_view path, std::vector<RewardEntry> rewards, double apart);

}  // namespace game
