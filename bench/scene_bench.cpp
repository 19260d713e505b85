#include <benchmark/benchmark.h>
#include <random>
#include "host/anim_node.h"
#include "ui/window.h"

namespace game {
namespace {

struct Map final : WindowBase {
  Map() : WindowBase("map.ani") {}
};

/// A map takes its units in no order, each at the height of its row and with a clock, and drops them one by one.
void MapUnits(benchmark::State& state) {
  constexpr int rows = 290;
  for (auto _ : state) {
    std::minstd_rand random;
    const auto map = std::make_shared<Map>();
    std::vector<View> units;
    for (int64_t unit = 0; unit < state.range(); ++unit) {
      units.push_back(map->Add("", "unit.ani", static_cast<int>(random() % rows)));
      map->EverySecond(units.back(), [](const View&) { return true; });
    }
    auto first = map->Node().getChildren().front();
    benchmark::DoNotOptimize(first);
    for (const View& unit : units) unit.Remove();
  }
}
BENCHMARK(MapUnits)->Arg(1000)->Arg(8000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
