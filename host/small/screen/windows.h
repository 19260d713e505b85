/// The windows as a whole. Their buttons, lists and edit boxes are in host/small/screen/input.h, touches in touch.h.
#pragma once
#include "host/windows.h"

namespace host::small {

// For the scenes

/// As one that belongs to the scene. `make` is asked for the object when the manager holds none.
void OpenDefaultWindow(WindowManager& manager, int64_t windowId,
                       const std::function<std::shared_ptr<ScriptLayer>(int64_t windowId)>& make);
/// Closes every window and drops the objects.
void ReleaseWindows(WindowManager& manager);
void SetGuideFocus(const std::shared_ptr<engine::Node>& node);

// What is open

/// Those of the current scene and of the loading scene, the lowest first: the scene's layers, then by their layer,
/// and within one by their last opening.
std::vector<std::shared_ptr<ScriptLayer>> AllOpenWindows();
bool IsOpen(const std::shared_ptr<ScriptLayer>& window);
/// Calls each that is still open when its turn comes.
void ForEachOpenWindow(std::string_view callbackName, const std::function<void(ScriptLayer&)>& call);

struct WindowWatch {
  /// Before the window itself is told.
  std::function<void(int64_t windowId, const Event& event)> onOpen;
};
extern WindowWatch& windowWatch;

// The player

/// The highest window that accepts it goes back. False when there is none.
bool PressBackKey();

}  // namespace host::small
