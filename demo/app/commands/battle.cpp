// The road into a battle and out of it, without the windows that lead along it.
#include "arena/heroes/data_hero_arena.h"
#include "battle/data_battle_finish.h"
#include "battle/data_battle_report.h"
#include "core/scenes.h"
#include "demo/app/console.h"
#include "modes/expedition/data_expedition.h"
#include "modes/mine/data_ore.h"
#include "tables/ct_expedition_information.h"

namespace demo {
namespace {

using namespace game;

void FightFirstRival() {
  RequestHeroArenaData();
  RequestHeroArenaRefreshRival(
      [] { RequestHeroArenaChallengeRival(gHeroArenaData.rivalInfo.at(0), RequestHeroArenaStartFight); });
}

void FightExpeditionLevel(int64_t levelId) {
  gExpeditionData.curExpeditionType = Table<ct_expedition_information>().at(levelId).type;
  RequestExpeditionStartBattle(levelId);
}

Action TakeFight(Arguments& arguments) {
  if (arguments.TakeIf("stake")) return [] { RequestPveStartBattle({.pveType = BattlePveType::InstanceBoss}); };
  if (arguments.TakeIf("arena")) return FightFirstRival;
  if (arguments.TakeIf("expedition")) return std::bind_front(FightExpeditionLevel, arguments.TakeNumber("the level"));
  if (arguments.TakeIf("mine"))
    return [] { RequestOreBattleStartFight({.oreType = 1, .pointId = 1, .occupy = false}); };
  if (!arguments.TakeIf("warlord")) Fail("fight a warlord, the stake, or in the arena, the expedition or the mine");
  const Protocol1500 request{.pveType = BattlePveType::WarLord, .passId = arguments.TakeNumber("the level")};
  return [request] { RequestPveStartBattle(request); };
}

void Fight(Console&, Arguments& arguments) {
  const Action start = TakeFight(arguments);
  arguments.RequireEnd();
  host::small::RunTurn("fight", start);
}

void SendFinish(const BattleKind& kind, const BattleFinishRecord& record) {
  if (kind.battleMode == BattleMode::PVE) return RequestPveBattleFinish(record, {});
  switch (kind.battleType) {
    case BattlePvpType::Arena: return RequestHeroArenaEndFight(record.battleResult);
    case BattlePvpType::Ore: return RequestOrePvpBattleFinish(record, {});
    case BattlePvpType::Expedition_Hero:
    case BattlePvpType::Expedition_Soldier: return RequestExpeditionBattleFinish(record, {});
    default: Fail("the battle is none that `fight` starts");
  }
}

void RequireBattle() {
  if (!IsInScene(host::SCENE_TYPE::SCENE_BATTLE)) Fail("no battle is being fought");
}

void Finish(Console&, Arguments& arguments) {
  const int64_t stars = arguments.TakeNumber("the stars");
  arguments.RequireEnd();
  RequireBattle();
  const BattleFinishRecord record{.battleResult = stars > 0, .battleStar = stars};
  host::small::RunTurn("finish", [&] { SendFinish(gBattleData.battleData.kind, record); });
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
    {.name = "fight",
     .arguments = "warlord N|stake|arena|expedition N|mine",
     .help = "starts that battle",
     .run = Fight,
     .acts = true},
    {.name = "finish", .arguments = "STARS", .help = "reports its result", .run = Finish, .acts = true},
    {.name = "leave", .help = "goes back from a battle", .run = Leave, .acts = true},
    {.name = "replay", .arguments = "BATTLE", .help = "plays a recorded battle", .run = Replay, .acts = true},
};

}  // namespace
}  // namespace demo
