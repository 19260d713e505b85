/*
 * Works out which heroes may stand in a troop and proposes formations as plain lists. The main
 * hero's stars decide how many assistants fit beside him, and models already serving are kept out
 * of the candidates. FillSLGFormation joins both rules: it takes the ranked candidates and stops
 * at the main hero's limit.
 */
#include "screens/worldmap/marches/slg_formation.h"
#include "core/among.h"
#include "core/text/stringutils.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/worldmap/data_slg.h"
#include "shared/heroes/hero_grid.h"

namespace game {
namespace {

constexpr int64_t slotStarsRow = 302;  // of ct_slg_config

}  // namespace

std::vector<int64_t> GetSLGFormation(int64_t troopId) {
  const SLGTroopRecord* troop = GetSLGTroopById(troopId);
  return troop ? troop->heroId : std::vector<int64_t>{};
}

// The row has no number for slot 1, so slot 2 reads index 0 and slot 5 index 3.
int64_t GetStarsForSLGSlot(int64_t slot) { return ParseNumbers(GetSLGCfgById(slotStarsRow)).at(slot - 2); }

bool IsSLGAssistantSlotOpen(int64_t mainHeroId, int64_t slot) {
  const Hero* mainHero = GetHeroDataByHeroId(mainHeroId);
  // The slot is checked before its stars are looked up, so slot 6 is refused without reading the
  // row.
  return mainHero && slot <= slgHeroSlots && GetStarsForSLGSlot(slot) <= mainHero->star;
}

int64_t CountSLGAssistantSlots(int64_t mainHeroId) {
  int64_t count = 0;
  for (int64_t slot = 2; slot <= slgHeroSlots; ++slot) count += IsSLGAssistantSlotOpen(mainHeroId, slot);
  return count;
}

std::vector<int64_t> GetModelsInSLGTroops() {
  std::vector<int64_t> modelIds;
  for (const auto& [troopId, troop] : gSLGData.troop) {
    for (const int64_t heroId : troop.heroId) {
      if (const Hero* hero = GetHeroDataByHeroId(heroId)) modelIds.push_back(hero->modelId);
    }
  }
  return modelIds;
}

std::vector<int64_t> ListSLGCandidates(const std::vector<int64_t>& excludedModelIds,
                                       const std::vector<int64_t>& offeredAnyway) {
  const std::vector<int64_t> ranked = ListHeroes(
      [&](const Hero& hero, const ct_hero&) {
        return !IsAmong(hero.modelId, excludedModelIds) || IsAmong(hero.heroId, offeredAnyway);
      },
      [](const Hero& hero, const ct_hero& model) {
        // Quality, stars and fight value are negated so that an ascending order puts the highest
        // first; the model id settles ties.
        return HeroSortKey{-model.quality, -hero.star, -GetHeroFightValue(hero), hero.modelId};
      });
  // The heroes of one model share its quality, so the first of them in this order is also their best.
  std::vector<int64_t> candidates;
  std::set<int64_t> modelIds;
  for (const int64_t heroId : ranked) {
    if (modelIds.insert(GetHeroDataByHeroId(heroId)->modelId).second) candidates.push_back(heroId);
  }
  return candidates;
}

std::vector<int64_t> WithSLGMainHero(int64_t troopId, int64_t heroId) {
  const std::vector<int64_t> before = GetSLGFormation(troopId);
  std::vector<int64_t> formation = {heroId};
  // Copying ends at the first closed slot, so no gap arises: from four heroes, a main hero with
  // slots 2 and 3 open keeps before[1] and before[2].
  for (int64_t slot = 2; slot <= std::ssize(before) && IsSLGAssistantSlotOpen(heroId, slot); ++slot) {
    formation.push_back(before[slot - 1]);
  }
  return formation;
}

std::optional<std::vector<int64_t>> FillSLGFormation(int64_t troopId) {
  std::vector<int64_t> formation = GetSLGFormation(troopId);
  const size_t sizeBefore = formation.size();
  for (const int64_t heroId : ListSLGCandidates(GetModelsInSLGTroops())) {
    // The size includes the main hero: with 2 assistant slots, sizes 1 and 2 let another hero in
    // and 3 stops. An empty formation takes the best candidate as main hero, whose stars then set
    // the limit.
    if (!formation.empty() && std::ssize(formation) > CountSLGAssistantSlots(formation.front())) break;
    formation.push_back(heroId);
  }
  if (formation.size() == sizeBefore) return std::nullopt;
  return formation;
}

}  // namespace game
