#pragma once
#include <cmath>
#include "host/small/screen/camera.h"
#include "tests/records/worldmap/map_game.h"

namespace game {

/// The player of MapGame looks at his city on the real map. A tile is 128 by 64, and the screen 720 by 360.
///
/// View level 1 (scales from 0.8) draws everything in full. Level 2 (0.3 to 0.6) has icons for monsters, own cities and
/// carts, hides resources, others' troops and small decorations, and shows no lines, heads or damage. At level 3 (0.1
/// to 0.2) a tap zooms in. Row 1 of each table of units is its plainest; see the constructor for the others.
struct MapViewGame : MapGame {
  static constexpr int64_t hero = 301, oilWell = 3, worldBoss = 2, allianceBoss = 3, upgradeBoss = 4;
  MapViewGame();

  /// Lets the camera ask, and answers that with these, which are all that is in sight.
  static Protocol6001 Show(std::vector<SLGUnitRecord> units, std::vector<SLGMarchRecord> marches = {});
  static void PushUnits(std::vector<SLGUnitRecord> units);
  static void PushMarches(std::vector<SLGMarchRecord> marches);
  /// Until the camera has asked.
  static void AwaitQuestion();
  static void LookAt(const MapTile& tile, double scale = 1);
  static void Tap(const MapTile& tile);

  /// The layouts of that file anywhere on the map, also hidden ones, from back to front.
  static std::vector<Seen> All(std::string_view file);
  static size_t Count(std::string_view file) { return All(file).size(); }
  static Seen Only(std::string_view file);

  /// As seen from the map's lower left corner.
  static host::Point CentreOf(const MapTile& tile);
  static host::Point OnScreen(const MapTile& tile);
  static milliseconds Now() { return host::small::ServerTime(); }
  /// With one hero, setting out now at a tile a second.
  static SLGMarchRecord Marching(int64_t id, int64_t sender, std::vector<MapTile> line, seconds duration);
};

inline SLGUnitRecord Resource(int64_t id, MapTile point, int64_t cfgId = 1) {
  return {.id = id, .type = SLGObjectType::resource, .point = point, .resource = SLGUnitResource{.cfgId = cfgId}};
}
inline SLGUnitRecord RallyMonster(int64_t id, MapTile point) {
  return {.id = id, .type = SLGObjectType::assembleMonster, .point = point, .assembleMonster = SLGConfigRow{1}};
}
inline SLGUnitRecord Boss(int64_t id, MapTile point, const SLGUnitPlacementBoss& boss) {
  return {.id = id, .type = SLGObjectType::placementBoss, .point = point, .placementBoss = boss};
}
inline SLGUnitRecord Front(int64_t id, MapTile point, int64_t holder, const SLGUnitFront& front = {.cfgId = 1}) {
  return {.id = id, .type = SLGObjectType::front, .point = point, .alliId = holder, .front = front};
}

inline bool IsNear(host::Point one, host::Point other, double slack = 0.01) {
  return std::abs(one.x - other.x) <= slack && std::abs(one.y - other.y) <= slack;
}
inline host::Point PlaceOf(const Seen& seen) { return seen.Node().getPosition(); }

}  // namespace game
