/*
 * Resolves a model's friendship ids from tables into a bond, its addition and the icons of the
 * friends it needs. The absence of `heroData` switches both the bond's level and the friend's icon
 * to the view of a model that is not owned.
 */
#include "screens/heroes/growth/hero_friendship.h"
#include "core/logger.h"
#include "core/text/localization.h"

namespace game {

const FriendshipLevel& HeroBond::At(int64_t number) const {
  const FriendshipLevel* found = GetFriendshipLevel(id, number);
  if (!found) logger::error("friendship {} has no level {}", id, number);
  return *found;
}

std::optional<HeroBond> GetHeroBond(const HeroState& hero, int64_t friendshipIdx) {
  const std::array ids = GetHeroFriendshipIds(*hero.heroConfig);
  // The index counts from 1, so 1 reads `ids[0]`; 0 or an index past the end becomes id 0, which
  // the next line turns into max level 0 and thus no bond.
  const int64_t id = friendshipIdx >= 1 && friendshipIdx <= std::ssize(ids) ? ids[friendshipIdx - 1] : 0;
  const int64_t maxLevel = id > 0 ? GetFriendshipMaxLevel(id) : 0;
  if (maxLevel == 0) return std::nullopt;
  const int64_t level = hero.heroData ? hero.heroData->friendships.get(id) : maxLevel;
  return HeroBond{.id = id, .level = std::clamp<int64_t>(level, 0, maxLevel), .maxLevel = maxLevel};
}

BondAddition GetBondAddition(const FriendshipLevel& level) {
  // Health wins where a level has both attributes; attack is read when health is absent.
  const bool isHp = level.bonus.attributes.contains(HeroAttribute::Hp);
  return {isHp, level.bonus.Of(isHp ? HeroAttribute::Hp : HeroAttribute::Attack)};
}

std::string GetBondAdditionText(bool isHp, std::string_view value) {
  return tr(isHp ? "loc_friendship_hp_addition" : "loc_friendship_atk_addition", value);
}

int64_t GetBestStarOf(const HeroFriend& needed) {
  const Hero* best = GetMaxStarHeroData(needed.modelId);
  return best ? best->star : 0;
}

HeroIcon GetFriendIcon(const HeroState& hero, const HeroFriend& needed, int64_t topStar) {
  const ct_hero& model = Table<ct_hero>().at(needed.modelId);
  if (!hero.heroData) return {.heroModelId = model.hero_id, .star = model.up_star == 1 ? topStar : model.init_star};
  if (const Hero* best = GetMaxStarHeroData(model.hero_id)) return {.heroModelId = model.hero_id, .star = best->star};
  // With 3 stars needed and a model that starts at 5, the icon shows 5.
  return {.heroModelId = model.hero_id, .star = std::max(needed.star, model.init_star), .isGrey = true};
}

}  // namespace game
