/// Rosters of any size, of the demo's hero models, for the benchmarks.
#pragma once
#include "core/tables.h"
#include "protocol/common.h"

namespace game {

/// Its rows in turn, over and over.
template <class Row> const Row& Pick(int64_t turn) { return *Table<Row>().rowAt(turn % std::ssize(Table<Row>())); }

/// Young ones, numbered from 1.
std::vector<HeroRecord> MakeHeroes(int64_t count);
/// Before GrowAndEquip.
void PutEquipmentTables();
/// As far as its model can, and with six pieces of three additions each.
void GrowAndEquip(HeroRecord& hero, std::vector<EquipRecord>& pieces);

}  // namespace game
