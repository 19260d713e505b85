/*
 * Replies are fed in by hand here: a test answers or refuses Protocol1121, then looks at the
 * window's parameters, at gVisitData and at the commands the small host has recorded. A profile
 * that is already loaded goes straight to VisitPlayerCityById, while a visit by player id has to
 * wait for the answer first. The medal test stands apart and needs nothing but table rows.
 */
#include "records/player/data_player_profile.h"
#include "host/small/commands.h"
#include "records/player/data_visit.h"
#include "shared/players/profile_openers.h"
#include "shared/players/window_901_player_info_main.h"
#include "tables/ct_new_rank.h"
#include "tests/support/screens.h"

namespace game {
namespace {

Texts Visits() { return host::small::commands.Named("VisitPlayerCityById"); }

TEST_CASE_FIXTURE(Game, "a profile opens with its heroes in the order of their camps, and its city needs no request") {
  StandInFor(WindowId::PlayerInfoMain);
  OpenOtherPlayerInfoWindow(7);
  const std::vector<CampHero> mixed = {{.bid = 9}, {.bid = 4}}, sorted = {{.bid = 4}, {.bid = 9}};
  CHECK(Answer<Protocol1121>({.playerId = 7, .attack = mixed, .defense = mixed}).playerId == 7);
  const Protocol1121Reply expected{.playerId = 7, .attack = sorted, .defense = sorted};
  CHECK(ParamsOf<PlayerInfoMainParams>().playerData == expected);
  // Opening a profile does not make its player the owner of a visit; that happens only in
  // VisitCityOf below.
  CHECK_FALSE(gVisitData.owner);

  VisitCityOf(expected);
  CHECK(WaitingRequests().empty());
  CHECK(gVisitData.owner == expected);
  CHECK(Visits() == Texts{"VisitPlayerCityById(7)"});
}

TEST_CASE_FIXTURE(Game, "a visit fetches the profile of its own player, also while another's is held") {
  // Player 7 and his skin are left over from an earlier visit, so a stale owner or skin would show
  // up in the checks for player 8.
  gVisitData = {.owner = Protocol1121Reply{.playerId = 7}, .skinName = "pvp_scuffle"};
  RequestVisitOtherCity(8, WindowId::HeroArena);
  Refuse<Protocol1121>();
  CHECK(Visits().empty());
  CHECK_FALSE(gVisitData.backWindow);
  CHECK_FALSE(IsScreenBlocked());

  RequestVisitOtherCity(8, WindowId::HeroArena);
  Answer<Protocol1121>({.playerId = 8});
  CHECK(Visits() == Texts{"VisitPlayerCityById(8)"});
  CHECK(gVisitData.owner->playerId == 8);
  CHECK(gVisitData.backWindow == WindowId::HeroArena);
  CHECK(gVisitData.skinName.empty());
}

TEST_CASE_FIXTURE(Game, "medals give the last rank before the first that asks for more") {
  // By id the goals run 10, 100, 300, 200, 500, which is not ascending. A badge of 250 stops at
  // row 3, which asks for 300, and gets row 2 although row 4 asks only for 200. A badge of 0 still
  // gets row 1.
  GivenRows<ct_new_rank>({{2, 100}, {1, 10}, {3, 300}, {4, 200}, {5, 500}});
  for (const auto& [badge, index] :
       std::map<int64_t, int64_t>{{0, 1}, {99, 1}, {100, 2}, {250, 2}, {300, 4}, {900, 5}}) {
    CHECK(GetPlayerRankData(badge).index == index);
    CHECK(GetPlayerRankData(badge).cfg->id == index);
  }
}

}  // namespace
}  // namespace game
