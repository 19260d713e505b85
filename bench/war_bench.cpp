/// What the server's news of the alliance war's battlefield cost, together with the small host's own share.
#include <benchmark/benchmark.h>
#include "core/windows.h"
#include "demo/app/players.h"
#include "demo/app/session.h"
#include "host/pb.h"
#include "records/alliance/data_corps_battle.h"

namespace game {
namespace {

std::string AllPointsFallTo(const AvaAlliance& alliance) {
  Message24201 change;
  for (const auto& [pointId, point] : gCorpsBattleData.pointList) {
    change.point[pointId] = {
        .id = pointId, .occupier = AvaOccupier{alliance.simple->alliId, "alliance"}, .memberCount = 2};
  }
  return host::pb::encodeAny(change);
}

/// From its bytes to the map and the HUD. That the HUD is drawn once is a test of window 753.
void WarPush(benchmark::State& state) {
  demo::Session session;
  session.Start();
  session.Login(demo::firstPlayer);
  host::small::RunTurn("the battlefield", OpenCorpsBattleMap);
  session.Settle();
  if (!IsWindowShow(WindowId::CorpsBattleHud)) return state.SkipWithError("the battlefield has not opened");

  const std::string messages[] = {AllPointsFallTo(gCorpsBattleData.mineAlliance),
                                  AllPointsFallTo(gCorpsBattleData.otherAlliance)};
  size_t sent = 0;
  for (auto _ : state) host::small::DeliverMessage(24201, messages[sent++ % 2], 0);
  state.counters["points"] = static_cast<double>(gCorpsBattleData.pointList.size());
}
BENCHMARK(WarPush)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
