/// What happens on the field of a battle, tick by tick.
#include "host/small/world/battle_field.h"
#include <cmath>
#include <utility>
#include "host/anim_node.h"

namespace host::small {
namespace {
using World = BattleWorld::State;

// Both the victory count and the automatic blows go by the team here, while the deployed attackers
// are told by side_id.
bool IsEnemy(const BattleEntity& entity) {
  return entity.variables.getVarInt("team_id") == GAME_ENTITY_TEAM::GAME_ENTITY_TEAM_ENEMY;
}
bool Is(const BattleEntity& entity, int64_t type) { return entity.variables.getVarInt("entity_type") == type; }
bool Fights(const BattleEntity& entity) { return entity.hasEntered && !entity.isDead; }

/// Scenery, obstacles and mines need not be destroyed.
bool CountsForVictory(const BattleEntity& entity) {
  return Is(entity, GAME_ENTITY_TYPE::GAME_ENTITY_BUILDING) && IsEnemy(entity) &&
         entity.variables.getVarInt("sub_type") == 0;
}

void Tell(const std::vector<BattleWorld::Listener>& listeners, std::string_view event,
          const BattleVariables& variables) {
  // A copy, as a listener may attach another.
  for (const auto& listener : std::vector(listeners)) Call(event, listener, event, variables);
}

// Keeps the ticks, the energy derived from them and the drawn bars in step. With 600 ticks to full
// energy and a max_energy of 100, 150 ticks give a cur_energy of 25.
void SetCharge(BattleEntity& hero, int64_t ticks) {
  hero.chargedTicks = ticks;
  const double share = static_cast<double>(ticks) / static_cast<double>(battleScript.ticksToFullEnergy);
  hero.variables.Set("cur_energy", share * hero.variables.getVarFloat("max_energy"));
  DrawEnergy(hero);
}

// A hero with a positive cast_limit neither charges nor casts here, as his casts are counted
// instead. For the others CastSkill refuses until the charge is full, so it can be tried on every
// tick.
void ChargeSkill(World& world, BattleEntity& hero) {
  if (!Fights(hero) || hero.variables.getVarInt("cast_limit") > 0) return;
  if (hero.chargedTicks < battleScript.ticksToFullEnergy) {
    SetCharge(hero, hero.chargedTicks + 1);
    if (hero.chargedTicks == battleScript.ticksToFullEnergy) Emit(hero, "on_energy_full");
  }
  if (CastsAutomatically(world, hero)) CastSkill(hero);
}

void AddStar(World& world, std::string_view event) {
  Emit(world.battle, event, {{"stars", ++world.stars}, {"destroy_rate", world.destroyRate}});
}

// Runs after isDead is set, so the count includes this building; as it counts for victory itself,
// the divisor is at least 1.
void OnBuildingDestroyed(World& world, const BattleEntity& building) {
  double all = 0, destroyed = 0;
  for (const BattleEntity& entity : world.entities) {
    all += CountsForVictory(entity);
    destroyed += CountsForVictory(entity) && entity.isDead;
  }
  const double before = std::exchange(world.destroyRate, destroyed / all);
  Emit(world.battle, "on_update_team_status_done", {{"destroy_rate", world.destroyRate}});
  if (building.variables.getVarInt("model_id") == ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base) {
    Emit(world.battle, "on_hq_dead");
    AddStar(world, "on_add_star_destroy_hq_done");
  }
  // Only the building that crosses the half earns this star: of 4 buildings the second does (0.25
  // to 0.5), the third does not.
  if (before < 0.5 && world.destroyRate >= 0.5) AddStar(world, "on_add_star_destroy_half_done");
  if (destroyed < all) return;
  AddStar(world, "on_add_star_destroy_all_done");
  EndBattle(world.battle, true);
}

/// While the building still stands, as the supply flies from it to the player.
void WinSupply(World& world, const BattleEntity& building) {
  world.supply += battleScript.supplyPerBuilding;
  Emit(world.battle, "on_supply_add", {{"supply", world.supply}, {"building", &building}});
}

// Supply comes first, while isDead is still false. The flag is set before "on_dead", so that
// listeners and the counts below already see the death. The last soldier takes the squad with him:
// in a squad of 3 the deaths report 2, 1 and 0 alive, and 0 kills the squad.
void Kill(World& world, BattleEntity& entity) {
  if (CountsForVictory(entity)) WinSupply(world, entity);
  entity.isDead = true;
  Emit(entity, "on_dead");
  if (BattleEntity* squad = entity.squad) {
    const int64_t alive = std::ranges::count(squad->units, false, &BattleEntity::isDead);
    Emit(*squad, "on_alive_units_changed", {{"alive_units", alive}});
    if (alive == 0) Kill(world, *squad);
  }
  if (CountsForVictory(entity)) OnBuildingDestroyed(world, entity);
}

// Goes through Damage, so that supply, stars and the destroy rate follow as for other losses. The
// fall of the last building that counts ends the battle within the loops, and the final call then
// does nothing; it matters on a field without such buildings.
void DefeatEveryEnemy(World& world) {
  for (const auto list : {BattleList::DefenderHeroes, BattleList::DefenderElites, BattleList::Buildings}) {
    for (BattleEntity* entity : world.lists[list]) {
      if (IsEnemy(*entity)) Damage(world.battle, *entity, entity->variables.getVarFloat("max_hp"));
    }
  }
  EndBattle(world.battle, true);
}

/// Heroes before troops, and the buildings last.
BattleEntity* FindFirstFighter(World& world, bool isEnemy) {
  using enum BattleList;
  for (const BattleList list : {AttackerHeroes, DefenderHeroes, AttackerSquads, DefenderElites, Buildings}) {
    for (BattleEntity* entity : world.lists[list]) {
      if (Fights(*entity) && IsEnemy(*entity) == isEnemy) return entity;
    }
  }
  return nullptr;
}

bool FightsByItself(const World& world) {
  return battleScript.ticksBetweenBlows && std::ranges::any_of(world.entities, [](const BattleEntity& entity) {
           return Fights(entity) && !Is(entity, GAME_ENTITY_TYPE::GAME_ENTITY_WEAPON) &&
                  entity.variables.getVarInt("side_id") == GAME_ENTITY_SIDE::GAME_ENTITY_SIDE_ATTACKER;
         });
}

// With a max_hp of 800 an enemy loses 400 and one of the player's team 100, so from full health
// the former falls at the second blow and the latter at the eighth.
void ExchangeBlows(World& world) {
  constexpr double shareOfEnemy = 0.5, shareOfOwn = 0.125;
  for (const bool isEnemy : {false, true}) {
    BattleEntity* hit = FindFirstFighter(world, isEnemy);
    if (hit) Damage(world.battle, *hit, hit->variables.getVarFloat("max_hp") * (isEnemy ? shareOfEnemy : shareOfOwn));
  }
  if (!FindFirstFighter(world, /*isEnemy=*/true)) EndBattle(world.battle, true);
}

// The order matters: newcomers are announced before anything else happens to them in this tick,
// and a retreat is handled before the phase, so that it also ends a battle still in preparation.
// The tick that ends the preparation uses up no battle time.
void RunTick(World& world) {
  ++world.tick;
  AnnounceEntities(world);
  if (world.isRetreating) {
    Emit(world.battle, "on_retreat_done");
    return EndBattle(world.battle, world.stars > 0);
  }
  if (world.phase == World::Phase::Preparation) {
    if (--world.preparationLeft <= 0 || FightsByItself(world)) StartFighting(world);
    return;
  }
  for (const auto list : {BattleList::AttackerHeroes, BattleList::DefenderHeroes}) {
    for (BattleEntity* hero : world.lists[list]) ChargeSkill(world, *hero);
  }
  --world.battleLeft;
  const int64_t fought = battleScript.battleTicks - world.battleLeft;
  // The first tick of the battle phase has fought 1. An empty ticksUntilVictory equals no number,
  // so this then never holds.
  if (fought == battleScript.ticksUntilVictory) return DefeatEveryEnemy(world);
  if (fought % battleScript.ticksBetweenBlows.value_or(1) == 0 && FightsByItself(world)) ExchangeBlows(world);
  // The blows may have ended the battle on its very last tick, and then no time-out is told.
  if (world.battleLeft > 0 || world.phase == World::Phase::Over) return;
  Emit(world.battle, "on_battle_time_out");
  EndBattle(world.battle, world.stars > 0);
}

bool Runs(const World& world) {
  return world.phase != World::Phase::Over && !world.isWorldPaused && !world.isGamePaused;
}

}  // namespace

BattleEntity* FindEntity(World& world, BattleList list, int64_t slot) {
  const auto& entities = world.lists[list];
  return slot >= 0 && slot < std::ssize(entities) ? entities[static_cast<size_t>(slot)] : nullptr;
}

// Soldiers enter at the position of their squad and are queued after it, so they are also
// announced after it. A squad gets no node here. "on_create" waits in the queue, which lets
// listeners be attached from the callback first.
void EnterField(World& world, BattleEntity& entity, Vector position) {
  entity.hasEntered = true;
  entity.position = position;
  if (!Is(entity, GAME_ENTITY_TYPE::GAME_ENTITY_SQUAD)) {
    entity.node = NEAnimNode::createNodeFromFile(fmt::format("model_{}.ani", entity.variables.getVarInt("model_id")));
  }
  Call("callbackOnEntityConnect", world.battle.callbackOnEntityConnect, entity, entity.node.get(), entity.variables);
  world.unannounced.push_back(&entity);
  for (BattleEntity* unit : entity.units) EnterField(world, *unit, position);
}

// Empties the queue before telling anyone, so an entity that enters from within a listener goes
// into a fresh list and waits for the next call.
void AnnounceEntities(World& world) {
  for (const BattleEntity* entity : std::exchange(world.unannounced, {})) Emit(*entity, "on_create");
}

void StartFighting(World& world) {
  if (world.phase != World::Phase::Preparation) return;
  world.phase = World::Phase::Battle;
  world.preparationLeft = 0;
  Emit(world.battle, "on_battle_start");
}

// A strategy set for the side outweighs the hero's own; without one, a negative cast_limit means
// automatic.
bool CastsAutomatically(const World& world, const BattleEntity& hero) {
  const auto strategy = world.castsAutomatically.find(hero.variables.getVarInt("side_id"));
  return strategy == world.castsAutomatically.end() ? hero.variables.getVarInt("cast_limit") < 0 : strategy->second;
}

// A positive cast_limit allows that many casts whatever the charge: with 2, the third is refused.
// Otherwise a full charge is needed, and each cast empties it, as the new count is then above the
// limit.
bool CastSkill(BattleEntity& hero) {
  const int64_t limit = hero.variables.getVarInt("cast_limit"), count = hero.variables.getVarInt("cast_count");
  const bool isReady = limit > 0 ? count < limit : hero.chargedTicks >= battleScript.ticksToFullEnergy;
  if (!isReady || !Fights(hero)) return false;
  hero.variables.Set("cast_count", count + 1);
  if (count + 1 >= limit) SetCharge(hero, 0);
  Emit(hero, "on_use_primary_skill");
  return true;
}

void DrawEnergy(const BattleEntity& entity) {
  const double full = entity.variables.getVarFloat("max_energy");
  const double share = full > 0 ? entity.variables.getVarFloat("cur_energy") / full : 0;
  for (const auto& bar : entity.energyBars) {
    if (const auto node = bar.node.lock()) node->setContentSize(bar.fullWidth * share, node->getContentSize().height);
  }
}

void BeginBattle(ScriptGameBattle& battle) {
  World& world = World::Of(battle);
  for (const auto list : {BattleList::Buildings, BattleList::DefenderHeroes, BattleList::DefenderElites}) {
    for (BattleEntity* entity : world.lists[list]) {
      if (!entity->hasEntered) EnterField(world, *entity, entity->position);
    }
  }
}

// Carries the fraction of a tick over in startedTick, so that short frames lose no time: at speed
// 1 and multiplier 1, two calls of 0.025 seconds are worth 1.5 ticks each and run 1, then 2. A
// multiplier of 2 halves the ticks.
void RunBattle(ScriptGameBattle& battle, double seconds) {
  constexpr double framesPerSecond = 60;
  World& world = World::Of(battle);
  if (!Runs(world)) return;
  double whole = 0;
  const double ticks = seconds * framesPerSecond * static_cast<double>(world.speed) / world.multiplier;
  world.startedTick = std::modf(world.startedTick + ticks, &whole);
  // Asked again before each tick, as a listener may pause the battle or a tick may end it; the
  // remaining ticks are then dropped.
  for (auto left = static_cast<int64_t>(whole); left > 0 && Runs(world); --left) RunTick(world);
}

BattleEntity& EntityAt(ScriptGameBattle& battle, BattleList list, int64_t slot) {
  if (BattleEntity* entity = FindEntity(World::Of(battle), list, slot)) return *entity;
  throw std::out_of_range(fmt::format("that list of the battle has no slot {}", slot));
}

// A squad passes the full amount to each soldier and dies only through the last of them, in Kill.
// The event tells the whole amount even when less was left: 50 off 30 leaves 0 and reports 50.
void Damage(ScriptGameBattle& battle, BattleEntity& entity, double amount) {
  if (!Fights(entity)) return;
  if (Is(entity, GAME_ENTITY_TYPE::GAME_ENTITY_SQUAD)) {
    for (BattleEntity* unit : entity.units) Damage(battle, *unit, amount);
    return;
  }
  const double left = std::max(entity.variables.getVarFloat("cur_hp") - amount, 0.0);
  entity.variables.Set("cur_hp", left);
  Emit(entity, "on_damaged", {{"damage", amount}});
  Emit(entity, "on_hp_changed");
  if (left == 0) Kill(World::Of(battle), entity);
}

// The phase changes before the events go out, so only the first call tells a result, even if a
// listener ends the battle again.
void EndBattle(ScriptGameBattle& battle, bool isWon) {
  World& world = World::Of(battle);
  if (std::exchange(world.phase, World::Phase::Over) == World::Phase::Over) return;
  Emit(battle, isWon ? "on_battle_win" : "on_lose_battle", {{"destroy_rate", world.destroyRate}});
  Emit(battle, "on_end_battle");
}

void Emit(ScriptGameBattle& battle, std::string_view event, const BattleVariables& variables) {
  Tell(World::Of(battle).listeners, event, variables);
}

// Listeners get a copy of the entity's variables with those of the event laid over them; the
// event's win where names meet.
void Emit(const BattleEntity& entity, std::string_view event, const BattleVariables& variables) {
  BattleVariables all = entity.variables;
  all.SetAll(variables);
  Tell(entity.listeners, event, all);
}

}  // namespace host::small
