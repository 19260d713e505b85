/*
 * Works out how far the draws of an activity or a recruitment pool have come, and what they can
 * bring. ToProgress turns a count of draws and a round's milestones into goals with claim states,
 * and ToDrops turns table rows into weighted items. The public functions pick the rows for these:
 * those of an SS event, of an SSS event or of a pool. They also settle what follows a finished
 * round, which is the same milestones again for an activity and the next round's for a pool.
 */
#include "shared/recruitment/recruit_progress.h"
#include "core/among.h"
#include "core/tables.h"
#include "records/events/activity_lists.h"
#include "records/events/data_activity_recruit.h"
#include "records/player/data_recruit.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_recruit_sp.h"
#include "tables/ct_hero_recruit_sp_progress.h"
#include "tables/ct_hero_recruit_sp_unlock.h"

namespace game {
namespace {

/// How many draws lead to the first of the milestones that lies ahead; 0 when none does.
int64_t CountMissingDraws(const auto& milestones, int64_t progress) {
  // Takes the first match as the nearest, so the rows must be in ascending order of times. A
  // milestone that is just reached no longer lies ahead: with 10, 25 and 60, 25 draws leave 35.
  const auto next = std::ranges::find_if(milestones, [&](const auto* row) { return row->times > progress; });
  return next == milestones.end() ? 0 : (*next)->times - progress;
}

/// Draws beyond the last milestone count towards those of `nextRound`.
RecruitProgress ToProgress(const auto& draws, const auto& round, const auto& nextRound) {
  RecruitProgress progress{
      .milestones = {}, .nextDiffNum = CountMissingDraws(round, draws.progress), .totalProgress = draws.totalProgress};
  for (const auto* row : round) {
    // A claim outweighs the count of draws; only an unclaimed milestone is judged by whether it
    // has been reached.
    const ClaimState state =
        IsAmong(row->id, draws.claimed) ? ClaimState::Claimed : ToClaimState(row->times <= draws.progress, false);
    progress.milestones.push_back({row->id, state, draws.progress, row->times, GetRewardListByCfg(*row)});
  }
  const int64_t last = round.empty() ? 0 : round.back()->times;
  // With the last milestone at 60, 75 draws carry 75 % 60 = 15 over, and if the next round begins
  // at 20, 5 are missing. The test of last keeps an empty round from dividing by 0.
  if (last > 0 && draws.progress >= last) progress.nextDiffNum = CountMissingDraws(nextRound, draws.progress % last);
  return progress;
}

/// A row without an item stands for the hero's shards.
template <class Row> std::vector<Drop> ToDrops(const auto& rows, int64_t Row::* weight, int64_t heroModelId) {
  const ct_hero* hero = Table<ct_hero>().row(heroModelId);
  // A hero that is not in the table leaves 0 as the item of the shard rows.
  const int64_t shard = hero ? hero->shard_exchange_1 : 0;
  std::vector<Drop> drops;
  // The caller says which field holds the weight, as the tables do not all use the same one.
  for (const Row* row : rows)
    drops.push_back({{row->item_id == 0 ? shard : row->item_id, row->item_num}, row->*weight});
  return drops;
}

bool IsSSEvent(int64_t activityId) {
  const ct_activity* cfg = GetActivityCfgById(activityId);
  // An activity without a configuration counts as not SS, so the callers treat it like an SSS
  // event.
  return cfg && cfg->module_id == ActivityType::ssActivity;
}

int64_t GetPoolHero(int64_t poolId) {
  const SpecialRecruitPoolState* pool = GetSRecruitInfo(poolId);
  // A hopeModelId that is set goes first. Otherwise the pool's first hero is used, or 0 if it
  // lists none.
  if (pool && pool->hopeModelId != 0) return pool->hopeModelId;
  const auto heroes = GetSRecruitHeroes(poolId);
  return heroes.empty() ? 0 : heroes.front()->hero_id;
}

}  // namespace

RecruitProgress GetActivityRecruitProgress(int64_t activityId) {
  const SSRecruit& draws = ReadRecruitDraws(activityId);
  const auto repeating = [&](const auto& round) { return ToProgress(draws, round, round); };
  return IsSSEvent(activityId) ? repeating(GetActivitySSProgress(activityId, draws.round))
                               : repeating(GetActivitySSSProgress(activityId, draws.round));
}

RecruitProgress GetPoolRecruitProgress(int64_t poolId) {
  const SpecialRecruitPoolState* pool = GetSRecruitInfo(poolId);
  // Without a state there is no round to look up, so the result has no milestones at all.
  if (!pool) return {};
  return ToProgress(*pool, GetSRecruitProgress(poolId, pool->round), GetSRecruitProgress(poolId, pool->round + 1));
}

std::vector<Drop> GetActivityRecruitDrops(int64_t activityId) {
  const int64_t hero = GetRecruitEventHero(activityId);
  if (IsSSEvent(activityId)) return ToDrops(GetActivitySSRecruit(activityId), &ct_recharge_ss_recruit::weight, hero);
  return ToDrops(GetActivitySSSRecruit(activityId), &ct_activity_universal_recruit::show_weight, hero);
}

std::vector<Drop> GetPoolRecruitDrops(int64_t poolId) {
  return ToDrops(GetSRecruitCfgs(poolId), &ct_hero_recruit_sp::show_weight, GetPoolHero(poolId));
}

}  // namespace game
