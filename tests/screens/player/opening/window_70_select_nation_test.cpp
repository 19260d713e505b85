/*
 * Plays the choice of a nation, both as a new player's first choice and as a later, paid change.
 * The way is the same: pick a nation, press the main button, confirm in the box, and answer
 * Protocol1110. What follows differs: a first choice leads to the main city, a change to a reload
 * of the game.
 */
#include "screens/player/opening/window_70_select_nation.h"
#include "core/settings.h"
#include "host/small/platform.h"
#include "protocol/module_11_player.h"
#include "tests/screens/city/city_game.h"

namespace game {
namespace {

struct NationGame : CityGame {
  NationGame() { GivenTable("ct_battle_config", "id,value\n106,500\n107,100\n108,5\n"); }
};

TEST_CASE_FIXTURE(NationGame, "a new player may take any open nation, cannot leave without one, and goes to the city") {
  EnterScene(host::SCENE_TYPE::SCENE_SELECT_NATION);
  const Seen window(WindowId::SelectNation);
  CHECK(Settings::getBool(PlayerKey(hasSeenFilmSetting)));
  CHECK(window.Text("icon2_desc_label") == "loc_nation_choose_talent");
  // The back key must leave the window open, or the press on the next line would find nothing.
  PressBackKey();
  window.Press("normalBtn");
  CHECK(Seen(WindowId::NationBox).Text("confirmTxt") == "loc_country_confirm_usa");
  Seen(WindowId::NationBox).Press("yes");
  CHECK(Answer<Protocol1110>({.nationType = 1}).nationType == 1);
  Wait(100ms);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY));
}

TEST_CASE_FIXTURE(NationGame, "a new player whose nation comes late goes to the city all the same") {
  EnterScene(host::SCENE_TYPE::SCENE_SELECT_NATION);
  Seen(WindowId::SelectNation).Press("normalBtn");
  Seen(WindowId::NationBox).Press("yes");
  // The first request runs out unanswered; the window must then allow a second try, whose reply
  // still leads to the city.
  Wait(requestTimeout);
  Seen(WindowId::SelectNation).Press("normalBtn");
  Answer<Protocol1110>({.nationType = 1});
  Wait(100ms);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY));
}

TEST_CASE_FIXTURE(NationGame, "the screen is drawn at its full rate only while the nations are shown") {
  // Two rounds, so that the high rate is both taken again and given back again when the window is
  // reopened.
  for (int opening = 0; opening < 2; ++opening) {
    OpenWindow(WindowId::SelectNation);
    CHECK(host::small::IsHighUsage());
    Seen(WindowId::SelectNation).Press("back");
    CHECK_FALSE(host::small::IsHighUsage());
  }
}

TEST_CASE_FIXTURE(NationGame, "a change needs another open nation and its price, and ends in a reload") {
  player.changeNationNum = 2;
  // One short of the price of 600, which is the 500 of row 106 and one 100 of row 107.
  player.diamond = 599;
  const Seen window = Open(WindowId::SelectNation);
  window.Press("normalBtn");
  CHECK(LastToast() == "loc_countrychange_info3");
  window.Press("nation", {.id = 5});
  window.Press("normalBtn");
  CHECK_FALSE(IsWindowShow(WindowId::NationBox));

  // The button's id is not the nation's type: button 2 asks for nationType 5, as the request below
  // shows.
  window.Press("nation", {.id = 2});
  window.Press("normalBtn");
  CHECK(Seen(WindowId::NationBox).Text("confirmTxt") == "loc_countrychange_info4(600)");
  // With 599 diamonds the box still opens, but its confirmation sends nothing.
  Seen(WindowId::NationBox).Press("yes");
  CHECK(WaitingRequests().empty());

  player.diamond = 600;
  window.Press("normalBtn");
  Seen(WindowId::NationBox).Press("yes");
  CHECK(Answer<Protocol1110>({.nationType = 5, .changeCount = 3}).nationType == 5);
  // The reply itself takes no diamonds from the player's record.
  CHECK(player.diamond == 600);
  Wait(100ms);
  CHECK(commands.Contains("GameReload(true)"));
}

}  // namespace
}  // namespace game
