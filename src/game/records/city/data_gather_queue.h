/// More queues that gather on the shared world map. Their record is `slgGatherQueue` of gSLGData.
#pragma once
#include <cstdint>

namespace game {

/// Buys a row of ct_slg_resource_queue for money. When this order is paid, the player owns that many queues, and
/// e_event_type_slg_update_gather_queue follows.
void RequestBuyGatherQueue(int64_t queueId);

}  // namespace game
