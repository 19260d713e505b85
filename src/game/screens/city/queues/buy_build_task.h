#pragma once
#include "core/core.h"

namespace game {

/// Whether the player can pay for the diamond queue. If not, he is offered diamonds.
bool CheckBuildTaskPrice();
/// Asks whether to buy it, and does so if he can pay then.
void AskToBuyBuildTask(Action onBought);

}  // namespace game
