/// What the host's login layer shows of the game layer before anybody has logged in. Each stays as it is while it is
/// shown.
#pragma once
#include "core/core.h"

namespace game {

/// The warning of the age rating.
void OpenWarning(std::string_view channel);
/// The notices of records/social/data_notice.h, if there are any.
void OpenNotice();

}  // namespace game
