// What a player has drawn, bought and claimed in the timed events. Most of it the client counts by itself, and fetches
// back as it has it.
#include "core/among.h"
#include "core/timeutils.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "demo/app/server/deeds.h"
#include "protocol/module_39_recharge.h"
#include "records/events/data_activity.h"
#include "records/events/data_activity_recruit.h"
#include "records/events/data_activity_welfare.h"

namespace demo {
namespace {

using namespace game;

// Draws

/// Those of a limited recruitment, with the time until the next free one.
SSRecruit AsOfNow(const Deeds& deeds, int64_t activityId, SSRecruit draws) {
  // An event without an entry has had no free draw used, so its next one is free at once.
  // Otherwise the time left is counted down to zero: 30 seconds before the moment it is 30 seconds
  // and not free. isFree follows from it, so the two cannot disagree.
  const milliseconds* nextFree = FindOrNull(deeds.nextFreeDraws, activityId);
  draws.nextFreeCd = nextFree ? std::max(*nextFree - timeutils::ServerTime(), 0ms) : 0ms;
  draws.isFree = draws.nextFreeCd == 0ms;
  return draws;
}

/// The files name how long it takes from a free draw to the next.
SSRecruit AfterDraws(Deeds& deeds, int64_t activityId, int64_t count, const SSRecruit& written) {
  // The counts go on from the client's own; of the written state only the waiting time is used.
  SSRecruit draws = AsOfNow(deeds, activityId, ReadRecruitDraws(activityId));
  // Only a single draw uses up the free one; several at once leave it for later. This must be
  // noted before the last call of AsOfNow, which reads it to tell the new waiting time.
  if (draws.isFree && count == 1) deeds.nextFreeDraws[activityId] = timeutils::ServerTime() + written.nextFreeCd;
  draws.progress += count;
  draws.totalProgress += count;
  draws.floorTimes += count;
  return AsOfNow(deeds, activityId, draws);
}

TurntableDetail AfterSpins(TurntableDetail wheel, int64_t count) {
  // Ten spins at once are taken from remainTimes, even if a free spin is left.
  const bool isFree = count == 1 && wheel.freeTimes > 0;
  (isFree ? wheel.freeTimes : wheel.remainTimes) -= count;
  wheel.totalTimes += count;
  return wheel;
}

HolidayTurntableDetail AfterSpins(HolidayTurntableDetail wheel, int64_t count, int64_t mode) {
  constexpr int64_t greatWheel = 2, pointsOfGreatWheel = 5;
  // Three spins bring 15 points on the great wheel and 3 on the other.
  wheel.score += count * (mode == greatWheel ? pointsOfGreatWheel : 1);
  return wheel;
}

/// The files name what is drawn.
Protocol2114Reply Continue(Deeds& deeds, const Protocol2114& request, Protocol2114Reply reply) {
  // The number of draws is read from what the file awards, not from the request, so an award in
  // the files must hold one item for each draw.
  const int64_t count = std::ssize(reply.award->items);
  const Activity& event = ReadActivity(request.activityId);
  // What the written reply contains decides which kind of event is continued; its counts are then
  // replaced by those of the client.
  if (reply.recruit) reply.recruit = AfterDraws(deeds, request.activityId, count, *reply.recruit);
  if (reply.turntable) reply.turntable = AfterSpins(*event.turntable, count);
  if (reply.holidayTurntable)
    reply.holidayTurntable = AfterSpins(*event.holidayTurntable, count, request.turntableType);
  return reply;
}

/// The files name what is claimed then.
Protocol2115Reply Continue(Deeds& deeds, const Protocol2115& request, Protocol2115Reply reply) {
  if (!reply.recruit) return reply;
  SSRecruit draws = AsOfNow(deeds, request.activityId, ReadRecruitDraws(request.activityId));
  // Only the claims come from the file. Counts and the free draw stay as they are now, since the
  // file knows nothing of later draws.
  draws.claimed = reply.recruit->claimed;
  reply.recruit = draws;
  return reply;
}

// Purchases

Protocol2103Reply Continue(Deeds& deeds, const Protocol2103& request, Protocol2103Reply reply) {
  // The reply goes out as written. The purchase is noted for the next Protocol2101, where
  // AddPurchase adds it to the file's counts.
  ++deeds.purchases[request.activityId][request.id];
  return reply;
}

Protocol2112Reply Continue(Deeds& deeds, const Protocol2112& request, Protocol2112Reply reply) {
  deeds.purchases[request.activityId][request.id] += request.count;
  return reply;
}

Protocol2117Reply Continue(Deeds& deeds, const Protocol2117& request, Protocol2117Reply reply) {
  // Noted only for events with a battle pass, whose shopGoods are counted from these notes. An
  // exchange shop is taken whole from the client instead.
  if (ReadActivity(request.actId).battlePass) deeds.purchases[request.actId][request.goodsId] += request.buyCount;
  return reply;
}

Protocol3900Reply Continue(Deeds& deeds, const Protocol3900& request, Protocol3900Reply reply) {
  // The event and the goods are optional in the request, and without both there is nothing to file
  // the purchase under. Buying a battle pass itself is not counted as goods.
  if (request.activityId && request.goodsId && request.rechargeType != RECHARGE_TYPE::RECHARGE_BATTLE_PASS)
    ++deeds.purchases[*request.activityId][*request.goodsId];
  return reply;
}

void AddPurchase(ActivityRecord& event, int64_t goodsId, int64_t count) {
  // Adds to the gift's count, or lists the gift if the file does not: 1 in the file and 2 noted
  // give 3.
  const auto addTo = [&](std::vector<GiftBuyCount>& gifts) {
    if (GiftBuyCount* gift = FindAmong(goodsId, gifts, &GiftBuyCount::id))
      gift->buyCount += count;
    else
      gifts.push_back({.id = goodsId, .buyCount = count});
  };
  if (event.battlePass) event.battlePass.edit().shopGoods[goodsId] += count;
  if (event.buyout) addTo(event.buyout.edit().gifts);
  if (event.limitGift) addTo(event.limitGift.edit().gifts);
  if (event.optionalGift) event.optionalGift.edit().details[goodsId].buyCount += count;
  if (event.ssGift) addTo(event.ssGift.edit().gifts);
  if (event.sssGift) addTo(event.sssGift.edit().gifts);
  if (event.vip) event.vip.edit().gifts[goodsId] += count;
  // Holds numbers without counts, so goods are added once however often they were bought.
  if (event.zeroBuy) event.zeroBuy.edit().buyIds.push_back(goodsId);
  if (!event.superGift) return;
  // A pack that the file does not list is passed over, not added.
  if (SuperGift* pack = FindAmong(goodsId, event.superGift.edit().detail, &SuperGift::id)) pack->buyCount += count;
}

// What each day brings

Protocol2102Reply Continue(Deeds& deeds, const Protocol2102& request, Protocol2102Reply reply) {
  deeds.claims[request.actId][request.id] = timeutils::Now();
  return reply;
}

/// The first look of a day signs the player in for it.
void SignIn(int64_t activityId, CircleSignDetail& signIn, int64_t today) {
  CircleSignState& state = signIn.detail.edit();
  state.currentDay = today;
  const std::vector<SignInDay> calendar = GetDailySignReward(activityId);
  const SignInDay* day = FindAmong(today, calendar, &SignInDay::id);
  // Days outside the calendar, and a day already signed, bring no award. A second look on the same
  // day therefore changes nothing but currentDay.
  if (!day || IsAmong(today, state.days)) return;
  state.days.push_back(today);
  signIn.award = ToAward(std::vector{Amount{day->reward.rewardId, day->reward.rewardCount.value_or(0)}});
}

/// The files describe the player's first day. Daily rewards can be claimed again on each later one.
void BeginDay(Deeds& deeds, ActivityRecord& event, const ActivityRecord& onFirstDay) {
  const seconds now = timeutils::Now();
  const int64_t daysSince = timeutils::diffDayNum(deeds.firstCame, now);
  const auto isClaimed = [&](int64_t id) {
    // A reward never claimed gets an entry of zero here, a moment in 1970, and so counts as
    // unclaimed today.
    return timeutils::diffDayNum(deeds.claims[event.activityId][id], now) == 0;
  };
  if (event.monthCard) {
    for (MonthCard& card : event.monthCard.edit().detail) card.claimed = isClaimed(card.cardId);
  }
  // The daily gift is claimed under number 0. What the file says of it holds for the first day
  // only.
  if (event.vip) event.vip.edit().todayAward = isClaimed(0) || (daysSince == 0 && onFirstDay.vip->todayAward);
  if (event.login) event.login.edit().currentDay += daysSince;
  // This detail may come from the client, which has already moved on, so the days are counted from
  // the file's first day. With day 2 in the file and 3 told yesterday, two days later is 2 + 2 =
  // 4, where adding to the client's would give 5. The same goes for ssGift and circleSign; login
  // and accLogin still hold the file's day and can be added to.
  if (event.sevenDays) event.sevenDays.edit().currentDay = onFirstDay.sevenDays->currentDay + daysSince;
  if (event.accLogin) event.accLogin.edit().loginDay += daysSince;
  if (event.ssGift) event.ssGift.edit().login.edit().days = onFirstDay.ssGift->login->days + daysSince;
  if (event.circleSign)
    SignIn(event.activityId, event.circleSign.edit(), onFirstDay.circleSign->detail->currentDay + daysSince);
}

// The details

template <auto... details> void TakeKnown(ActivityRecord& event, const ActivityRecord& known) {
  const auto take = [](auto& detail, const auto& current) {
    // A detail the client does not have keeps what the file says.
    if (current) detail = current;
  };
  (take(event.*details, known.*details), ...);
}

/// Only the gifts are counted here.
void TakeRecruitment(auto& told, const auto& known) {
  if (!told || !known) return;
  // The file's gifts must be saved before the client's state replaces them. AddPurchase adds all
  // noted purchases to them later, and the client's counts would have these in them twice.
  const std::vector<GiftBuyCount> gifts = told->gifts;
  told = known;
  told.edit().gifts = gifts;
}

Protocol2101Reply Continue(Deeds& deeds, const Protocol2101& request, Protocol2101Reply reply) {
  using R = ActivityRecord;
  const int64_t activityId = request.activityId;
  const Activity* known = FindActivity(activityId);
  // Until the client knows the event, the file's description stands as it is.
  if (!reply.activities || !known) return reply;
  // Changes go into a copy, because BeginDay below still needs the file's first day from the
  // reply.
  ActivityRecord event = *reply.activities;
  // Must come before the purchases and the new day, which build on these details. Those counted
  // from noted purchases, such as buyout and limitGift, are not in this list.
  TakeKnown<&R::circleSign, &R::sevenDays, &R::limitRecruit, &R::turntable, &R::exchangeShop, &R::community,
            &R::holidayTurntable, &R::rich, &R::wishPool>(event, *known);
  TakeRecruitment(event.ssGift, known->ssGift);
  TakeRecruitment(event.sssGift, known->sssGift);
  if (event.ssGift) event.ssGift.edit().recruit = AsOfNow(deeds, activityId, *event.ssGift->recruit);
  if (event.sssGift) event.sssGift.edit().recruit = AsOfNow(deeds, activityId, *event.sssGift->recruit);
  if (event.optionalGift) {
    // Only the chosen contents come from the client; the counts of purchases are added below.
    for (const auto& [boxId, box] : known->optionalGift->details)
      event.optionalGift.edit().details[boxId].optionalIds = box.optionalIds;
  }
  for (const auto& [goodsId, count] : deeds.purchases[activityId]) AddPurchase(event, goodsId, count);
  BeginDay(deeds, event, *reply.activities);
  reply.activities = event;
  return reply;
}

}  // namespace

std::optional<std::string> ContinueAboutEvents(Deeds& deeds, const std::string& request, const std::string& reply) {
  // A type belongs in this list as soon as it has an overload of Continue. Those that only note a
  // deed need it too, or later answers would miss the deed.
  return ContinueOneOf<Protocol2101, Protocol2102, Protocol2103, Protocol2112, Protocol2114, Protocol2115, Protocol2117,
                       Protocol3900>(
      request, reply, [&](const auto& asked, auto answered) { return Continue(deeds, asked, std::move(answered)); });
}

}  // namespace demo
