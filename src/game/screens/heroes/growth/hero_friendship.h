/// A bond of a hero, as the detail's tab and the bond's own windows show it.
#pragma once
#include "records/heroes/data_hero_attributes.h"
#include "shared/heroes/hero_icon.h"

namespace game {

struct HeroBond {
  int64_t id = 0;
  int64_t level = 0;  // 0 while it is not active; a model that is not owned has the highest
  int64_t maxLevel = 0;

  bool IsActive() const { return level >= 1; }
  bool IsComplete() const { return level >= maxLevel; }
  /// From 1. A level that the tables lack raises an error.
  const FriendshipLevel& At(int64_t number) const;
};
/// The model's first, second or third; absent where it has none.
std::optional<HeroBond> GetHeroBond(const HeroState& hero, int64_t friendshipIdx);

/// What a level of a bond adds, to health or else to attack.
struct BondAddition {
  bool isHp;
  double value;
};
BondAddition GetBondAddition(const FriendshipLevel& level);
/// The name of what is added, and `value` as the caller has written it.
std::string GetBondAdditionText(bool isHp, std::string_view value);

/// The most stars that a hero of the friend's model has; 0 when the player has none.
int64_t GetBestStarOf(const HeroFriend& needed);
/// The friend's icon. Beside a hero of the player it has the stars of his best such friend or, when he has none, is
/// grey with the stars that the bond needs. Beside a model at its best it has `topStar`, if the friend can rise.
HeroIcon GetFriendIcon(const HeroState& hero, const HeroFriend& needed, int64_t topStar);

}  // namespace game
