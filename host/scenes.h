/// Scenes, and the steps that the loading scene runs between two of them.
#pragma once
#include <functional>
#include "host/enums.h"
#include "host/event.h"
#include "host/types.h"

namespace host {

class SceneGame;
class ScriptGameBattle;
class WindowManager;

class Scene {
 public:
  struct State;
  explicit Scene(std::unique_ptr<State> state);
  ~Scene();

  SCENE_TYPE GetSceneType() const;
  /// What plays in a city or on a map; null in other scenes.
  const std::shared_ptr<SceneGame>& GetGame() const;
  /// What was handed to the scene of a battle or a replay; null in other scenes.
  const std::shared_ptr<ScriptGameBattle>& GetGameBattle() const;
  /// Into the writable directory, where the file is when this returns: it may be shown at once.
  void TakeScreenshot(std::string_view file, Size size) const;

 private:
  const std::unique_ptr<State> state_;
};

/// The game layer's share in a scene. The host owns it.
struct ScriptScene {
  static std::shared_ptr<ScriptScene> create();
  std::function<SCENE_TYPE()> callbackGetSceneType;
  std::function<void()> callbackLoadCustomResource;  // whenever the scene of that type is entered
};

/// A switch is only asked for: it begins when the current callback has returned.
namespace SceneManager {

/// The login scene.
void ShowFirstScene();
/// Null before the first one. A new one is current before its windows open, and good until the next switch.
const Scene* GetCurScene();
void LoadScene(SCENE_TYPE scene);
/// Switches to it without the loading scene. Raises an error unless LoadScene came first.
void ShowScene(SCENE_TYPE scene);
void UnloadScene(SCENE_TYPE scene);
/// Through the loading scene, which runs the queued steps. The event is delivered after the switch; an
/// event_create_battle_scene gives the scene its battle.
void ReplaceScene(SCENE_TYPE scene, Event event = {});
/// In the loading scene it ends the switch in progress, whose remaining steps are dropped. The scene is built anew even
/// if it is the current one. `isBehindCloud` is true for some switches that window 970 covers; nothing depends on it.
void ReplaceSceneNotLoading(SCENE_TYPE scene, Event event = {}, bool isBehindCloud = false);

inline constexpr int32_t noWaitEvent = -1;
/// Steps run in the order in which they were queued. One is done when its event is pushed, which may happen while its
/// action still runs, or, with noWaitEvent, when the action returns. `step` and `label` only name it, for the progress
/// bar and the log.
void PushLoadingCommand(int64_t step, std::string label, int32_t waitEvent, std::function<void()> action);

}  // namespace SceneManager

namespace LoadingScene {
/// Its windows stay while the scenes change behind them.
WindowManager& GetWindowManager();
/// The scene that was left, and never the loading scene itself.
SCENE_TYPE GetLastSceneID();
/// Keeps an event_create_battle_scene for the next scene.
void SetSaveParam(Event event);
}  // namespace LoadingScene

}  // namespace host
