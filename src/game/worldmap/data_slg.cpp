#include "worldmap/data_slg.h"

namespace game {

bool HeroIsInSLGTroop(int64_t heroId) {
  return std::ranges::any_of(gSLGData.troop,
                             [=](const auto& troop) { return std::ranges::count(troop.second.heroId, heroId) > 0; });
}

}  // namespace game
