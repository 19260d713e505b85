#pragma once
#include "core/timeutils.h"
#include "tests/records/worldmap/map_game.h"

namespace game {

/// On the map with three troops to form. Assistants need a main hero of 2, 3, 4 and 5 stars. A diamond heals a minute
/// and a medkit five.
struct SLGTroopGame : MapGame {
  static constexpr int64_t speedUp = 180140005, ration = 180150001;
  SLGTroopGame();

  /// It has 1,000 hit points and as much power.
  static SLGTroopRecord Troop(int64_t troopId, Numbers heroIds, const char* state = SLGTroopState::idling);
  /// Half of its hit points are lost, and the healing begins now.
  static SLGTroopRecord Wounded(int64_t troopId, seconds healing, bool badly = true);
  static void GivenTroopLevels(std::string_view levels);
  static void GivenItem(int64_t itemId, int64_t count);
};

}  // namespace game
