/// What is in the boxes that items open.
#pragma once
#include "core/core.h"
#include "records/player/item_kinds.h"

namespace game {

struct BoxRewardEntry {
  std::variant<RewardEntry, RewardHero> data;
  std::optional<int64_t> maxNum = {};  // how many of the entries the player may choose; absent when chance decides
};
/// `itemEffect` and `bagId` are the columns `item_effect` and `item_para1` of the box. Empty for an item that is none.
std::vector<BoxRewardEntry> GetRewardBoxCfg(int64_t itemEffect, int64_t bagId);

}  // namespace game
