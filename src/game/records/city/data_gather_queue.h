/// More queues that gather on the shared world map. Their record is `slgGatherQueue` of gSLGData.
#pragma once
#include <cstdint>

namespace game {

/// Buys a row of ct_slg_resource_queue for money.
void RequestBuyGatherQueue(int64_t queueId);
/// To be called after every purchase, as none says what was bought. If the queue that was ordered last is not the
/// player's yet, fetches how many he has; e_event_type_slg_update_gather_queue follows.
void RefetchOrderedGatherQueue();

}  // namespace game
