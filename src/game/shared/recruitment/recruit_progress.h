/// What the SS and the SSS event and the recruitment pools 4 and 5 tell about their draws: the rewards for a number of
/// them, and what can be drawn.
#pragma once
#include "records/events/data_activity.h"
#include "records/events/drop_rate.h"

namespace game {

struct RecruitProgress {
  std::vector<ActivityGoal> milestones;  // of the current round, the lowest first
  int64_t nextDiffNum = 0;               // draws that are missing for the next one, if need be of the next round
  int64_t totalProgress = 0;             // all draws so far
};
RecruitProgress GetActivityRecruitProgress(int64_t activityId);
RecruitProgress GetPoolRecruitProgress(int64_t poolId);

/// What can be drawn, in the order in which it is shown. The shards are those of the wish hero or, without one, of the
/// first hero.
std::vector<Drop> GetActivityRecruitDrops(int64_t activityId);
std::vector<Drop> GetPoolRecruitDrops(int64_t poolId);

}  // namespace game
