/// The two limited recruit events: draws for a featured hero, with milestones, tasks and gifts. The SS event also has
/// login rewards, the SSS event a shop and a leaderboard. What both have asks the event which of them it is.
#pragma once
#include "records/events/data_activity.h"
#include "tables/ct_activity_universal_gift.h"
#include "tables/ct_activity_universal_progress.h"
#include "tables/ct_activity_universal_recruit.h"
#include "tables/ct_activity_universal_task.h"
#include "tables/ct_recharge_ss_gift.h"
#include "tables/ct_recharge_ss_login.h"
#include "tables/ct_recharge_ss_progress.h"
#include "tables/ct_recharge_ss_recruit.h"
#include "tables/ct_recharge_ss_task.h"
#include "tables/ct_shop_goods.h"

namespace game {

// Both events

/// The first open event of an ActivityType, as the icon in the HUD finds it; 0 for none.
int64_t FindRecruitEvent(int64_t activityType);
/// The draws, to change them; null before the event was fetched.
SSRecruit* EditRecruitDraws(int64_t activityId);
/// The draws, to read them; empty before the event was fetched.
const SSRecruit& ReadRecruitDraws(int64_t activityId);
/// The wish hero or, while none is chosen, the event's first. 0 for an event without heroes.
int64_t GetRecruitEventHero(int64_t activityId);
/// The heroes that an event names in one of its columns: `GetActivityHeroList(activityId, &ct_activity::param2)`.
std::vector<int64_t> GetActivityHeroList(int64_t activityId, std::string ct_activity::* column);

bool GetRecruitEventRed(int64_t activityId);  // any of the dots below
bool GetRecruitEventRedDraw(int64_t activityId);
bool GetRecruitEventRedTask(int64_t activityId);
bool GetRecruitEventRedGift(int64_t activityId);
bool GetRecruitEventRedLogin(int64_t activityId);

/// Takes the time off the wait for the free draw. True when that has just ended it, which lights the dot.
bool CountDownFreeDraw(int64_t activityId, milliseconds elapsed);

// Requests. Each enters what it has changed in the record, and reads the dot anew.

/// The price decides what is drawn: 1 key is a single draw, also a free one, which takes none; the event's other price
/// is its multiple draw. `onDrawn` shows the award.
void RequestRecruitEventDraw(int64_t activityId, const Amount& keys, std::function<void(const Award&)> onDrawn);
/// Claims every milestone that was reached.
void RequestRecruitEventMilestoneReward(int64_t activityId, Action onDone = {});
void RequestRecruitEventTaskReward(int64_t activityId, int64_t taskId, Action onDone = {});
/// Takes gifts that are free or cost diamonds. `diamonds` is the price of all of them together.
void RequestRecruitEventGift(const Protocol2112& gifts, int64_t diamonds, Action onDone = {});
/// Orders a gift for money. This enters nothing in the record: on e_event_type_pay_success, fetch the event again.
void OrderRecruitEventGift(int64_t activityId, int64_t giftId, int64_t rechargeId);

// What requests have changed, until the event is fetched again
void UpdateRecruitEventDraws(int64_t activityId, const SSRecruit& recruit);
void MarkRecruitEventTaskClaimed(int64_t activityId, int64_t taskId);
void UpdateRecruitEventGift(int64_t activityId, int64_t giftId, int64_t count);

// SS event

int64_t GetActivitySSTaskActivation(int64_t activityId);
std::vector<ActivityEntry<ct_recharge_ss_login>> GetActivitySSLogin(int64_t activityId);
std::vector<ActivityEntry<ct_recharge_ss_task>> GetActivitySSTask(int64_t activityId);
std::vector<ActivityOffer<ct_recharge_ss_gift>> GetActivitySSGift(int64_t activityId);
/// What can be drawn.
std::vector<const ct_recharge_ss_recruit*> GetActivitySSRecruit(int64_t activityId);
/// The milestones of a round. All rounds after the first have the same.
std::vector<const ct_recharge_ss_progress*> GetActivitySSProgress(int64_t activityId, int64_t round);
void RequestActivitySSLoginReward(int64_t activityId, int64_t day, Action onDone = {});
void UpdateActivitySSLogin(int64_t activityId, int64_t day);  // marks the day as claimed

// SSS event

/// The hero that the task texts name. The featured one is GetRecruitEventHero.
int64_t GetActivitySSSRecruitHeroId(int64_t activityId);
/// The featured heroes. The first one is chosen at the start.
std::vector<int64_t> GetActivitySSSHero(int64_t activityId);
std::vector<ActivityEntry<ct_activity_universal_task>> GetActivitySSSTask(int64_t activityId);
std::vector<ActivityOffer<ct_activity_universal_gift>> GetActivitySSSGift(int64_t activityId);
/// What can be drawn.
std::vector<const ct_activity_universal_recruit*> GetActivitySSSRecruit(int64_t activityId);
std::vector<const ct_activity_universal_progress*> GetActivitySSSProgress(int64_t activityId, int64_t round);
/// The event's shop. Here a limit of 0 is sold out; only -1 means no limit.
std::vector<ActivityOffer<ct_shop_goods>> GetActivitySSSGoods(int64_t activityId);
void RequestActivitySSSGoods(const Protocol2117& purchase, const Amount& price, Action onDone = {});
void UpdateActivitySSSGoods(const Protocol2117& purchase);

/// The leaderboard by place. What the places bring: screens/events/ranks/activity_rank.h.
std::map<int64_t, RankEntry> GetActivitySSSRankData(int64_t activityId);
/// The player's own place; rank 0 for none.
RankEntry GetActivitySSSRankSelf(int64_t activityId);
/// Fetches the leaderboard into the record.
void RequestActivitySSSRank(int64_t activityId, Action onDone = {});
/// Without a leaderboard the old one stays.
void UpdateActivitySSSRankData(int64_t activityId, const std::optional<ActivityRank>& leaderboard);

}  // namespace game
