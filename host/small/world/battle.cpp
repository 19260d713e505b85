/// How a battle is built from its configuration.
#include <nlohmann/json.hpp>
#include "host/anim_node.h"
#include "host/pb.h"
#include "host/small/commands.h"
#include "host/small/world/battle_field.h"

namespace host::small {
BattleScript& battleScript = NewState<BattleScript>();
}  // namespace host::small

namespace host {
namespace {
using namespace GAME_ENTITY_TYPE;
using nlohmann::json;
using small::BattleList;

// How one list of the configuration becomes entities: the key it is read from, the list they join,
// their type, and whether they attack unless the entry says otherwise.
struct ListFormat {
  const char* key;
  BattleList list;
  int64_t entityType;
  bool isAttacking;
};
// LoadConfig goes through these in order, so the order here is also that of the entities in the
// world.
constexpr ListFormat listFormats[] = {
    {"attacker_heroes", BattleList::AttackerHeroes, GAME_ENTITY_HERO, true},
    {"defender_heroes", BattleList::DefenderHeroes, GAME_ENTITY_HERO, false},
    {"attacker_squads", BattleList::AttackerSquads, GAME_ENTITY_SQUAD, true},
    {"defender_elites", BattleList::DefenderElites, GAME_ENTITY_SQUAD, false},
    {"support_weapons", BattleList::SupportWeapons, GAME_ENTITY_WEAPON, true},
    {"buildings", BattleList::Buildings, GAME_ENTITY_BUILDING, false},
};

/// Null for a key that is missing, also where an empty object was written as [].
const json& Member(const json& object, const char* key) {
  // Static because a reference to it is returned. Looking up a key in null gives null again, so
  // calls can be nested, and a loop over it makes no rounds.
  static const json none;
  const auto found = object.find(key);
  return found == object.end() ? none : *found;
}

// Texts, booleans and nested values are left out. Integers and fractions keep their kinds.
BattleVariables NumbersOf(const json& object) {
  BattleVariables variables;
  if (!object.is_object()) return variables;
  for (const auto& [name, value] : object.items()) {
    if (value.is_number_integer()) variables.Set(name, value.get<int64_t>());
    if (value.is_number_float()) variables.Set(name, value.get<double>());
  }
  return variables;
}

BattleVariables VariablesOf(const json& entry, const ListFormat& format) {
  using namespace GAME_ENTITY_SIDE;
  using namespace GAME_ENTITY_TEAM;
  // In a battle of heroes alone, those of both sides are listed as defenders.
  const bool isAmongDefenders = Member(Member(entry, "vars"), "heroType") == "Attacker";
  const bool isAttacking = format.isAttacking || isAmongDefenders;
  BattleVariables variables = NumbersOf(entry);
  // Set second, so a number under "vars" replaces one of the same name in the entry itself.
  variables.SetAll(NumbersOf(Member(entry, "vars")));
  const auto setDefault = [&](const char* name, int64_t value) {
    // An explicit 0 counts as missing and is replaced as well.
    if (variables.getVarInt(name) == 0) variables.Set(name, value);
  };
  setDefault("team_id", isAttacking ? GAME_ENTITY_TEAM_PLAYER : GAME_ENTITY_TEAM_ENEMY);
  setDefault("side_id", isAttacking ? GAME_ENTITY_SIDE_ATTACKER : GAME_ENTITY_SIDE_DEFENDER);
  if (isAmongDefenders) variables.Set("side_id", GAME_ENTITY_SIDE_ATTACKER);  // whatever side their entries name

  constexpr double fullEnergy = 100;
  // An entity starts with at least 1 health, so an hp of 0 gives 1 of 1.
  const double health = std::max(variables.getVarFloat("hp"), 1.0);
  variables.SetAll({{"entity_type", format.entityType}, {"cur_hp", health}, {"max_hp", health}});
  if (format.entityType == GAME_ENTITY_HERO) {
    // A hero that may cast starts at 100 of 100, any other at 0 of 100.
    const double energy = variables.getVarInt("cast_limit") > 0 ? fullEnergy : 0;
    variables.SetAll({{"cur_energy", energy}, {"max_energy", fullEnergy}});
  }
  if (format.entityType == GAME_ENTITY_WEAPON) variables.Set("costs", small::battleScript.weaponCosts);
  return variables;
}

// Lists, squads and units refer to each other by plain pointers into world.entities, so that
// container must keep its elements in place while it grows.
void AddEntity(BattleWorld::State& world, const json& entry, const ListFormat& format) {
  BattleEntity& entity = world.entities.emplace_back();
  world.lists[format.list].push_back(&entity);
  entity.variables = VariablesOf(entry, format);
  // The configuration's y is the depth on the ground, z in the world.
  entity.position = {.x = entity.variables.getVarFloat("x"), .z = entity.variables.getVarFloat("y")};
  entity.hasEntered = format.entityType == GAME_ENTITY_WEAPON;  // it fires from outside, and is never connected
  if (format.entityType != GAME_ENTITY_SQUAD) return;

  constexpr int64_t largestSquad = 1000;
  // A num of 0 or less gives a squad without units, and 5000 gives 1000.
  for (int64_t left = std::min(entity.variables.getVarInt("num"), largestSquad); left > 0; --left) {
    BattleEntity& unit = world.entities.emplace_back();
    // Each unit gets the squad's full values: a num of 3 with an hp of 50 makes three units of 50
    // health each. Units are reached through their squad and join none of the lists.
    unit.variables = entity.variables;
    unit.variables.Set("entity_type", GAME_ENTITY_UNIT);
    unit.squad = &entity;
    entity.units.push_back(&unit);
  }
}

}  // namespace

struct ScriptGameBattle::State {
  explicit State(ScriptGameBattle& battle)
      : world(std::make_unique<BattleWorld::State>(BattleWorld::State{.battle = battle})) {}

  BattleWorld world;
};

ScriptGameBattle::ScriptGameBattle() : SceneGame(ENUM_GAME_DEF::GAME_BATTLE), state_(std::make_unique<State>(*this)) {}
// Defined here because State is complete only in this place, and destroying it requires that.
ScriptGameBattle::~ScriptGameBattle() = default;

BattleWorld& ScriptGameBattle::GetWorld() { return state_->world; }

void ScriptGameBattle::LoadConfig(std::string_view text) {
  // With exceptions turned off, malformed text gives a discarded value, which is no object and so
  // fails the next check.
  const json configuration = json::parse(text, nullptr, false);
  if (!configuration.is_object()) throw std::invalid_argument("the configuration of a battle is no JSON object");
  BattleWorld::State& world = BattleWorld::State::Of(*this);
  // The stored text doubles as the mark that the battle is configured. It cannot be empty after a
  // successful check, as an object has at least its braces.
  if (!world.configuration.empty()) throw std::logic_error("a battle was configured twice");
  world.configuration = text;
  world.supply = NumbersOf(Member(configuration, "vars")).getVarFloat("init_supply");
  for (const ListFormat& format : listFormats) {
    for (const json& entry : Member(configuration, format.key)) AddEntity(world, entry, format);
  }
}

void ScriptGameBattle::SetUpdateFrame(int64_t frames) { BattleWorld::State::Of(*this).updateFrame = frames; }
void ScriptGameBattle::Pause(bool paused) { BattleWorld::State::Of(*this).isGamePaused = paused; }
void ScriptGameBattle::PlaySpeed(int64_t speed) {
  // A speed of 0 becomes 1, and 10 becomes 4.
  BattleWorld::State::Of(*this).speed = std::clamp<int64_t>(speed, 1, 4);
}

// The second coordinate of the ground becomes z, as for the entities in AddEntity.
Vector ScriptGameBattle::WorldToLogicPosition(Point screenPoint) const {
  const Point place = WorldToRenderPosition(screenPoint);
  return {.x = place.x, .z = place.y};
}

Vector ScriptGameBattle::GetLogicWorldOffset() const { return small::battleScript.worldOffset; }

void ScriptGameBattle::ConnectEnergyBar(const BattleEntity& entity, NEAnimNode& bar, int64_t /*mode*/) {
  // The bar must already be owned by a shared pointer, or shared_from_this throws.
  const auto node = std::static_pointer_cast<NEAnimNode>(bar.shared_from_this());
  // The bar's width is noted before the first drawing, so that it is the one the bar was designed
  // with.
  const_cast<BattleEntity&>(entity).energyBars.push_back({node, bar.getContentSize().width});  // it is one of our own
  small::DrawEnergy(entity);
}

std::string LevelLoader::loadGame(std::string_view levelName,
                                  const std::function<std::string(std::string_view, std::string_view)>& builder) {
  small::Record("loadGame", levelName);
  const auto found = small::battleScript.levels.find(levelName);
  // An unknown level is no error: the builder then gets an empty level and an empty map, both
  // encoded.
  const auto level = found == small::battleScript.levels.end() ? small::BattleScript::Level{} : found->second;
  return builder(pb::encode(level.level), pb::encode(level.map));
}

}  // namespace host
