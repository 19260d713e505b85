/*
 * Searches the arena's defending slots for a hero; ids below 1 never match.
 */
#include "army/data_embattle.h"

namespace game {

bool HeroIsOnHeroArenaDefend(int64_t heroId) {
  return heroId > 0 &&
         std::ranges::any_of(gEmbattleData.defendList, [=](const auto& slot) { return slot.second == heroId; });
}

}  // namespace game
