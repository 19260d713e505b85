#pragma once
#include "records/worldmap/data_slg_server.h"
#include "tests/support/screens.h"

namespace game {

/// A member of an alliance with 100 diamonds, who has entered map 1 and whose city stands at 10, 10. His ally and his
/// enemy are known. A recall costs 25 diamonds and a relocation 60.
struct MapGame : Game {
  static constexpr int64_t ally = 1003, enemy = 1011, ownAlliance = 501, otherAlliance = 502;
  MapGame();

  /// Answers a look at the map.
  static void See(const Protocol6001Reply& view);
  /// Answers the request to enter, and runs what waits for the arrival, as the HUD does.
  static void ArriveOnMap();
  /// Whatever the map's events are, in the order in which they were delivered since ForgetEvents().
  static Events MapEvents();
};

inline SLGUnitRecord City(int64_t id, int64_t owner, MapTile point) {
  return {.id = id, .mapId = 1, .type = SLGObjectType::city, .point = point, .city = SLGUnitCity{.pid = owner}};
}
inline SLGUnitRecord Monster(int64_t id, MapTile point, int64_t cfgId = 1) {
  return {.id = id, .mapId = 1, .type = SLGObjectType::monster, .point = point, .monster = SLGConfigRow{cfgId}};
}
/// To the city of `target`, unless that is 0.
inline SLGMarchRecord March(int64_t id, int64_t sender, const char* action = SLGAtkType::attack, int64_t target = 0) {
  SLGMarchRecord march{
      .id = id, .senderId = sender, .player = SLGMarchPlayer{}, .action = action, .state = SLGTroopState::marching};
  if (target != 0) march.city = SLGMarchCity{target};
  return march;
}

template <class Map> Numbers IdsOf(const Map& map) {
  Numbers ids;
  for (const auto& [id, value] : map) ids.push_back(id);
  return ids;
}

}  // namespace game
