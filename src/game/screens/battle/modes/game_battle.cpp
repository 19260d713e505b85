/*
 * Ties the host's battle simulation to the game layer. The constructor installs the callbacks; as
 * entities connect, they are sorted by type, remembered by building where needed, forwarded to the
 * hooks that the screen sets, and given bars. Each frame drives the production bars. The free
 * functions find the current battle, convert ticks to seconds and put questions to the simulation.
 */
#include "screens/battle/modes/game_battle.h"
#include "core/config_data_model.h"
#include "core/guard.h"
#include "core/rounding.h"
#include "core/text/stringutils.h"
#include "host/anim_node.h"
#include "host/scenes.h"
#include "records/battle/data_battle.h"

namespace game {
namespace {

constexpr int64_t updateFrameRow = 267, updateMultiplierRow = 276;  // of ct_battle_config

/// Scenery, obstacles and mines have no bar, and nobody listens to them.
bool IsMereScenery(const host::BattleVariables& building) {
  using namespace host::ENUM_BUILDING_SUBTYPE;
  const int64_t subType = building.getVarInt("sub_type");
  return subType == EBS_SCENE || subType == EBS_REMOVABLE || subType == EBS_MINE;
}

/// A replay tells by its recording, for the player may have fought another battle since.
bool IsInArena(const BattleInitConfig& config) {
  if (config.replay_mode) return config.pvpType == BattlePvpType::Arena;
  return gBattleData.battleData.kind == BattleKind{BattleMode::PVP, BattlePvpType::Arena};
}

}  // namespace

GameBattle::GameBattle() {
  callbackOnInitialize = Guarded("the initialisation of a battle", [this] { OnInitCallback(); });
  callbackDoEvent = Guarded("an event in a battle", [this](const host::Event& event) {
    OnDoEvent(event);
    return true;
  });
  callbackOnEntityConnect = Guarded("an entity that enters a battle",
                                    [this](const Entity& entity, host::NEAnimNode* node, const Variables& variables) {
                                      OnEntityConnect(entity, node, variables);
                                    });
  // The time passed with the frame is ignored, as the bars take their own time from the server
  // clock and the world's ticks.
  callbackOnUpdate = Guarded("a frame of a battle", [this](double) { bars_.UpdateProduction(GetWorld()); });
  // Forwarding listeners may still be attached to entities at this point. They test their hook at
  // every event, so once it is empty they do nothing.
  callbackOnRelease = [this] { heroEventListener = squadEventListener = buildEventListener = nullptr; };
  SetUpdateFrame(ToNumber(GetBattleCfgValue(updateFrameRow)));
}

void GameBattle::Configure(std::string_view json) {
  LoadConfig(json);
  // TicksToSeconds reads the same config row; both have to use the same multiplier, or displayed
  // times drift from the simulation.
  GetWorld().setUpdateMultiplier(ToReal(GetBattleCfgValue(updateMultiplierRow)));
}

const host::BattleEntity* GameBattle::GetBuildingEntity(int64_t buildingId) const {
  const auto* found = FindOrNull(buildingEntity_, buildingId);
  return found ? *found : nullptr;
}

const host::BattleEntity* GameBattle::GetEliteEntity(int64_t buildingId) const {
  const auto* found = FindOrNull(eliteEntity_, buildingId);
  return found ? *found : nullptr;
}

/// The screen is connected first: it counts the losses, also of an entity whose bar cannot be drawn.
void GameBattle::OnEntityConnect(const Entity& entity, host::NEAnimNode* node, const Variables& variables) {
  using namespace host::GAME_ENTITY_TYPE;
  // Stores the entity only if the world holds it valid. A later one with the same build_id takes
  // the place of the earlier.
  const auto remember = [&](std::map<int64_t, const Entity*>& byBuilding) {
    if (GetWorld().isEntityValid(&entity)) byBuilding[variables.getVarInt("build_id")] = &entity;
  };
  // Captures the entity by reference, which is enough because AddToHero calls it before returning.
  const auto driveEnergy = [&](const View& part) { ConnectEnergyBar(entity, part.Node(), /*mode=*/1); };

  switch (variables.getVarInt("entity_type")) {
    case GAME_ENTITY_BUILDING:
      if (IsMereScenery(variables)) break;
      remember(buildingEntity_);
      Forward(entity, buildEventListener);
      if (node) Listen(entity, bars_.AddToBuilding(View(*node), variables));
      break;
    case GAME_ENTITY_HERO:
      Forward(entity, heroEventListener);
      if (node) Listen(entity, bars_.AddToHero(View(*node), variables, IsInArena(initConfig), driveEnergy));
      break;
    case GAME_ENTITY_SQUAD:
      // Enemy squads are only remembered, for GetEliteEntity; the others are only forwarded.
      // Neither gets a bar here.
      if (IsEnemyEntity(variables))
        remember(eliteEntity_);
      else
        Forward(entity, squadEventListener);
      break;
    case GAME_ENTITY_UNIT:
      if (node) Listen(entity, bars_.AddToSoldier(View(*node)));
      break;
  }
}

void GameBattle::Listen(const Entity& entity, host::BattleWorld::Listener listener) {
  GetWorld().attachListenerEntity(entity, Guarded("an event of a battle's entity", std::move(listener)));
}

void GameBattle::Forward(const Entity& entity, const BattleEntityListener& hook) {
  // Holds references to the entity and the hook. The hook has to be a member of this object, never
  // a temporary; in return, the screen can set or replace it after the entity has connected.
  Listen(entity, [&entity, &hook](std::string_view event, const Variables& variables) {
    if (hook) hook(entity, event, variables);
  });
}

GameBattle* GetGameBattle() {
  const host::Scene* scene = host::SceneManager::GetCurScene();
  // The cast gives null if the scene's battle is of another type. The pointer carries no
  // ownership, so do not keep it beyond the scene.
  return scene ? dynamic_cast<GameBattle*>(scene->GetGameBattle().get()) : nullptr;
}

seconds TicksToSeconds(int64_t ticks) {
  constexpr double framesPerSecond = 60;
  const double multiplier = ToReal(GetBattleCfgValue(updateMultiplierRow));
  // A larger multiplier means fewer ticks to a second: at 2 there are 60 / 2 = 30, so 95 ticks
  // make 3 seconds.
  return seconds(FloorDiv(ticks, multiplier > 0 ? static_cast<int64_t>(BoundWhole(framesPerSecond / multiplier)) : 0));
}

host::BattleVariables AskAbout(const host::BattleWorld& world, std::string_view function, std::string_view argument,
                               const host::BattleEntity& entity) {
  host::GameScriptContext context = host::GameScriptContextWrapper::make();
  context.setVarTarget(argument, entity);
  host::BattleVariables answer;
  // The answer is filled through a reference to a local, so the callback has to run before
  // apiFunction returns. If it is not called, the result holds no variables.
  world.apiFunction(function, context, [&](const host::BattleVariables& result) { answer = result; });
  return answer;
}

}  // namespace game
