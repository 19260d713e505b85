// The requests of pools 4 and 5, which end as those of the limited recruit events do.
#include "events/activity_claim.h"
#include "heroes/recruit/data_hero_recruit.h"
#include "player/data_recruit.h"

namespace game {

void RequestSReceuitReward(int64_t poolId, Action onDone) {
  SendOnce(Protocol3506{.id = poolId}, [onDone](const Protocol3506Reply& reply) {
    SettleActivityReply(reply.award);
    if (reply.recruit) UpdateSRecruitInfo({*reply.recruit});
    UpdateActivityRewardAndOpenView(reply.award, onDone);
  });
}

void RequestSReceuitHero(int64_t poolId, int64_t heroModelId, Action onDone) {
  SendActivityChoice(Protocol3507{.id = poolId, .hopeModelId = heroModelId}, std::move(onDone), [=] {
    if (auto* pool = FindOrNull(gRecruitData.sRecruitInfo, poolId)) pool->hopeModelId = heroModelId;
  });
}

}  // namespace game
