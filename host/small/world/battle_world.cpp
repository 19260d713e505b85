/// The inputs and questions that the game layer has for a battle.
#include <utility>
#include "host/small/commands.h"
#include "host/small/screen/camera.h"
#include "host/small/world/battle_field.h"

namespace host {
namespace {
using namespace GAME_INPUT_RETURN_STATUS;
using small::BattleList;
using World = BattleWorld::State;

// These numbers go out in the operation, so reordering the kinds would change what a reported
// input means.
enum class Input { Hero = 1, Squad, Weapon, Retreat };

/// An input travels as three numbers that the game layer knows nothing of: 1 the tick, 2 the kind, 3 the slot.
void Report(const World& world, Input input, int64_t slot) {
  game::BattleOperation operation;
  const auto append = [&](uint64_t number) {
    // Seven bits to a byte, the lowest first, with the high bit set while more follow: 300 becomes
    // the bytes AC 02.
    for (; number >= 0x80; number >>= 7) operation.unknownFields += static_cast<char>(number | 0x80);
    operation.unknownFields += static_cast<char>(number);
  };
  uint64_t field = 0;
  for (const int64_t value : {world.tick, static_cast<int64_t>(input), slot}) {
    // The shift leaves the low three bits 0, which is protobuf's wire type for a varint, so the
    // keys are 8, 16 and 24. A tick of 300 thus begins the operation with 08 AC 02.
    append(++field << 3);
    append(static_cast<uint64_t>(value));
  }
  for (const auto& handler : std::vector(world.inputHandlers)) small::Call("the handler of inputs", handler, operation);
}

/// Null also when the battle takes no more inputs.
BattleEntity* SlotForInput(World& world, BattleList list, int64_t slot) {
  return world.phase == World::Phase::Over || world.isRetreating ? nullptr : small::FindEntity(world, list, slot);
}

// Without a deployArea, or while the check is ignored, every position will do.
bool MayDeployAt(const World& world, Point position) {
  const auto& area = small::battleScript.deployArea;
  return !area || world.ignoresEntryArea || RectUtils::containsPoint(*area, position);
}

// The first deployment ends the preparation, and "on_battle_start" goes out before the entity is
// connected. The y of the input becomes the z of the field.
void Deploy(World& world, BattleEntity& entity, Point position) {
  small::StartFighting(world);
  small::EnterField(world, entity, {.x = position.x, .z = position.y});
}

BattleList HeroesOf(bool attacker) { return attacker ? BattleList::AttackerHeroes : BattleList::DefenderHeroes; }

// Keys count from 1 although the list counts from 0, and whoever has not entered leaves a gap: if
// only the second of three has, the map holds just key 2.
BattleWorld::Entities Entered(World& world, BattleList list) {
  BattleWorld::Entities entered;
  int64_t slot = 0;
  for (const BattleEntity* entity : world.lists[list]) {
    ++slot;
    if (entity->hasEntered) entered[slot] = entity;
  }
  return entered;
}

// On a screen of 800 by 600, a place at 500, 300 gives 100, 0.
Vector PlaceFromMiddleOfScreen(const BattleEntity& entity) {
  const Point place = small::ToScreen({entity.position.x, entity.position.z});
  const Size screen = engine::Screen::visibleSize();
  return {.x = place.x - screen.width / 2, .y = place.y - screen.height / 2};
}

// The entity is read before the name is checked, from "squad" for get_squad_units and from
// "target" otherwise. Fallen soldiers are left out of a squad's units.
BattleVariables::Value CallApi(std::string_view name, const GameScriptContext& context) {
  const BattleEntity* entity = context.getVarTarget(name == "get_squad_units" ? "squad" : "target");
  if (!entity) throw std::invalid_argument(fmt::format("the battle's function {} was given no entity", name));
  if (name == "get_position") return PlaceFromMiddleOfScreen(*entity);
  if (name == "get_entity_hp") return entity->variables.getVarFloat("cur_hp");
  if (name != "get_squad_units") throw std::invalid_argument(fmt::format("the battle has no function {}", name));
  std::vector<const BattleEntity*> living;
  std::ranges::copy_if(entity->units, std::back_inserter(living), [](const auto* unit) { return !unit->isDead; });
  return living;
}

}  // namespace

// The times are copied once, here, but RunTick reckons the time fought from
// battleScript.battleTicks, so that value must stay the same while a battle runs.
BattleWorld::BattleWorld(std::unique_ptr<State> state) : state_(std::move(state)) {
  state_->preparationLeft = small::battleScript.preparationTicks;
  state_->battleLeft = small::battleScript.battleTicks;
}
BattleWorld::~BattleWorld() = default;

// RunBattle divides by the multiplier, so zero or less becomes 1.
void BattleWorld::setUpdateMultiplier(double multiplier) { state_->multiplier = multiplier > 0 ? multiplier : 1; }
int64_t BattleWorld::elapsed() const { return state_->tick; }
// Gives the ticks that are left, so it counts down, as does the battle phase below.
int64_t BattleWorld::elapsed_prepare_phase() const { return state_->preparationLeft; }
int64_t BattleWorld::elapsed_battle_phase() const { return state_->battleLeft; }
void BattleWorld::pause(bool paused) { state_->isWorldPaused = paused; }

// The same input deploys a hero who is not yet on the field and casts the skill of one who is; the
// position then plays no part. A refusal returns before Report, so the input handlers hear only of
// what was done.
int64_t BattleWorld::triggerHeroSlot(bool attacker, int64_t slot, Point position) {
  small::Record("triggerHeroSlot", attacker, slot, position.x, position.y);
  BattleEntity* hero = SlotForInput(*state_, HeroesOf(attacker), slot);
  if (!hero) return GAME_INPUT_ERROR_SLOT_UNAVAILABLE;
  if (hero->hasEntered) {
    if (!small::CastSkill(*hero)) return GAME_INPUT_ERROR_HERO_SKILL_USE_FAILED;
  } else {
    if (!MayDeployAt(*state_, position)) return GAME_INPUT_ERROR_HERO_OUT_OF_BOUNDARY;
    Deploy(*state_, *hero, position);
  }
  Report(*state_, Input::Hero, slot);
  return GAME_INPUT_SUCCEED;
}

// A squad can be deployed only once; after that its slot is as unavailable as a missing one.
int64_t BattleWorld::triggerSquadSlot(int64_t slot, Point position) {
  small::Record("triggerSquadSlot", slot, position.x, position.y);
  BattleEntity* squad = SlotForInput(*state_, BattleList::AttackerSquads, slot);
  if (!squad || squad->hasEntered) return GAME_INPUT_ERROR_SLOT_UNAVAILABLE;
  if (!MayDeployAt(*state_, position)) return GAME_INPUT_ERROR_SQUAD_OUT_OF_BOUNDARY;
  Deploy(*state_, *squad, position);
  Report(*state_, Input::Squad, slot);
  return GAME_INPUT_SUCCEED;
}

int64_t BattleWorld::triggerWeaponSlot(int64_t slot, Point position) {
  small::Record("triggerWeaponSlot", slot, position.x, position.y);
  BattleEntity* weapon = SlotForInput(*state_, BattleList::SupportWeapons, slot);
  if (!weapon) return GAME_INPUT_ERROR_SLOT_UNAVAILABLE;
  const std::vector<int64_t> costs = weapon->variables.getVarIntArray("costs");
  const int64_t casts = weapon->variables.getVarInt("cast_count");
  // With costs of 2, 3 and 5 the casts cost 2, 3, 5, 5 and so on; an empty list makes them free.
  const double cost =
      costs.empty() ? 0 : static_cast<double>(costs[std::min(static_cast<size_t>(casts), costs.size() - 1)]);
  // Checked before anything is written, so a refused cast neither spends supply nor moves on to
  // the next cost.
  if (cost > state_->supply) return GAME_INPUT_ERROR_WEAPON_SUPPLY_NOT_ENOUGH;
  weapon->variables.Set("cast_count", casts + 1);
  state_->supply -= cost;
  small::StartFighting(*state_);
  small::Emit(state_->battle, "on_supply_reduce", {{"supply", state_->supply}});
  Report(*state_, Input::Weapon, slot);
  return GAME_INPUT_SUCCEED;
}

// Only raises a flag, which blocks further slot inputs at once; the battle ends in the next tick
// that runs. The exchange keeps repeated calls from being reported again.
void BattleWorld::triggerRetreat() {
  small::Record("triggerRetreat");
  if (!std::exchange(state_->isRetreating, true)) Report(*state_, Input::Retreat, 0);
}

bool BattleWorld::isRetreating() const { return state_->isRetreating; }

bool BattleWorld::isHeroAutoSkill(bool attacker, int64_t slot) const {
  const BattleEntity* hero = small::FindEntity(*state_, HeroesOf(attacker), slot);
  return hero && small::CastsAutomatically(*state_, *hero);
}

// Holds for every hero of the side and outweighs his cast_limit; a side that was never set goes by
// that limit.
void BattleWorld::setAICastStrategy(int64_t side, bool automatic) { state_->castsAutomatically[side] = automatic; }
void BattleWorld::ignoreEntryAreaCheck(bool ignore) { state_->ignoresEntryArea = ignore; }

BattleWorld::Entities BattleWorld::GetDeployHeroes() const { return Entered(*state_, BattleList::AttackerHeroes); }
BattleWorld::Entities BattleWorld::GetGuardHeroes() const { return Entered(*state_, BattleList::DefenderHeroes); }
BattleWorld::Entities BattleWorld::GetSupportWeapons() const { return Entered(*state_, BattleList::SupportWeapons); }

std::map<int64_t, BattleWorld::Squad> BattleWorld::GetAttackerSquads() const {
  std::map<int64_t, Squad> squads;
  for (const auto& [slot, entity] : Entered(*state_, BattleList::AttackerSquads)) squads[slot] = {entity};
  return squads;
}

bool BattleWorld::isEntityValid(const BattleEntity* entity) const { return entity && !entity->isDead; }

void BattleWorld::getEntityEvaluator(const BattleEntity& entity, const Reader& reader) const {
  reader(entity.variables);
}

// The answer reaches the reader as a single variable named "__return__"; an unknown function or a
// missing entity raises an error before the reader is called.
void BattleWorld::apiFunction(std::string_view name, const GameScriptContext& context, const Reader& reader) const {
  reader({{"__return__", CallApi(name, context)}});
}

void BattleWorld::attachListenerBattle(Listener listener) { state_->listeners.push_back(std::move(listener)); }

void BattleWorld::attachListenerEntity(const BattleEntity& entity, Listener listener) {
  const_cast<BattleEntity&>(entity).listeners.push_back(std::move(listener));  // it is one of our own
}

void BattleWorld::attachInputHandler(std::function<void(const game::BattleOperation&)> handler) {
  state_->inputHandlers.push_back(std::move(handler));
}

}  // namespace host
