/*
 * Measures how long a table takes to load from CSV text, and what one lookup costs by id, by two
 * keys and by a column's value. PutTables derives every key from the row's number, so the readers
 * can work out the key of any row without a list of keys. ReadRows shares the preparation and the
 * timed loop among the three lookups.
 */
#include <benchmark/benchmark.h>
#include <random>
#include "core/tables.h"
#include "host/small/files.h"
#include "host/td.h"
#include "tables/ct_activity_daily_cycle_rank.h"
#include "tables/ct_hero_level.h"

namespace game {
namespace {

using Band = ct_activity_daily_cycle_rank;  // twelve columns, five of them texts
constexpr int64_t rowCount = 5000;
constexpr int64_t firstId = 10'000;
// Row 4327 is in group 216 at place 7: its band has the activity_id 216, and its hero level the
// keys 216 and 7.
constexpr int64_t rowsInGroup = 20;

void PutTables() {
  std::string bands =
      "id,activity_id,rank_range,rank_type,rank,show_type,rank_baseline,special_effects,show_item_id,hero_bg,"
      "res_reward,item_reward\n";
  std::string levels = "quality,level,hp_addition,skill1_level,skill2_level,exp,atk_addition\n";
  for (int64_t row = 0; row < rowCount; ++row) {
    bands += fmt::format("{},{},1,11,\"{},{}\",0,{},,2001,banner,\"5,300\",\"1001,{}|1002,20|2001,5\"\n", firstId + row,
                         row / rowsInGroup, row, row + 9, row * 1000, row);
    levels += fmt::format("{},{},1.5,1,1,{},2.5\n", row / rowsInGroup, row % rowsInGroup, row);
  }
  host::small::Reset();
  ResetAll();
  host::small::PutFile("tables/ct_activity_daily_cycle_rank.csv", bands);
  host::small::PutFile("tables/ct_hero_level.csv", levels);
}

/// Asks for every row in turn, in an order that the processor cannot foresee.
template <class Read> void ReadRows(benchmark::State& state, Read read) {
  PutTables();
  std::vector<int64_t> rows(rowCount);
  std::iota(rows.begin(), rows.end(), 0);
  // The generator keeps its default seed, so the three lookups go through the rows in the same
  // order.
  std::ranges::shuffle(rows, std::mt19937());
  // The first access loads the table, which must not count as part of a lookup.
  read(0);
  // A batch is one pass over all rows, and so the reported time is that of a single read.
  while (state.KeepRunningBatch(rowCount)) {
    for (const int64_t row : rows) benchmark::DoNotOptimize(read(row));
  }
}

/// From the text of the file to typed rows with their key's index, and the freeing of all that.
void TableLoad(benchmark::State& state) {
  PutTables();
  for (auto _ : state) {
    benchmark::DoNotOptimize(Table<Band>().size());
    // Otherwise the next round would find the table loaded and measure next to nothing.
    host::TD::unloadTable(Band::kTable.name);
    ResetAll();
  }
}
BENCHMARK(TableLoad)->Unit(benchmark::kMillisecond);

void TableCellById(benchmark::State& state) {
  ReadRows(state, [](int64_t row) { return Table<Band>().at(firstId + row).rank_baseline; });
}
BENCHMARK(TableCellById);

void TableCellByTwoKeys(benchmark::State& state) {
  ReadRows(state, [](int64_t row) { return Table<ct_hero_level>().at(row / rowsInGroup, row % rowsInGroup).exp; });
}
BENCHMARK(TableCellByTwoKeys);

void TableRowsByColumn(benchmark::State& state) {
  // Every group has 20 rows, so each call yields a list of the same length.
  ReadRows(state, [](int64_t row) { return Table<Band>().rows(&Band::activity_id, row / rowsInGroup).size(); });
}
BENCHMARK(TableRowsByColumn);

}  // namespace
}  // namespace game
