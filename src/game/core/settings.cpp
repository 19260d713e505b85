/*
 * Joins name and id with nothing between: "isWarning" and 42 give "isWarning42".
 */
#include "core/settings.h"
#include "host/data_player.h"

namespace game {

std::string PlayerKey(std::string_view name) {
  const std::optional<int64_t> playerId = host::DataPlayer::GetPlayerID();
  return std::string(name) + (playerId ? std::to_string(*playerId) : "");
}

}  // namespace game
