/*
 * Turns reward amounts into icon entries, orders them by item quality and lays them out as a
 * sideways strip of small icons.
 */
#include "screens/battle/instances/level_rewards.h"
#include "core/tables.h"
#include "records/player/data_resource.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_item.h"

namespace game {

std::vector<RewardEntry> ToRewardEntries(const std::vector<Amount>& amounts) {
  std::vector<RewardEntry> entries;
  for (const Amount& amount : amounts) entries.push_back({amount.id, amount.count});
  return entries;
}

void SortItemsByQuality(std::vector<RewardEntry>& items) {
  // Stable, so items of equal quality keep their order: qualities 3, 5, 3 become 5, 3, 3, with the
  // former first 3 still ahead of the other.
  std::ranges::stable_sort(items, std::greater(),
                           [](const RewardEntry& item) { return Table<ct_item>().at(item.rewardId).item_quality; });
}

void ShowSmallRewardStrip(const Row& row, std::string_view path, std::vector<RewardEntry> rewards, double apart) {
  row.ShowList(path, {.row = "btn_package_prop_scaling8.ani", .rowHeight = apart, .isSideways = true},
               std::move(rewards), [](const RewardEntry& reward, const Row& cell) {
                 ShowRewardIcon(cell, reward, {.tipHasCount = !IsItemId(reward.rewardId)});
               });
}

}  // namespace game
