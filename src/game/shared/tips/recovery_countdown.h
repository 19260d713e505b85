/// The countdown in the tip of an energy that recovers with time.
#pragma once
#include "core/enums.h"
#include "ui/tip.h"

namespace game {

/// Lets the tip's "tips_label" count down to the next recovery, at which the tip closes. Only the mobility of the
/// alliance war does, while it recovers in a stage of battle; any other tip keeps its text.
void AddRecoveryCountdown(Tip& tip, RecoverTimeType tipType);

}  // namespace game
