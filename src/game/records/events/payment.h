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
/// shown. That event does not say which purchase it is; `onPaid` runs just before it, once, and for this order alone.
/// Nothing tells of one that was given up.
void RequestMoneyPay(const Protocol3901& order, int64_t rechargeId = 0, Action onPaid = {});
/// Asks the store for the reward of a pre-registration. `onDone` runs once the store has the order, before it answers.
void RequestSDKDulmGoogleWelfare(const Protocol3901& order, Action onDone = {});
/// The store has told how the payment that it was busy with has ended. It says nothing of one that is put off.
void TakeStoreResult(bool isPaid);
/// The server has announced goods. It names no order, so they are those of the oldest one that is paid, or else of the
/// one that the store is busy with, or else of one that was put off.
void CompleteOldestOrder();
/// Shows what a purchase has brought, after the popups that are still waiting.
void OpenViewList(const PayResult& result);

}  // namespace game
