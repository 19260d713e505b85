/*
 * Covers the war around the battlefield: its stages, the red dot, bonus and score, enrolment,
 * rewards, tasks, formations, reports and the battle itself. Most tests fetch a stage or set
 * fields of the global store by hand, send a request, answer it and compare. Requests change the
 * store when a readable reply comes, and the tests send some of them twice to show that a second
 * one is dropped while the first waits. The last test starts from the entered field, because a
 * battle is begun there.
 */
#include "core/timeutils.h"
#include "tables/ct_corps_war_addition.h"
#include "tests/records/alliance/battlefield_game.h"

namespace game {
namespace {

namespace small = host::small;
using namespace CorpsBattleStage;
using enum EVENT_TYPE;
using enum host::SCENE_TYPE;

TEST_CASE_FIXTURE(AllianceWarGame, "the war's stages replace their data, and the two flags hold through the others") {
  const milliseconds now = timeutils::ServerTime();
  // The second number of the rule is activeNum, which the next line but one reads.
  Fetch({.stage = Apply, .rule = AllianceApplyRule{7, 6}, .applyStage = AvaApplyStage{true}, .alliWins = 2});
  CHECK(war.isApply);
  CHECK(war.applyRuleData.activeNum == 6);

  Fetch({.stage = Match, .matchStage = AvaMatchStage{.isApply = false, .cd = 5h}});
  CHECK_FALSE(war.isApply);
  // The rule came with the enrolment stage only. A reply without it clears the old one.
  CHECK(war.applyRuleData.activeNum == 0);
  // The wait in the reply is a length of time and is stored as a moment, counted from the server's
  // clock.
  CHECK(war.nextApplyTime == now + 5h);

  const AvaPrepareStage onTheRight{
      .mine = AvaSide{.baseId = 25}, .other = AvaSide{.baseId = 1}, .matchResult = true, .cd = 2h};
  Fetch({.stage = Prepare, .prepareStage = onTheRight, .isCombatant = true});
  // The side follows from the base: 25 puts the player on the right, and his troop begins at his
  // own headquarters.
  CHECK(Numbers{war.selfHQId, war.enemyHQId, war.stayPointId, war.garrisonPointId} == Numbers{25, 1, 25, 25});
  CHECK_FALSE(war.IsLeftSide());
  CHECK(war.nextApplyTime == now + 2h);

  // Set by hand, so that the next reply, which has no part for any stage, can be seen to leave it
  // alone.
  war.isApply = true;
  Fetch({.stage = 8});
  // Stage 8 is not one of the known stages and is taken as Truce. Both flags hold, but the
  // combatant's flag and the sides go back to their defaults.
  CHECK(war.stage == Truce);
  CHECK(war.isApply);
  CHECK(war.isMatch);
  CHECK_FALSE(war.isCombatant);
  CHECK(Numbers{war.selfHQId, war.enemyHQId, war.stayPointId} == Numbers{1, 25, 1});
  CHECK(CountEvents(e_event_type_corps_battle_red_point_refresh) == 4);
}

TEST_CASE_FIXTURE(AllianceWarGame, "the war's dot asks for what there is to do in each stage") {
  const auto stagesLit = [this] {
    Numbers lit;
    // Steps through the stages by writing to the store itself, so war.stage is one past Settle
    // afterwards.
    for (war.stage = Truce; war.stage <= Settle; ++war.stage) {
      if (IsShowCorpsBattleRedPoint()) lit.push_back(war.stage);
    }
    return lit;
  };
  // Lit for any member until he has seen the enrolment.
  CHECK(stagesLit() == Numbers{Apply});
  war.isShowApplyRedPoint = false;
  war.isCombatant = true;
  // Being a combatant is not enough: the alliance has not been matched yet.
  CHECK(stagesLit().empty());
  gCorpsData.corpsInfo.ownerId = playerId;
  // For the leader the dot comes back although he has seen it, since his alliance is still not
  // enrolled.
  CHECK(stagesLit() == Numbers{Apply});
  war.isApply = war.isMatch = true;
  CHECK(stagesLit() == Numbers{Prepare, Battle, Crazy, Settle});  // the last for his reward
  war.prepareStageData.settleClaimed = true;
  CHECK(stagesLit() == Numbers{Prepare, Battle, Crazy});

  // The flags stay as they were, with three stages lit, so an empty list can only come from the
  // alliance or the lock.
  SUBCASE("without an alliance") { gCorpsData.corpsId = 0; }
  SUBCASE("while the war is locked") {
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::CorpsBattle, .unlock = 1, .unlock_para = 99, .open = 1}});
  }
  CHECK(stagesLit().empty());
}

TEST_CASE_FIXTURE(AllianceWarGame, "a member who has seen the enrolment sees the dot of the next one again") {
  Fetch({.stage = Apply});
  NoteCorpsBattleApplySeen();
  // Fetching the same stage again must not bring the dot back. Only leaving the enrolment and
  // returning to it does.
  Fetch({.stage = Apply});
  CHECK_FALSE(IsShowCorpsBattleRedPoint());
  Fetch({.stage = Match});
  Fetch({.stage = Apply});
  CHECK(IsShowCorpsBattleRedPoint());
}

TEST_CASE_FIXTURE(AllianceWarGame, "the bonus is that of the last step which the held points reach, during the war") {
  GivenRows<ct_corps_war_addition>({{.id = 1, .pos_need = 3}, {.id = 2, .pos_need = 6}, {.id = 3, .pos_need = 10}});
  const auto levelWith = [this](int64_t points) {
    war.mineAlliance.preparedPoints = points;
    return GetBenefitsLevel();
  };
  Fetch({.stage = Battle, .isCombatant = true});
  // The steps begin at 3, 6 and 10 points: 2 reaches none, 3 just reaches the first, 7 lies
  // between the second and third, and 23 is past the last.
  CHECK(Numbers{levelWith(2), levelWith(3), levelWith(7), levelWith(23)} == Numbers{0, 1, 2, 3});
  Fetch({.stage = Settle, .isCombatant = true});
  CHECK(levelWith(23) == 0);
}

TEST_CASE_FIXTURE(AllianceWarGame, "a score grows by every second that has begun, up to the cap") {
  const auto shown = [](int64_t score, int64_t speed, milliseconds age) {
    return GetCorpsBattleScore(AvaSide{.score = score, .scoreSpeed = speed, .scoredAt = timeutils::ServerTime() - age});
  };
  CHECK(shown(500, 2, 0ms) == 500);
  // Seconds are rounded up: 1ms counts as one, which gives 500 + 2, and 1001ms as two, which gives
  // 504.
  CHECK(shown(500, 2, 1ms) == 502);
  CHECK(shown(500, 2, 1001ms) == 504);
  CHECK(shown(500, 2, 1h) == scoreCap);
  // A score above the cap is not cut down, and a time of scoring that lies ahead takes nothing
  // away.
  CHECK(shown(1500, 2, -5s) == 1500);
  // 30 years are nearly 2^30 seconds, so the plain product with 2^43 would overflow 64 bits. The
  // cap must hold without computing it.
  CHECK(shown(500, int64_t{1} << 43, std::chrono::years(30)) == scoreCap);
}

TEST_CASE_FIXTURE(AllianceWarGame,
                  "enrolling and the final reward count once, and only with a reply that can be read") {
  RequestApplyCorpsBattle(true);
  RequestCorpsBattleFinalReward();
  CHECK_FALSE(IsScreenBlocked());
  AnswerUnreadably<Protocol4202>();
  AnswerUnreadably<Protocol4218>();
  // Neither flag may change on an unreadable reply, and both requests must be possible again
  // afterwards.
  CHECK_FALSE(war.isApply);
  CHECK_FALSE(war.prepareStageData.settleClaimed);

  RequestApplyCorpsBattle(true);
  // Operation 1 enrols and 2 withdraws, and the flag follows the operation that was asked for.
  CHECK(Answer<Protocol4202>().operation == 1);
  CHECK(war.isApply);
  RequestApplyCorpsBattle(false);
  CHECK(Answer<Protocol4202>().operation == 2);
  CHECK_FALSE(war.isApply);

  RequestCorpsBattleFinalReward();
  RequestCorpsBattleFinalReward();
  SUBCASE("with an award") {
    Answer<Protocol4218>({.award = hundredGold});
    CHECK(small::player.gold == 1100);
  }
  // A reply without an award still counts as claimed.
  SUBCASE("without one") { Answer<Protocol4218>(); }
  CHECK(war.prepareStageData.settleClaimed);
  CHECK(WaitingRequests().empty());
  // Enrolling, withdrawing and the reward raise one event each, the unreadable replies none.
  CHECK(CountEvents(e_event_type_corps_battle_red_point_refresh) == 3);
}

TEST_CASE_FIXTURE(AllianceWarGame, "war tasks are listed by what can be claimed, and a claim marks them") {
  UpdateCorpsBattleTask({{5, TaskState::Claimed}, {9, TaskState::Claimable}, {3, TaskState::InProgress}});
  // Adds to the tasks of the first update instead of replacing them.
  UpdateCorpsBattleTask({{4, TaskState::Claimable}, {77, TaskState::Claimable}});  // the second has no row
  // Claimable tasks come first, then those in progress, then claimed ones, and by id within the
  // same state. Only 4 and 9 count for the dot, as 77 is not listed.
  CHECK(TaskIds(GetCorpsBattleTask()) == Numbers{4, 9, 3, 5});
  CHECK(GetCorpsBattleTaskRed() == 2);

  RequestCorpsBattleTaskReward(9);
  RequestCorpsBattleTaskReward(9);
  CHECK(Answer<Protocol4207>({.award = hundredGold}).taskId == 9);
  CHECK(WaitingRequests().empty());
  CHECK(small::player.gold == 1100);
  CHECK(TaskIds(GetCorpsBattleTaskShow()) == Numbers{4, 3});

  // Without an id, the request is for all that can be claimed. Task 4 is marked although the reply
  // is empty.
  RequestCorpsBattleTaskReward();
  Answer<Protocol4207>();
  CHECK(TaskIds(GetCorpsBattleTaskShow()) == Numbers{3});
  CHECK(CountEvents(e_event_type_task_updated) == 2);
}

TEST_CASE_FIXTURE(AllianceWarGame, "a formation and a page of the report change with their own reply alone") {
  RequestSaveCorpsBattleFormation({{4, 1}}, FormationSide::Defend);
  CHECK(war.defendList.empty());
  CHECK(Answer<Protocol4204>() == Protocol4204{.heroes = {{4, 1}}, .attack = false});
  CHECK(war.defendList == HeroFormationMap{{4, 1}});
  CHECK(war.attackList.empty());
  CHECK(CountEvents(e_event_type_corps_battle_formation_refresh) == 1);

  war.report = {{.reportId = 1}};
  war.logs = {{.logKey = "old"}};
  // Asks for the logs only. The reply has none, so the old log goes, while the report stays and
  // the view in the reply is not taken over.
  RequestCorpsBattleIntelligence(CorpsBattleInfo::Logs);
  CHECK(Answer<Protocol4206>({.view = AvaOverview{.memberNum = 3}}).infoType == 2);
  CHECK(war.logs.empty());
  CHECK(war.report.size() == 1);
  CHECK(war.view.memberNum == 0);
}

TEST_CASE_FIXTURE(AllianceWarGame,
                  "the battlefield is fetched only for who fights, and closed once the war is settled") {
  Fetch(Matched(Battle));
  // One entry in each map, so the sum at the end shows whether opening the field has cleared them.
  war.playerMarchMap[carol] = war.refreshMarchMap[carol] = {};
  SUBCASE("a combatant, who taps twice") {
    // The second tap must not send a second request, and the scene changes only after the reply.
    OpenCorpsBattleMap();
    OpenCorpsBattleMap();
    CheckArrivesIn(SCENE_MAIN_CITY);
    Answer<Protocol4205>();
    CheckArrivesIn(SCENE_CORPS_BATTLE);
  }
  // He enters at once, without asking the server for the field.
  SUBCASE("an onlooker") {
    war.isCombatant = false;
    OpenCorpsBattleMap();
    CheckArrivesIn(SCENE_CORPS_BATTLE);
  }
  SUBCASE("too late") {
    war.stage = Settle;
    OpenCorpsBattleMap();
    CheckArrivesIn(SCENE_MAIN_CITY);
  }
  CHECK(WaitingRequests().empty());
  // The maps are cleared for whoever gets in. Once settled, nothing is opened and both entries
  // remain.
  CHECK(war.playerMarchMap.size() + war.refreshMarchMap.size() == (war.stage == Settle ? 2 : 0));
}

TEST_CASE_FIXTURE(BattlefieldGame, "a battle of the war: troops, start, finish") {
  const BattleJson granted = GivenBattle();
  RequestCorpsBattleStartFight(14, ingrid);
  Answer<Protocol4203>();
  // The reply finds no map window open, so the window for the troops must not appear.
  CHECK_FALSE(IsWindowShow(WindowId::PlayerInfoEmbattle));  // he has left the field

  StandInFor(WindowId::CorpsBattleMap);
  OpenWindow(WindowId::CorpsBattleMap);
  RequestCorpsBattleStartFight(14, ingrid);
  Answer<Protocol4203>();
  // The reply brought no attack formation, so confirming ends in a toast and sends no request.
  ConfirmTroops(EmBattleType::CorpsBattle);
  CHECK(LastToast() == "loc_no_army");
  CHECK(WaitingRequests().empty());

  RequestCorpsBattleStartFight(14, ingrid);
  Answer<Protocol4203>({.attack = {{4, 1}}});
  ConfirmTroops(EmBattleType::CorpsBattle);
  CHECK(IsScreenBlocked());
  const auto start = Answer<Protocol4210>({.enemyPlayer = PlayerSummary{.nation = 3}, .battleJson = granted});
  CHECK(start == Protocol4210{.pointId = 14,
                              .targetId = ingrid,
                              .battleBinMd5 = GetBattleBinMD5(),
                              .battleClientVer = GetBattleVersion()});
  CheckArrivesIn(SCENE_BATTLE);
  CHECK(gBattleData.battleData.kind == BattleKind{BattleMode::PVP, BattlePvpType::CorpsWar});
  // The 3 is the nation of the enemy in the reply.
  CHECK(gBattleData.battleData.levelName == "zhucheng_pvp_3");

  int64_t shownDefence = 0;
  const BattleFinishRecord record{.battleResult = true,
                                  .report = true,
                                  .battleStar = 2,
                                  .destroy = 71,
                                  .mineHeroes = {{.heroId = 1}},
                                  .mineTroops = {{.ctId = 2}},
                                  .mineElite = FinishEliteEntry{.modelId = 3},
                                  .enemyBuildings = {{.buildingId = 4}}};
  // The callback reads the store, so the result must be written before it is called.
  RequestCorpsWarPvpBattleFinish(record, [&] { shownDefence = war.battleResultData.defValue; });
  const auto finish = Answer<Protocol4211>({.defValue = 200});
  // Encodes the request and decodes it as the record. They are different types, and this holds
  // only while their fields match on the wire, so a field left out of the request would show here.
  CHECK(host::pb::decodeAny<BattleFinishRecord>(host::pb::encodeAny(finish)) == record);
  CHECK(shownDefence == 200);
}

}  // namespace
}  // namespace game
