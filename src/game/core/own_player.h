#pragma once
#include "core/core.h"
#include "host/data_player.h"

namespace game {

/// Whether the id is that of the player who is logged in. Before a login none is.
inline bool IsOwnPlayer(int64_t playerId) { return playerId == host::DataPlayer::GetPlayerID(); }

inline PlayerText GetOwnName() { return PlayerText(host::DataPlayer::GetPlayerName()); }

}  // namespace game
