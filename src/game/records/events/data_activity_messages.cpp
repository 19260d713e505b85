/*
 * Takes in what the server pushes about purchases, gifts, dots, draws and VIP levels, and spreads
 * it over the records concerned. ActivityPushHandler picks the handler by the message's id and
 * passes over ids it does not know. Handlers write to the record before they push an event, so
 * that listeners read the new state.
 */
#include <utility>
#include "core/events.h"
#include "core/network.h"
#include "records/city/data_gather_queue.h"
#include "records/events/data_activity_welfare.h"
#include "records/events/data_offers.h"
#include "records/player/data_award.h"
#include "records/player/data_login.h"
#include "records/player/data_player.h"
#include "records/player/data_recruit.h"

namespace game {
namespace {

constexpr int64_t purchaseCompleted = 13990, giftOffered = 13991, dotLit = 12180, eventDrawn = 22181, poolDrawn = 23501,
                  vipChanged = 22182;

// A purchase may come without an award. The data that depends on it is refetched and the events
// are pushed all the same.
void CompletePurchase(const Message13990& purchase) {
  if (purchase.award) {
    HandleRewardData(*purchase.award);
    OpenViewList({.award = *purchase.award});
  }
  RefetchOrderedGatherQueue();
  RefetchPopupOffers();
  RequestMonthCard();
  PushEvent(EVENT_TYPE::e_event_type_pay_success);
  PushEvent(EVENT_TYPE::e_event_type_items_updated);
}

void OfferGift(const Message13991& offer) {
  gLoginData.firstConditionGiftIsOpen = true;
  if (offer.gift) UpdateConditionGiftData(*offer.gift);
  PushEvent(EVENT_TYPE::e_event_type_condition_gift_push);
  PushEvent(EVENT_TYPE::e_event_type_update_home_activity_icon);
}

void LightDot(const Message12180& news) {
  Activity* activity = FindOrNull(gActivityData.activities, news.activityId);
  if (!activity) return;
  activity->showRed = true;
  PushEvent(EVENT_TYPE::e_event_type_activity_red_point_update);
}

// The newest line stands first. A log of 11 lines loses its last one before the new one goes in,
// so it stays at 11.
template <class Line> void AddToDrawLog(std::vector<Line>& log, const Line& newest) {
  constexpr size_t fullLog = 11;
  if (log.size() >= fullLog) log.pop_back();
  log.insert(log.begin(), newest);
  PushEvent(EVENT_TYPE::e_event_ss_recruit_log);
}

void LogDraw(const Message22181& draw) {
  // The event is looked up first because `ssLog[...]` would create a log for an unknown one.
  if (draw.log && FindActivity(draw.activityId)) AddToDrawLog(gActivityData.ssLog[draw.activityId], *draw.log);
}

void LogDraw(const Message23501& draw) {
  SpecialRecruitPoolState* pool = FindOrNull(gRecruitData.sRecruitInfo, draw.id);
  if (draw.log && pool) AddToDrawLog(pool->logs, *draw.log);
}

void StoreVip(const Message22182& change) {
  // `at` needs an event that is in the record, which the check before it has to ensure.
  if (change.activityId && GetActivityIsOpen(*change.activityId))
    gActivityData.activities.at(*change.activityId).vip = change.vip;
  if (!change.vip) return;
  const int64_t level = change.vip->level;
  // `exchange` stores the new level and returns the old one. Going from 4 to 5 opens the window; a
  // second message with 5 does not.
  if (std::exchange(gPlayerData.vipLv, level) != level) OpenViewList({.vipLevel = level});
}

}  // namespace

// Each id has to be read as the message type of the same number, as with 22181 and Message22181.
void ActivityPushHandler(const ServerMessage& message) {
  switch (message.id) {
    case purchaseCompleted: return CompletePurchase(message.As<Message13990>());
    case giftOffered: return OfferGift(message.As<Message13991>());
    case dotLit: return LightDot(message.As<Message12180>());
    case eventDrawn: return LogDraw(message.As<Message22181>());
    case poolDrawn: return LogDraw(message.As<Message23501>());
    case vipChanged: return StoreVip(message.As<Message22182>());
    default: return;
  }
}

}  // namespace game
