/// What the handbook's list and its popup share.
#pragma once
#include "records/heroes/data_hero_handbook.h"

namespace game {

/// Null for a model that has reached no star. Any other has at least one of `states`.
const HandbookRecord* FindCollected(int64_t modelId);
inline bool IsClaimed(const HandbookStar& step) { return step.state == HandbookStarState::Claimed; }
inline bool IsClaimable(const HandbookStar& step) { return step.state == HandbookStarState::Claimable; }
/// Whether all stars that the model can ever have are claimed.
bool HasClaimedLastStar(const HandbookRecord& book, int64_t highestStar);

/// What a model's button says while nothing can be claimed.
std::string GetActivationHint(int64_t modelId);
std::string GetNextStarHint(const HandbookRecord& book);

/// Claims the model's next star, with its sound.
void ClaimHandbookReward(int64_t modelId, Action onDone = {});

}  // namespace game
