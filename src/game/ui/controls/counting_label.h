/// A label with an amount, in thousands, that can count its way to a new one.
#pragma once
#include "ui/view.h"

namespace game {

/// At once. It ends a count that is under way, which a plain Text would not.
void ShowAmount(const View& label, int64_t amount);
/// From the amount that the label shows now.
void CountToAmount(const View& label, int64_t amount);

}  // namespace game
