/*
 * Checks how the client's record of a war between two alliances, gCorpsCard, follows what the
 * server tells it. The cases deliver partial messages, either as the reply to opening the scene or
 * as a push, and then read back the record, the events, the windows and the waiting requests.
 * Requests are answered by hand, so each case fixes the order in which messages reach the record.
 */
#include "records/alliance/data_corps_card.h"
#include "tables/ct_corps_table_task.h"
#include "tests/records/alliance/war_game.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum host::SCENE_TYPE;

// The two references are bound to the global record, so a case sees the state after each message
// without reading it anew.
struct CardWar : WarGame {
  CorpsCardSide &mine = gCorpsCard.mineAlliance, &enemy = gCorpsCard.otherAlliance;

  static CardWarSide Side(int64_t allianceId, int64_t defeated = 0) {
    return {.simple = AllianceSummary{.alliId = allianceId}, .defeated = defeated};
  }
  // Every city has the same holder, so only the alliance id can decide on which side it stands.
  static CardWarCity City(int64_t allianceId, int64_t pointId, int64_t score = 100) {
    return {.player = PlayerSummary{.playerId = ingrid, .alliId = allianceId}, .pointId = pointId, .currScore = score};
  }
  static void Enter(const Protocol4605Reply& map) {
    OpenCorpsCardScene();
    Answer<Protocol4605>(map);
    CheckArrivesIn(SCENE_CORPS_CARD);
  }
  static void Tell(const Message24601& change) { ServerSends(24601, change); }
  static Numbers PointsOf(const CorpsCardSide& side) {
    Numbers points;
    for (const auto& [pointId, city] : side.cities) points.push_back(pointId);
    return points;
  }
};

TEST_CASE_FIXTURE(CardWar, "a map of the card war keeps what it leaves out, except that heroes are unlocked") {
  GivenRows<ct_corps_table_task>({{.id = 3}, {.id = 5}});
  Enter({.player = CardWarPlayer{3}, .mine = Side(corpsId), .other = Side(enemyId), .tasks = {{5}}, .upHeroId = {401}});
  CHECK(HasFoughtInCardWar(401));
  // Only the tasks are named here. The count of 3 and the enemy must survive, and task 3 joins
  // task 5, but hero 401 must be free again.
  Enter({.tasks = {{3}}});
  CHECK_FALSE(HasFoughtInCardWar(401));
  CHECK(Numbers{gCorpsCard.atkCount, enemy.simple->alliId} == Numbers{3, enemyId});
  CHECK(TaskIds(GetCorpsCardTask()) == Numbers{3, 5});
  // A zero that is sent is a value, unlike a player that is left out, so it overwrites the 3.
  Enter({.player = CardWarPlayer{0}});
  CHECK(gCorpsCard.atkCount == 0);
}

TEST_CASE_FIXTURE(CardWar, "cities stand on their side until there is another enemy, in whichever order it is told") {
  constexpr int64_t nextEnemy = 9, stranger = 10;
  // The cities are told before either side is known, so they have to be kept until the map names
  // the alliances. Point 1 is told for both alliances and must show on both sides.
  Tell({.player = {City(corpsId, 1), City(enemyId, 1), City(enemyId, 2)}});
  Enter({.mine = Side(corpsId), .other = Side(enemyId)});
  // The stranger's side must not replace the enemy, and its city 3 must land nowhere. City 2 is
  // already known, so its score goes from 100 to 0.
  Tell({.alliance = {Side(stranger), Side(enemyId, 1)}, .player = {City(enemyId, 2, 0), City(stranger, 3)}});
  CHECK(PointsOf(mine) == Numbers{1});
  CHECK(PointsOf(enemy) == Numbers{1, 2});
  CHECK(Numbers{enemy.cities.at(2).currScore, enemy.defeated, mine.simple->alliId} == Numbers{0, 1, corpsId});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_corps_card_update_map) == 2);

  // Each subcase runs the whole case again from its start. Whatever the order, points 1 and 2 of
  // the old war must be gone.
  const std::vector<CardWarCity> nextWar{City(corpsId, 4), City(nextEnemy, 5)};
  SUBCASE("the enemy first") {
    Enter({.other = Side(nextEnemy)});
    Tell({.player = nextWar});
  }
  SUBCASE("together") { Tell({.alliance = {Side(nextEnemy)}, .player = nextWar}); }
  SUBCASE("the cities first") {
    // City 5 belongs to an alliance that is not yet the enemy, and city 4 comes before the old war
    // is cleared. Both must outlast the change of enemy that follows.
    Tell({.player = nextWar});
    Enter({.other = Side(nextEnemy)});
  }
  CHECK(PointsOf(mine) == Numbers{4});
  CHECK(PointsOf(enemy) == Numbers{5});
}

TEST_CASE_FIXTURE(CardWar, "a round is announced once") {
  StandInFor(WindowId::CorpsCardClear);
  // The steps build on each other: the second 2 is silent because it was announced already, and
  // the 0 makes the last 2 news again.
  for (const auto& [defeated, isAnnounced] : {std::pair{0, false}, {2, true}, {2, false}, {0, false}, {2, true}}) {
    enemy.defeated = defeated;
    OpenClearWarTip();
    CHECK(IsWindowShow(WindowId::CorpsCardClear) == isAnnounced);
    CloseWindow(WindowId::CorpsCardClear);
  }
}

TEST_CASE_FIXTURE(CardWar, "claiming all of the card war's tasks pays once and leaves those in progress") {
  GivenRows<ct_corps_table_task>({{.id = 3}, {.id = 5}, {.id = 9}});
  Enter({.tasks = {{5, TaskState::Claimable}, {3, TaskState::InProgress}, {9, TaskState::Claimable}}});
  // Starting at -1 shows that the callback ran, and the 0 that it ran after the tasks were
  // updated.
  int64_t leftToClaim = -1;
  RequestCorpsCardTaskReward(0, [&] { leftToClaim = GetCorpsCardTaskRed(); });
  // The same claim is repeated while the first one waits. It must not be sent, so one reply leaves
  // nothing waiting and the gold rises by 100 only once.
  RequestCorpsCardTaskReward(0);
  Answer<Protocol4607>({.award = hundredGold});
  CHECK(WaitingRequests().empty());
  CHECK(Numbers{leftToClaim, small::player.gold} == Numbers{0, 1100});
  CHECK(TaskIds(GetCorpsCardTaskShow()) == Numbers{3});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_activity_red_point_update) == 1);
}

TEST_CASE_FIXTURE(EventGame, "signing up for the card war shows in its event") {
  // The event is given without an applyStage, so handling the first reply has to supply one before
  // applied can be read.
  GivenEvent(ActivityType::rockoverBattle, {.tableWar = TableWarDetail{.stage = 1}});
  for (const auto& [isApply, operation] : {std::pair{true, 1}, {false, 2}}) {
    RequestCorpsCardSignUp(eventId, isApply);
    CHECK(Answer<Protocol4602>().operation == operation);
    CHECK(ReadActivity(eventId).tableWar->applyStage->applied == isApply);
  }
}

TEST_CASE_FIXTURE(CardWar, "an attack on a city begins with nobody, and takes along who is set for it") {
  const BattleJson granted = GivenBattle();
  // Heroes left from before must be dropped by the request. Confirming then finds nobody, shows
  // the toast and sends nothing.
  gCorpsCard.joinHeroes = {{4, 1}};
  RequestCorpsCardBattle(City(enemyId, 2));
  ConfirmTroops(EmBattleType::CorpsCard);
  CHECK(LastToast() == "loc_no_army");
  CHECK(WaitingRequests().empty());

  RequestCorpsCardBattle(City(enemyId, 2));
  // The heroes are set after the request, as the request empties the choice.
  gCorpsCard.joinHeroes = {{4, 2}};
  ConfirmTroops(EmBattleType::CorpsCard);
  CHECK(Answer<Protocol4610>({.battleJson = granted}) == Protocol4610{.pointId = 2,
                                                                      .targetId = ingrid,
                                                                      .hero = {{4, 2}},
                                                                      .battleBinMd5 = GetBattleBinMD5(),
                                                                      .battleClientVer = GetBattleVersion()});
  CheckArrivesIn(SCENE_BATTLE);
  CHECK(gBattleData.battleData.kind == BattleKind{BattleMode::PVP, BattlePvpType::CorpsCard});
  CHECK(gBattleData.battleData.levelName == "zhucheng_pvp_1");

  RequestCorpsCardBattleFinish({.battleStar = 2}, {});
  CHECK(Answer<Protocol4611>({.score = 240}).request->battleStar == 2);
  CHECK(gCorpsCard.battleResultData.score == 240);
}

}  // namespace
}  // namespace game
