/// What the dialogs share that spend an item on a march, or else its price in diamonds.
#pragma once
#include "core/core.h"

namespace game {

/// The item with the number that the player owns.
RewardEntry GetOwnedItemEntry(int64_t itemId);
/// "Use" while he owns one, else its price.
std::string GetUseOrBuyText(int64_t itemId);

}  // namespace game
