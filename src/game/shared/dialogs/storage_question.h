#pragma once
#include "core/core.h"
#include "protocol/common.h"

namespace game {

/// Before an award is collected: asks the player if his stores cannot hold it. `collect` runs at once if they can.
void CollectWithQuestion(const Award& award, Action collect);

}  // namespace game
