/// What the requests of all kinds of events do with a reply. For the state modules; windows call their requests.
#pragma once
#include "core/network.h"
#include "records/events/data_activity.h"

namespace game {

/// Takes off the price and applies the award.
void SettleActivityReply(const std::optional<Award>& award, const Amount& price = {});

struct ActivityClaim {
  Amount price = {};
  Action store = {};  // changes the record, once the award is applied
  bool isQuiet = false;
};
/// Sends what claims or buys, once however often it is tapped. The reply is settled, stored and shown, in this order.
template <class Request> void SendActivityClaim(const Request& request, Action onDone, ActivityClaim claim = {}) {
  SendOnce(request, [onDone = std::move(onDone), claim = std::move(claim)](const typename Request::Reply& reply) {
    SettleActivityReply(reply.award, claim.price);
    if (claim.store) claim.store();
    UpdateActivityRewardAndOpenView(reply.award, onDone, claim.isQuiet);
  });
}
/// The `store` of a claim that changes nothing but the dot.
inline Action ThenReadDot(int64_t activityId) {
  return [activityId] { SetActivityShowRed(activityId); };
}

/// Sends a request whose reply says nothing but that the server agrees.
template <class Request> void SendActivityChoice(const Request& request, Action onDone, Action store = {}) {
  SendRequest(request, [onDone = std::move(onDone), store = std::move(store)](const auto&...) {
    if (store) store();
    if (onDone) onDone();
  });
}

}  // namespace game
