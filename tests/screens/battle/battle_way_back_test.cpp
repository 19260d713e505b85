// What is fetched on the way back from a battle, and what becomes of the way when that is late.
#include "core/timeutils.h"
#include "host/small/world/scenes.h"
#include "protocol/module_40_wrestle.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_rally.h"
#include "records/battle/data_battle_finish.h"
#include "tests/support/battles.h"
#include "tests/support/game.h"

namespace game {
namespace {

namespace small = host::small;
using enum host::SCENE_TYPE;
using enum BattleMode;

// Enters the battle, quits it and waits 100ms. What the exit asks of the server is left
// unanswered, so the tests can inspect, answer or refuse it.
void FightAndQuit(const BattleKind& kind, const BattleExit& exit = {}) {
  EnterBattle(kind);
  small::RunTurn("a tap", [&] { QuitBattle(kind, exit); });
  Wait(100ms);
}

TEST_CASE_FIXTURE(Game, "the way back from the arena fetches it anew, and new rivals for who goes on") {
  FightAndQuit({PVP, BattlePvpType::Arena});
  CHECK(WaitingRequests() == Numbers{4001});
  // Settles the first request, so that the list below holds only what the second exit asks for.
  Refuse<Protocol4001>();
  FightAndQuit({PVP, BattlePvpType::Arena}, {.isContinueChallenge = true});
  CHECK(WaitingRequests() == Numbers{4001, 4002});
  CHECK(IsInScene(SCENE_MAIN_CITY));
}

TEST_CASE_FIXTURE(Game, "the attacks that are left are counted anew after a battle, whichever way leads out of it") {
  // Both are filled beforehand; left empty, they would pass the checks below without anything
  // having been cleared.
  gBattleData.pvpSeasonInfo.emplace();
  gBattleData.warLordData.emplace();
  EnterBattle({PVP, BattlePvpType::Match});
  LeaveBattle([] {});
  Wait(100ms);
  CHECK(IsInScene(SCENE_MAIN_CITY));
  CHECK_FALSE(gBattleData.pvpSeasonInfo);
  CHECK_FALSE(gBattleData.warLordData);
}

TEST_CASE_FIXTURE(Game, "the way back from a rally fetches it and then its map, unless it is over") {
  constexpr int64_t rallyId = 801;
  const RallyDetail rally{.rally = RallySummary{.rallyId = rallyId, .gve = RallyTarget{.endAt = timeutils::Now() + 1h}},
                          .member = {{.player = PlayerSummary{.playerId = playerId}}}};
  RequestRallyList();
  Answer<Protocol1851>({.rally = {*rally.rally}});
  ServerSends(21852, Message21852{.rallyIds = {rallyId}});
  gGVEData.rallyMapData.rallyId = rallyId;

  FightAndQuit({PVE, BattlePveType::GVE});
  CHECK(IsInScene(SCENE_MAIN_CITY));
  // Answer hands back the request it settles, so the id that was sent can be compared.
  CHECK(Answer<Protocol1852>({.rally = rally}).rallyId == rallyId);
  CHECK(Answer<Protocol1859>().rallyId == rallyId);

  // The rally ends an hour after the test began, so this takes the clock to its end and the same
  // exit asks for nothing.
  Wait(1h);
  FightAndQuit({PVE, BattlePveType::GVE});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Game, "a war that is over leads to its window, but not once the player has gone on without it") {
  constexpr auto showsWar = EVENT_TYPE::e_event_type_show_corps_battle_main_window;
  FightAndQuit({PVP, BattlePvpType::CorpsWar});
  // The battle is not left before the answer comes or its time runs out; both cases below start
  // from here.
  REQUIRE(IsInScene(SCENE_BATTLE));

  SUBCASE("in time") {
    Answer<Protocol4201>();
    Wait(100ms);
    CHECK(IsInScene(SCENE_MAIN_CITY));
    CHECK(CountEvents(showsWar) == 1);
  }
  SUBCASE("during his next battle") {
    Wait(requestTimeout + 1s);
    CHECK(IsInScene(SCENE_MAIN_CITY));
    EnterBattle({PVP, BattlePvpType::Match});
    // The answer to the first battle's request comes in the middle of the second and must not take
    // him out of it.
    Answer<Protocol4201>();
    Wait(100ms);
    CHECK(IsInScene(SCENE_BATTLE));
  }
}

}  // namespace
}  // namespace game
