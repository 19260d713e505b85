/// The small host's world map of computer opponents, and the player's resource point.
#pragma once
#include <set>
#include "host/data_world_map.h"
#include "host/small/runtime.h"
#include "host/types.h"
#include "protocol/module_18_teambattle.h"

namespace host::small {

struct WorldMap {
  std::vector<WorldMapLevel> levels;
  int64_t selectedLevel = 0;  // its `ctCloudId`
  std::set<int64_t> unlockedAreas;
  std::set<int64_t> areasOutOfReach, pointsOutOfReach;  // though unlocked, they cannot be attacked yet
  std::set<int64_t> historyBattles;                     // rows of ct_map_entity that are still to be won
  int64_t newAreas = 0, newHistoryEntries = 0;
  bool needsUpdate = false;
  std::vector<game::ZULGvePoint> rallyPoints;
};
extern WorldMap& worldMap;

struct ResourcePoint {
  std::vector<game::ZULBuilding> buildings;
  int64_t unionBattlePointId = 0, teamPvpBattlePointId = 0;
};
extern ResourcePoint& resourcePoint;

// What the player taps; each opens its window.
void TapLevel(int64_t pointId, Point screenPoint = {});
void TapRallyPoint(int64_t pointId);

}  // namespace host::small
