/*
 * Tests the roster container by comparing its lookups with a plain walk over the heroes. A long
 * random run of insertions, replacements and removals checks that the lookups by id, model and
 * star stay in step with the contents, and a second test checks order and stable addresses.
 */
#include "records/heroes/hero_roster.h"
#include <random>

namespace game {
namespace {

using Numbers = std::vector<int64_t>;

Numbers IdsOf(HeroRoster::Selection heroes) {
  Numbers ids;
  for (const Hero* hero : heroes) ids.push_back(hero->heroId);
  return ids;
}

template <class Test> Numbers Walk(const HeroRoster& roster, const Test& test) {
  Numbers ids;
  for (const Hero& hero : roster) {
    if (test(hero)) ids.push_back(hero.heroId);
  }
  return ids;
}

constexpr int64_t heroIds = 12, models = 3, stars = 3;

bool IndexesAgreeWithWalk(const HeroRoster& roster) {
  for (int64_t heroId = 1; heroId <= heroIds; ++heroId) {
    const auto found = std::ranges::find(roster, heroId, &Hero::heroId);
    // Compares addresses, so Find must return the element the walk meets and not an equal copy.
    if (roster.Find(heroId) != (found == roster.end() ? nullptr : &*found)) return false;
  }
  for (int64_t model = 1; model <= models; ++model) {
    const HeroRoster::Selection heroes = roster.OfModel(model);
    // Heroes of a model must come in roster order, as the lists are compared directly; for a star,
    // further down, any order will do.
    if (IdsOf(heroes) != Walk(roster, [=](const Hero& hero) { return hero.modelId == model; })) return false;
    // With equal stars max_element gives the first, so HighestStarOfModel has to settle ties by
    // roster order too.
    const auto highest = std::ranges::max_element(heroes, {}, &Hero::star);  // the first of several
    if (roster.HighestStarOfModel(model) != (heroes.empty() ? nullptr : *highest)) return false;
  }
  for (int64_t star = 1; star <= stars; ++star) {
    const Numbers unlocked = Walk(roster, [=](const Hero& hero) { return hero.star == star && !hero.isLock; });
    if (!std::ranges::is_permutation(IdsOf(roster.UnlockedOfStar(star)), unlocked)) return false;
  }
  return true;
}

TEST_CASE("after any sequence of changes the roster's indexes say what a walk over it says") {
  // The fixed seed repeats the same steps in each run, so a failing step number can be reproduced.
  std::mt19937 random(7);
  const auto upTo = [&](int64_t last) { return static_cast<int64_t>(random() % last) + 1; };
  HeroRoster roster;
  for (int step = 0; step < 400; ++step) {
    // About one step in four erases, sometimes an id that is absent. With just 12 ids a Put often
    // replaces a hero and changes his model, star or lock, which must take him out of his old
    // index entries.
    if (upTo(4) == 1) {
      roster.Erase(upTo(heroIds));
    } else {
      roster.Put({{.heroId = upTo(heroIds), .modelId = upTo(models), .star = upTo(stars), .isLock = upTo(3) == 1}});
    }
    REQUIRE_MESSAGE(IndexesAgreeWithWalk(roster), "at step ", step);
  }
}

TEST_CASE("a hero keeps its place and its address while it is replaced and others come and go") {
  HeroRoster roster;
  for (const int64_t heroId : {3, 1, 2}) roster.Put({{.heroId = heroId}});
  const Hero* kept = roster.Find(1);

  roster.Erase(3);
  // From 3, 1, 2 the roster becomes 1, 2, 4: erasing closes the gap, a new hero goes to the end,
  // and replacing hero 1 leaves him first.
  roster.Put({{.heroId = 4}});
  roster.Put({{.heroId = 1, .level = 9}});
  const HeroRoster moved = std::move(roster);

  CHECK(Walk(moved, [](const Hero&) { return true; }) == Numbers{1, 2, 4});
  // The pointer was taken before the changes and before the move of the whole roster, and must
  // still lead to the same hero.
  CHECK(moved.Find(1) == kept);
  CHECK(kept->level == 9);
}

}  // namespace
}  // namespace game
