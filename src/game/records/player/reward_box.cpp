/*
 * Lists the contents of a box from one of two tables, which GetRewardBoxCfg chooses by the item's
 * effect. In a drop bag each row is one entry; in a reward bag a row holds several choices,
 * separated by "|".
 */
#include "records/player/reward_box.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "tables/ct_dropbag.h"
#include "tables/ct_reward_bag.h"

namespace game {

namespace {

// The two tables number heroes differently, so these are not interchangeable.
constexpr int64_t heroDropType = 4, heroRewardType = 3;

std::vector<BoxRewardEntry> ReadDropBag(int64_t bagId) {
  std::vector<BoxRewardEntry> entries;
  for (const ct_dropbag* row : Table<ct_dropbag>().rows(&ct_dropbag::drop_bag_id, bagId)) {
    if (row->drop_type == heroDropType) {
      // The table gives no level for heroes, so they are listed at 1. `maxNum` stays absent in
      // both branches.
      entries.push_back({RewardHero{.heroModelId = row->drop_prop_id, .star = row->star, .level = 1}});
    } else {
      entries.push_back({RewardEntry{row->drop_prop_id, row->num_min}});
    }
  }
  return entries;
}

/// "model,star,level" or "id,count"
BoxRewardEntry ReadChoice(const ct_reward_bag& row, std::string_view text) {
  std::vector<int64_t> numbers = ParseNumbers(text);
  // Pads with zeros, so the indexes below exist even for short text: "1001,5" becomes 1001, 5, 0.
  numbers.resize(3);
  if (row.reward_type != heroRewardType) return {RewardEntry{numbers[0], numbers[1]}, row.reward_num};
  return {RewardHero{.heroModelId = numbers[0], .star = numbers[1], .level = numbers[2]}, row.reward_num};
}

std::vector<BoxRewardEntry> ReadRewardBag(int64_t bagId) {
  std::vector<BoxRewardEntry> entries;
  for (const ct_reward_bag* row : Table<ct_reward_bag>().rows(&ct_reward_bag::reward_bag_id, bagId)) {
    for (const std::string& choice : split(row->reward, "|")) {
      // Skips the empty piece that a stray "|" leaves.
      if (!choice.empty()) entries.push_back(ReadChoice(*row, choice));
    }
  }
  return entries;
}

}  // namespace

std::vector<BoxRewardEntry> GetRewardBoxCfg(int64_t itemEffect, int64_t bagId) {
  switch (itemEffect) {
    case ItemEffect::RewardBag: return ReadRewardBag(bagId);
    case ItemEffect::DropBag: return ReadDropBag(bagId);
    default: return {};
  }
}

}  // namespace game
