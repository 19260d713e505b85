#pragma once
#include "core/core.h"

namespace game {

/// Whether the player can pay for the diamond queue. If not, he is offered diamonds.
bool CheckBuildTaskPrice();
/// Asks the player whether to buy the diamond queue, and buys it if he can pay then.
void AskToBuyBuildTask(Action onBought);

}  // namespace game
