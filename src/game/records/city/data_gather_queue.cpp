#include "records/city/data_gather_queue.h"
#include <algorithm>
#include "core/enums.h"
#include "core/tables.h"
#include "records/events/payment.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_slg_resource_queue.h"

namespace game {

void RequestBuyGatherQueue(int64_t queueId) {
  // The server names the queues only when the map is entered, which may have happened during the payment.
  const Action onPaid = [queueId] {
    gSLGData.slgGatherQueue.limit = std::max(gSLGData.slgGatherQueue.limit, queueId);
    PushEvent(EVENT_TYPE::e_event_type_slg_update_gather_queue);
  };
  RequestMoneyPay({.rechargeType = RECHARGE_TYPE::RECHARGE_TRAMCAR, .goodsId = queueId},
                  Table<ct_slg_resource_queue>().at(queueId).recharge_id, onPaid);
}

}  // namespace game
