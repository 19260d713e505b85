#pragma once
#include "core/core.h"
#include "protocol/common.h"

namespace game {

/// Runs `collect`; if the player's stores cannot hold the award, only once he has agreed.
void CollectWithQuestion(const Award& award, Action collect);

}  // namespace game
