/// What the server gives back for earlier purchases. Its record is in records/player/data_prompt.h.
#pragma once
#include "core/core.h"

namespace game {

enum class RebateKind { Diamonds, CommonGift };
/// What is still to be claimed, the diamonds first. To be asked only while a rebate runs: without one it names the
/// common gift.
std::vector<RebateKind> GetRebatesToClaim();
/// Shows the award. The rebate is over with the last kind.
void RequestPayRebate(RebateKind kind, Action onDone = {});

}  // namespace game
