/// The heroes that the player owns, with the indexes that spare the questions about them a walk over all.
#pragma once
#include <list>
#include <span>
#include <unordered_map>
#include "core/core.h"
#include "protocol/common.h"

namespace game {

/// A hero of the player. What it has beside the server's record survives every update of that.
struct Hero : HeroRecord {
  bool symbiosis = false;                     // sits in a symbiosis slot, which gives it its level and stage
  std::optional<int64_t> originalLevel = {};  // its own ones meanwhile
  std::optional<int64_t> originalStage = {};
};

/// The heroes in the server's order, later ones at the end. A hero can only be replaced whole, so no index falls
/// behind; it keeps its address until it is erased.
class HeroRoster {
 public:
  using Selection = std::span<const Hero* const>;  // good until the next change

  HeroRoster() = default;
  HeroRoster(HeroRoster&&) = default;  // no copies: the indexes would point into the original
  HeroRoster& operator=(HeroRoster&&) = default;

  auto begin() const { return heroes_.begin(); }
  auto end() const { return heroes_.end(); }
  size_t size() const { return heroes_.size(); }
  bool empty() const { return heroes_.empty(); }
  const Hero& front() const { return heroes_.front(); }

  /// Null when there is none.
  const Hero* Find(int64_t heroId) const;
  /// The heroes of that model, in the roster's order.
  Selection OfModel(int64_t modelId) const;
  /// The hero of that model with the most stars, of equal ones the first; null without one.
  const Hero* HighestStarOfModel(int64_t modelId) const;
  /// The heroes with exactly that star, without those that the player has locked.
  Selection UnlockedOfStar(int64_t star) const;

  /// Replaces the hero of that id in its place, or appends it.
  void Put(Hero hero);
  void Erase(int64_t heroId);

 private:
  struct Model {
    std::vector<const Hero*> heroes;
    const Hero* highestStar = nullptr;
  };

  void Append(Hero hero);
  void Replace(Hero& stored, Hero hero);
  void AppendToModel(const Hero& hero);
  void IndexModelAnew(int64_t modelId);

  std::list<Hero> heroes_;
  std::unordered_map<int64_t, std::list<Hero>::iterator> byId_;
  std::unordered_map<int64_t, Model> byModel_;
  std::unordered_map<int64_t, std::vector<const Hero*>> unlockedByStar_;
};

}  // namespace game
