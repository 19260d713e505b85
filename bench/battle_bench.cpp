#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>
#include "core/windows.h"
#include "demo/app/players.h"
#include "demo/app/session.h"
#include "host/event_classes.h"
#include "host/small/log.h"
#include "host/small/world/battle.h"
#include "host/small/world/scenes.h"
#include "records/battle/game_battle_modes.h"
#include "screens/battle/modes/game_battle.h"

namespace game {
namespace {

namespace small = host::small;
using nlohmann::json;

constexpr int64_t heroes = 5, squads = 5, hitsInTick = 100;

json Entities(int64_t count, int64_t modelId, int64_t soldiers = 0) {
  constexpr double endlessHp = 1e12;
  json list = json::array();
  for (int64_t id = 1; id <= count; ++id) {
    list.push_back({{"vars", {{"build_id", id}, {"model_id", modelId}, {"hp", endlessHp}, {"num", soldiers}}}});
  }
  return list;
}

/// Half of the entities are buildings, the others the player's heroes, squads and soldiers, all on the field.
BattleObject EnterBattleOf(int64_t entities) {
  const json configuration = {{"attacker_heroes", Entities(heroes, 401)},
                              {"attacker_squads", Entities(squads, 510, (entities / 2 - heroes - squads) / squads)},
                              {"buildings", Entities(entities / 2, 1101)}};
  const BattleObject battle =
      CreateGameBattle({.levelName = "field", .battleJson = {.text = configuration.dump()}}, "");
  small::EnterScene(host::SCENE_TYPE::SCENE_BATTLE, host::Event::Make(host::event_create_battle_scene{battle}));
  for (int64_t card = 0; card < heroes + squads; ++card) PushEvent(host::event_scene_clicked{});
  return battle;
}

/// Of every five hits one is on a hero, two are on soldiers and two on buildings. Each kind takes turns.
std::vector<host::BattleEntity*> ListTargets(host::BattleWorld::State& world) {
  using enum small::BattleList;
  std::vector<host::BattleEntity*> soldiers, targets;
  for (const host::BattleEntity* squad : world.lists[AttackerSquads]) {
    soldiers.insert(soldiers.end(), squad->units.begin(), squad->units.end());
  }
  const auto& buildings = world.lists[Buildings];
  for (size_t turn = 0; turn < buildings.size(); ++turn) {
    if (turn % 2 == 0) targets.push_back(world.lists[AttackerHeroes][turn % heroes]);
    targets.insert(targets.end(), {soldiers[turn % soldiers.size()], buildings[turn]});
  }
  return targets;
}

/// A hundred hits among so many entities and the frame that follows: their bars, the HUD's cards and its score.
void BattleTick(benchmark::State& state) {
  demo::Session session;
  session.Start();
  session.Login(demo::firstPlayer);
  small::battleScript = {.battleTicks = INT32_MAX};
  const BattleObject battle = EnterBattleOf(state.range(0));
  const std::vector<host::BattleEntity*> targets = ListTargets(host::BattleWorld::State::Of(*battle));

  size_t next = 0;
  for (auto _ : state) {
    for (int64_t hit = 0; hit < hitsInTick; ++hit) small::Damage(*battle, *targets[next++ % targets.size()], 1);
    small::AdvanceFrames(1);
  }

  for (const std::string& error : small::TakeErrors()) throw std::runtime_error("the battle has logged: " + error);
  if (!IsWindowShow(WindowId::BattleHud) || !std::ranges::all_of(targets, &host::BattleEntity::hasEntered)) {
    throw std::runtime_error("the battle has not been fought under its HUD");
  }
}
BENCHMARK(BattleTick)->Arg(300)->Arg(1200)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
