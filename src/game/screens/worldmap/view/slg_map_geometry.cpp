/*
 * Converts between tiles and places on the diamond map. SLGMapGrid holds the centre of the first
 * tile and half a tile's size, from which every other tile's place follows by steps to the right,
 * the left and down. The remaining functions turn positions back into tiles and cut tiles and view
 * areas to the map.
 */
#include "screens/worldmap/view/slg_map_geometry.h"
#include <cmath>
#include "records/worldmap/slg_tile_grid.h"

namespace game {
namespace {

/// The server may send the camera anywhere, and the tile still has to fit into a request.
int64_t FloorCoordinate(double value) {
  constexpr double farthest = 1e9;
  // NaN passes through a clamp unchanged, and casting it or a number too large to an integer is
  // undefined, so both are dealt with before the cast.
  return std::isnan(value) ? 0 : static_cast<int64_t>(std::floor(std::clamp(value, -farthest, farthest)));
}

}  // namespace

bool SLGBounds::Meets(const SLGBounds& other, double margin) const {
  // Edges that merely touch count as meeting.
  return other.left <= right + margin && other.right >= left - margin && other.top >= bottom - margin &&
         other.bottom <= top + margin;
}

SLGMapGrid SLGMapGrid::OfCells(Offset first, Offset beforeFirst) {
  const Size halfCell{beforeFirst.x - first.x, beforeFirst.y - first.y};
  const Size halfTile{halfCell.width / slgTilesPerCell, halfCell.height / slgTilesPerCell};
  // Cells at 0, 0 and 50, 30 give half a tile of 5, 3 and a first tile at 50, 57, which is half a
  // tile below the cell's top at 60.
  return {{first.x + halfCell.width, first.y + 2 * halfCell.height - halfTile.height}, halfTile};
}

Offset SLGMapGrid::TileToMapPos(const MapTile& tile) const { return PreciseTileToMapPos(WithFractions(tile)); }

Offset SLGMapGrid::PreciseTileToMapPos(Offset tile) const {
  // With a first tile at 50, 57 and half a tile of 5, 3, tile 2, 1 lies at 55, 48.
  return {firstTile.x + (tile.x - tile.y) * halfTile.width, firstTile.y - (tile.x + tile.y) * halfTile.height};
}

Offset SLGMapGrid::BelowTile(const MapTile& tile) const {
  const Offset centre = TileToMapPos(tile);
  return {centre.x, centre.y - halfTile.height};
}

SLGBounds SLGMapGrid::GetVertexMapPos(const MapTile& anchor, SLGTileSize size) const {
  const Offset centre = TileToMapPos(anchor);
  const auto width = static_cast<double>(size.width), height = static_cast<double>(size.height);
  // Width runs along x to the right and height along y to the left. For 2 by 2 tiles of half size
  // 5, 3 around an anchor at 50, 57, the bounds are 40 to 60 across and 48 to 60 upwards.
  return {.left = centre.x - height * halfTile.width,
          .right = centre.x + width * halfTile.width,
          .bottom = centre.y - (width + height - 1) * halfTile.height,
          .top = centre.y + halfTile.height};
}

Offset RenderToTilePos(Offset position, Size cells, Size size) {
  constexpr double cellsPerSide = slgMapSide / slgTilesPerCell;
  // Counted in cells: across is 0 in the middle of the box, down is 0 at its top.
  const double across = position.x * cells.width / size.width - cells.width / 2;
  const double down = cells.height - position.y * cells.height / size.height;
  return {slgTilesPerCell * (down + across), slgTilesPerCell * (down - across - cellsPerSide)};
}

MapTile FloorTile(Offset tile) { return {FloorCoordinate(tile.x), FloorCoordinate(tile.y)}; }
Offset WithFractions(const MapTile& tile) { return {static_cast<double>(tile.x), static_cast<double>(tile.y)}; }

MapTile ClampTile(const MapTile& tile, int64_t margin) {
  // The margin must leave at least one tile, because a clamp with crossed limits is undefined.
  const int64_t last = slgMapSide - 1 - margin;
  return {std::clamp(tile.x, margin, last), std::clamp(tile.y, margin, last)};
}

SLGViewArea ClampViewArea(SLGViewArea area) {
  // The side itself is allowed here, one more than the last tile; GetTileBox cuts that off too.
  area.p1.edit().y = std::min(area.p1->y, slgMapSide);
  area.p2.edit().x = std::max<int64_t>(area.p2->x, 0);
  area.p3.edit().y = std::max<int64_t>(area.p3->y, 0);
  area.p4.edit().x = std::min(area.p4->x, slgMapSide);
  return area;
}

SLGTileBox GetTileBox(const SLGViewArea& area) {
  // The list form of minmax returns copies, so the names don't refer to the temporary list.
  const auto [leastX, mostX] = std::minmax({area.p1->x, area.p2->x, area.p3->x, area.p4->x});
  const auto [leastY, mostY] = std::minmax({area.p1->y, area.p2->y, area.p3->y, area.p4->y});
  return {ClampTile({leastX, leastY}), ClampTile({mostX, mostY})};
}

}  // namespace game
