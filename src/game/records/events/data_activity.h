/// The timed events: the record of what the server has announced, and what all kinds of events have in common.
/// Some kinds have headers of their own: data_activity_welfare.h, _festival.h, _loop.h and _recruit.h. What is paid
/// with money is in data_offers.h and payment.h; the tables are read through config_activity_model.h.
#pragma once
#include "core/enums.h"
#include "protocol/module_21_activity.h"
#include "protocol/module_39_recharge.h"
#include "records/heroes/data_hero.h"
#include "tables/ct_activity.h"

namespace game {

/// An event. Until it is over, its timing is that of the last login, or of its first announcement since. Details such
/// as `battlePass` arrive with RequestActivityById; until then they read as empty ones.
struct Activity : ActivityRecord {
  bool IsEndless() const { return duration == -1s; }
  milliseconds EndTime() const { return startAt + duration; }  // not of an endless event
};

/// What a purchase has brought, for the popups that show it.
struct PayResult {
  Award award = {};
  std::optional<int64_t> vipLevel = {};  // this new level is shown, not the award
};

struct ActivityStore {
  std::map<int64_t, Activity> activities;  // by id, all that were announced since the login; those that are over stay
  std::map<int64_t, std::vector<SSRecruitLog>> ssLog;  // by event, the draws as fetched and since, newest first
  HeroFormationMap bossHeroFormationList;              // who fights the event boss
  bool battlePassShopRed = false;
  std::map<int64_t, BattlePassDetail> shownBattlePass;  // by event, as its page last showed it; news play an effect
  std::vector<ActivityCalendarEntry> actCalendar;       // the events of the coming days

  std::map<int64_t, SuperGift> faceSuperGift;   // recommended packs
  std::vector<ConditionGift> facConditionGift;  // newest first
  std::optional<TokenCard> selectedCard;        // the coupon for the next purchase of tokens
  std::optional<Protocol3901> lastOrder;        // what the player wants to pay for, until the store has it
  std::vector<PayResult> viewList;              // what is still to be shown, behind the one that is
  std::weak_ptr<const PayResult> shownResult;   // held by its popup
};
extern ActivityStore& gActivityData;

/// A tab of an event hub or of the pay mall.
struct EventTabEntry {
  int64_t activityId = 0;
  const ct_activity* data = nullptr;
  std::string aniName;  // the key of its page: see activity_page.h
  bool showRed = false;
};

/// The tab that a hub shows first: the first one of a kind of event, else that of an event, else the first of all.
struct ActivityTab {
  int64_t activityType = 0;  // ActivityType
  int64_t activityId = 0;
};

// Questions. "Open" is an event that is endless or not yet over. `moduleId` is an ActivityType, `functionType` a
// FUNC_UNLOCK_TYPE: `welfare`, `activity`, `activityMain2` and `payRoom` stand for the three hubs and the pay mall.

bool GetActivityIsOpen(int64_t activityId);
/// Null when the event is not open.
const Activity* FindOpenActivity(int64_t activityId);
/// The same for an event that may be over: a page that is on the screen goes on showing it.
const Activity* FindActivity(int64_t activityId);
/// To read details without asking first: where those two answer null, these answer an event without any.
const Activity& ReadOpenActivity(int64_t activityId);
const Activity& ReadActivity(int64_t activityId);
/// The open event of that kind with the lowest id, or null.
const Activity* GetActivityByModuleId(int64_t moduleId);
/// All open events of that kind, the lowest id first.
std::vector<const Activity*> GetActivityListByModuleId(int64_t moduleId);
/// The tabs of a hub in their order: open events with at least a second left. A growth fund has none once all of it is
/// claimed, nor has the promotion lottery for accounts of another distribution channel.
std::vector<EventTabEntry> GetActivityByFuncId(int64_t functionType);
/// Whole seconds, 0 once the event is over; absent for an endless event.
std::optional<seconds> GetActivityTimeLeft(int64_t activityId);
/// How pages write a day: "2030/01/31". The last day of an event is that of its last second.
std::string FormatActivityDay(milliseconds time);

/// A detail that the player's action has changed on the server, for the page to change it here too; null before it was
/// fetched: `if (auto* vip = EditActivity(activityId, &Activity::vip)) vip->todayAward = true;`
template <class Detail> auto* EditActivity(int64_t activityId, Detail ActivityRecord::* detail) {
  Activity* activity = FindOrNull(gActivityData.activities, activityId);
  return activity && activity->*detail ? &(activity->*detail).edit() : nullptr;
}

// Dots. A kind of event without a rule of its own is lit by the server alone.

/// Reads the event's dot anew from its details. To be called by whoever has changed them.
void SetActivityShowRed(int64_t activityId);
/// What the rule for this kind of event says; the dot that is shown is `showRed`. Until the event's details are there,
/// only the limited gift and the promotion lottery can call for one.
bool IsActivityDotDue(int64_t activityId);
/// The dot of a hub's icon in the HUD. An event without a tab doesn't count: nothing could put its dot out.
bool GetActivityHUDRed(int64_t functionType);

// Rewards, in the lists that the pages show

/// A task or reward with what the player has reached.
template <class Row> struct ActivityEntry {
  const Row* cfg = nullptr;
  ClaimState state = ClaimState::NotReached;
};
/// A gift or goods with what the player has bought.
template <class Row> struct ActivityOffer {
  const Row* cfg = nullptr;
  int64_t buyCount = 0;
  bool isSoldOut = false;
};
/// A reward for reaching a number, whichever table it comes from.
struct ActivityGoal {
  int64_t id = 0;  // to claim it
  ClaimState state = ClaimState::NotReached;
  int64_t progress = 0;
  int64_t progressMax = 0;
  std::vector<RewardEntry> rewards;
};

// Requests. They take off the price that they are given, and show their awards. The event's details stay as they are:
// when the player closes the reward popup, the hubs fetch the event anew. Other windows, and pages that do not want to
// wait, change the details in their continuation.

/// Fetches the events, and adds those that are not known yet or begin anew.
void RequestAllActivity(Action onDone = {});
/// Fetches all events anew. Those that go on keep their details, and those that are over stay.
void RequestActivitiesOfLogin();
/// Fetches the details of an event, and reads its dot anew. The server may give an award along with them, such as that
/// of a daily sign-in: it is applied and shown here, and not kept in the details.
void RequestActivityById(int64_t activityId, Action onDone = {});
/// Claims a reward, or all. After a quiet claim the hubs do not fetch the event.
void RequestGetReward(const Protocol2102& claim, Action onDone = {}, bool isQuiet = false);
/// The end of every claim, also of those outside the events: shows an award that was applied, and refreshes the dots.
void UpdateActivityRewardAndOpenView(const std::optional<Award>& award, Action onDone = {}, bool isQuiet = false);

/// Claims a task of a limited recruit event, the battle pass or the festival login.
void RequestActivityTaskReward(int64_t activityId, int64_t taskId, Action onDone = {});
/// Buys or exchanges goods. `price` is that of the whole purchase.
void RequestActivityShopBuy(const Protocol2117& purchase, const Amount& price, Action onDone = {});
/// Takes gifts that are free or cost a resource. Gifts for money: RequestMoneyPay.
void RequestActivityGift(const Protocol2112& gift, const Amount& price, Action onDone = {});
/// Draws: in the limited recruit events, at the wheels, in the lottery, and the dice of the board game. Here `onReply`
/// shows the award, and it stores the new state that comes with it; the dot is read anew after that.
void RequestActivityDraw(const Protocol2114& draw, const Amount& price,
                         std::function<void(const Protocol2114Reply&)> onReply);
/// Chooses the theme of the special sale (a reward id), the hero of a limited recruit event (a model) or the one of the
/// daily optional gift (a row of its table).
void RequestActivityChoice(int64_t activityId, int64_t chosenId, Action onDone = {});

/// A leaderboard of an event.
struct RankBoard {
  int64_t actId = 0;
  int64_t rankRange = RankRange::Server;  // of the recurring event a LoopRankRange
  /// 1 players, 2 alliances, 0 where the event has but one kind. The SSS recruit event has RankType::ScoreSSS instead,
  /// and a recurring one what GetActivityLoopBoard says.
  int64_t rankType = 0;
};
void RequestActivityRank(const RankBoard& board, std::function<void(const ActivityRank&)> onReply);
/// Fetches the events of the coming days into the record.
void RequestActivityCalendar(Action onDone = {});

/// Takes what the server tells by itself: dots, draw logs, condition gifts, VIP levels, and every completed purchase.
void ActivityPushHandler(const ServerMessage& message);

}  // namespace game
