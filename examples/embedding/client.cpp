#include "client.h"
#include <chrono>
#include "core/logger.h"
#include "host/game_script_handler.h"
#include "host/pb.h"
#include "host/scenes.h"
#include "host/small/login.h"
#include "host/small/runtime.h"
#include "host/small/world/scenes.h"
#include "host/windows.h"
#include "protocol/module_11_player.h"
#include "startup.h"

namespace GameScriptHandler = host::GameScriptHandler;
namespace small = host::small;

namespace {

void Start() {
  game::GameLayer::main();
  game::GameLayer::atStartup();
  GameScriptHandler::callbackOnGameInit();
  GameScriptHandler::callbackOnGameReloadTable();
}

/// Logs in with the messages that a server would send. No request is answered here, so each is given up after a while.
/// False when the game does not load.
bool Login() {
  game::Message11100 city;
  city.player = game::ZULGamePlayer{.id = 7, .name = "Ann", .level = 10};
  small::LoadPlayer(city);
  GameScriptHandler::callbackOnResp(11100, 0, host::pb::encodeAny(city), 0);
  GameScriptHandler::callbackOnResp(11101, 0, host::pb::encodeAny(game::Message11101{}), 0);

  bool isLoaded = false;
  small::events.listeners.push_back([&](const host::Event& event) { isLoaded |= event.GetEvent() == 1000; });
  GameScriptHandler::callbackOnGameLoading();
  for (int second = 0; second < 900 && !isLoaded; ++second) small::Advance(std::chrono::seconds(1));
  small::events.listeners.clear();
  if (!isLoaded) return false;

  // When the city is built, the small host calls callbackOnGameCityInit.
  host::SceneManager::ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY);
  small::Advance(std::chrono::seconds(1));
  return true;
}

}  // namespace

bool StartClient() {
  Start();
  if (!Login()) {
    Log("The game has not loaded.");
    return false;
  }
  // Nobody names a window's file: it is there only if every object of the library was linked.
  constexpr int64_t account = 999;
  const auto window = host::WindowManager::GetCurrentWindowManager().OpenWindow(account);
  if (!window) {
    Log("The game layer has no windows.");
    return false;
  }
  Log("The player is in the city and looks at " + window->root->getFile() + ".");
  return true;
}
