/// The battle simulation, which the game layer configures, gives inputs and listens to.
#pragma once
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>
#include "host/event.h"
#include "host/scene_game.h"
#include "protocol/common.h"

namespace host {

class NEAnimNode;
/// Known to its BattleWorld alone, and alive as long as that. Two are the same when their addresses are.
struct BattleEntity;

/// The variables of an entity or an event: a plain value, the same in every host. A number reads as either kind; what
/// is missing reads as 0, empty or null.
///
/// Those of an entity are all "vars" of its configuration, not only those that BattleEntityVars lists, and also
/// "entity_type", "team_id", "cur_hp" and "max_hp". A soldier has those of his squad, but hit points of his own. A hero
/// also has "cur_energy" and "max_energy"; for a limited skill they are equal until it is used up.
class BattleVariables {
 public:
  using Value = std::variant<int64_t, double, std::vector<int64_t>, Vector, const BattleEntity*,
                             std::vector<const BattleEntity*>>;

  BattleVariables(std::initializer_list<std::pair<const std::string, Value>> values = {});
  void Set(std::string_view name, Value value);
  void SetAll(const BattleVariables& others);

  int64_t getVarInt(std::string_view name) const;
  int64_t getVarIntDef(std::string_view name, int64_t fallback) const;
  double getVarFloat(std::string_view name) const;
  std::vector<int64_t> getVarIntArray(std::string_view name) const;
  Vector getVarVector(std::string_view name) const;
  const BattleEntity* getVarTarget(std::string_view name) const;
  std::vector<const BattleEntity*> getVarTargetArray(std::string_view name) const;

 private:
  template <class T> const T* Find(std::string_view name) const;

  std::map<std::string, Value, std::less<>> values_;
};

/// The arguments of BattleWorld::apiFunction.
class GameScriptContext : public BattleVariables {
 public:
  void setVarTarget(std::string_view name, const BattleEntity& entity);
};
namespace GameScriptContextWrapper {
GameScriptContext make();
}  // namespace GameScriptContextWrapper

/// Time is counted in ticks, the frames of the logic. The slots of inputs count from 0, the keys of the maps from 1.
/// Both are places in the configuration's lists: where heroes fight alone, "defender_heroes" has those of both sides.
class BattleWorld {
 public:
  using Reader = std::function<void(const BattleVariables& variables)>;
  using Listener = std::function<void(std::string_view event, const BattleVariables& variables)>;
  using Entities = std::map<int64_t, const BattleEntity*>;
  struct Squad {
    const BattleEntity* entity = nullptr;
  };

  struct State;
  explicit BattleWorld(std::unique_ptr<State> state);
  ~BattleWorld();

  /// A tick lasts that many sixtieths of a second.
  void setUpdateMultiplier(double multiplier);
  int64_t elapsed() const;
  /// The ticks that are left of the phase: all of them until it begins.
  int64_t elapsed_prepare_phase() const;
  int64_t elapsed_battle_phase() const;
  void pause(bool paused);

  // Inputs; those for a slot answer a GAME_INPUT_RETURN_STATUS

  /// Deploys the hero, or casts the skill of one that is on the field. A skill finds its target itself: the position is
  /// then empty.
  int64_t triggerHeroSlot(bool attacker, int64_t slot, Point position);
  int64_t triggerSquadSlot(int64_t slot, Point position);
  int64_t triggerWeaponSlot(int64_t slot, Point position);
  void triggerRetreat();
  bool isRetreating() const;
  bool isHeroAutoSkill(bool attacker, int64_t slot) const;
  /// Whether the heroes of a GAME_ENTITY_SIDE cast by themselves. Where heroes fight alone, the attackers are those of
  /// the "heroType" "Attacker", whatever their "side_id".
  void setAICastStrategy(int64_t side, bool automatic);
  /// Lets troops be deployed anywhere.
  void ignoreEntryAreaCheck(bool ignore);

  // Entities

  /// The heroes and squads that have entered the field, also those that have fallen since.
  Entities GetDeployHeroes() const;
  Entities GetGuardHeroes() const;
  std::map<int64_t, Squad> GetAttackerSquads() const;
  /// All of them, from the start.
  Entities GetSupportWeapons() const;
  /// False for null, and for one that has fallen.
  bool isEntityValid(const BattleEntity* entity) const;
  /// These two call the reader before they return. For a support weapon, getEntityEvaluator has "costs": the supply
  /// for the first cast, the second and so on. Further ones cost as much as the last.
  void getEntityEvaluator(const BattleEntity& entity, const Reader& reader) const;
  /// "get_position" and "get_entity_hp" take "target", "get_squad_units" takes "squad"; the result is "__return__". The
  /// position is x and y, from the middle of the screen; the units are those alive.
  void apiFunction(std::string_view name, const GameScriptContext& context, const Reader& reader) const;

  // Each adds a listener, which the world keeps as long as it lives. The screens know the battle by these events alone,
  // and hear them from e_event_game_init on.

  /// - "on_battle_start": the fight begins, also where there was no preparation; the first troop on the field ends one
  /// - "on_supply_add", "on_supply_reduce": the "supply" that there is now; if some was added, also the "building" that
  ///   it comes from, which is still valid
  /// - "on_update_team_status_done": the "destroy_rate" of the buildings, from 0 to 1
  /// - "on_add_star_destroy_hq_done", "on_add_star_destroy_half_done", "on_add_star_destroy_all_done": the "stars" so
  ///   far, and the "destroy_rate"
  /// - "on_battle_win", "on_lose_battle": for the player's team, also where it defends; the "destroy_rate". One of
  ///   them also comes when the time is up. The last stars come before it, as none counts later
  /// - "on_retreat_done"
  void attachListenerBattle(Listener listener);
  /// The variables are those of the entity, with those of the event.
  /// - "on_create", "on_hp_changed" (also down to 0), and last "on_dead"
  /// - "on_energy_full", "on_use_primary_skill": of a hero. The screens take the skill for used up unless "cast_count"
  ///   is then above "cast_limit"
  /// - "on_alive_units_changed": of a squad, which is still valid; the "alive_units", down to 0
  /// - "on_damaged": of a building; the "damage"
  /// - "show_progress": of a building that trains a troop; the "cast_time" in ticks
  void attachListenerEntity(const BattleEntity& entity, Listener listener);
  /// Hears each input of the player before its call returns: after a retreat the battle is paused at once. The input
  /// is a message of your own, encoded in `unknownFields`, and travels to the server as it is.
  void attachInputHandler(std::function<void(const game::BattleOperation& operation)> handler);

 private:
  const std::unique_ptr<State> state_;
};

/// The base of the battles that the game layer hands to the battle scene and the replay scene. As a SceneGame it
/// holds the attacked city, and there the id of an object is that of its building.
class ScriptGameBattle : public SceneGame {
 public:
  struct State;
  ScriptGameBattle();
  ~ScriptGameBattle() override;

  /// Builds the battle from a BattleInitConfig, in which an empty object is "[]". Raises an error for a text that is no
  /// JSON object.
  void LoadConfig(std::string_view json);
  /// It lives as long as the battle does.
  BattleWorld& GetWorld();
  /// Row 267 of ct_battle_config, which the game layer only passes on.
  void SetUpdateFrame(int64_t frames);
  void Pause(bool paused);
  /// 1 to 4.
  void PlaySpeed(int64_t speed);
  /// The ground's axes are x and z. With the offset added it is a point of the map, as inputs take it. The "mapRegion"
  /// of the configuration is without the offset, too.
  Vector WorldToLogicPosition(Point screenPoint) const;
  Vector GetLogicWorldOffset() const;
  /// From now on the host keeps the bar's width at the entity's energy; its present width stands for full. The
  /// bar may go before the battle does. The mode is 0 for a bar of the HUD and 1 for one over the entity.
  void ConnectEnergyBar(const BattleEntity& entity, NEAnimNode& bar, int64_t mode);

  /// As its scene is entered, before the windows of that scene open.
  std::function<void()> callbackOnInitialize;
  /// Once for each entity, as it enters the field: the defenders before e_event_game_init. The node is the layout of
  /// its figure, by whose file and size the bars are placed; null for one that is not drawn.
  std::function<void(const BattleEntity& entity, NEAnimNode* node, const BattleVariables& variables)>
      callbackOnEntityConnect;
  std::function<void(double seconds)> callbackOnUpdate;
  std::function<bool(const Event& event)> callbackDoEvent;
  /// As its scene is left. In the destructor it would be too late: what the game layer has added is gone by then.
  std::function<void()> callbackOnRelease;

 private:
  const std::unique_ptr<State> state_;
};

namespace LevelLoader {
/// Calls the builder at once, with a ZULDataLevel and a ZULDataMap, and returns its text.
std::string loadGame(std::string_view levelName,
                     const std::function<std::string(std::string_view level, std::string_view map)>& builder);
}  // namespace LevelLoader

}  // namespace host
