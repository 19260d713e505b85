#pragma once
#include "ui/view.h"

namespace game {

/// The texts that the rebate's two windows share: its terms, its hero and his weapon.
void WriteRebateTerms(const View& window);

}  // namespace game
