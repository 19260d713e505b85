/// What the use button of the bag does with each kind of item.
#pragma once
#include "records/shop/data_bag.h"

namespace game {

/// Uses that many, refuses with a toast, asks first, or leads to the place where the item is spent. For a box that
/// offers a choice the player says anew how many, and `onCountChosen` is told.
void UseItem(const BagItem& item, int64_t count, std::function<void(int64_t count)> onCountChosen);

}  // namespace game
