/// How the server's records reach the small host's stores.
#pragma once
#include "protocol/module_11_player.h"

namespace host::small {

/// Replaces the player and the city. A host does this before it passes the message on to the game layer.
void LoadPlayer(const game::Message11100& data);

}  // namespace host::small
