/// What the small host's scenes and events have done.
#pragma once
#include <deque>
#include <set>
#include <vector>
#include "host/scenes.h"
#include "host/small/runtime.h"
#include "host/windows.h"

namespace host::small {

struct SceneHistory {
  std::set<SCENE_TYPE> loaded;
  std::vector<std::string> loadingSteps;  // that have begun: "10 Fetching Player Data"
  std::vector<std::string> screenshots;
};
extern SceneHistory& sceneHistory;

struct SceneWindows {
  /// In place of the game layer's factory, for the windows that the host opens with a scene.
  std::function<std::shared_ptr<ScriptLayer>(int64_t windowId)> make;
};
extern SceneWindows& sceneWindows;

/// The windows that the host opens with a scene.
std::vector<int64_t> DefaultWindows(SCENE_TYPE scene);
/// Enters a scene at once, without loading steps.
void EnterScene(SCENE_TYPE scene, const Event& event = {});

struct Events {
  std::deque<Event> delivered;                               // the last thousand, without their tableAddress
  std::vector<std::function<void(const Event&)>> listeners;  // the host's own, which come after the windows
};
extern Events& events;

}  // namespace host::small
