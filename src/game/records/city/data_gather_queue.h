/// More queues that gather on the shared world map. Their record is `slgGatherQueue` of gSLGData.
#pragma once
#include <cstdint>

namespace game {

/// Buys a row of ct_slg_resource_queue for money.
void RequestBuyGatherQueue(int64_t queueId);
/// To be called when a purchase is complete, which does not say what was bought: if a queue was ordered that the player
/// does not own yet, asks how many he has. e_event_type_slg_update_gather_queue follows.
void RefetchOrderedGatherQueue();

}  // namespace game
