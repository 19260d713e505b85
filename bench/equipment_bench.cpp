#include <benchmark/benchmark.h>
#include "demo/app/data.h"
#include "host/small/runtime.h"
#include "records/equipment/data_equip.h"

namespace game {
namespace {

/// Of the demo's models, gears and additions.
std::vector<EquipRecord> StartWithPieces(int64_t count) {
  host::small::Reset();
  ResetAll();
  demo::ProvideDemoData();
  std::vector<EquipRecord> pieces;
  for (int64_t id = 1; id <= count; ++id) {
    pieces.push_back({.id = id,
                      .cfgId = 1 + id % 6,
                      .lvl = 1 + id % 20,
                      .hpGear = 1 + id % 15,
                      .atkGear = 1 + id % 13,
                      .addition = {1 + id % 6, 1 + id % 4}});
  }
  UpdatePlayerEquips(pieces);
  return pieces;
}

/// The whole bag, with the quality, score and percentages of each piece.
void EquipLoad(benchmark::State& state) {
  const std::vector<EquipRecord> pieces = StartWithPieces(state.range(0));
  for (auto _ : state) UpdatePlayerEquips(pieces);
}
BENCHMARK(EquipLoad)->Arg(300)->Unit(benchmark::kMicrosecond);

/// Every piece by its id, with all that a tip shows of its attributes.
void EquipAttributes(benchmark::State& state) {
  const std::vector<EquipRecord> pieces = StartWithPieces(state.range(0));
  for (auto _ : state) {
    for (const EquipRecord& piece : pieces)
      benchmark::DoNotOptimize(GetEquipBaseAttrValue(*GetEquipDataById(piece.id)));
  }
}
BENCHMARK(EquipAttributes)->Arg(300)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
