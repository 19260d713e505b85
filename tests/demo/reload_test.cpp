/*
 * Empties the heroes, leaves a request and a timer pending, then reloads and checks that data and
 * scene are back and the old timer is dead. Doctest runs the case once for each subcase, so both
 * ways of reloading meet the same checks.
 */
#include "demo/app/screen.h"
#include "host/data_library.h"
#include "host/event_classes.h"
#include "host/small/platform.h"
#include "protocol/module_24_shop.h"
#include "records/heroes/data_hero.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(DemoGame, "a reload starts the game anew for the same player, and keeps nothing of the run before") {
  const size_t heroes = gHeroData.heroes.size();
  REQUIRE(heroes > 0);
  gHeroData.heroes = {};
  server.Replace("Protocol2402", R"({"silence": true})");
  SendRequest(Protocol2402{});
  // Has to fall due within the two minutes waited below, or it would prove nothing.
  host::platform::delay(60, [] { FAIL_CHECK("a timer of the run before"); });
  int starts = 0;
  onStep = [&](Step step) { starts += step == Step::Main; };

  SUBCASE("by the call") { host::DataLibrary::GameReload(true); }
  SUBCASE("by the event") { QueueEvent(host::event_reload_game{.loadNow = true}); }
  Settle();
  CHECK(demo::NameOfScene() == "city");
  CHECK(gHeroData.heroes.size() == heroes);
  CHECK_FALSE(IsScreenBlocked());

  Wait(2min);
  CHECK(starts == 1);
  ForgetEvents();
  host::small::Pause();
  CHECK(EventsAmong({EVENT_TYPE::e_event_type_runtime_pause}).size() == 1);
}

}  // namespace
}  // namespace game
