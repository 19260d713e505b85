/*
 * Starts the purchase of a gather queue and remembers which was ordered, so that a later check can
 * tell whether the player has it yet.
 */
#include "records/city/data_gather_queue.h"
#include "core/enums.h"
#include "core/tables.h"
#include "records/events/payment.h"
#include "records/worldmap/data_slg.h"
#include "records/worldmap/data_slg_server.h"
#include "tables/ct_slg_resource_queue.h"

namespace game {
namespace {

struct GatherQueueOrder {
  int64_t queueId = 0;  // the last one
};
GatherQueueOrder& gGatherQueueOrder = NewRecord<GatherQueueOrder>();

}  // namespace

void RequestBuyGatherQueue(int64_t queueId) {
  gGatherQueueOrder.queueId = queueId;
  RequestMoneyPay({.rechargeType = RECHARGE_TYPE::RECHARGE_TRAMCAR, .goodsId = queueId},
                  Table<ct_slg_resource_queue>().at(queueId).recharge_id);
}

void RefetchOrderedGatherQueue() {
  // Ids are compared with the number of queues: order 3 against a limit of 2 fetches, a limit of 3
  // does not, nor does 0, no order.
  if (gGatherQueueOrder.queueId <= gSLGData.slgGatherQueue.limit) return;
  RequestIntoSLGMap([] { PushEvent(EVENT_TYPE::e_event_type_slg_update_gather_queue); });
}

}  // namespace game
