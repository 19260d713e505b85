/*
 * Sends the activity requests and folds their replies into gActivityData, where each activity is
 * held under its id. A list reply creates entries or starts them anew; a detail reply then fills
 * in the parts it carries, and only for an activity that is already held. Claims, purchases and
 * choices are handed to shared senders, while draws, leaderboards and the calendar treat their
 * replies here. Where a reply is settled here, prices and awards are entered before callbacks or
 * award windows run, so these see the new amounts.
 */
#include "core/among.h"
#include "core/events.h"
#include "records/events/activity_claim.h"
#include "records/events/activity_lists.h"
#include "records/player/data_award.h"
#include "records/player/data_resource.h"

namespace game {
namespace {

// The fold walks through the listed members one after the other. A detail that the reply lacks
// keeps its stored value: a reply with only `vip` set replaces `vip` and leaves `login` as it was.
template <auto... details> void ReplaceThoseThatCame(ActivityRecord& record, const ActivityRecord& fetched) {
  const auto replace = [](auto& stored, const auto& arrived) {
    if (arrived) stored = arrived;
  };
  (replace(record.*details, fetched.*details), ...);
}

/// A test fails for a detail of the schema that is not named here.
void ReplaceDetails(ActivityRecord& record, const ActivityRecord& fetched) {
  using R = ActivityRecord;
  // clang-format off
  ReplaceThoseThatCame<
      &R::firstRecharge, &R::diamondMall, &R::dailyRecharge, &R::accRecharge, &R::superGift, &R::growth, &R::monthCard,
      &R::login, &R::circleSign, &R::sevenDays, &R::limitRecruit, &R::accLogin, &R::mainCityLv, &R::doubleSurprise,
      &R::dailyOptionHero, &R::allianceTreasure, &R::buyout, &R::zeroBuy, &R::turntable, &R::battlePass,
      &R::bossChallenge, &R::vip, &R::accLogin2, &R::exchangeShop, &R::tokenMall, &R::community, &R::bind,
      &R::frontScramble, &R::limitGift, &R::holidayTurntable, &R::rich, &R::bingo, &R::optionalGift, &R::dailyCycle,
      &R::ssGift, &R::sssGift, &R::wishPool, &R::tableWar, &R::scrumWar, &R::mapBoss1, &R::mapBoss2, &R::collectItem,
      &R::infiniteCheque, &R::riceNoodle, &R::cycle>(record, fetched);
  // clang-format on
}

// The copy has to come first, as the lines after it edit what it has just stored. They test
// `fetched` and not `activity`, so that a detail held from an earlier reply is not treated as new.
void StoreDetails(Activity& activity, const ActivityRecord& fetched) {
  ReplaceDetails(activity, fetched);
  if (fetched.sevenDays) StoreActivityTasks(activity.sevenDays.edit().tasks, {});
  if (fetched.dailyCycle) StoreActivityTasks(activity.dailyCycle.edit().tasks, {});
  // TakeDetailReply settles and shows this award from `fetched`. The record drops its copy, so
  // that an award already paid out does not stay there.
  if (fetched.circleSign) activity.circleSign.edit().award.reset();
  if (fetched.ssGift) gActivityData.ssLog[activity.activityId] = fetched.ssGift->logs;
}

// Both awards are settled outside the lookup, so they count even when the activity is not held.
void TakeDetailReply(int64_t askedId, const Protocol2101Reply& reply) {
  const ActivityRecord& fetched = *reply.activities;
  SettleActivityReply(reply.award);
  SettleActivityReply(fetched.circleSign->award);
  // Details do not create an entry. For an id that no list reply has entered they are dropped.
  if (Activity* activity = FindOrNull(gActivityData.activities, fetched.activityId)) {
    StoreDetails(*activity, fetched);
    SetActivityShowRed(askedId);
  }
  UpdateActivityRewardAndOpenView(reply.award);
  ShowAward(*fetched.circleSign->award);  // its closing fetches nothing: these details have the day already
}

/// One that is merely over stays, for a page that shows it.
bool IsWithdrawn(const Activity& event, const Protocol2100Reply& current) {
  // Needs the stored times, so it has to be asked before a new list overwrites them.
  return GetActivityIsOpen(event.activityId) &&
         !IsAmong(event.activityId, current.activities, &ActivityRecord::activityId);
}

/// What is held of one that begins anew belongs to its last time.
Activity& EnterEvent(const ActivityRecord& announced) {
  // try_emplace leaves an existing entry alone, so details fetched earlier outlive a repeated
  // announcement.
  Activity& event = gActivityData.activities.try_emplace(announced.activityId, Activity{announced}).first->second;
  // Both conditions are needed: an event that is still open keeps its details even if its
  // announced start has moved.
  if (event.startAt != announced.startAt && !GetActivityIsOpen(announced.activityId)) event = Activity{announced};
  return event;
}

}  // namespace

// The price is spent even when the reply has no award.
void SettleActivityReply(const std::optional<Award>& award, const Amount& price) {
  SpendPrice({price});
  if (award) HandleRewardData(*award);
}

// The dot event and onDone do not depend on the award: with none, or an empty one, they still
// follow.
void UpdateActivityRewardAndOpenView(const std::optional<Award>& award, Action onDone, bool isQuiet) {
  const Action letHubsFetch = [] { PushEvent(EVENT_TYPE::e_event_activity_reward_update); };
  if (award && !IsEmpty(*award)) ShowAward(*award, isQuiet ? Action() : letHubsFetch);
  PushEvent(EVENT_TYPE::e_event_type_activity_red_point_update);
  if (onDone) onDone();
}

void RequestAllActivity(Action onDone) {
  SendRequest(Protocol2100{}, [onDone](const Protocol2100Reply& reply) {
    for (const ActivityRecord& announced : reply.activities) EnterEvent(announced);
    if (onDone) onDone();
  });
}

void RequestActivitiesOfLogin() {
  SendRequest(Protocol2100{}, [](const Protocol2100Reply& reply) {
    std::erase_if(gActivityData.activities, [&](const auto& entry) { return IsWithdrawn(entry.second, reply); });
    for (const ActivityRecord& announced : reply.activities) {
      Activity& event = EnterEvent(announced);
      // Copied only after EnterEvent, which compares the old start with the announced one to
      // notice a new run.
      event.startAt = announced.startAt;
      event.duration = announced.duration;
      if (event.vip) RequestActivityById(event.activityId);  // today's box may wait, and the level may have risen
      event.showRed = announced.showRed;
    }
  });
}

void RequestActivityById(int64_t activityId, Action onDone) {
  SendRequest(Protocol2101{.activityId = activityId}, [=](const Protocol2101Reply& reply) {
    TakeDetailReply(activityId, reply);
    if (onDone) onDone();
  });
}

// Passes no store step, unlike RequestSevenDayLoginReward, which sends the same protocol and marks
// the reward itself.
void RequestGetReward(const Protocol2102& claim, Action onDone, bool isQuiet) {
  SendActivityClaim(claim, std::move(onDone), {.isQuiet = isQuiet});
}

void RequestActivityTaskReward(int64_t activityId, int64_t taskId, Action onDone) {
  SendActivityClaim(Protocol2111{.activityId = activityId, .id = taskId}, std::move(onDone),
                    {.store = ThenReadDot(activityId)});
}

void RequestActivityShopBuy(const Protocol2117& purchase, const Amount& price, Action onDone) {
  SendActivityClaim(purchase, std::move(onDone), {.price = price});
}

void RequestActivityGift(const Protocol2112& gift, const Amount& price, Action onDone) {
  SendActivityClaim(gift, std::move(onDone), {.price = price, .store = ThenReadDot(gift.activityId)});
}

void RequestActivityDraw(const Protocol2114& draw, const Amount& price,
                         std::function<void(const Protocol2114Reply&)> onReply) {
  // Alone, as the first draw may use up the free one.
  SendAlone(draw, [activityId = draw.activityId, price, onReply](const Protocol2114Reply& reply) {
    SettleActivityReply(reply.award, price);
    // Nothing here shows the award, so that is left to onReply. The dot is read after it and thus
    // takes in what onReply changes in the record.
    if (onReply) onReply(reply);
    SetActivityShowRed(activityId);
  });
}

void RequestActivityChoice(int64_t activityId, int64_t chosenId, Action onDone) {
  SendActivityChoice(Protocol2113{.activityId = activityId, .id = chosenId}, std::move(onDone));
}

// The leaderboard is not stored here; it goes to the caller alone.
void RequestActivityRank(const RankBoard& board, std::function<void(const ActivityRank&)> onReply) {
  const Protocol2116 request{.actId = board.actId, .rankType = board.rankType, .rankRange = board.rankRange};
  SendRequest(request, [onReply](const Protocol2116Reply& reply) {
    if (onReply) onReply({.rank = reply.rank, .self = reply.self});
  });
}

void RequestActivityCalendar(Action onDone) {
  SendRequest(Protocol2130{}, [onDone](const Protocol2130Reply& reply) {
    gActivityData.actCalendar = reply.actCalendar;
    if (onDone) onDone();
  });
}

}  // namespace game
