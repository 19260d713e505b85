/*
 * Keeps the heroes in a list, whose elements stay where they are, and indexes them by id, model
 * and star through iterators and pointers into it. Put replaces a hero in its place or appends it.
 * Each change brings the indexes up to date, so the lookups need no walk.
 */
#include "records/heroes/hero_roster.h"
#include <utility>

namespace game {

const Hero* HeroRoster::Find(int64_t heroId) const {
  const auto found = byId_.find(heroId);
  return found == byId_.end() ? nullptr : &*found->second;
}

HeroRoster::Selection HeroRoster::OfModel(int64_t modelId) const {
  const Model* model = FindOrNull(byModel_, modelId);
  return model ? model->heroes : Selection();
}

const Hero* HeroRoster::HighestStarOfModel(int64_t modelId) const {
  const Model* model = FindOrNull(byModel_, modelId);
  return model ? model->highestStar : nullptr;
}

HeroRoster::Selection HeroRoster::UnlockedOfStar(int64_t star) const {
  const auto* heroes = FindOrNull(unlockedByStar_, star);
  return heroes ? *heroes : Selection();
}

void HeroRoster::Put(Hero hero) {
  if (const auto found = byId_.find(hero.heroId); found != byId_.end()) {
    Replace(*found->second, std::move(hero));
  } else {
    Append(std::move(hero));
  }
}

void HeroRoster::Erase(int64_t heroId) {
  const auto entry = byId_.extract(heroId);
  if (!entry) return;
  const auto place = entry.mapped();
  const int64_t modelId = place->modelId;
  // Must run before the list's erase, as it reads the hero's star and address. For a locked hero
  // it finds nothing to remove.
  std::erase(unlockedByStar_[place->star], &*place);
  heroes_.erase(place);
  IndexModelAnew(modelId);
}

void HeroRoster::Append(Hero hero) {
  const auto place = heroes_.insert(heroes_.end(), std::move(hero));
  byId_.emplace(place->heroId, place);
  AppendToModel(*place);
  if (!place->isLock) unlockedByStar_[place->star].push_back(&*place);
}

void HeroRoster::Replace(Hero& stored, Hero hero) {
  // Assigned in place, so the address stays, and the indexes need work only if model, star or lock
  // changed.
  const Hero old = std::exchange(stored, std::move(hero));
  if (stored.modelId == old.modelId && stored.star == old.star && stored.isLock == old.isLock) return;

  std::erase(unlockedByStar_[old.star], &stored);
  if (!stored.isLock) unlockedByStar_[stored.star].push_back(&stored);
  IndexModelAnew(old.modelId);
  if (stored.modelId != old.modelId) IndexModelAnew(stored.modelId);
}

void HeroRoster::AppendToModel(const Hero& hero) {
  Model& model = byModel_[hero.modelId];
  model.heroes.push_back(&hero);
  // Strictly more, so that the first of equals stays.
  if (!model.highestStar || hero.star > model.highestStar->star) model.highestStar = &hero;
}

// Starts from nothing, so highestStar is found again, and a model without heroes is left with no
// entry.
void HeroRoster::IndexModelAnew(int64_t modelId) {
  byModel_.erase(modelId);
  for (const Hero& hero : heroes_) {
    if (hero.modelId == modelId) AppendToModel(hero);
  }
}

}  // namespace game
