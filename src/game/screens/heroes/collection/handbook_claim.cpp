/*
 * Reads a model's handbook record for what is reached and claimed, words the hints, and sends the
 * claim.
 */
#include "screens/heroes/collection/handbook_claim.h"
#include "core/enums.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/sound.h"
#include "tables/ct_hero.h"

namespace game {

const HandbookRecord* FindCollected(int64_t modelId) {
  const HandbookRecord* book = GetOneCollectionDataByModelId(modelId);
  return book && !book->states.empty() ? book : nullptr;
}

// Calls back(), so `book` must have at least one state, as FindCollected ensures. A model whose
// up_star is not 1 is done once its last state is claimed; others must also reach highestStar, so
// star 14 claimed of 15 is not enough.
bool HasClaimedLastStar(const HandbookRecord& book, int64_t highestStar) {
  const HandbookStar& last = book.states.back();
  return IsClaimed(last) && (Table<ct_hero>().at(book.modelId).up_star != 1 || last.star >= highestStar);
}

std::string GetActivationHint(int64_t modelId) {
  return tr("loc_collection_activate_tips", Local::GetCommanderName(modelId));
}

std::string GetNextStarHint(const HandbookRecord& book) {
  return tr("loc_collection_levelup_tips", Local::GetCommanderName(book.modelId), book.states.back().star + 1);
}

void ClaimHandbookReward(int64_t modelId, Action onDone) {
  RequestUpgradeCollection(modelId, [onDone] {
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_hero_collection_level_up);
    if (onDone) onDone();
  });
}

}  // namespace game
