/*
 * Logs in the first demo player, and reports each error left in the log.
 */
#include "tests/support/demo_game.h"
#include "demo/app/players.h"

namespace game {

DemoGame::DemoGame() {
  Start();
  Login(demo::firstPlayer);
}

DemoGame::~DemoGame() {
  for (const std::string& error : TakeErrors()) FAIL_CHECK("logged: ", error);
}

}  // namespace game
