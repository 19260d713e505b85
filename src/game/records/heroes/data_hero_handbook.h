/// The handbook of collected heroes, whose claimed stars make every hero stronger.
#pragma once
#include "records/heroes/data_hero.h"
#include "tables/ct_hero_collection.h"

namespace game {

/// `state` of a HandbookStar.
namespace HandbookStarState {
inline constexpr int64_t Claimed = 0, Claimable = 1;
}
/// `awakenState` of a HandbookRecord.
namespace HandbookAwakenState {
inline constexpr int64_t NotYet = 0, Claimable = 1, Awakened = 2;
}

/// Its pages: one row for each model, that of its lowest star.
const std::vector<const ct_hero_collection*>& GetHeroCollectionList();
/// The same as the windows list them: the best quality first, then by model.
std::vector<const ct_hero_collection*> GetHeroCollectionByQuality();
/// Null for a model that was never collected.
const HandbookRecord* GetOneCollectionDataByModelId(int64_t modelId);
/// Whether the model was got since the handbook was loaded and is not in it yet.
bool IsNewGetHero(int64_t modelId);

/// The highest star of the model that was claimed; 0 for none.
int64_t GetClaimedStar(int64_t modelId);
/// Whether a star of the model waits to be claimed. An awakening that waits does not count.
bool HasClaimableStar(int64_t modelId);
/// The sum of the claimed stars.
int64_t GetCurHeroCollectionStarNum();
/// In percent.
struct HandbookBonus {
  double hp = 0;
  double atk = 0;
};
/// What a sum of claimed stars gives; nothing where the table has no such sum.
HandbookBonus GetCollectionAttrByStar(int64_t starNum);
// What the player's own handbook gives, in percent
double GetHeroCollectionAddHpPro();
double GetHeroCollectionAddAtkPro();

/// Awakened models among the handbook's pages, which city and troops profit from.
int64_t GetHeroCollectionAwakeCount();
/// All awakened models, which raise the highest level and stage.
int64_t GetHeroesAwakeCount();

void RequestHeroCollection(Action onDone = {});
/// Claims the model's next star or its awakening.
void RequestUpgradeCollection(int64_t modelId, Action onDone = {});

}  // namespace game
