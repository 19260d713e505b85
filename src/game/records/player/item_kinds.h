/// What the numbers in the columns of ct_item mean.
#pragma once
#include <cstdint>

namespace game {

/// `item_effect`. An item that gives a resource has its ResourceType there.
namespace ItemEffect {
inline constexpr int64_t HeroGrowth = 6;     // is spent in the windows of the heroes
inline constexpr int64_t RecruitTicket = 7;  // is spent on a recruitment
inline constexpr int64_t RewardBag = 11;     // a box, of whose contents the player chooses
inline constexpr int64_t DropBag = 12;       // a box, in which chance decides
inline constexpr int64_t HeroCard = 16;
inline constexpr int64_t HeroFragment = 19, RandomHeroFragment = 20;  // `item_para2` of them make a hero
inline constexpr int64_t MapEnergy = 22;                              // `item_para1` points
}  // namespace ItemEffect

constexpr bool IsBoxEffect(int64_t effect) { return effect == ItemEffect::RewardBag || effect == ItemEffect::DropBag; }
constexpr bool IsFragmentEffect(int64_t effect) {
  return effect == ItemEffect::HeroFragment || effect == ItemEffect::RandomHeroFragment;
}

/// `button_status`: how the bag lets the player use it. Any other number means one at a time.
namespace ItemButton {
inline constexpr int64_t None = 0, Batch = 1;
}

}  // namespace game
