// Alice's life in the alliance's wars, as the demo's server tells it: into each, through a battle, and back.
#include "core/scenes.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_battle_field.h"
#include "records/alliance/data_corps_card.h"
#include "records/alliance/data_corps_rally.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/battle/data_battle_finish.h"
#include "records/events/data_activity.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

using enum host::SCENE_TYPE;

struct DemoWars : DemoGame {
  DemoWars() {
    InstallStandIns();
    StandInFor(WindowId::PlayerInfoEmbattle);
  }

  // Runs the action as a turn of the host and then settles, so the next line of a test can rely on
  // the replies being in.
  void Do(const Action& action) {
    host::small::RunTurn("test", action);
    Settle();
  }
  // A request for a fight must have opened the line-up before this is called, as the battle starts
  // from its callback. The battle is then reported as won with two stars through the given
  // function, and QuitBattle is handed over as what to do after that. The map must be the scene
  // the player ends up in.
  void WinAndReturn(void (*finish)(const BattleFinishRecord&, Action), host::SCENE_TYPE map) {
    Do(ParamsOf<PlayerInfoEmbattleParams>().callback);
    REQUIRE(IsInScene(SCENE_BATTLE));
    Do([&] { finish({.battleResult = true, .battleStar = 2}, [] { QuitBattle(gBattleData.battleData.kind); }); });
    CHECK(IsInScene(map));
  }
};

TEST_CASE_FIXTURE(DemoWars, "Alice marches, takes a point and fights in the demo's war") {
  CHECK(IsShowCorpsBattleRedPoint());
  Do(OpenCorpsBattleMap);
  CHECK(IsPointFoughtOver(13));
  CHECK(GetCorpsBattleTaskRed() == 2);

  Do([] { RequestStartMarch(11); });
  // The march takes time, and a point can be taken only by someone who stands in it.
  Wait(20s);
  CHECK(CheckStayInPoint(11));
  // The four requests go out in one turn and in this order: the point is taken and flagged before
  // the march home. Afterwards Alice stands in point 1, and point 11 is still her alliance's.
  Do([] {
    RequestPointOccupyOrGarrison(11, PointAction::Occupy);
    RequestPointFlag(11, {.flag = 6, .msg = "Mine"});
    RequestCancelPointFlag(13);
    RequestCancelMarch(/*back=*/true);
  });
  CHECK(GetPointState(11) == CorpsPointState::Own);
  CHECK(gCorpsBattleData.flagList.at(11).msg == "Mine");
  CHECK_FALSE(gCorpsBattleData.flagList.contains(13));
  CHECK(CheckStayInPoint(1));

  Do([] { RequestCorpsBattleStartFight(14, 1011); });
  WinAndReturn(RequestCorpsWarPvpBattleFinish, SCENE_CORPS_BATTLE);
  CHECK(gCorpsBattleData.battleResultData.changeDefValue == 100);
}

TEST_CASE_FIXTURE(DemoWars, "Alice is in one of the demo's rallies, and calls another") {
  CHECK(GetIsJoinRally(801));
  Do([] { RequestSendRallyInvite(61, "Who is in?"); });
  Wait(10s);
  Do([] { RequestStartRallyBattle(803); });
  CHECK(GetRallyDataById(803)->state == RallyState::Fight);
  // The inner request is made from the callback, so it waits for the rally's map to be loaded.
  Do([] { RequestRallyMapData(803, [] { RequestRallyMop(201); }); });
  CHECK(CheckBattleRallyIsExist());
  CHECK(gGVEData.rallyMapData.profile->attackRemain == 2);
}

TEST_CASE_FIXTURE(DemoWars, "Alice plunders a city of the demo's card war, and fights in its scuffle") {
  Do(OpenCorpsCardScene);
  CHECK(gCorpsCard.mineAlliance.cities.size() == 5);
  Do([] { RequestCorpsCardBattle(gCorpsCard.otherAlliance.cities.at(1)); });
  gCorpsCard.joinHeroes = {{4, 2}};
  WinAndReturn(RequestCorpsCardBattleFinish, SCENE_CORPS_CARD);
  CHECK(gCorpsCard.battleResultData.score == 240);

  // The map is entered from the callback, once the activity's data has arrived.
  Do([] { RequestActivityById(ActivityType::corpsBattle4, [] { EnterCorpBattle4Map(); }); });
  Do([] { RequestOccupyPoint(5); });
  CHECK(GetCorpsBattle4PointAlliance(5)->name == "The Iron Brotherhood");
  Do([] { RequestInspectCorps4Battle(13); });
  CHECK(IsInScene(SCENE_VISIT_CITY));
  CHECK(IsScoutedBuildingDestroyed(102));
  // The inspection has led into another scene, and the attacks below start from the map.
  Do(ReturnToScuffleMap);
  // The second attack starts from the map that the first has returned to, so this also shows that
  // one battle leaves nothing behind that blocks the next.
  for (const auto& [pointId, targetId] : {std::pair{13, 0}, {2, 1011}}) {
    Do([point = pointId, target = targetId] { AttackScufflePoint(point, target); });
    WinAndReturn(RequestCorps4BattleOver, SCENE_CORPS_BATTLE4);
  }
}

}  // namespace
}  // namespace game
