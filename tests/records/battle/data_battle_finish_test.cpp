/*
 * Checks how a battle ends: its result is sent to the server, the player is asked when that fails,
 * and the way back leads through loading steps to the city or the map. The fixture enters a match
 * battle and counts how often the result callback runs. Requests stay open until a test answers,
 * refuses or outwaits them, which makes late and repeated replies possible. The last tests cover
 * reports during a running battle and messages on battle reports, which don't block the screen.
 */
#include "records/battle/data_battle_finish.h"
#include "core/window_201_confirm_dialog.h"
#include "host/small/commands.h"
#include "host/small/world/scenes.h"
#include "records/battle/data_battle_report.h"
#include "records/player/data_prompt.h"
#include "tests/support/battles.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using enum host::SCENE_TYPE;
using enum EVENT_TYPE;
using enum BattleMode;

struct Finishes : Game {
  const BattleFinishRecord record{.battleResult = true, .battleStar = 2, .destroy = 61, .mineHeroes = {{.heroId = 4}}};
  int64_t results = 0;

  Finishes() { EnterBattle({PVP, BattlePvpType::Match}); }
  void Finish() {
    // The callback counts results, so a reply that is taken twice shows as 2.
    RequestPvpBattleFinish(record, [this] { ++results; });
  }
  static bool IsAsking() { return IsWindowShow(WindowId::ConfirmDialog); }
};

TEST_CASE_FIXTURE(Finishes, "a finish is sent once and its result kept for the window") {
  Finish();
  Finish();
  const auto request = Answer<Protocol1507>({.propVector = {{.type = 21, .value = 30}}, .reportId = 8});
  CHECK(request == Protocol1507{.battleResult = true,
                                .report = true,
                                .battleStar = 2,
                                .destroy = 61,
                                .mineHeroes = record.mineHeroes,
                                .mineElite = FinishEliteEntry{}});
  CHECK(WaitingRequests().empty());
  CHECK(results == 1);
  CHECK(gBattleData.battleResultData.reportId == 8);
  CHECK_FALSE(gPromptData.playerComment);
  CHECK_FALSE(IsAsking());

  // The second result replaces the first as a whole: the properties of the earlier reply must be
  // gone. An empty callback is allowed.
  RequestPveBattleFinish({.damage = 100}, {});
  CHECK(Answer<Protocol1501>({.winAward = Award{.exp = 5}}).damage == 100);
  CHECK(gBattleData.battleResultData.winAward.exp == 5);
  CHECK(gBattleData.battleResultData.propVector.empty());
  CHECK(gPromptData.playerComment);
}

TEST_CASE_FIXTURE(Finishes, "a finish that fails can be sent again") {
  Finish();
  SUBCASE("refused") { Refuse<Protocol1507>(); }
  SUBCASE("unreadable") {
    // The bytes can't be read as a reply, so the finish must end as a failure and not stay
    // waiting.
    small::DeliverReply(TakeRequest(1507), "\xff");
    CHECK(TakeErrors().size() == 1);
  }
  REQUIRE(IsAsking());
  // The back key answers the question by sending the finish again, with the same record.
  PressBackKey();
  Wait(1s);
  CHECK(Answer<Protocol1507>().battleStar == 2);
  CHECK(results == 1);
  CHECK_FALSE(IsAsking());
}

TEST_CASE_FIXTURE(Finishes, "the question about a failed finish comes back until it is answered") {
  const auto asksAboutFinish = [] {
    return IsAsking() && Seen(WindowId::ConfirmDialog).Says("loc_battle_finish_failed");
  };
  Finish();
  // One second past the time limit, so the request has failed although its reply may still come.
  Wait(requestTimeout + 1s);
  // The other dialog takes the place of the question, which must wait and not push it aside.
  OpenWindow(ConfirmDialogParams{.content = "another"});
  Wait(2s);
  CHECK_FALSE(asksAboutFinish());

  SUBCASE("after the other one") {
    PressBackKey();
    Wait(1s);
    CHECK(asksAboutFinish());
    // Closing the windows is not an answer, so the question returns here as well.
    CloseAllWindows();
    Wait(1s);
    CHECK(asksAboutFinish());
  }
  SUBCASE("a late reply leaves the other one open") {
    // The reply settles the finish, so the question must not return once the other dialog is
    // closed.
    Answer<Protocol1507>();
    CHECK(IsAsking());
    PressBackKey();
    Wait(1s);
    CHECK_FALSE(IsAsking());
  }
}

TEST_CASE_FIXTURE(Finishes, "a late reply to a finish counts once, and only in its battle") {
  Finish();
  Wait(requestTimeout + 1s);
  REQUIRE(IsAsking());

  SUBCASE("while the player thinks") {
    Answer<Protocol1507>();
    Wait(1s);
    CHECK(results == 1);
    CHECK(WaitingRequests().empty());
  }
  SUBCASE("after it was sent again") {
    Seen(WindowId::ConfirmDialog).Press("quxiao");
    // Two replies arrive, one for the request that timed out and one for its repetition; together
    // they count once.
    Answer<Protocol1507>();
    Answer<Protocol1507>();
    Wait(1s);
    CHECK(results == 1);
  }
  SUBCASE("after he has left") {
    Seen(WindowId::ConfirmDialog).Press("confirm");
    Wait(1s);
    CHECK(IsInScene(SCENE_MAIN_CITY));
    // The player has left the battle, so its reply must no longer reach the callback.
    Answer<Protocol1507>();
    CHECK(results == 0);
  }
  SUBCASE("after the host has taken him to the next battle") {
    // The new battle is of the same kind, so the kind can't tell the old reply from a new one. The
    // finish sent afterwards must still count.
    EnterBattle({PVP, BattlePvpType::Match});
    Answer<Protocol1507>();
    CHECK(results == 0);
    Finish();
    Answer<Protocol1507>();
    CHECK(results == 1);
  }
  CHECK_FALSE(IsAsking());
}

TEST_CASE_FIXTURE(Game, "each kind of battle leads back to where it is started") {
  const struct {
    BattleKind kind;
    BattleExit exit;
    host::SCENE_TYPE scene;
    EventId onArrival;
    int64_t mapFetches;
  } ways[] = {
      {{PVP, BattlePvpType::Match}, {}, SCENE_MAIN_CITY, e_event_type_show_season_window, 0},
      {{PVP, BattlePvpType::BeatSelf}, {}, SCENE_MAIN_CITY, e_event_type_city_layout_window, 0},
      {{PVP, BattlePvpType::Ore}, {}, SCENE_MAIN_CITY, e_event_type_ore_main_window, 0},
      {{PVP, BattlePvpType::Expedition_Hero}, {}, SCENE_MAIN_CITY, e_event_type_expedition_main_window, 0},
      {{PVP, BattlePvpType::Arena}, {}, SCENE_MAIN_CITY, e_event_type_hero_arena_battle_back, 0},
      {{PVE, BattlePveType::NewHand}, {}, SCENE_WORLD_MAP, {}, 1},
      {{PVE, BattlePveType::GVE}, {}, SCENE_MAIN_CITY, e_event_type_gve_rally_battle_end_open_rally_map, 0},
      {{PVE, BattlePveType::WarLord}, {true}, SCENE_MAIN_CITY, e_event_type_show_warlord_detail_window, 0},
      {{PVE, BattlePveType::BossBattle}, {}, SCENE_MAIN_CITY, e_event_type_activity_boss_window, 0},
      {{PVE, BattlePveType::InstanceBoss}, {}, SCENE_MAIN_CITY, e_event_type_instance_boss_window, 0},
      {{PVE, BattlePveType::InstanceBoss}, {.isUnfought = true}, SCENE_MAIN_CITY, {}, 1},
  };
  for (const auto& way : ways) {
    CAPTURE(way.kind.battleType);
    EnterBattle(way.kind);
    ForgetEvents();
    // Entering the battle may have fetched data itself, so the counters start again just before
    // the way back.
    small::network.playerDataFetches = small::network.worldMapFetches = 0;
    small::RunTurn("a tap", [&] { QuitBattle(way.kind, way.exit); });
    // The second tap comes in a turn of its own while the first is still leading away; a single
    // fetch of the player's data shows that it started nothing.
    small::RunTurn("a second tap", [&] { QuitBattle(way.kind, way.exit); });
    Wait(100ms);
    CHECK(IsInScene(way.scene));
    CHECK(small::network.playerDataFetches == 1);
    CHECK(small::network.worldMapFetches == way.mapFetches);
    // An empty event id stands for a way that announces nothing on arrival.
    if (way.onArrival != EventId()) CHECK(CountEvents(way.onArrival) == 1);
  }
}

TEST_CASE_FIXTURE(Game, "a map that the server does not grant any more is replaced by the city") {
  for (const int64_t pvpType : {BattlePvpType::CorpsWar, BattlePvpType::CorpsCard, BattlePvpType::Corps4Battle}) {
    CAPTURE(pvpType);
    EnterBattle({PVP, pvpType});
    QuitBattle({PVP, pvpType});
    // The replies that the map needs are refused, so the way must end in the city instead of
    // waiting for them.
    for (const int64_t request : WaitingRequests()) {
      TakeRequest(request);
      small::DeliverRefusal(request, 1);
    }
    Wait(100ms);
    CHECK(IsInScene(SCENE_MAIN_CITY));
  }
  CHECK(small::network.playerDataFetches == 3);
}

TEST_CASE_FIXTURE(Game, "a step that never ends is told so, and one that has ended is not") {
  std::vector<int> missed;
  // The first step waits for no event and ends at once. The second waits for an event that is
  // never raised, so after 3 s its deadline alone may have been reported.
  QueueLoadingStep(5, "quick", {}, [] {}, StepDeadline{1s, [&] { missed.push_back(5); }});
  QueueLoadingStep(10, "stuck", EventId(4711), [] {}, StepDeadline{2s, [&] { missed.push_back(10); }});
  ReplaceScene(SCENE_MAIN_CITY);
  Wait(3s);
  CHECK(missed == std::vector{10});
}

TEST_CASE_FIXTURE(Game, "the deadline of a step is not taken for that of a later one, also by the next player") {
  int64_t missed = 0;
  QueueLoadingStep(10, "his", EventId(4711), [] {}, StepDeadline{2s, [&] { ++missed; }});
  ReplaceScene(SCENE_MAIN_CITY);
  Wait(1s);
  small::EnterScene(SCENE_MAIN_CITY);
  ResetPlayerRecords();
  // The new step has the same order and event as the old one but no deadline. 1 s + 2 s go past
  // the old limit of 2 s, so a timer that recognised its step by these values would fire here.
  QueueLoadingStep(10, "the next player's", EventId(4711), [] {});
  ReplaceScene(SCENE_MAIN_CITY);
  Wait(2s);
  CHECK(missed == 0);
}

TEST_CASE_FIXTURE(Finishes, "what a running battle tells the server neither blocks the screen nor waits its turn") {
  for (int time = 0; time < 2; ++time) {
    FreshBattleSyncToServer(record);
    RequestSyncBattleStarToServer(2);
    RequestBattleOperationSync(7001, {});
  }
  // Unlike a finish, these reports are not dropped while an equal one is waiting: both rounds go
  // out, in the order of the calls.
  CHECK(WaitingRequests() == Numbers{1502, 1503, 1504, 1502, 1503, 1504});
  CHECK_FALSE(IsScreenBlocked());
  CHECK(Answer<Protocol1502>() ==
        Protocol1502{.battleScene = 1, .mineHeroes = record.mineHeroes, .mineElite = FinishEliteEntry{}});
  CHECK(Answer<Protocol1504>() == Protocol1504{.recordId = 7001, .operation = {BattleOperation{}}});
}

TEST_CASE_FIXTURE(Game, "a message on a report is left once, and who reports one is thanked when the server has it") {
  int left = 0;
  // The second tap falls while the first message is waiting, so one request goes out and the
  // callback runs once.
  for (int tap = 0; tap < 2; ++tap) RequestBattleLeaveMessage(BattlePvpType::Ore, 8, "Mine now", [&] { ++left; });
  RequestReportBattleLeaveMessage(BattlePvpType::Arena, 9);
  CHECK(WaitingRequests() == Numbers{1517, 1519});
  CHECK_FALSE(IsScreenBlocked());
  // The thanks must wait for the server's reply.
  CHECK(small::toasts.Texts().empty());

  CHECK(Answer<Protocol1517>() == Protocol1517{.pvpType = BattlePvpType::Ore, .reportId = 8, .content = "Mine now"});
  CHECK(left == 1);
  CHECK(Answer<Protocol1519>() == Protocol1519{.pvpType = BattlePvpType::Arena, .reportId = 9});
  CHECK(LastToast() == "loc_chat_report_succ_tips");
}

}  // namespace
}  // namespace game
