#include <benchmark/benchmark.h>
#include <numeric>
#include <random>
#include "core/network.h"
#include "demo/app/players.h"
#include "demo/app/session.h"
#include "worldmap/data_slg.h"

namespace game {
namespace {

constexpr int64_t unitMessage = 26001, unitsInPush = 10, pushCount = 2000;

/// Cities, monsters and resources in turn, three tiles apart. Each `version` is another state of the same unit.
SLGUnitRecord MakeUnit(int64_t id, int64_t version) {
  SLGUnitRecord unit{.id = id, .mapId = 1, .point = MapTile{id % 96 * 3, id / 96 * 3}};
  if (id % 3 == 0) {
    unit.type = SLGObjectType::city;
    unit.city = SLGUnitCity{.pid = 100'000 + id, .defense = version};
  } else if (id % 3 == 1) {
    unit.type = SLGObjectType::monster;
    unit.monster = SLGConfigRow{101};
    unit.battling = SLGBattling{.tgtId = version};
  } else {
    unit.type = SLGObjectType::resource;
    unit.resource = SLGUnitResource{.cfgId = 11, .occupier = SLGResourceOccupier{.marchId = version}};
  }
  return unit;
}

/// They go round all units in a random order, so that no push finds its own in the processor's cache by luck, and no
/// unit is sent twice as it is.
std::vector<std::string> MakePushes(int64_t knownCount) {
  std::vector<int64_t> ids(static_cast<size_t>(knownCount));
  std::iota(ids.begin(), ids.end(), 1);
  std::ranges::shuffle(ids, std::mt19937(1));
  std::vector<std::string> pushes;
  for (size_t sent = 0; std::ssize(pushes) < pushCount;) {
    Message26001 push;
    while (std::ssize(push.unit) < unitsInPush) {
      push.unit.push_back(MakeUnit(ids[sent++ % ids.size()], 1 + std::ssize(pushes)));
    }
    pushes.push_back(host::pb::encodeAny(push));
  }
  return pushes;
}

/// A server message changes ten units of so many that are known: from its bytes to the events, with no map open.
void MapRecordPush(benchmark::State& state) {
  demo::Session session;
  session.Start();
  session.Login(demo::firstPlayer);
  Message26001 all;
  for (int64_t id = 1; id <= state.range(0); ++id) all.unit.push_back(MakeUnit(id, 0));
  host::small::DeliverMessage(unitMessage, host::pb::encodeAny(all));
  const std::vector<std::string> pushes = MakePushes(state.range(0));

  size_t next = 0;
  for (auto _ : state) host::small::DeliverMessage(unitMessage, pushes[next++ % pushes.size()]);

  for (const std::string& error : demo::TakeRealErrors()) throw std::runtime_error("a push has logged: " + error);
  if (std::ssize(gSLGData.unitMapCache) != state.range(0) ||
      std::ranges::count_if(gSLGData.updateUnits, &SLGUnitUpdate::isChanged) != unitsInPush) {
    throw std::runtime_error("the pushes have not changed what they name");
  }
}
BENCHMARK(MapRecordPush)->Arg(500)->Arg(8000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
