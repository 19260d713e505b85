/// What the host's login layer shows of the game layer before anybody has logged in.
#pragma once
#include "core/core.h"

namespace game {

/// The warning of the age rating.
void OpenWarning(std::string_view channel);
/// Fetches the notices, and shows them at once if the server says so.
void RequestNotice();
void OpenNotice();

}  // namespace game
