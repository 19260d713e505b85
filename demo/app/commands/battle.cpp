// The road into a battle and out of it, without the windows that lead along it.
#include "battle/data_battle_finish.h"
#include "battle/data_battle_report.h"
#include "core/scenes.h"
#include "demo/app/console.h"

namespace demo {
namespace {

using namespace game;

void Fight(Console&, Arguments& arguments) {
  Protocol1500 request{.pveType = BattlePveType::InstanceBoss};
  if (arguments.TakeIf("warlord")) {
    request = {.pveType = BattlePveType::WarLord, .passId = arguments.TakeNumber("the level")};
  } else if (!arguments.TakeIf("stake")) {
    Fail("fight either a warlord or the stake");
  }
  arguments.RequireEnd();
  host::small::RunTurn("fight", [&] { RequestPveStartBattle(request); });
}

void RequireBattle() {
  if (!IsInScene(host::SCENE_TYPE::SCENE_BATTLE)) Fail("no battle is being fought");
}

void Finish(Console&, Arguments& arguments) {
  const int64_t stars = arguments.TakeNumber("the stars");
  arguments.RequireEnd();
  RequireBattle();
  if (gBattleData.battleData.kind.battleMode != BattleMode::PVE) Fail("the battle is not against the computer");
  host::small::RunTurn("finish", [&] { RequestPveBattleFinish({.battleResult = stars > 0, .battleStar = stars}, {}); });
}

void Leave(Console&, Arguments&) {
  RequireBattle();
  host::small::RunTurn("leave", [] { QuitBattle(gBattleData.battleData.kind); });
}

void Replay(Console&, Arguments& arguments) {
  const int64_t battleId = arguments.TakeNumber("the battle");
  arguments.RequireEnd();
  host::small::RunTurn("replay", [&] { RequestBattleReplayByID(battleId); });
}

const Commands commands = {
    {.name = "fight", .arguments = "warlord N|stake", .help = "starts that battle", .run = Fight, .acts = true},
    {.name = "finish", .arguments = "STARS", .help = "reports its result", .run = Finish, .acts = true},
    {.name = "leave", .help = "goes back from a battle", .run = Leave, .acts = true},
    {.name = "replay", .arguments = "BATTLE", .help = "plays a recorded battle", .run = Replay, .acts = true},
};

}  // namespace
}  // namespace demo
