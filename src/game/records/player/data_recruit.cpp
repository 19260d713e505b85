/*
 * Keeps the state of the recruitment pools and works out their red points. Updates from the server
 * fill the store; the questions combine it with the tables, the bag and the activities each time
 * they are asked, so nothing has to be recalculated after a change. Ordinary and special pools are
 * stored apart and follow different rules. The exchange of the score belongs to the Rare pool's
 * red point.
 */
#include "records/player/data_recruit.h"
#include <algorithm>
#include "core/among.h"
#include "core/band.h"
#include "core/config_data_model.h"
#include "core/enums.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/events/data_activity.h"
#include "records/player/data_item.h"
#include "tables/ct_hero_recruit.h"
#include "tables/ct_hero_recruit_sp.h"
#include "tables/ct_hero_recruit_sp_progress.h"
#include "tables/ct_hero_recruit_sp_unlock.h"

namespace game {

RecruitStore& gRecruitData = NewRecord<RecruitStore>();

namespace {

/// "score,itemId,count" for each exchange of the score.
std::vector<std::string> GetScoreGoals() {
  constexpr int64_t scoreGoalsRow = 9;
  // A row such as "100,7,1|200,8,2" gives two goals, and the cycle chooses between them by index.
  return split(GetHeroCommonCfg(scoreGoalsRow), "|");
}

std::optional<RecruitScoreGoal> ParseScoreGoal(std::string_view text) {
  const std::vector<int64_t> goal = ParseNumbers(text);
  // A text with fewer than three numbers gives no goal, so callers must expect an empty result.
  if (goal.size() < 3) return std::nullopt;
  return RecruitScoreGoal{.score = goal[0], .reward = {goal[1], goal[2]}};
}

// The caller names the column to sort by, which lets three tables share one lookup.
template <class Row> RowList<Row> RowsOfPool(int64_t poolId, int64_t Row::* order) {
  return Table<Row>().rows(&Row::recruit_type, poolId, order);
}

bool HasRewardToClaim(const SpecialRecruitPoolState& pool) {
  return std::ranges::any_of(GetSRecruitProgress(pool.id, pool.round), [&](const auto* reward) {
    // With a progress of 30, rewards at 10 and 30 are both reached. If the one at 10 is claimed,
    // the one at 30 still counts; one at 40 does not.
    return reward->times <= pool.progress && !IsAmong(reward->id, pool.claimed);
  });
}

}  // namespace

const RecruitPoolState* GetRecruitInfo(int64_t poolId) { return FindOrNull(gRecruitData.recruitInfo, poolId); }

const SpecialRecruitPoolState* GetSRecruitInfo(int64_t poolId) { return FindOrNull(gRecruitData.sRecruitInfo, poolId); }

RowList<ct_hero_recruit_sp> GetSRecruitCfgs(int64_t poolId) { return RowsOfPool(poolId, &ct_hero_recruit_sp::order); }

RowList<ct_hero_recruit_sp_unlock> GetSRecruitHeroes(int64_t poolId) {
  return RowsOfPool(poolId, &ct_hero_recruit_sp_unlock::order);
}

std::vector<const ct_hero_recruit_sp_progress*> GetSRecruitProgress(int64_t poolId, int64_t round) {
  std::vector<const ct_hero_recruit_sp_progress*> rewards;
  for (const auto* reward : RowsOfPool(poolId, &ct_hero_recruit_sp_progress::times)) {
    // A reward applies only in the rounds its band holds, so the same pool can offer different
    // rewards from round to round.
    if (ParseBand(reward->round).Holds(round)) rewards.push_back(reward);
  }
  return rewards;
}

std::optional<RecruitScoreGoal> GetRecruitScoreCfg() {
  const std::vector<std::string> goals = GetScoreGoals();
  // Without a score from the server the first goal is used.
  const int64_t cycle = gRecruitData.scoreInfo ? gRecruitData.scoreInfo->cycle : 0;
  // With two goals, cycles 0 and 1 are valid; 2 means that all were exchanged, and there is no
  // next goal.
  if (cycle < 0 || cycle >= std::ssize(goals)) return std::nullopt;
  return ParseScoreGoal(goals[cycle]);
}

std::optional<RecruitScoreGoal> GetShownRecruitScoreGoal() {
  const std::optional<RecruitScoreGoal> next = GetRecruitScoreCfg();
  // Once every goal is used up, the last one stays on show. Whether an exchange is possible must
  // therefore be asked of GetRecruitScoreCfg, not of this.
  return next ? next : ParseScoreGoal(GetScoreGoals().back());
}

bool IsShowHeroRecruitRedPoint() {
  return IsShowRecruitPageRedPoint(RecruitPool::Common) || IsShowRecruitPageRedPoint(RecruitPool::Rare) ||
         GetSRecruitRed(RecruitPool::SS) || GetSRecruitRed(RecruitPool::SSS);
}

bool IsShowRecruitPageRedPoint(int64_t poolId) {
  return IsShowFreeRecruitRedPoint(poolId) || IsShowTenRecruitRedPoint(poolId);
}

bool IsShowFreeRecruitRedPoint(int64_t poolId) {
  const RecruitPoolState* pool = GetRecruitInfo(poolId);
  const ct_hero_recruit* row = Table<ct_hero_recruit>().row(poolId);
  // A pool that the server has not sent, or that the table marks as never free, shows no point.
  if (!pool || !row || row->free_time == neverFreeRecruit) return false;
  // A refresh time that has passed counts as a free draw even before the server sends a new count.
  // A time of 0 means that none is set, and without that check it would count as long past.
  return pool->freeTimes > 0 || (pool->refreshTime > 0ms && pool->refreshTime <= timeutils::ServerTime());
}

bool IsShowTenRecruitRedPoint(int64_t poolId) {
  const ct_hero_recruit* row = Table<ct_hero_recruit>().row(poolId);
  if (!GetRecruitInfo(poolId) || !row) return false;
  // Owning exactly the cost of a multiple draw is enough.
  if (GetItemNum(row->required_item) >= row->multi_cost) return true;
  return poolId == RecruitPool::Rare && (IsRecruitScoreRed() || IsRecruitLimitRed());
}

bool GetSRecruitRed(int64_t poolId) {
  const SpecialRecruitPoolState* pool = GetSRecruitInfo(poolId);
  // Uses isFree as the server last sent it, not the time in freeDrawAt.
  return pool && (pool->isFree || HasRewardToClaim(*pool));
}

bool IsRecruitScoreRed() {
  // Needed because GetRecruitScoreCfg falls back to the first goal when there is no score, which
  // would leave nothing to compare.
  if (!gRecruitData.scoreInfo) return false;
  const std::optional<RecruitScoreGoal> goal = GetRecruitScoreCfg();
  return goal && gRecruitData.scoreInfo->score >= goal->score;
}

bool IsRecruitLimitRed() {
  const Activity* activity = GetActivityByModuleId(ActivityType::recruitLimit);
  return activity && activity->showRed;
}

void UpdatePlayerHeroesRecruitInfo(const std::vector<RecruitPoolState>& pools) {
  // The list is complete, so pools missing from it must disappear.
  gRecruitData.recruitInfo.clear();
  for (const RecruitPoolState& pool : pools) UpdateRecruitInfo(pool);
}

void UpdateRecruitInfo(const RecruitPoolState& pool) { gRecruitData.recruitInfo[pool.id] = pool; }

void UpdateRecruitScore(const RecruitScore& score) { gRecruitData.scoreInfo = score; }

void UpdateSRecruitInfo(const std::vector<SpecialRecruitPoolState>& pools) {
  // Unlike the ordinary pools, special ones missing from the list keep their state.
  for (const SpecialRecruitPoolState& pool : pools) {
    gRecruitData.sRecruitInfo[pool.id] = pool;
    // The server sends the time left, which is turned into a fixed moment: 60 seconds received at
    // 1000 become 1060. It then stays right however late it is read.
    gRecruitData.freeDrawAt[pool.id] = timeutils::ServerTime() + pool.nextFreeCd;
  }
}

}  // namespace game
