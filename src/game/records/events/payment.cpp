/*
 * Sends purchases and, separately, shows what they have brought. RequestMoneyPay may let the
 * player decide about tokens first; either way Pay then chooses between the debug request and a
 * real order, whose reply opens the store. Results enter through OpenViewList into the queue
 * gActivityData.viewList. ShowNextResult takes them out one at a time, and the closing of a popup
 * calls for the next.
 */
#include "records/events/payment.h"
#include "core/guard.h"
#include "core/network.h"
#include "core/windows.h"
#include "host/data_library.h"
#include "host/globle_func.h"
#include "host/platform.h"
#include "records/events/window_975_activity_token_pay.h"
#include "records/player/data_award.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_resource.h"
#include "records/player/window_1104_vip_up.h"

namespace game {
namespace {

// The order

/// The server of a development build gives the goods for nothing.
void RequestDebugPay(const Protocol3901& order) {
  SendOnce(Protocol3900{.activityId = order.activityId,
                        .rechargeType = order.rechargeType,
                        .goodsId = order.goodsId,
                        .useToken = order.useToken,
                        .goodsOpt = order.goodsOpt});
}

bool IsSubscription(const Protocol3901& order) {
  constexpr int64_t subscriptionCard = 3;
  return order.rechargeType == RECHARGE_TYPE::RECHARGE_MONTH_CARD && order.goodsId == subscriptionCard &&
         host::platform::operatingSystem() == "ios";
}

void RequestSDKPay(const Protocol3901& order) {
  // Noted before sending, so that a reply can tell whether it is still wanted. If A is ordered and
  // then B, the reply to A finds B here and doesn't open the store.
  gActivityData.lastOrder = order;
  SendOnce(order, [order](const Protocol3901Reply& reply) {
    if (order.useToken || reply.orderJson.empty() || IsReplyTooLate()) return;
    if (gActivityData.lastOrder != order) return;  // he has ordered something else since, or has this at the store
    gActivityData.lastOrder.reset();
    // Must be set before the store opens; the callback below takes it back.
    host::DataShop::SetBuyItemGoBackground(true);
    host::DataLibrary::DoGameSDKPay(
        reply.orderJson, Guarded("the end of a payment", [] { host::DataShop::SetBuyItemGoBackground(false); }),
        IsSubscription(order));
  });
}

void Pay(Protocol3901 order, bool useToken) {
  order.useToken = useToken;
  host::ClientVersion::getPublishVersion() == 0 ? RequestDebugPay(order) : RequestSDKPay(order);
}

// The results

bool IsWorthShowing(const PayResult& result) {
  if (result.vipLevel) return IsFuncOpen(FUNC_UNLOCK_TYPE::welfare);
  // A copy, so that the result itself keeps its actExp for ShowAward.
  Award award = result.award;
  award.actExp = 0;  // the battle pass shows it by itself
  return !IsEmpty(award);
}

/// Not once a change of scene or another award has taken its popup away, which then never calls back.
bool IsResultOnScreen() {
  const std::shared_ptr<const PayResult> shown = gActivityData.shownResult.lock();
  return shown && IsWindowShow(shown->vipLevel ? WindowId::VipUp : WindowId::CustomReward);
}

void ShowNextResult() {
  std::vector<PayResult>& waiting = gActivityData.viewList;
  // Drops unfit results up to the first one worth showing, or the whole queue if there is none.
  waiting.erase(waiting.begin(), std::ranges::find_if(waiting, IsWorthShowing));
  gActivityData.shownResult.reset();
  if (waiting.empty()) return;
  const auto result = std::make_shared<const PayResult>(std::move(waiting.front()));
  waiting.erase(waiting.begin());
  // A weak reference: the popup's callback owns the result, so lock gives null once that callback
  // is gone.
  gActivityData.shownResult = result;

  const Action onClosed = [result] {
    if (gActivityData.shownResult.lock() == result) ShowNextResult();  // else a login has begun a new queue
  };
  if (!result->vipLevel) return ShowAward(result->award, onClosed);
  OpenWindow(VipUpParams{.vipLv = *result->vipLevel, .callback = onClosed});
}

}  // namespace

void RequestMoneyPay(const Protocol3901& order, int64_t rechargeId) {
  if (rechargeId <= 0 || gResourceData.tokenCoin <= 0) return Pay(order, /*useToken=*/false);
  // The order is captured by value, because the answer comes after this call has returned.
  OpenWindow(ActivityTokenPayParams{rechargeId, [order](bool useToken) { Pay(order, useToken); }});
}

void RequestSDKDulmGoogleWelfare(const Protocol3901& order, Action onDone) {
  SendOnce(order, [onDone](const Protocol3901Reply& reply) {
    if (reply.orderJson.empty()) return;
    host::GlobleFunc::AddWindowLoding();
    // Both the timer and the store call this. The copies share one flag, so the single
    // AddWindowLoding is undone exactly once, by whichever comes first.
    const Action free = Guarded("the end of a store's reward", [isBlocked = std::make_shared<bool>(true)] {
      if (std::exchange(*isBlocked, false)) host::GlobleFunc::RemoveWindowLoding();
    });
    host::platform::delay(static_cast<double>(requestTimeout.count()), free);  // the store may never answer
    host::DataLibrary::DoDulmGoogleWelfare(reply.orderJson, free);
    if (onDone) onDone();
  });
}

void OpenViewList(const PayResult& result) {
  // Queued first, as ShowNextResult reads from the queue. If a popup is still open, its closing
  // brings this result up.
  gActivityData.viewList.push_back(result);
  if (!IsResultOnScreen()) ShowNextResult();
}

}  // namespace game
