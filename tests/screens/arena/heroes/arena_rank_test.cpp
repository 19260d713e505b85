/*
 * Drives the hero arena's last-period, reward and server-ranking windows and checks their rows,
 * texts and skins. A case first supplies the data, through window parameters, table rows or
 * gHeroArenaData, then opens the window and presses its buttons. Requests stay pending until the
 * case answers them, which lets it close a window or scroll a list before the reply arrives.
 */
#include "host/scroll_slider.h"
#include "records/arena/data_hero_arena.h"
#include "screens/arena/heroes/window_464_hero_arena_last_rank.h"
#include "tables/ct_wrestle_rank_reward.h"
#include "tests/screens/tasks/ranks/rank_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "the last period shows its servers also without players") {
  const Seen window =
      Open(HeroArenaLastRankParams{{.server = {{.serverId = 8, .score = 50}, {.serverId = 7, .score = 40}}}});
  CHECK(window.Skin() == "empty");
  window.Press("tab", {.id = 2});
  CHECK(Column(window, "slider", "integral_label") == Texts{"50", "40"});
  CHECK(window.Row(1).Skin() == "second");
}

TEST_CASE_FIXTURE(Game, "the last period is shown to nobody who has closed the rewards meanwhile") {
  gHeroArenaData.selfInfo.hasLast = true;
  const Seen window = Open(WindowId::HeroArenaReward);
  window.Press("chakan");
  window.Press("guanbi");
  // The reply to chakan comes only now, after guanbi has closed the rewards.
  Answer<Protocol4003>();
  CHECK_FALSE(IsWindowShow(WindowId::HeroArenaLastRank));
}

TEST_CASE_FIXTURE(Game, "the rewards stay where the player has scrolled them when a lost connection is back") {
  constexpr int64_t daily = 1, weekly = 2, places = 30;
  std::vector<ct_wrestle_rank_reward> rows;
  for (int64_t place = 1; place <= places; ++place) {
    const std::string rank = fmt::format("{0},{0}", place);
    for (const int64_t type : {daily, weekly}) rows.push_back({.rank_type = type, .rank = rank});
  }
  GivenRows<ct_wrestle_rank_reward>(rows);
  const Seen window = Open(WindowId::HeroArenaReward);
  host::GUIScrollSlider& list = ListAt(View(window.Node("slider")));
  list.setScrollOffset(200);
  // The event makes the window ask for 4001 again. Rank 8 in the label proves that the reply was
  // drawn, so the kept offset of 200 is no mere lack of a refresh.
  PushEvent(loadingQueueFinished);
  Answer<Protocol4001>({.selfRank = 8});
  CHECK(window.Text("rank_own_label") == "loc_commander_battle_my_rank(8)");
  CHECK(list.getScrollOffset() == 200);
  window.Press("tab", {.id = 2});
  CHECK(list.getScrollOffset() == 0);
}

TEST_CASE_FIXTURE(Game, "a server opens to its contributors until the next opening") {
  gHeroArenaData.groupInfo.server = {{.serverId = 8, .contrib = {{.player = Ranked(1, 5).player}}}, {.serverId = 7}};
  const Seen window = Open(WindowId::HeroArenaAreaRank);
  // The contributor's row goes in between the two servers: server 7 moves to row 2 but keeps its
  // number 2.
  window.Press("jiantou", {.row = 0});
  CHECK(window.Row(1).Text("res2_anim1/name_label") == "P5");
  CHECK(window.Row(1).Skin("res2_anim2") == "empty");
  CHECK(window.Row(2).Text("number_label") == "2");
  OpenWindow(WindowId::HeroArenaAreaRank);
  CHECK(window.RowCount() == 2);
}

}  // namespace
}  // namespace game
