#include "host/data_local.h"
#include "host/files.h"
#include "player/data_player.h"

namespace game {
namespace {
constexpr std::string_view kLanguageSetting = "userLanguageKey";  // of the device, not of one player
}  // namespace

std::string GetLanguageCode() {
  const std::string chosen = host::engine::Settings::getString(kLanguageSetting);
  return chosen.empty() ? host::DataLocal::getLanguageCode() : chosen;
}

}  // namespace game
