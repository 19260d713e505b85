/// The events of the welfare hub: sign-in, login and first tasks, funds, cards and the VIP level.
/// Without its details an event answers as one in which nothing was reached yet.
#pragma once
#include <variant>
#include "protocol/module_15_battle.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"
#include "records/tasks/task.h"

namespace game {

// Daily sign-in. The server signs the day itself when the event is fetched.

enum class SignInState { Open = 1, Signed = 2, Missed = 3 };
struct SignInDay {
  int64_t id = 0;
  SignInState state = SignInState::Open;
  RewardEntry reward;  // on some days shards of the chosen hero
};
std::vector<SignInDay> GetDailySignReward(int64_t activityId);
std::vector<int64_t> GetDailySignReceivedDays(int64_t activityId);  // signed or made up
int64_t GetDailySignRevertCount(int64_t activityId);                // how many were made up
/// How many missed days can still be made up.
int64_t GetDailySignRevertsLeft(int64_t activityId);
/// The diamonds that the next of them costs; absent when no more can.
std::optional<int64_t> GetDailySignRevertPrice(int64_t activityId);
/// The models to choose from.
std::vector<int64_t> GetDailySignHeroes();
/// The chosen hero, or the one that the event starts with.
int64_t GetDailySignHeroId(int64_t activityId);
bool IsDailySignHeroFixed(int64_t activityId);  // whether it is too late to choose another
/// The next of the rewards for a number of signed days. Once all are claimed, the last one; no row if the table has
/// none.
ActivityEntry<ct_activity_register_days> GetDailySignNextReward(int64_t activityId);

// These store what they change.
/// Makes up a missed day.
void RequestSupplySign(const Protocol2104& day, const Amount& price, Action onDone = {});
/// Claims a reward for a number of signed days.
void RequestAccSignReward(int64_t activityId, int64_t rewardId, Action onDone = {});
/// Chooses the hero. Once a day has given its shards, he stays.
void RequestDailySignChangeHero(int64_t activityId, int64_t heroModelId, Action onDone = {});

// Seven-day login

struct SevenDayLogin : ActivityEntry<ct_activity_login> {
  std::variant<std::monostate, RewardEntry, RewardHero> reward;  // the first for a row that names none
};
/// The day that the player has reached. Like `days` of ct_activity_login, it does not begin anew with each stage.
int64_t GetLoginDaysReached(const LoginDetail& login);
/// The days of the current stage.
std::vector<SevenDayLogin> GetSevenDayLogin(int64_t activityId);
int64_t GetSevenDayLoginStage(int64_t activityId);                // from 1; 0 before it was fetched
void UpdateRewardOverData(int64_t activityId, int64_t rewardId);  // marks it as claimed
/// Claims a day and shows its award, after which the hubs do not fetch the event.
void RequestSevenDayLoginReward(int64_t activityId, int64_t rewardId, Action onDone);

// Aims of the first seven days

/// The tasks of a tab, those to claim first.
std::vector<TaskEntry<ct_activity_seven_days>> GetSevenTaskData(int64_t activityId, int64_t beginDay, int64_t tab);
/// Null for one that the server has not named.
const ServerTask* GetSevenTaskById(int64_t activityId, int64_t taskId);
int64_t GetSevenTaskCurrentDay(int64_t activityId);
int64_t GetSevenTaskTotalScore(int64_t activityId);
std::vector<int64_t> GetSevenTaskClaimed(int64_t activityId);  // ids of milestones
ClaimState GetSevenTaskProgressRewardState(int64_t activityId, const ct_activity_seven_days_score& milestone);

/// Buys a discount and stores its task. Its points are the caller's to add.
void RequestSevenTaskBuy(const Protocol2107& purchase, const Amount& price, Action onDone = {});
/// Claims a milestone and marks it claimed.
void RequestSevenTaskProgressReward(int64_t activityId, int64_t milestoneId, Action onDone = {});

void AddSevenTaskTotalScore(int64_t activityId, int64_t points);
/// Stores tasks that have changed. If one can be claimed, the event's dot is read anew.
void UpdateSevenTaskData(int64_t activityId, const std::vector<ServerTask>& tasks);

// Accumulated login

int64_t GetAccLoginDay(int64_t activityId);
bool GetAccLoginReward(int64_t activityId, int64_t rewardId);  // whether it is claimed
int64_t GetAccLoginRewardNum(int64_t activityId);              // how many items the claimed ones have brought
void SetAccLoginReward(int64_t activityId, int64_t rewardId);  // marks it as claimed

// Headquarters milestones

bool GetCityUpActReward(int64_t activityId, int64_t rewardId);  // whether it is claimed
void SetCityUpActReward(int64_t activityId, int64_t rewardId);  // marks it as claimed

// Growth fund

bool GetGrowthIsPay(int64_t activityId);
bool IsReceiveGrowthReward(int64_t activityId, int64_t rewardId);  // whether it is claimed
/// Whether a reward is left; without one the hub does not list the event.
bool GrowthIsOpen(int64_t activityId);

// Month cards

/// The cards that are sold on this platform.
std::vector<MonthCard> GetMonthCardAll(int64_t activityId);
std::optional<MonthCard> GetMonthCard(int64_t activityId, int64_t cardId);
/// Whether it has not expired.
bool IsMonthCardRunning(const MonthCard& card);
/// Whether a card of the open event is running. Card 5 never ends once it was bought.
bool IsCardIsBuy(int64_t cardId);
/// Whether a subscription is running.
bool IsMonthSubCard();
/// Fetches the cards of the open event, if there is one: they open troops and more, wherever the player is.
void RequestMonthCard();

// VIP

int64_t GetVipLevel();
/// Fetches the details of the VIP event. If they are there already, `onFetched` does not run.
void FetchVip(Action onFetched = {});
/// The value of a privilege at the level that the VIP event has, as its row names it; 0 for none.
double GetVipBuffById(int64_t buffType);

}  // namespace game
