/// Something for each tile of the shared world map, in one piece of memory.
#pragma once
#include "core/core.h"
#include "protocol/common.h"

namespace game {

/// In tiles; x and y count from 0.
inline constexpr int64_t slgMapSide = 290;

inline bool IsOnSLGMap(const MapTile& tile) {
  return tile.x >= 0 && tile.x < slgMapSide && tile.y >= 0 && tile.y < slgMapSide;
}

/// Tiles outside the map stay empty, so that nobody has to test those of the server or of a table.
template <class Cell> class SLGTileGrid {
 public:
  Cell Get(const MapTile& tile) const { return IsOnSLGMap(tile) && !cells_.empty() ? cells_[PlaceOf(tile)] : Cell{}; }
  void Set(const MapTile& tile, Cell cell) {
    if (!IsOnSLGMap(tile)) return;
    if (cells_.empty()) cells_.resize(slgMapSide * slgMapSide);
    cells_[PlaceOf(tile)] = cell;
  }

 private:
  static size_t PlaceOf(const MapTile& tile) { return static_cast<size_t>(tile.y * slgMapSide + tile.x); }

  std::vector<Cell> cells_;  // none until one is set
};

}  // namespace game
