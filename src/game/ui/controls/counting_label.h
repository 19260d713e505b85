/// A label with an amount, such as "12,500", that can count its way to a new one.
#pragma once
#include "ui/view.h"

namespace game {

/// Shows the amount at once. It ends a count that is under way, which a plain Text would not.
void ShowAmount(const View& label, int64_t amount);
/// Counts up or down from the amount that the label shows now.
void CountToAmount(const View& label, int64_t amount);

}  // namespace game
