// The part of data_hero_recruit.h about pools 4 and 5, whose requests end as those of the limited recruit events do.
#include "core/events.h"
#include "core/timeutils.h"
#include "records/events/activity_claim.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_recruit.h"

namespace game {

// Time left until the free draw, not below zero. A pool without a stored end time counts as due.
milliseconds GetSRecruitCooldown(int64_t poolId) {
  const milliseconds* end = FindOrNull(gRecruitData.freeDrawAt, poolId);
  return end ? std::max(*end - timeutils::ServerTime(), 0ms) : 0ms;
}

void MakeSRecruitFreeIfDue(int64_t poolId) {
  SpecialRecruitPoolState* pool = FindOrNull(gRecruitData.sRecruitInfo, poolId);
  // Once isFree is set the function returns here, so it can be called on a timer without pushing
  // the event again and again.
  if (!pool || pool->isFree || GetSRecruitCooldown(poolId) > 0ms) return;
  pool->isFree = true;
  pool->nextFreeCd = 0ms;
  PushEvent(EVENT_TYPE::e_event_type_commander_recruit_updated);
}

void RequestSRecruitReward(int64_t poolId, Action onDone) {
  SendOnce(Protocol3506{.id = poolId}, [onDone](const Protocol3506Reply& reply) {
    SettleActivityReply(reply.award);
    // The pool's new state is stored before the reward view opens and onDone is handed on, so both
    // find it up to date.
    if (reply.recruit) UpdateSRecruitInfo({*reply.recruit});
    UpdateActivityRewardAndOpenView(reply.award, onDone);
  });
}

void RequestSRecruitHero(int64_t poolId, int64_t heroModelId, Action onDone) {
  SendActivityChoice(Protocol3507{.id = poolId, .hopeModelId = heroModelId}, std::move(onDone), [=] {
    if (auto* pool = FindOrNull(gRecruitData.sRecruitInfo, poolId)) pool->hopeModelId = heroModelId;
  });
}

}  // namespace game
