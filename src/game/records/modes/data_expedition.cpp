/*
 * Keeps the expedition's record and answers questions about it: replies fill gExpeditionData, and
 * the getters work out stars, progress, reward states and dots from it on demand. Progress is read
 * through GetExpeditionLand, so a land without an entry counts as empty and not as an error. A
 * fetch replaces the lands as a whole, while a sweep or a claimed reward adjusts the fetched copy
 * in place and then pushes an event. The start of a battle sends formData and notes the level,
 * from which GetExpeditionProgress and ChooseNextExpeditionLevel work later.
 */
#include "records/modes/data_expedition.h"
#include <fmt/ranges.h>
#include "core/among.h"
#include "core/events.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "core/windows.h"
#include "records/battle/data_battle_finish.h"
#include "records/player/data_award.h"
#include "records/player/data_function_unlock.h"
#include "tables/ct_expedition.h"
#include "tables/ct_expedition_information.h"
#include "tables/ct_expedition_star_reward.h"

namespace game {

ExpeditionStore& gExpeditionData = NewRecord<ExpeditionStore>();

namespace {

// Shared by the lands without an entry, so that GetExpeditionLand can return a reference in either
// case.
const ExpeditionLand noProgress;

/// As the tables count: 1 is Monday, 7 Sunday.
int64_t GetServerWeekday() {
  // The conversion takes `wday` as 1 for Sunday: 1 becomes 7, 2 (Monday) becomes 1 and 7
  // (Saturday) becomes 6.
  const int64_t fromSunday = timeutils::TimeStampToUTCDate(timeutils::Now()).wday;
  return fromSunday == 1 ? 7 : fromSunday - 1;
}

bool IsClaimable(const ct_expedition_star_reward& reward) {
  return GetExpeditionStarRewardState(reward) == ClaimState::Claimable;
}

// Replies

/// What the player is choosing in the line-up stays: only the start of its battle sends that.
void StoreFormation(const ExpeditionFormation& form) {
  ExpeditionFormation& own = gExpeditionData.formData;
  // With the line-up window open, a fetch must not overwrite the unsaved choice. The two power
  // tables are copied regardless, as they hold no choice of the player.
  if (!IsWindowShow(WindowId::ExpeditionArraying)) own = form;
  own.elitePower = form.elitePower;
  own.armyPower = form.armyPower;
}

void StoreExpedition(const Protocol4501Reply& reply) {
  // Cleared first, so that a land which the reply leaves out does not keep its old progress. This
  // ends the life of references from GetExpeditionLand.
  gExpeditionData.passData.clear();
  for (const ExpeditionLand& land : reply.level) gExpeditionData.passData[land.type] = land;
  gExpeditionData.weekDay = reply.dayOfWeek.value_or(1);
  gExpeditionData.nextStartDay = reply.nextDayOfStart.value_or(1);
  StoreFormation(*reply.form);
}

// Marks rewards as claimed without a new fetch. A positive `star` is one reward; otherwise every
// reward that is claimable at this moment is marked. IsClaimable skips those already in the list,
// so this path adds no duplicates.
void ReceiveExpeditionStarReward(int64_t type, int64_t star) {
  ExpeditionLand* land = FindOrNull(gExpeditionData.passData, type);
  if (!land) return;
  if (star > 0) return land->claimed.push_back(star);
  for (const ct_expedition_star_reward* reward : GetExpeditionStarRewards(type)) {
    if (IsClaimable(*reward)) land->claimed.push_back(reward->star);
  }
}

void GiveAward(const Award& award, EventId event, const Action& onDone) {
  // The reward is booked and the event pushed before the award is shown; `onDone` comes last and
  // may be empty.
  HandleRewardData(award);
  PushEvent(event);
  ShowAward(award);
  if (onDone) onDone();
}

// Battles

/// A barracks has no id above 0 until the server has confirmed it.
void DropUnconfirmedBarracks(ExpeditionFormation& form) {
  if (!form.soldier) return;
  // The ids are in ascending order, so those of 0 and below stand at the front and the loop can
  // stop at the first positive one: of -2, -1, 5 only 5 stays.
  auto& troops = form.soldier.edit().soldier;
  while (!troops.empty() && troops.begin()->first <= 0) troops.erase(troops.begin()->first);
}

/// The level's own land counts only when the player has come to it past the lands.
BattleKind GetBattleKind(const ct_expedition_information& level) {
  // Any type other than Hero and Soldier ends up as a defence.
  switch (gExpeditionData.curExpeditionType > 0 ? gExpeditionData.curExpeditionType : level.type) {
    case ExpeditionType::Hero: return {BattleMode::PVP, BattlePvpType::Expedition_Hero};
    case ExpeditionType::Soldier: return {BattleMode::PVP, BattlePvpType::Expedition_Soldier};
    default: return {BattleMode::PVP, BattlePvpType::Expedition_Defend};
  }
}

}  // namespace

// Lands and levels

RowList<ct_expedition_information> GetExpeditionLevels(int64_t type) {
  using Row = ct_expedition_information;
  return Table<Row>().rows(&Row::type, type, &Row::order);
}

int64_t GetExpeditionRankId(int64_t type) {
  constexpr int64_t ofFirstLand = 10009;
  // The lands' ids follow each other: type 1 gives 10009, type 2 gives 10010, type 3 gives 10011.
  return ofFirstLand + type - 1;
}

const ExpeditionLand& GetExpeditionLand(int64_t type) {
  const ExpeditionLand* land = FindOrNull(gExpeditionData.passData, type);
  return land ? *land : noProgress;
}

int64_t GetPassedExpeditionLevels(int64_t type) {
  return std::ranges::count_if(GetExpeditionLand(type).star, [](auto level) { return level.second > 0; });
}

int64_t GetExpeditionStars(int64_t type) {
  int64_t total = 0;
  // A negative entry counts as 0 and takes nothing from the total: 3, 2 and -1 make 5.
  for (const auto& [levelId, stars] : GetExpeditionLand(type).star) total += std::max<int64_t>(stars, 0);
  return total;
}

int64_t GetExpeditionLevelStars(int64_t type, int64_t levelId) {
  return GetExpeditionLand(type).star.get(levelId);
}

// Without a row for the last level, the land counts as finished: `level` equals `levelCount` and
// IsAtEnd() holds. An `order` above the count is cut down to it, so 12 in a land of 10 levels
// gives 10.
ExpeditionProgress GetExpeditionProgress() {
  const int64_t count = std::ssize(GetExpeditionLevels(gExpeditionData.curExpeditionType));
  const ct_expedition_information* fought = Table<ct_expedition_information>().row(gExpeditionData.curAttackLevelId);
  return {.level = fought ? std::min(fought->order, count) : count, .levelCount = count};
}

void ChooseNextExpeditionLevel() {
  // Relies on consecutive row ids: a gap in them reads as the end of the table.
  const int64_t next = gExpeditionData.curAttackLevelId + 1;
  gExpeditionData.nextAttackLevelId = Table<ct_expedition_information>().row(next) ? next : 0;
}

ExpeditionOpenDays GetExpeditionOpenDays(int64_t type) {
  const ct_expedition* land = Table<ct_expedition>().row(type);
  // An unknown land is closed and names no days.
  if (!land) return {};
  const std::vector<int64_t> weekdays = ParseNumbers(land->open_time);
  std::vector<std::string> names;
  for (const int64_t weekday : weekdays) names.push_back(timeutils::WeekIntToStr(weekday));
  return {.isOpen = IsAmong(GetServerWeekday(), weekdays), .days = fmt::format("{}", fmt::join(names, ","))};
}

RowList<ct_expedition_star_reward> GetExpeditionStarRewards(int64_t type) {
  using Row = ct_expedition_star_reward;
  return Table<Row>().rows(&Row::type, type, &Row::star);
}

// Claimed is tested first, so a reward in the claimed list never shows as claimable again.
// Reaching the total exactly is enough: with 9 stars, a reward for 9 is claimable and one for 10
// is not reached.
ClaimState GetExpeditionStarRewardState(const ct_expedition_star_reward& reward) {
  if (IsExpeditionStarRewardClaimed(reward.type, reward.star)) return ClaimState::Claimed;
  return reward.star <= GetExpeditionStars(reward.type) ? ClaimState::Claimable : ClaimState::NotReached;
}

bool IsExpeditionStarRewardClaimed(int64_t type, int64_t star) {
  return IsAmong(star, GetExpeditionLand(type).claimed);
}

// Walks the rewards from the lowest total up and stops at the first one out of reach. With rewards
// for 5, 10 and 15, 10 stars and the 5 already claimed, `claimable` is the one for 10 and `next`
// the one for 15. Without rewards both stay null.
ExpeditionStarRewards GetNearlyStarRewardByType(int64_t type) {
  const int64_t starNum = GetExpeditionStars(type);
  ExpeditionStarRewards rewards;
  for (const ct_expedition_star_reward* reward : GetExpeditionStarRewards(type)) {
    // Set before the test, so that the last reward remains here when all are reached.
    rewards.next = reward;
    if (reward->star > starNum) break;
    if (!rewards.claimable && IsClaimable(*reward)) rewards.claimable = reward;
  }
  return rewards;
}

// Dots

bool IsShowExpeditionRedPoint() {
  return IsFuncOpen(FUNC_UNLOCK_TYPE::expedition) &&
         (gExpeditionData.isFirstUnlock || std::ranges::any_of(ExpeditionType::all, IsShowExpeditionRedPointByType));
}

bool IsShowExpeditionRedPointByType(int64_t type) {
  // Sweeps that are left in a land closed today do not light the dot, and the defence never does.
  return type != ExpeditionType::Defend && GetExpeditionLand(type).sweep > 0 && GetExpeditionOpenDays(type).isOpen;
}

// Requests

void RequestOpenExpedition(Action onDone) {
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::expedition, /*showTip=*/true)) return;
  RequestExpeditionData([onDone] {
    OpenWindow(WindowId::ExpeditionMain);
    // The dot is compared before and after the flag is cleared, so the event goes out only if it
    // really changed. A sweep left in an open land keeps it lit, and nothing is pushed.
    const bool wasLit = IsShowExpeditionRedPoint();
    gExpeditionData.isFirstUnlock = false;
    if (IsShowExpeditionRedPoint() != wasLit) PushEvent(EVENT_TYPE::e_event_type_expedition_wipe_success);
    if (onDone) onDone();
  });
}

void RequestExpeditionData(Action onDone) {
  SendQuietly(Protocol4501{}, [onDone](const Protocol4501Reply& reply) {
    StoreExpedition(reply);
    if (onDone) onDone();
  });
}

void RequestExpeditionSweep(int64_t type, Action onDone) {
  SendOnceQuietly(Protocol4504{.type = type}, [type, onDone](const Protocol4504Reply& reply) {
    if (!reply.award) return;
    // Counted down here because no fetch follows, and before GiveAward pushes its event, so that
    // listeners already see the new number. The test keeps the count from falling below 0.
    if (ExpeditionLand* land = FindOrNull(gExpeditionData.passData, type); land && land->sweep > 0) --land->sweep;
    GiveAward(*reply.award, EVENT_TYPE::e_event_type_expedition_wipe_success, onDone);
  });
}

void RequestExpeditionStarReward(int64_t type, int64_t star, Action onDone) {
  SendOnceQuietly(Protocol4505{.type = type, .star = star}, [type, star, onDone](const Protocol4505Reply& reply) {
    if (!reply.award) return;
    // Comes before the event, so that whoever asks for the reward's state in answer to it gets
    // Claimed.
    ReceiveExpeditionStarReward(type, star);
    GiveAward(*reply.award, EVENT_TYPE::e_event_type_expedition_receive_star_reward_success, onDone);
  });
}

void RequestExpeditionRecord(int64_t levelId, std::function<void(const Protocol4510Reply&)> onReply) {
  SendQuietly(Protocol4510{.cfgId = levelId}, std::move(onReply));
}

void RequestExpeditionStartBattle(int64_t levelId) {
  const ct_expedition_information& level = Table<ct_expedition_information>().at(levelId);
  const BattleKind kind = GetBattleKind(level);
  const std::string levelName = kind.IsOfHeroesAlone() ? heroBattleLevel : level.name;

  // Has to precede the request, which takes its formation from formData.
  DropUnconfirmedBarracks(gExpeditionData.formData);
  const Protocol4502 request{.cfgId = levelId, .form = gExpeditionData.formData};
  SendBattleStart(request, [levelId, kind, levelName](const Protocol4502Reply& reply) {
    // Noted only once the battle has launched; if it fails to, progress and next level still refer
    // to the battle before.
    if (LaunchBattle(ToBattleStart(kind, levelName, reply))) gExpeditionData.curAttackLevelId = levelId;
  });
}

void RequestExpeditionBattleFinish(const BattleFinishRecord& record, Action onDone) {
  SendBattleFinish(Protocol4503{.req = record}, [onDone](const Protocol4503Reply& reply) {
    // Without a result the finish counts as failed: the previous battleResultData stays and
    // `onDone` is not called.
    if (!reply.resp) return false;
    // Stored before `onDone`, which opens a window that reads it.
    gExpeditionData.battleResultData = *reply.resp;
    if (onDone) onDone();
    return true;
  });
}

}  // namespace game
