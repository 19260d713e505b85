#pragma once
#include "shared/rankings/rank_row.h"
#include "ui/lists/list.h"

namespace game {

struct ct_rank;

/// A row of the ranking window. The ranking's type decides what it shows, and where a tap on it leads.
void DrawRankingRow(const ct_rank& ranking, const RankEntry& entry, const Row& row, RankLine line);

}  // namespace game
