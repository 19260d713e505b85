/// What a player can do now, as the commands of `./run`. Nothing here names a window or a button.
#pragma once
#include <optional>
#include <string>
#include "demo/app/random/dice.h"

namespace demo {

/// Nothing when no button is in reach.
std::optional<std::string> SomePress(Dice& dice);
/// A press, or whatever else a finger does, the back key included.
std::string SomeInput(Dice& dice);

}  // namespace demo
