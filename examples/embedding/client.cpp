#include "client.h"
#include "core/logger.h"
#include "host/game_script_handler.h"
#include "host/pb.h"
#include "host/windows.h"
#include "protocol/module_34_hero.h"
#include "startup.h"

bool StartClient() {
  game::GameLayer::main();
  game::GameLayer::atStartup();
  host::GameScriptHandler::callbackOnGameInit();
  host::GameScriptHandler::callbackOnGameReloadTable();

  // Nobody names a window's file: it is there only if every object of the library was linked.
  constexpr int64_t confirmation = 201;
  if (!host::WindowFactory::callbackOnCreateWindow(confirmation)) {
    Log("The game layer has no windows.");
    return false;
  }

  // Raises an error unless the descriptor sets were found.
  const std::string request = host::pb::encodeAny(game::Protocol3400{});
  Log("The game layer is ready to send " + host::pb::TypeNameOf(request) + ".");
  return true;
}
