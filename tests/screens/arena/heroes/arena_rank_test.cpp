#include "records/arena/data_hero_arena.h"
#include "screens/arena/heroes/window_464_hero_arena_last_rank.h"
#include "tests/screens/tasks/ranks/rank_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "the last period shows its servers also without players") {
  OpenWindow(HeroArenaLastRankParams{{.server = {{.serverId = 8, .score = 50}, {.serverId = 7, .score = 40}}}});
  const Seen window(WindowId::HeroArenaLastRank);
  CHECK(window.Skin() == "empty");
  window.Press("tab", {.id = 2});
  CHECK(Column(window, "slider", "integral_label") == Texts{"50", "40"});
  CHECK(window.Row(1).Skin() == "second");
}

TEST_CASE_FIXTURE(Game, "the last period is shown to nobody who has closed the rewards meanwhile") {
  gHeroArenaData.selfInfo.hasLast = true;
  OpenWindow(WindowId::HeroArenaReward);
  const Seen window(WindowId::HeroArenaReward);
  window.Press("chakan");
  window.Press("guanbi");
  Answer<Protocol4003>();
  CHECK_FALSE(IsWindowShow(WindowId::HeroArenaLastRank));
}

TEST_CASE_FIXTURE(Game, "a server opens to its contributors until the next opening") {
  gHeroArenaData.groupInfo.server = {{.serverId = 8, .contrib = {{.player = Ranked(1, 5).player}}}, {.serverId = 7}};
  OpenWindow(WindowId::HeroArenaAreaRank);
  const Seen window(WindowId::HeroArenaAreaRank);
  window.Press("jiantou", {.row = 0});
  CHECK(window.Row(1).Text("res2_anim1/name_label") == "P5");
  CHECK(window.Row(1).Skin("res2_anim2") == "empty");
  CHECK(window.Row(2).Text("number_label") == "2");
  OpenWindow(WindowId::HeroArenaAreaRank);
  CHECK(window.RowCount() == 2);
}

}  // namespace
}  // namespace game
