/// What the stand-in server's rules pay.
#pragma once
#include <span>
#include "core/core.h"
#include "protocol/common.h"

namespace demo {

/// Of amounts as the tables write them: ids below 100 are resources.
game::Award ToAward(std::span<const game::Amount> amounts);

}  // namespace demo
