/// The ground of the shared world map, and what covers each of its tiles.
#pragma once
#include "records/worldmap/slg_tile_grid.h"
#include "screens/worldmap/view/slg_map_geometry.h"
#include "ui/placed.h"

namespace host::engine {
class TileMap;
}

namespace game {

// The developer's switches, each for PlayerKey: the layers of cells in place of the ground, and marks on blocked tiles.
inline constexpr std::string_view showTilesSetting = "SLG_Show_Tile";
inline constexpr std::string_view showBlockedTilesSetting = "SLG_Show_Block_Tile";

class SLGMapTiles {
  const std::shared_ptr<host::engine::TileMap> ground_;

 public:
  explicit SLGMapTiles(const View& window);
  SLGMapTiles(const SLGMapTiles&) = delete;
  ~SLGMapTiles();

  /// All that stands on the map lies below this node, and places on the map are seen from it.
  const Placed map;
  const SLGMapGrid grid;

  /// With fractions: the centre of tile 3, 4 is 3.5, 4.5.
  Offset ScreenToTilePos(Offset onScreen) const;
  MapTile TileAt(Offset onScreen) const { return FloorTile(ScreenToTilePos(onScreen)); }
  Offset OnScreen(const MapTile& tile) const { return map.OnScreen("", grid.TileToMapPos(tile)); }
  void UpdateTileLayerVisible() const;

  // What the map's file says

  bool IsPlayable(const MapTile& tile) const;
  bool ForbidsCities(const MapTile& tile) const;

  // What is drawn

  /// 0 for none.
  int64_t UnitAt(const MapTile& tile) const { return units_.Get(tile); }
  bool IsBlocked(const MapTile& tile) const { return blocked_.Get(tile); }
  bool IsTaken(const MapTile& tile) const { return UnitAt(tile) != 0 || IsBlocked(tile); }
  void Occupy(const std::vector<MapTile>& tiles, int64_t unitId);
  /// Leaves those that another unit has taken meanwhile.
  void Free(const std::vector<MapTile>& tiles, int64_t unitId);
  /// Marks tiles as covered by a decoration, which stays for good.
  void Block(const std::vector<MapTile>& tiles);

 private:
  bool HasCell(std::string_view layer, const MapTile& tile) const;

  SLGTileGrid<int64_t> units_;
  SLGTileGrid<bool> blocked_;
};

}  // namespace game
