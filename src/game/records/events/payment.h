/// The one way to pay with real money or with tokens.
///
/// A purchase takes three steps: the server makes out an order, the host's store has it paid, and the server announces
/// the goods. The announcement alone gives the award, so a payment that fails or is given up leaves no trace, and one
/// that ends after a restart of the game still arrives.
#pragma once
#include "records/events/data_activity.h"

namespace game {

/// Buys an offer. A player who owns tokens is first asked whether to pay with them, if `rechargeId` names the price (a
/// row of ct_recharge_goods). The purchase is complete with e_event_type_pay_success: its award is applied by then, and
/// shown. That event does not say which purchase it is, so whoever shows what was bought fetches that anew. Nothing
/// tells of one that was given up.
void RequestMoneyPay(const Protocol3901& order, int64_t rechargeId = 0);
/// Asks the store for the reward of a pre-registration. `onDone` runs once the store has the order, before it answers.
void RequestSDKDulmGoogleWelfare(const Protocol3901& order, Action onDone = {});
/// Shows what a purchase has brought, after the popups that are still waiting.
void OpenViewList(const PayResult& result);

}  // namespace game
