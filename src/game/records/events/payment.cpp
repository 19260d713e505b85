#include "records/events/payment.h"
#include "core/among.h"
#include "core/guard.h"
#include "core/network.h"
#include "core/windows.h"
#include "host/data_library.h"
#include "host/platform.h"
#include "records/events/window_975_activity_token_pay.h"
#include "records/player/data_award.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_resource.h"
#include "records/player/window_1104_vip_up.h"

namespace game {
namespace {

// The order

struct OpenOrder {
  enum class Stage { Sent, InStore, AwaitsGoods, Completed } stage = Stage::Sent;
  bool needsStore = true;
  Action onPaid;

  /// One that the server settles by itself may bring its goods before its reply.
  bool IsPaid() const { return stage == Stage::AwaitsGoods || !needsStore; }
};
/// The oldest first. They outlast a reconnection, which is common while the store covers the game.
struct OpenOrders : std::vector<std::shared_ptr<OpenOrder>> {
  /// Whose payment has begun or ended last. An older one may be put off, such as until a parent approves of it.
  std::shared_ptr<OpenOrder> lastInStore;
  int64_t goodsWithoutOrder = 0;  // those of an order that was given up, whose reply may still come
};
OpenOrders& openOrders = NewRecord<OpenOrders>();

/// A late reply finds the order given up, and brings it back. One that the goods have overtaken changes nothing.
void Advance(const std::shared_ptr<OpenOrder>& open, OpenOrder::Stage stage) {
  if (open->stage == OpenOrder::Stage::Completed) return;
  open->stage = stage;
  if (IsAmong(open, openOrders)) return;
  openOrders.push_back(open);
  if (stage != OpenOrder::Stage::AwaitsGoods || openOrders.goodsWithoutOrder == 0) return;
  --openOrders.goodsWithoutOrder;
  CompleteOldestOrder();
}

/// The server of a development build gives the goods for nothing.
void RequestDebugPay(const Protocol3901& order, const std::shared_ptr<OpenOrder>& open) {
  const Protocol3900 request{.activityId = order.activityId,
                             .rechargeType = order.rechargeType,
                             .goodsId = order.goodsId,
                             .useToken = order.useToken,
                             .goodsOpt = order.goodsOpt};
  SendOnce(request, [open](const auto&...) { Advance(open, OpenOrder::Stage::AwaitsGoods); });
}

bool IsSubscription(const Protocol3901& order) {
  constexpr int64_t subscriptionCard = 3;
  return order.rechargeType == RECHARGE_TYPE::RECHARGE_MONTH_CARD && order.goodsId == subscriptionCard &&
         host::platform::operatingSystem() == "ios";
}

void RequestSDKPay(const Protocol3901& order, const std::shared_ptr<OpenOrder>& open) {
  SendOnce(order, [order, open](const Protocol3901Reply& reply) {
    if (order.useToken) return Advance(open, OpenOrder::Stage::AwaitsGoods);
    if (reply.orderJson.empty() || IsReplyTooLate()) return;
    Advance(open, OpenOrder::Stage::InStore);
    openOrders.lastInStore = open;
    const auto onEnded = Guarded("the end of a payment", [open] {
      openOrders.lastInStore = open;
      host::DataShop::SetBuyItemGoBackground(false);
    });
    host::DataShop::SetBuyItemGoBackground(true);
    host::DataLibrary::DoGameSDKPay(reply.orderJson, onEnded, IsSubscription(order));
  });
}

/// The order stands from now on. It goes unless its reply carries it further.
void Pay(Protocol3901 order, bool useToken, const Action& onPaid) {
  order.useToken = useToken;
  const bool isDevelopment = host::ClientVersion::getPublishVersion() == 0;
  const auto open = openOrders.emplace_back(
      std::make_shared<OpenOrder>(OpenOrder{.needsStore = !useToken && !isDevelopment, .onPaid = onPaid}));
  const auto send = isDevelopment ? RequestDebugPay : RequestSDKPay;
  AfterRequestsOf(
      "an order", [&] { send(order, open); },
      [open] {
        if (open->stage == OpenOrder::Stage::Sent) std::erase(openOrders, open);
      });
}

/// Whose outcome the store tells next; none once it is known.
auto FindCurrentPayment() {
  const auto last = std::ranges::find(openOrders, openOrders.lastInStore);
  const bool isOpen = last != openOrders.end() && (*last)->stage == OpenOrder::Stage::InStore;
  return isOpen ? last : openOrders.end();
}

// The results

bool IsWorthShowing(const PayResult& result) {
  if (result.vipLevel) return IsFuncOpen(FUNC_UNLOCK_TYPE::welfare);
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
  waiting.erase(waiting.begin(), std::ranges::find_if(waiting, IsWorthShowing));
  gActivityData.shownResult.reset();
  if (waiting.empty()) return;
  const auto result = std::make_shared<const PayResult>(std::move(waiting.front()));
  waiting.erase(waiting.begin());
  gActivityData.shownResult = result;

  const Action onClosed = [result] {
    if (gActivityData.shownResult.lock() == result) ShowNextResult();  // else a login has begun a new queue
  };
  if (!result->vipLevel) return ShowAward(result->award, onClosed);
  OpenWindow(VipUpParams{.vipLv = *result->vipLevel, .callback = onClosed});
}

}  // namespace

void RequestMoneyPay(const Protocol3901& order, int64_t rechargeId, Action onPaid) {
  if (rechargeId <= 0 || gResourceData.tokenCoin <= 0) return Pay(order, /*useToken=*/false, onPaid);
  OpenWindow(ActivityTokenPayParams{rechargeId, [order, onPaid](bool useToken) { Pay(order, useToken, onPaid); }});
}

void TakeStoreResult(bool isPaid) {
  const auto open = FindCurrentPayment();
  if (open == openOrders.end()) return;
  (*open)->stage = OpenOrder::Stage::AwaitsGoods;
  if (!isPaid) openOrders.erase(open);
}

// The server may be quicker than the store's own word. But an order that the store has not seen yet cannot be paid.
void CompleteOldestOrder() {
  auto open = std::ranges::find_if(openOrders, &OpenOrder::IsPaid);
  if (open == openOrders.end()) open = FindCurrentPayment();
  if (open == openOrders.end()) open = std::ranges::find(openOrders, OpenOrder::Stage::InStore, &OpenOrder::stage);
  if (open == openOrders.end()) {
    ++openOrders.goodsWithoutOrder;
    return;
  }
  (*open)->stage = OpenOrder::Stage::Completed;
  const Action onPaid = (*open)->onPaid;
  openOrders.erase(open);
  if (onPaid) RunGuarded("a completed order", onPaid);
}

void RequestSDKDulmGoogleWelfare(const Protocol3901& order, Action onDone) {
  SendOnce(order, [onDone](const Protocol3901Reply& reply) {
    if (reply.orderJson.empty()) return;
    BeginPayment();
    host::DataLibrary::DoDulmGoogleWelfare(reply.orderJson,
                                           Guarded("the end of a store's reward", [] { EndPayment(); }));
    if (onDone) onDone();
  });
}

void OpenViewList(const PayResult& result) {
  gActivityData.viewList.push_back(result);
  if (!IsResultOnScreen()) ShowNextResult();
}

}  // namespace game
