/// A reload of the game, which the game layer asks for after a change of language, role or server.
#pragma once
#include "host/small/runtime.h"

namespace host::small {

struct Reloading {
  /// Whoever has started the game layer then calls UnloadGame(), starts it anew and logs in.
  std::function<void()> onAsked;
};
extern Reloading& reloading;

/// Tells onAsked when the current callback has returned.
void AskForReload();
/// Goes back to the login scene and drops what the game layer has left with the host: windows, loading steps, timers,
/// listeners and unanswered requests. Settings, files and tables stay.
void UnloadGame();

// The shares of the modules in that.
void ForgetScriptScenes();
void ForgetTimersAndListeners();

}  // namespace host::small
