/*
 * Times the reward dialog from its opening through its animation to its closing. The reward is put
 * together once, after the session has started, and every iteration shows the same one. The checks
 * after the loop make the benchmark fail if the dialog stopped short of its list or anything
 * logged an error.
 */
#include <benchmark/benchmark.h>
#include "core/tables.h"
#include "core/windows.h"
#include "demo/app/players.h"
#include "demo/app/session.h"
#include "host/small/log.h"
#include "host/small/screen/display.h"
#include "host/windows.h"
#include "records/player/window_203_custom_reward.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"

namespace game {
namespace {

namespace small = host::small;

Award ThirtyRewards() {
  using enum ZULResourceType;
  // Four resources, two kinds of experience, four heroes and twenty items make the thirty. The
  // tables need at least that many rows, since the result of rowAt is dereferenced directly.
  Award award{.resources = {{GOLD, 50'000}, {WOOD, 20'000}, {DIAMOND, 300}, {TOKEN, 5}}, .exp = 800, .actExp = 40};
  for (int64_t row = 0; row < 4; ++row)
    award.heroes.push_back({.modelId = Table<ct_hero>().rowAt(row)->hero_id, .star = 5});
  for (int64_t row = 0; row < 20; ++row) award.items.push_back({Table<ct_item>().rowAt(row)->ID, 1'200});
  return award;
}

/// In the demo's city: ten rewards are revealed in the slots, the list of all takes their place, and the dialog closes.
void OpenRewardDialog(benchmark::State& state) {
  demo::Session session;
  session.Start();
  session.Login(demo::firstPlayer);
  const CustomRewardParams params{.rewardData = ThirtyRewards()};
  for (auto _ : state) {
    small::RunTurn("opening", [&] { OpenWindow(params); });
    // Without this time the dialog would close before the list is drawn.
    small::Advance(small::animationTime);
    small::RunTurn("closing", [&] { CloseWindow(params.window); });
  }
  const auto dialog = host::WindowManager::GetCurrentWindowManager().GetWindowByID(static_cast<int64_t>(params.window));
  if (dialog->root->getNodeByName("prop_icon")->isVisible()) state.SkipWithError("the list was not drawn");
  for (const std::string& error : small::TakeErrors()) state.SkipWithError(error.c_str());
}
BENCHMARK(OpenRewardDialog)->Name("OpenWindow")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
