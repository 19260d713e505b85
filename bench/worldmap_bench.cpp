#include <benchmark/benchmark.h>
#include <numeric>
#include <random>
#include "core/network.h"
#include "core/timeutils.h"
#include "core/windows.h"
#include "demo/app/players.h"
#include "demo/app/session.h"
#include "host/anim_node.h"
#include "host/small/log.h"
#include "host/small/screen/camera.h"
#include "host/small/screen/touch.h"
#include "host/small/world/scenes.h"
#include "records/worldmap/data_slg_server.h"
#include "records/worldmap/slg_tile_grid.h"

namespace game {
namespace {

constexpr int64_t unitMessage = 26001, unitsInPush = 10, pushCount = 2000, firstPlayerId = 100'000;

/// Cities, monsters and resources in turn, three tiles apart. Each `version` is another state of the same unit.
SLGUnitRecord MakeUnit(int64_t id, int64_t version) {
  SLGUnitRecord unit{.id = id, .mapId = 1, .point = MapTile{id % 96 * 3, id / 96 * 3}};
  if (id % 3 == 0) {
    unit.type = SLGObjectType::city;
    unit.city = SLGUnitCity{.pid = firstPlayerId + id, .defense = version};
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

  for (const std::string& error : host::small::TakeErrors()) throw std::runtime_error("a push has logged: " + error);
  int64_t changed = 0;
  host::small::events.listeners.push_back([&](const host::Event& event) {
    if (event.GetEvent() != EventId(SlgUnitsNamed::event).number) return;
    changed = std::ranges::count_if(ReadEvent<SlgUnitsNamed>(event).units, &SLGUnitUpdate::isChanged);
  });
  host::small::DeliverMessage(unitMessage, pushes[next++ % pushes.size()]);
  host::small::events.listeners.pop_back();
  if (std::ssize(gSLGData.unitMapCache) != state.range(0) || changed != unitsInPush) {
    throw std::runtime_error("the pushes have not changed what they name");
  }
}
BENCHMARK(MapRecordPush)->Arg(500)->Arg(8000)->Unit(benchmark::kMicrosecond);

// With the map on the screen

namespace small = host::small;

constexpr int64_t marchCount = 500, firstMarchId = 1'000'000;

/// So many units with their owners, and marches that are on the road for a day.
Protocol6001Reply MakeView(int64_t unitCount, int64_t marches = 0) {
  Protocol6001Reply view;
  for (int64_t id = 1; id <= unitCount; ++id) {
    const SLGUnitRecord& unit = view.unit.emplace_back(MakeUnit(id, 0));
    view.unitId.push_back(id);
    if (!unit.city) continue;
    view.player.push_back(
        {.playerId = unit.city->pid, .name = PlayerText(fmt::format("Player {}", id)), .baseLevel = 12, .nation = 1});
  }
  const SLGMarchWalking walking{.speed = 1, .timing = TimingRecord{timeutils::ServerTime(), 24h}};
  for (int64_t number = 0; number < marches; ++number) {
    view.marchId.push_back(firstMarchId + number);
    view.march.push_back({.id = firstMarchId + number,
                          .senderId = firstPlayerId + 3 * (number + 1),
                          .player = SLGMarchPlayer{},
                          .action = SLGAtkType::attack,
                          .state = SLGTroopState::marching,
                          .line = {{number % slgMapSide, 0}, {slgMapSide / 2, slgMapSide - 1}},
                          .walking = walking,
                          .hero = {{.modelId = 501}, {.modelId = 402}}});
  }
  return view;
}

int64_t CountLayouts(const host::engine::Node& node, std::string_view file) {
  const auto* layout = dynamic_cast<const host::NEAnimNode*>(&node);
  int64_t count = layout && layout->getFile() == file;
  for (const auto& child : node.getChildren()) count += CountLayouts(*child, file);
  return count;
}

/// Alice is on the map, with the HUD, and everything in the view is drawn.
struct MapSession : demo::Session {
  MapSession(int64_t unitCount, int64_t marches) {
    Start();
    Login(demo::firstPlayer);
    server.ReplyWith("Protocol6001", host::pb::encodeAny(MakeView(unitCount, marches)));
    small::RunTurn("entering", [] { EnterSLGMap(); });
    Settle();
    Require("slg_map_city.ani", unitCount / 3);
    Require("slg_march_hero_position.ani", marches);
    // What a reply costs is measured by itself, and the frames have their bounds without it.
    server.Replace("Protocol6001", R"({"silence": true})");
  }

  static void Require(std::string_view file, int64_t count) {
    for (const std::string& error : small::TakeErrors()) throw std::runtime_error("the map has logged: " + error);
    const auto map =
        host::WindowManager::GetCurrentWindowManager().GetWindowByID(static_cast<int64_t>(WindowId::SLGUnionMap));
    if (!map || CountLayouts(*map, file) != count)
      throw std::runtime_error(fmt::format("the map has not {} of {}", count, file));
  }
};

void MapFrame(benchmark::State& state) {
  const MapSession session(state.range(0), marchCount);
  for (auto _ : state) small::AdvanceFrames(1);
  MapSession::Require("slg_march_hero_position.ani", marchCount);
}
BENCHMARK(MapFrame)->Arg(2000)->Arg(8000)->Unit(benchmark::kMicrosecond);

/// One frame in which the camera moves, by `step(1)` and `step(-1)` in turn.
void MapPan(benchmark::State& state, void (*begin)(), void (*step)(double direction)) {
  const MapSession session(state.range(0), marchCount);
  begin();
  for (double direction = 1; auto _ : state) {
    step(direction = -direction);
    small::AdvanceFrames(1);
  }
  MapSession::Require("slg_map_city.ani", state.range(0) / 3);
}
void PutFingerDown() { small::BeginTouch({360, 180}); }
void MoveFinger(double direction) { small::MoveTouch({360 + 100 * direction, 180}); }
void FollowMarch() {
  small::RunTurn("selecting", [] { PushEvent(SlgSelectMarch{firstMarchId}); });
}
void Pinch(double direction) { small::SetCamera({small::camera.position, 1 + direction / 10}); }
BENCHMARK_CAPTURE(MapPan, panning, PutFingerDown, MoveFinger)->Arg(2000)->Arg(8000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MapPan, following, FollowMarch, [](double) {})->Arg(2000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MapPan, zooming, [] {}, Pinch)->Arg(2000)->Unit(benchmark::kMicrosecond);

/// A server message changes ten units of so many that are drawn: from its bytes to the nodes.
void MapPush(benchmark::State& state) {
  const MapSession session(state.range(0), 0);
  const std::vector<std::string> pushes = MakePushes(state.range(0));
  for (size_t next = 0; auto _ : state) small::DeliverMessage(unitMessage, pushes[next++ % pushes.size()]);
  MapSession::Require("slg_map_city.ani", state.range(0) / 3);
}
BENCHMARK(MapPush)->Arg(500)->Arg(8000)->Unit(benchmark::kMicrosecond);

/// Lets the camera ask, and answers how long the frame takes in which the reply comes: from its bytes to the nodes.
double ReceiveView(MapSession& session, const std::string& reply) {
  session.server.ReplyWith("Protocol6001", reply);
  small::SetCamera(small::camera);
  while (!session.server.IsBusy()) small::AdvanceFrames(1);
  const auto start = std::chrono::steady_clock::now();
  while (session.server.IsBusy()) small::AdvanceFrames(1);
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

/// Neither the record nor the screen has any of the units, or of their owners.
void ReplyAllNew(benchmark::State& state) {
  MapSession session(0, 0);
  const std::string reply = host::pb::encodeAny(MakeView(state.range(0))), nothing = host::pb::encodeAny(MakeView(0));
  for (auto _ : state) {
    ReceiveView(session, nothing);
    gSLGData.unitMapCache.clear();
    gSLGData.player.clear();
    state.SetIterationTime(ReceiveView(session, reply));
  }
  MapSession::Require("slg_map_city.ani", state.range(0) / 3);
}

void ReplyFivePercentChanged(benchmark::State& state) {
  MapSession session(state.range(0), 0);
  Protocol6001Reply view = MakeView(state.range(0));
  const std::string before = host::pb::encodeAny(view);
  for (size_t place = 0; place < view.unit.size(); place += 20) view.unit[place] = MakeUnit(view.unit[place].id, 1);
  const std::string after = host::pb::encodeAny(view);
  for (bool isAfter = false; auto _ : state) {
    state.SetIterationTime(ReceiveView(session, (isAfter = !isAfter) ? after : before));
  }
  MapSession::Require("slg_map_city.ani", state.range(0) / 3);
}

/// The share of the codec in those two.
void ReplyDecoding(benchmark::State& state) {
  const MapSession session(0, 0);
  const std::string reply = host::pb::encodeAny(MakeView(state.range(0)));
  for (auto _ : state) benchmark::DoNotOptimize(host::pb::decodeAny<Protocol6001Reply>(reply));
}

BENCHMARK(ReplyAllNew)
    ->Name("MapViewReply/all_new")
    ->Arg(2000)
    ->Arg(8000)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK(ReplyFivePercentChanged)
    ->Name("MapViewReply/5%_changed")
    ->Arg(2000)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK(ReplyDecoding)->Name("MapViewReply/decoding")->Arg(2000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
