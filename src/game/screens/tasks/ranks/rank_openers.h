/// Each fetches what its window shows first, and opens it. A ranking is a row of ct_rank.
#pragma once
#include "core/core.h"

namespace game {

void OpenRank(int64_t rankId);
void OpenRankByHero(int64_t rankId, int64_t heroModelId);
void OpenRankByEquip(int64_t rankId, int64_t equipCfgId);
void OpenRankReward(int64_t rankId);

}  // namespace game
