/// What is in the boxes that items open.
#pragma once
#include <variant>
#include "records/player/item_kinds.h"
#include "ui/lists/list.h"

namespace game {

struct BoxRewardEntry {
  std::variant<RewardEntry, RewardHero> data;
  std::optional<int64_t> maxNum = {};  // how many of the entries the player may choose; absent when chance decides
};
/// `itemEffect` and `bagId` are the columns `item_effect` and `item_para1` of the box. Empty for an item that is none.
std::vector<BoxRewardEntry> GetRewardBoxCfg(int64_t itemEffect, int64_t bagId);

/// Draws a cell that has the icons "item_prop" and "item_hero". A tap on it shows its tip.
void ShowBoxReward(const BoxRewardEntry& entry, const Row& cell);
/// A hero in such a cell, also in a layout without a "name_label".
void ShowRewardHero(const RewardHero& hero, const Row& cell);

}  // namespace game
