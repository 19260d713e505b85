/// Hands what the server sends to the features.
#pragma once
#include "core/core.h"

namespace game {

/// The host's callbackOnResp. Another player's first message empties the records. Every push handler is given the
/// message, in a fixed order. An error in one of them costs the others nothing.
void DispatchServerMessage(int64_t id, int64_t unused, std::string_view payload, int64_t code);

}  // namespace game
