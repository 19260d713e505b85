/// What the windows that are always on the screen cost in the city, together with the small host's own share.
#include <benchmark/benchmark.h>
#include "bench/large_player.h"
#include "core/events.h"
#include "demo/app/players.h"
#include "host/small/runtime.h"
#include "records/heroes/data_hero.h"

namespace game {
namespace {

void EnterCity(demo::Session& session) {
  StartForLargePlayer(session);
  GiveLargeReplies(session.server);
  session.Login(demo::firstPlayer);
}

/// Every sixtieth also writes the clock and runs the checks of a second. The argument is the number of heroes.
void HudFrame(benchmark::State& state) {
  demo::Session session;
  EnterCity(session);
  if (state.range(0) == 0) gHeroData = {};
  for (auto _ : state) host::small::AdvanceFrames(1);
}
BENCHMARK(HudFrame)->Arg(0)->Arg(heroCount)->Unit(benchmark::kMicrosecond);

void HudFrameItemsUpdated(benchmark::State& state) {
  demo::Session session;
  EnterCity(session);
  for (auto _ : state) host::small::RunTurn("items", [] { PushEvent(EVENT_TYPE::e_event_type_items_updated); });
}
BENCHMARK(HudFrameItemsUpdated)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
