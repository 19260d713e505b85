/*
 * Creates the battle object for a new battle or a replay. The level loader supplies the map data,
 * a callback turns it into the configuration, and a template builds the chosen class from that.
 * Event handlers form a chain in which each class calls its base first and then adds its own
 * reaction.
 */
#include "records/battle/game_battle_modes.h"
#include "core/crash_report.h"
#include "core/events.h"
#include "host/data_building.h"
#include "host/event_classes.h"
#include "screens/battle/modes/guided_battle.h"

namespace game {
namespace {

/// Begins by showing where troops can be deployed.
class BattleOfDeployment : public GuidedBattle {
 protected:
  void OnDoEvent(const host::Event& event) override {
    GuidedBattle::OnDoEvent(event);
    if (event.Is(host::EVENT_TYPE::e_event_scene_enter)) {
      PushEvent(host::event_show_area_grid{.m_nGridType = host::ENUM_GRID_TYPE::GRID_TYPE_ARMY_DEPLOY});
    }
  }
};

/// Against the computer, where the guide also points at areas.
class BattleAgainstComputer final : public BattleOfDeployment {
  void OnDoEvent(const host::Event& event) override {
    BattleOfDeployment::OnDoEvent(event);
    if (event.Is(host::event_trigger_action_focus_area::event)) {
      host::GameScriptDataCenter::TriggerLayerFocusBattleArea(
          event.As<host::event_trigger_action_focus_area>().m_areaId);
    }
  }
};

// The initConfig is filled only after Configure, so nothing that runs within Configure can rely on
// it.
template <class Mode> BattleObject Create(const std::string& configuration) {
  const auto battle = std::make_shared<Mode>();
  battle->Configure(configuration);
  battle->initConfig = ReadBattleConfig(configuration);
  return battle;
}

}  // namespace

BattleObject CreateGameBattle(const BattleStart& start, std::string_view battleFile) {
  // Set before the level loads, so that a crash report from the loading already carries the id.
  SetCrashReportValue("last_battle_id", std::to_string(start.battleJson.recordId));
  const std::string configuration =
      host::LevelLoader::loadGame(start.levelName, [&](std::string_view /*level*/, std::string_view map) {
        return WriteBattleConfig(start, battleFile, host::pb::decode<ZULDataMap>(map));
      });
  // Every mode other than PVE gets the plain deployment battle.
  return start.kind.battleMode == BattleMode::PVE ? Create<BattleAgainstComputer>(configuration)
                                                  : Create<BattleOfDeployment>(configuration);
}

// Uses the base class directly, so a replay neither shows the deployment grid nor reacts to focus
// events.
BattleObject CreateGameBattleReplay(const BattleRecording& recording, int64_t battleId, std::string_view battleFile) {
  return Create<GameBattle>(host::LevelLoader::loadGame(recording.levelName, [&](std::string_view, std::string_view) {
    return WriteReplayConfig(recording, battleId, battleFile);
  }));
}

}  // namespace game
