/// The small host's battle. Time passes, troops are deployed, skills and weapons are spent; but nobody moves or shoots,
/// so what is hit and who wins is said here, by a test or the demo.
#pragma once
#include <deque>
#include "host/battle.h"
#include "host/small/runtime.h"
#include "protocol/game_data.h"

namespace host::small {

struct BattleScript {
  int64_t preparationTicks = 1800, battleTicks = 10800;
  int64_t ticksToFullEnergy = 600;
  std::optional<Rect> deployArea;                // of heroes and squads; everywhere without one
  std::vector<int64_t> weaponCosts = {2, 3, 5};  // of each cast in turn; the last one repeats
  double supplyPerBuilding = 3;                  // won by destroying it
  Vector worldOffset;
  std::optional<int64_t> ticksUntilVictory;  // of the battle phase; then every enemy falls
  /// Lets the battle run by itself, while somebody who has come to attack is on the field: so often the first enemy
  /// loses half of his hit points and the first of the player's team a little, until no enemy is left.
  std::optional<int64_t> ticksBetweenBlows;

  struct Level {
    game::ZULDataLevel level;
    game::ZULDataMap map = {.mapWidth = 100, .mapHeight = 100};
  };
  std::map<std::string, Level, std::less<>> levels;  // one that is not listed is empty
};
extern BattleScript& battleScript;

/// The list of the configuration that an entity comes from.
enum class BattleList { AttackerHeroes, DefenderHeroes, AttackerSquads, DefenderElites, SupportWeapons, Buildings };

// For the scene

/// Connects the defenders and the buildings. Their "on_create" comes with the first tick, when the screens listen.
void BeginBattle(ScriptGameBattle& battle);
void RunBattle(ScriptGameBattle& battle, double seconds);

// What happens on the field

/// By its slot from 0. Raises an error when there is none.
BattleEntity& EntityAt(ScriptGameBattle& battle, BattleList list, int64_t slot);
/// Takes hit points off the entity, or off each soldier of a squad, with all that follows: a death, a squad that
/// shrinks, supply, stars, and the victory when no building is left.
void Damage(ScriptGameBattle& battle, BattleEntity& entity, double amount);
void EndBattle(ScriptGameBattle& battle, bool isWon);
/// Any other event, for the listeners of the battle or of an entity.
void Emit(ScriptGameBattle& battle, std::string_view event, const BattleVariables& variables = {});
void Emit(const BattleEntity& entity, std::string_view event, const BattleVariables& variables = {});

}  // namespace host::small

namespace host {

struct BattleEntity {
  BattleVariables variables;
  Vector position;
  bool hasEntered = false, isDead = false;
  int64_t chargedTicks = 0;          // of a hero's skill
  BattleEntity* squad = nullptr;     // of a soldier
  std::vector<BattleEntity*> units;  // of a squad
  std::vector<BattleWorld::Listener> listeners;

  std::shared_ptr<NEAnimNode> node;
  struct EnergyBar {
    std::weak_ptr<NEAnimNode> node;
    double fullWidth;
  };
  std::vector<EnergyBar> energyBars;
};

struct BattleWorld::State {
  static State& Of(ScriptGameBattle& battle) { return *battle.GetWorld().state_; }

  ScriptGameBattle& battle;
  std::string configuration = {};  // as it was loaded
  std::deque<BattleEntity> entities = {};
  std::map<small::BattleList, std::vector<BattleEntity*>> lists = {};
  std::vector<BattleEntity*> unannounced = {};  // they wait for their "on_create"

  enum class Phase { Preparation, Battle, Over } phase = Phase::Preparation;
  int64_t tick = 0, preparationLeft = 0, battleLeft = 0;
  double multiplier = 1, startedTick = 0;
  int64_t speed = 1, updateFrame = 0;
  bool isWorldPaused = false, isGamePaused = false, isRetreating = false, ignoresEntryArea = false;
  std::map<int64_t, bool> castsAutomatically = {};  // by GAME_ENTITY_SIDE
  double supply = 0, destroyRate = 0;
  int64_t stars = 0;

  std::vector<Listener> listeners = {};
  std::vector<std::function<void(const game::BattleOperation&)>> inputHandlers = {};
};

}  // namespace host
