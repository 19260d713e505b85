/// The battle that runs in the battle scene or the replay scene: the host's simulation, with what the game layer adds
/// to it. game_battle_modes.h makes them; the scene owns them.
#pragma once
#include "host/battle.h"
#include "protocol/game_data.h"
#include "screens/battle/modes/battle_bars.h"

namespace game {

/// Hears an event of an entity by its name, such as "on_hp_changed", with the variables that go with it.
using BattleEntityListener = std::function<void(const host::BattleEntity& entity, std::string_view event,
                                                const host::BattleVariables& variables)>;

/// Draws the bars over its entities by itself.
class GameBattle : public host::ScriptGameBattle {
 public:
  GameBattle();
  /// Builds the battle from its configuration, a BattleInitConfig as JSON.
  void Configure(std::string_view json);

  BattleInitConfig initConfig;  // how the battle began; empty in the tutorial

  // For the screen to set when the battle is initialised. They are let go with the scene.
  BattleEntityListener heroEventListener;   // of both sides
  BattleEntityListener squadEventListener;  // of the player's side
  BattleEntityListener buildEventListener;

  // Null for an unknown building. An entity stays known when it is destroyed; the world says whether it is valid.

  const host::BattleEntity* GetBuildingEntity(int64_t buildingId) const;
  /// The enemy's elite troop that guards the building.
  const host::BattleEntity* GetEliteEntity(int64_t buildingId) const;

 protected:
  /// Called once the scene has the battle, before its entities connect.
  virtual void OnInitCallback() {}
  virtual void OnDoEvent(const host::Event&) {}

 private:
  using Entity = host::BattleEntity;
  using Variables = host::BattleVariables;

  void OnEntityConnect(const Entity& entity, host::NEAnimNode* node, const Variables& variables);
  void Listen(const Entity& entity, host::BattleWorld::Listener listener);
  /// Passes the entity's events to one of the three listeners above, whatever it holds when an event comes.
  void Forward(const Entity& entity, const BattleEntityListener& hook);

  std::map<int64_t, const Entity*> buildingEntity_, eliteEntity_;
  BattleBars bars_;
};

/// The battle of the current scene, from e_event_game_init on; null in any other scene.
GameBattle* GetGameBattle();

/// Rounded down.
seconds TicksToSeconds(int64_t ticks);
/// Calls a function of the simulation that takes one entity, under the name `argument`. The answer is "__return__".
host::BattleVariables AskAbout(const host::BattleWorld& world, std::string_view function, std::string_view argument,
                               const host::BattleEntity& entity);

}  // namespace game
