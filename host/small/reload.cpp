#include "host/small/reload.h"
#include "host/small/network.h"
#include "host/small/world/scenes.h"

namespace host::small {

Reloading& reloading = NewState<Reloading>();

void AskForReload() {
  AfterCallback([] { Call("onAsked", reloading.onAsked); });
}

void UnloadGame() {
  Settle();  // a switch that was asked for must not follow this one
  RunTurn("the end of the game", [] { EnterScene(SCENE_TYPE::SCENE_LOGIN); });
  ForgetScriptScenes();
  ForgetTimersAndListeners();
  network.waiting.clear();
}

}  // namespace host::small
