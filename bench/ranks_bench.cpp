/*
 * Times the player ranking window from opening to closing over a board filled beforehand. The rows
 * are built once, outside the timed loop, and lent to the record by swapping for each opening, so
 * the figures contain neither the making nor the copying of rows. The argument sets the number of
 * rows.
 */
#include <benchmark/benchmark.h>
#include "core/windows.h"
#include "demo/app/players.h"
#include "demo/app/session.h"
#include "host/small/log.h"
#include "host/small/screen/display.h"
#include "records/tasks/data_rank.h"
#include "screens/tasks/ranks/window_299_player_rank.h"

namespace game {
namespace {

/// The ranking window opens on a board of so many rows, which has been decoded before.
void RankBoardOpening(benchmark::State& state) {
  demo::Session session;
  session.Start();
  session.Login(demo::firstPlayer);
  RankStore::Rows rows;
  for (int64_t rank = 1; rank <= state.range(0); ++rank) {
    // Scores fall as ranks rise, 999,999 for rank 1 and 999,900 for rank 100, so the rows are
    // already in order.
    rows.push_back(
        {.rank = rank,
         .score = 1'000'000 - rank,
         .player = PlayerSummary{.playerId = 5000 + rank, .name = PlayerText(fmt::format("Player {}", rank))},
         .alliance = AllianceSummary{502, "Northern Wolves", 102, 202}});
  }
  for (auto _ : state) {
    RankStore::Rows& board = gRankData.rankData[{RankRange::Server, RankType::PlayerPower}];
    board.swap(rows);
    host::small::RunTurn("opening", [] { OpenWindow(PlayerRankParams{}); });
    board.swap(rows);  // before the closing empties the record
    host::small::RunTurn("closing", [] { CloseWindow(WindowId::PlayerRank); });
  }
  for (const std::string& error : host::small::TakeErrors()) state.SkipWithError(error.c_str());
}
BENCHMARK(RankBoardOpening)->Name("RankBoard")->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
