/// The whole game as `./run` shows it, for tests of several features together:
///
///   TEST_CASE_FIXTURE(DemoGame, "a refused purchase costs nothing") {
///     server.Replace("Protocol2402", R"({"refuse": 3})");
///     RequestShopBuy(…);
///     Settle();
///     CHECK(host::small::player.gold == 50'000);
///   }
///
/// A test of one feature is better off with Game, whose rows and replies are its own.
#pragma once
#include "demo/app/session.h"
#include "tests/support/screens.h"

namespace game {

/// Alice is logged in and in her city, with the tables, texts and server of demo/. A test fails when it leaves an error
/// in the log.
struct DemoGame : demo::Session {
  DemoGame();
  ~DemoGame();
};

}  // namespace game
