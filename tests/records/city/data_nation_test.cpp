/*
 * Checks what a change of nation costs and what the client does with the server's reply, in time
 * or late.
 */
#include "records/city/data_nation.h"
#include "host/scenes.h"
#include "host/small/commands.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "tables/ct_battle_config.h"
#include "tests/support/game.h"

namespace game {
namespace {

using host::small::player;

TEST_CASE_FIXTURE(Game, "the first nation is free, and each change costs more up to a limit") {
  // The price starts at 500 and rises by 100 with each further change up to the fifth: 3 changes
  // give 500 + 2 * 100 = 700, and 5 or 9 give 900.
  GivenRows<ct_battle_config>({{106, "500"}, {107, "100"}, {108, "5"}});
  for (const auto& [changes, price] : {std::pair{0, 0}, {1, 500}, {3, 700}, {5, 900}, {9, 900}}) {
    player.changeNationNum = changes;
    CHECK(GetNationChangePrice() == price);
  }
}

TEST_CASE_FIXTURE(Game, "the player has the nation that the server answers, which also takes the price") {
  player.diamond = 1'000;
  RequestSelectNation(4);
  SUBCASE("in time") {}
  SUBCASE("late, when he has gone elsewhere") {
    Wait(requestTimeout);
    host::small::EnterScene(host::SCENE_TYPE::SCENE_WORLD_MAP);
  }
  CHECK(Answer<Protocol1110>({.nationType = 4, .changeCount = 2}).nationType == 4);
  CHECK(player.nation == 4);
  CHECK(player.changeNationNum == 2);
  // The client itself takes no diamonds when the reply comes.
  CHECK(player.diamond == 1'000);
  CHECK(CountEvents(EVENT_TYPE::e_event_nation_window_close) == 1);
  Wait(100ms);
  CHECK_MESSAGE(host::small::commands.Contains("GameReload(true)"), "the city is still that of the old nation");
}

}  // namespace
}  // namespace game
