/*
 * Answers what the welfare pages ask about sign-in, login rewards, first-week aims, milestones,
 * the growth fund, month cards and VIP, and enters what their requests change. Reads join an
 * activity's stored detail with rows of the config tables and turn the two into claim states.
 * Writes go through EditActivity and do nothing when it yields null. Requests mostly pass a store
 * step along with the claim, so that the same record the reads use is brought up to date without
 * another fetch.
 */
#include "records/events/data_activity_welfare.h"
#include "core/among.h"
#include "core/config_data_model.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/platform.h"
#include "records/events/activity_claim.h"
#include "records/events/activity_lists.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_award.h"
#include "records/player/data_player.h"
#include "tables/ct_activity_register.h"
#include "tables/ct_hero.h"
#include "tables/ct_instance_config.h"
#include "tables/ct_recharge_card.h"

namespace game {
namespace {

/// Rows of ct_activity_config.
constexpr int64_t makeUpPricesRow = 1, signInHeroesRow = 2;

/// The resource of a day or else its item, whichever column has an id and a count.
template <class Row> std::optional<RewardEntry> GetRewardOfDay(const Row& day) {
  // The resource column wins when both are filled. A column with fewer than two numbers is passed
  // over, and if neither serves, the empty result lets callers fall back to a hero or shards.
  for (const std::string* column : {&day.res_reward, &day.item_reward}) {
    const std::vector<int64_t> pair = ParseNumbers(*column);
    if (pair.size() >= 2) return RewardEntry{.rewardId = pair[0], .rewardCount = pair[1]};
  }
  return std::nullopt;
}

const CircleSignState& ReadSignIn(int64_t activityId) { return *ReadActivity(activityId).circleSign->detail; }

CircleSignState* EditSignIn(int64_t activityId) {
  CircleSignDetail* signIn = EditActivity(activityId, &Activity::circleSign);
  return signIn ? &signIn->detail.edit() : nullptr;
}

// The signed list is asked first, so a made-up day counts as signed. With currentDay 5 and days 1,
// 2 and 4 signed, day 3 is Missed, day 4 Signed and day 5 Open; later days are Open too.
SignInState GetSignInState(const CircleSignState& signIn, int64_t day) {
  if (IsAmong(day, signIn.days)) return SignInState::Signed;
  return day < signIn.currentDay ? SignInState::Missed : SignInState::Open;
}

void StoreMadeUpDay(const Protocol2104& madeUp) {
  CircleSignState* signIn = EditSignIn(madeUp.actId);
  // Entering the day twice would also raise revertCount twice, and with it the price of the next
  // make-up.
  if (!signIn || IsAmong(madeUp.day, signIn->days)) return;  // a late reply, after a fetch that has brought the day
  signIn->days.push_back(madeUp.day);
  ++signIn->revertCount;
  const ct_activity_register* day = Table<ct_activity_register>().row(madeUp.day);
  // Once a made-up day has paid out shards, the hero they belong to is fixed; IsDailySignHeroFixed
  // reports this.
  if (day && day->hero_piece_reward > 0) signIn->isSureModelId = true;
}

// A resource or item goes before a hero. The hero column needs at least the model and the star;
// resize fills a missing level and stage with 0, so the numbers 1001 and 3 give star 3, level 0,
// stage 0. With fewer than two numbers the reward stays empty.
decltype(SevenDayLogin::reward) GetSevenDayLoginReward(const ct_activity_login& day) {
  if (const std::optional<RewardEntry> reward = GetRewardOfDay(day)) return *reward;
  std::vector<int64_t> hero = ParseNumbers(day.hero_reward);
  if (hero.size() < 2) return {};
  hero.resize(4);
  return RewardHero{.heroModelId = hero[0], .star = hero[1], .level = hero[2], .stage = hero[3]};
}

void UpdateSevenTaskClaimed(int64_t activityId, int64_t milestoneId) {
  if (auto* aims = EditActivity(activityId, &Activity::sevenDays)) aims->claimed.push_back(milestoneId);
}

// Card 3 is sold on iOS alone and card 4 on Android alone; other cards are sold everywhere. On a
// third system both are left out.
bool IsSoldHere(const MonthCard& card) {
  constexpr int64_t iosCard = 3, androidCard = 4;
  if (card.cardId == iosCard) return host::platform::operatingSystem() == "ios";
  return card.cardId != androidCard || host::platform::operatingSystem() == "android";
}

// Without a month card event the list is empty, so the checks built on it come out false.
std::vector<MonthCard> GetCardsOfOpenEvent() {
  const Activity* activity = GetActivityByModuleId(ActivityType::monthCard);
  return activity ? GetMonthCardAll(activity->activityId) : std::vector<MonthCard>();
}

}  // namespace

// Daily sign-in

std::vector<SignInDay> GetDailySignReward(int64_t activityId) {
  const CircleSignState& signIn = ReadSignIn(activityId);
  const ct_hero* hero = Table<ct_hero>().row(GetDailySignHeroId(activityId));
  std::vector<SignInDay> days;
  for (const ct_activity_register* day : Table<ct_activity_register>().sortedBy(&ct_activity_register::id)) {
    // Shards of the chosen hero stand in for days without a resource or item of their own, so
    // choosing another hero changes these rewards. Without a hero row the id is 0.
    const RewardEntry shards{.rewardId = hero ? hero->shard_exchange_1 : 0, .rewardCount = day->hero_piece_reward};
    days.push_back({day->id, GetSignInState(signIn, day->id), GetRewardOfDay(*day).value_or(shards)});
  }
  return days;
}

std::vector<int64_t> GetDailySignReceivedDays(int64_t activityId) { return ReadSignIn(activityId).days; }
int64_t GetDailySignRevertCount(int64_t activityId) { return ReadSignIn(activityId).revertCount; }
bool IsDailySignHeroFixed(int64_t activityId) { return ReadSignIn(activityId).isSureModelId; }

// The price row also sets the limit, with one make-up for each price: 5 prices and 2 used leave 3.
// The result stays at 0 if more were used than the row now has.
int64_t GetDailySignRevertsLeft(int64_t activityId) {
  return std::max<int64_t>(std::ssize(GetActivityConfig(makeUpPricesRow)) - GetDailySignRevertCount(activityId), 0);
}

// The count of make-ups used is the index of the next price. With prices 50, 100 and 200, the
// first costs 50 and the third 200; after three there is no price, which means that none is left.
std::optional<int64_t> GetDailySignRevertPrice(int64_t activityId) {
  const std::vector<std::string> prices = GetActivityConfig(makeUpPricesRow);
  const int64_t used = std::max<int64_t>(GetDailySignRevertCount(activityId), 0);
  return used < std::ssize(prices) ? std::optional(ToCount(prices[used])) : std::nullopt;
}

std::vector<int64_t> GetDailySignHeroes() {
  std::vector<int64_t> models;
  for (const std::string& model : GetActivityConfig(signInHeroesRow)) models.push_back(ToNumber(model));
  return models;
}

// A modelId of 0 means that the player has not chosen yet; the first configured hero then stands
// in.
int64_t GetDailySignHeroId(int64_t activityId) {
  if (const int64_t chosen = ReadSignIn(activityId).modelId; chosen != 0) return chosen;
  const std::vector<int64_t> heroes = GetDailySignHeroes();
  return heroes.empty() ? 0 : heroes.front();
}

// Finds the first reward in config order that is not claimed, reached or not. The number of signed
// days counts, made-up ones included, and not the date: with 7 signed, a reward for day 5 can be
// claimed and one for day 10 cannot.
ActivityEntry<ct_activity_register_days> GetDailySignNextReward(int64_t activityId) {
  const CircleSignState& signIn = ReadSignIn(activityId);
  const auto rewards = GetDailySignAccRewardCfg();
  for (const ct_activity_register_days* reward : rewards) {
    if (IsAmong(reward->id, signIn.accId)) continue;
    return {reward, ToClaimState(reward->day <= std::ssize(signIn.days), /*isClaimed=*/false)};
  }
  // With everything claimed, the last reward stays on show. The row is null if the config has
  // none, so callers have to check it.
  return {rewards.empty() ? nullptr : rewards.back(), ClaimState::Claimed};
}

// The count that sets the price rises only in StoreMadeUpDay, so a second request sent before the
// reply would still carry the old price.
void RequestSupplySign(const Protocol2104& day, const Amount& price, Action onDone) {
  if (IsOnItsWay<Protocol2104>()) return;  // each one makes the next dearer
  SendActivityClaim(day, std::move(onDone), {.price = price, .store = [day] { StoreMadeUpDay(day); }});
}

void RequestAccSignReward(int64_t activityId, int64_t rewardId, Action onDone) {
  const auto store = [=] {
    // GetDailySignNextReward skips the ids in accId, so this moves it on to the next reward.
    if (CircleSignState* signIn = EditSignIn(activityId)) signIn->accId.push_back(rewardId);
  };
  SendActivityClaim(Protocol2106{.actId = activityId, .id = rewardId}, std::move(onDone), {.store = store});
}

void RequestDailySignChangeHero(int64_t activityId, int64_t heroModelId, Action onDone) {
  SendActivityChoice(Protocol2105{.actId = activityId, .modelId = heroModelId}, std::move(onDone), [=] {
    if (CircleSignState* signIn = EditSignIn(activityId)) signIn->modelId = heroModelId;
  });
}

// Seven-day login

int64_t GetLoginDaysReached(const LoginDetail& login) {
  constexpr int64_t daysOfStage = 7;
  // Stages count from 1 and currentDay starts over in each: stage 2, day 3 is day 10 of the whole
  // login.
  return (login.stage - 1) * daysOfStage + login.currentDay;
}

std::vector<SevenDayLogin> GetSevenDayLogin(int64_t activityId) {
  const LoginDetail& login = *ReadActivity(activityId).login;
  std::vector<SevenDayLogin> days;
  for (const ct_activity_login* day : GetSevenDayLoginCfgAll(activityId, login.stage)) {
    // Two different numbers are compared here: `days` of the row is a day counted over all stages,
    // while login.days holds the row ids of claimed rewards.
    const ClaimState state = ToClaimState(day->days <= GetLoginDaysReached(login), IsAmong(day->id, login.days));
    days.push_back({{day, state}, GetSevenDayLoginReward(*day)});
  }
  return days;
}

int64_t GetSevenDayLoginStage(int64_t activityId) { return ReadActivity(activityId).login->stage; }

void UpdateRewardOverData(int64_t activityId, int64_t rewardId) {
  if (auto* login = EditActivity(activityId, &Activity::login)) login->days.push_back(rewardId);
}

void RequestSevenDayLoginReward(int64_t activityId, int64_t rewardId, Action onDone) {
  // The claim is entered before the dot is read; the other way round, the dot would still see the
  // reward as waiting.
  const auto store = [=] {
    UpdateRewardOverData(activityId, rewardId);
    SetActivityShowRed(activityId);
  };
  SendActivityClaim(Protocol2102{.actId = activityId, .id = rewardId}, std::move(onDone),
                    {.store = store, .isQuiet = true});
}

// Aims of the first seven days

std::vector<TaskEntry<ct_activity_seven_days>> GetSevenTaskData(int64_t activityId, int64_t beginDay, int64_t tab) {
  std::vector<TaskEntry<ct_activity_seven_days>> tasks;
  for (const auto* cfg : GetActivityRows(activityId, &ct_activity_seven_days::task_order)) {
    if (cfg->begin_day != beginDay || cfg->tab_order != tab) continue;
    const ServerTask* task = GetSevenTaskById(activityId, cfg->id);
    // A task the server has not reported still gets its place in the list, with nothing but its id
    // filled in.
    tasks.push_back({task ? *task : ServerTask{.taskId = cfg->id}, cfg});
  }
  // The sort has to be stable, so that tasks with the same claim state keep their task_order.
  std::ranges::stable_sort(tasks, {}, GetClaimState);
  return tasks;
}

// Null if the record has no such task. The pointer leads into the record, so use it at once and do
// not keep it across a task update or a fetch.
const ServerTask* GetSevenTaskById(int64_t activityId, int64_t taskId) {
  return FindActivityTask(ReadActivity(activityId).sevenDays->tasks, taskId);
}

int64_t GetSevenTaskCurrentDay(int64_t activityId) { return ReadActivity(activityId).sevenDays->currentDay; }
int64_t GetSevenTaskTotalScore(int64_t activityId) { return ReadActivity(activityId).sevenDays->totalScore; }
std::vector<int64_t> GetSevenTaskClaimed(int64_t activityId) { return ReadActivity(activityId).sevenDays->claimed; }

ClaimState GetSevenTaskProgressRewardState(int64_t activityId, const ct_activity_seven_days_score& milestone) {
  const SevenDaysDetail& aims = *ReadActivity(activityId).sevenDays;
  // Reaching the score exactly is enough: a milestone at 40 is reached with a total of 40.
  return ToClaimState(milestone.score <= aims.totalScore, IsAmong(milestone.id, aims.claimed));
}

// Price and award are settled and the task is stored before the view is told, so onDone already
// finds the new state. The price is taken off only once the reply has come.
void RequestSevenTaskBuy(const Protocol2107& purchase, const Amount& price, Action onDone) {
  SendOnce(purchase, [activityId = purchase.actId, price, onDone](const Protocol2107Reply& reply) {
    SettleActivityReply(reply.award, price);
    if (reply.task) UpdateSevenTaskData(activityId, {*reply.task});
    UpdateActivityRewardAndOpenView(reply.award, onDone);
  });
}

void RequestSevenTaskProgressReward(int64_t activityId, int64_t milestoneId, Action onDone) {
  SendActivityClaim(Protocol2108{.actId = activityId, .id = milestoneId}, std::move(onDone),
                    {.store = [=] { UpdateSevenTaskClaimed(activityId, milestoneId); }});
}

// Adds to the stored total; a fetch of the activity replaces the sum with the server's.
void AddSevenTaskTotalScore(int64_t activityId, int64_t points) {
  if (auto* aims = EditActivity(activityId, &Activity::sevenDays)) aims->totalScore += points;
}

void UpdateSevenTaskData(int64_t activityId, const std::vector<ServerTask>& tasks) {
  SevenDaysDetail* aims = EditActivity(activityId, &Activity::sevenDays);
  if (!aims) return;
  StoreActivityTasks(aims->tasks, tasks);
  // Looks only at the tasks just passed in. When none of them can be claimed, the dot is not read
  // anew here.
  if (HasClaimableTask(tasks)) SetActivityShowRed(activityId);
}

// Accumulated login

int64_t GetAccLoginDay(int64_t activityId) { return ReadActivity(activityId).accLogin->loginDay; }

bool GetAccLoginReward(int64_t activityId, int64_t rewardId) {
  return ReadActivity(activityId).accLogin->claimMap.get(rewardId);
}

// Adds up the first item of each claimed reward and ignores further ones: claimed rewards that
// start with 10 and 20 items give 30. A claimed id without a table row adds nothing.
int64_t GetAccLoginRewardNum(int64_t activityId) {
  int64_t total = 0;
  for (const auto& [rewardId, isClaimed] : ReadActivity(activityId).accLogin->claimMap) {
    const auto* reward = isClaimed ? Table<ct_activity_accumulated_login>().row(rewardId) : nullptr;
    const std::vector<Amount> items = SplitItemRewards(reward ? reward->item_reward : "");
    if (!items.empty()) total += items.front().count;
  }
  return total;
}

void SetAccLoginReward(int64_t activityId, int64_t rewardId) {
  if (auto* logins = EditActivity(activityId, &Activity::accLogin)) logins->claimMap[rewardId] = true;
}

// Headquarters milestones

bool GetCityUpActReward(int64_t activityId, int64_t rewardId) {
  return IsAmong(rewardId, ReadActivity(activityId).mainCityLv->claimed);
}

void SetCityUpActReward(int64_t activityId, int64_t rewardId) {
  if (auto* rewards = EditActivity(activityId, &Activity::mainCityLv)) rewards->claimed.push_back(rewardId);
}

// Growth fund

bool GetGrowthIsPay(int64_t activityId) { return ReadActivity(activityId).growth->recharge; }

bool IsReceiveGrowthReward(int64_t activityId, int64_t rewardId) {
  return IsAmong(rewardId, ReadActivity(activityId).growth->claimed);
}

// Counts as open while its details are not fetched; this test comes first because the claimed list
// is read from them. After that it closes once every row of the table is claimed, whether or not
// the fund was paid for.
bool GrowthIsOpen(int64_t activityId) {
  const auto& fund = ReadActivity(activityId).growth;
  const auto isLeft = [&](const ct_recharge_growth& reward) { return !IsAmong(reward.id, fund->claimed); };
  return !fund || std::ranges::any_of(Table<ct_recharge_growth>(), isLeft);
}

// Month cards

std::vector<MonthCard> GetMonthCardAll(int64_t activityId) {
  // A copy, so that filtering and sorting leave the record as it is. Cards without a config row
  // sort as order 0.
  std::vector<MonthCard> cards = ReadActivity(activityId).monthCard->detail;
  std::erase_if(cards, [](const MonthCard& card) { return !card.isShow || !IsSoldHere(card); });
  std::ranges::stable_sort(cards, {}, [](const MonthCard& card) {
    const ct_recharge_card* cfg = Table<ct_recharge_card>().row(card.cardId);
    return cfg ? cfg->order : 0;
  });
  return cards;
}

// Searches the filtered list, so a card that is hidden or not sold on this system is not found,
// even if the record has it.
std::optional<MonthCard> GetMonthCard(int64_t activityId, int64_t cardId) {
  const std::vector<MonthCard> cards = GetMonthCardAll(activityId);
  const auto found = std::ranges::find(cards, cardId, &MonthCard::cardId);
  return found == cards.end() ? std::nullopt : std::optional(*found);
}

// A card without an expiry time is not running, and one that expires at this very moment has
// ended.
bool IsMonthCardRunning(const MonthCard& card) { return card.expireTime && timeutils::ServerTime() < *card.expireTime; }

bool IsCardIsBuy(int64_t cardId) {
  constexpr int64_t lifelongCard = 5;
  return std::ranges::any_of(GetCardsOfOpenEvent(), [&](const MonthCard& card) {
    if (card.cardId != cardId) return false;
    // The lifelong card is not measured against the clock: any expiry time above 0 means it was
    // bought, and a missing one counts as 0. Other cards have to be running.
    return cardId == lifelongCard ? card.expireTime.value_or(0ms) > 0ms : IsMonthCardRunning(card);
  });
}

bool IsMonthSubCard() {
  // This is a card_type from the config, not a card id; the 3 in IsSoldHere is an id.
  constexpr int64_t subscription = 3;
  return std::ranges::any_of(GetCardsOfOpenEvent(), [](const MonthCard& card) {
    const ct_recharge_card* cfg = Table<ct_recharge_card>().row(card.cardId);
    return cfg && cfg->card_type == subscription && IsMonthCardRunning(card);
  });
}

void RequestMonthCard() {
  if (const Activity* event = GetActivityByModuleId(ActivityType::monthCard)) RequestActivityById(event->activityId);
}

// VIP

int64_t GetVipLevel() {
  const Activity* activity = GetActivityByModuleId(ActivityType::vip);
  return activity && activity->vip ? activity->vip->level : gPlayerData.vipLv;
}

// onFetched runs only if a fetch was needed. When the details are already there, or there is no
// VIP event, it is not called, so nothing may depend on it alone.
void FetchVip(Action onFetched) {
  const Activity* activity = GetActivityByModuleId(ActivityType::vip);
  if (activity && !activity->vip) RequestActivityById(activity->activityId, std::move(onFetched));
}

// Returns the first match and does not add up several. A buff text of "3,0.15" gives 0.15 for type
// 3. Unlike GetVipLevel it has no fallback to the player data: before the details are fetched, the
// result is 0.
double GetVipBuffById(int64_t buffType) {
  const Activity* activity = GetActivityByModuleId(ActivityType::vip);
  if (!activity || !activity->vip) return 0;
  for (const ct_vip_level* privilege : GetVipBuffByLevel(activity->vip->level)) {
    const std::vector<std::string> buff = split(privilege->buff, ",");
    if (buff.size() >= 2 && ToNumber(buff[0]) == buffType) return ToReal(buff[1]);
  }
  return 0;
}

}  // namespace game
