/*
 * Filters the roster, works out one sort key per hero that passes, sorts by it and returns the
 * ids.
 */
#include "shared/heroes/hero_grid.h"

namespace game {

std::vector<int64_t> ListHeroes(const HeroFilter& passes, const HeroOrder& keyOf) {
  struct Entry {
    HeroSortKey key;
    int64_t heroId;
  };
  const auto& models = Table<ct_hero>();
  std::vector<Entry> entries;
  for (const Hero& hero : gHeroData.heroes) {
    const ct_hero* model = models.row(hero.modelId);
    if (model && passes(hero, *model)) entries.push_back({keyOf(hero, *model), hero.heroId});
  }
  // Arrays compare from the left: {-5, 2} comes before {-4, 1}. Places that an order leaves out
  // are zero.
  std::ranges::stable_sort(entries, {}, &Entry::key);

  std::vector<int64_t> heroIds;
  for (const Entry& entry : entries) heroIds.push_back(entry.heroId);
  return heroIds;
}

}  // namespace game
