// Short cuts into a battle, to its end and out of it.
#include "core/scenes.h"
#include "core/tables.h"
#include "demo/app/battles.h"
#include "demo/app/console.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/data_battle_finish.h"
#include "records/battle/data_battle_launch.h"
#include "records/battle/data_battle_report.h"
#include "records/modes/data_ore.h"
#include "tables/ct_expedition_information.h"

namespace demo {
namespace {

using namespace game;

// Refuses an unknown level while the line is still being read, before FightExpeditionLevel looks
// up its row.
Action TakeExpedition(Arguments& arguments) {
  const int64_t levelId = arguments.TakeNumber("the level");
  if (!Table<ct_expedition_information>().row(levelId)) Fail("the expedition has no level {}", levelId);
  return std::bind_front(FightExpeditionLevel, levelId);
}

// Only reads the words and answers what to do; nothing is started yet, so the caller can still
// refuse the line.
Action TakeFight(Arguments& arguments) {
  if (arguments.TakeIf("stake")) return [] { RequestPveStartBattle({.pveType = BattlePveType::InstanceBoss}); };
  // The fight's request is handed on as the callback, to be made once the challenge has gone
  // through.
  if (arguments.TakeIf("arena")) return [] { ChallengeFirstRival(RequestHeroArenaStartFight); };
  if (arguments.TakeIf("city")) return [] { RequestPidBattleStartFight(); };
  if (arguments.TakeIf("tutorial")) return PlayTutorialBattle;
  if (arguments.TakeIf("expedition")) return TakeExpedition(arguments);
  if (arguments.TakeIf("mine"))
    return [] { RequestOreBattleStartFight({.oreType = 1, .pointId = 1, .occupy = false}); };
  // Stands last and tests the other way round: an unknown or missing word fails here, and below it
  // only the warlord is left.
  if (!arguments.TakeIf("warlord"))
    Fail("fight a warlord, the stake, the own city, the tutorial, or in the arena, the expedition or the mine");
  // The level is taken now and the request copied into the lambda, because the arguments have to
  // be used up before RequireEnd looks at them.
  const Protocol1500 request{.pveType = BattlePveType::WarLord, .passId = arguments.TakeNumber("the level")};
  return [request] { RequestPveStartBattle(request); };
}

void Fight(Console&, Arguments& arguments) {
  const Action start = TakeFight(arguments);
  // Between reading and starting, so that "fight arena now" fails over "now" and no battle begins.
  arguments.RequireEnd();
  host::small::RunTurn("fight", start);
}

void RequireBattle() {
  if (!IsInScene(host::SCENE_TYPE::SCENE_BATTLE)) Fail("no battle is being fought");
}

void Finish(Console&, Arguments& arguments) {
  const int64_t stars = arguments.TakeNumber("the stars");
  arguments.RequireEnd();
  // EndBattleWith silently does nothing without a battle, so outside a battle scene the player is
  // told here.
  RequireBattle();
  // Captures by reference, so the action has to be done when RunTurn returns. The same goes for
  // the replay below.
  host::small::RunTurn("finish", [&] { EndBattleWith(stars); });
}

/// The way back from the map of computer opponents is the host's own.
void Leave(Console&, Arguments&) {
  // Has to come before RequireBattle, which would refuse the map.
  if (IsInScene(host::SCENE_TYPE::SCENE_WORLD_MAP)) return host::small::RunTurn("leave", EnterMainCityScene);
  RequireBattle();
  // The kind of battle decides the way back, and is read from the shared battle data only when the
  // action runs.
  host::small::RunTurn("leave", [] { QuitBattle(gBattleData.battleData.kind); });
}

void Replay(Console&, Arguments& arguments) {
  const int64_t battleId = arguments.TakeNumber("the battle");
  arguments.RequireEnd();
  host::small::RunTurn("replay", [&] { RequestBattleReplayByID(battleId); });
}

// Nothing reads this object: constructing it is what registers the commands, so a new one needs
// only an entry here and its function above.
const Commands commands = {
    {.name = "fight",
     .arguments = "warlord N|stake|city|arena|expedition N|mine|tutorial",
     .help = "starts that battle",
     .run = Fight,
     .acts = true},
    {.name = "finish", .arguments = "STARS", .help = "ends it at once; 0 is a defeat", .run = Finish, .acts = true},
    {.name = "leave", .help = "goes back from a battle or the map of computer opponents", .run = Leave, .acts = true},
    {.name = "replay", .arguments = "BATTLE", .help = "plays a recorded battle", .run = Replay, .acts = true},
};

}  // namespace
}  // namespace demo
