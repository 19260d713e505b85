/// Where the tiles of the shared world map lie. The map is a diamond with tile 0, 0 at its top: x runs down to the
/// right and y down to the left. A place on the map is seen from the lower left corner of the box around that diamond.
#pragma once
#include "records/worldmap/slg_landscape.h"
#include "ui/view.h"

namespace game {

/// The map's file has cells, each of so many tiles along both axes.
inline constexpr int64_t slgTilesPerCell = 10;

/// An upright rectangle on the map.
struct SLGBounds {
  double left = 0, right = 0, bottom = 0, top = 0;

  /// Whether the other reaches into it or, at most by the margin, beside it.
  bool Meets(const SLGBounds& other, double margin = 0) const;
  bool operator==(const SLGBounds&) const = default;
};

/// Without a size, as for a file that lacks its layer of cells, every tile lies at 0, 0.
struct SLGMapGrid {
  Offset firstTile;  // the centre of tile 0, 0
  Size halfTile;

  /// From the places of the cells 0, 0 and 0, -1.
  static SLGMapGrid OfCells(Offset first, Offset beforeFirst);

  /// The centre of the tile.
  Offset TileToMapPos(const MapTile& tile) const;
  /// The same for a tile with fractions.
  Offset PreciseTileToMapPos(Offset tile) const;
  /// The lower corner of the tile, which is the middle of an even number of tiles around it.
  Offset BelowTile(const MapTile& tile) const;
  /// The bounds of so many tiles. `anchor` is the one with the smallest x and y.
  SLGBounds GetVertexMapPos(const MapTile& anchor, SLGTileSize size) const;
};

/// The tile at a render position, which is seen from the map's middle; the centre of tile 3, 4 is 3.5, 4.5. The map has
/// so many `cells` in a box of that `size`.
Offset RenderToTilePos(Offset position, Size cells, Size size);
MapTile FloorTile(Offset tile);
Offset WithFractions(const MapTile& tile);
/// The nearest tile that has so many others between it and each edge of the map.
MapTile ClampTile(const MapTile& tile, int64_t margin = 0);

/// The area as the server takes it: each corner is cut only at the edge of the map that it points to.
SLGViewArea ClampViewArea(SLGViewArea area);
struct SLGTileBox {
  MapTile first, last;  // both included
  bool operator==(const SLGTileBox&) const = default;
};
/// The tiles of the map between the smallest and the largest x and y of the corners.
SLGTileBox GetTileBox(const SLGViewArea& area);

}  // namespace game
