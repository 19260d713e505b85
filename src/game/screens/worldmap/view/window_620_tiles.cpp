/*
 * Loads the ground of the map and answers questions about its tiles. What never changes, such as
 * where one may play or build cities, is read from the layers of the map's file. What changes is
 * kept in two grids in memory, which the other parts fill and empty as they draw. The ground hangs
 * in the window's node from construction to destruction.
 */
#include "screens/worldmap/view/window_620_tiles.h"
#include "core/scenes.h"
#include "core/settings.h"
#include "host/anim_node.h"
#include "host/scene_game.h"
#include "host/widgets.h"

namespace game {
namespace {

using host::engine::TileLayer;
using host::engine::TileMap;

constexpr std::string_view forbiddenLayer = "layer1", playableLayer = "layer2", pictureLayer = "layer3";
constexpr int64_t aboveTheLayers = 9;

// Two cells that follow each other in a column are enough to measure the grid. Without the
// playable layer it is a default one.
SLGMapGrid MeasureGrid(const TileMap& ground) {
  const TileLayer* cells = ground.layer(playableLayer);
  if (!cells) return {};
  const host::Point first = cells->positionAt(0, 0), beforeFirst = cells->positionAt(0, -1);
  return SLGMapGrid::OfCells({first.x, first.y}, {beforeFirst.x, beforeFirst.y});
}

}  // namespace

// The ground must stay the first member: the node for the map and the grid are both made from it.
SLGMapTiles::SLGMapTiles(const View& window)
    : ground_(TileMap::create("map_basetile.tmx")),
      map(*ground_, "", {.zOrder = aboveTheLayers}),
      grid(MeasureGrid(*ground_)) {
  ground_->setAnchorPoint(0.5, 0.5);
  window.Node().addChild(ground_);
  UpdateTileLayerVisible();
}

SLGMapTiles::~SLGMapTiles() { ground_->removeFromParent(); }

Offset SLGMapTiles::ScreenToTilePos(Offset onScreen) const {
  const host::Point position = GetSceneGame()->WorldToRenderPosition({onScreen.x, onScreen.y});
  const host::Size cells = ground_->mapSize();
  const host::Rect box = ground_->boundingBox();
  return RenderToTilePos({position.x, position.y}, {cells.width, cells.height}, {box.width, box.height});
}

void SLGMapTiles::UpdateTileLayerVisible() const {
  const bool showsCells = Settings::getBool(PlayerKey(showTilesSetting));
  for (const std::string_view name : {forbiddenLayer, playableLayer, pictureLayer}) {
    if (TileLayer* layer = ground_->layer(name)) layer->setVisible(name == pictureLayer ? !showsCells : showsCells);
  }
}

bool SLGMapTiles::IsPlayable(const MapTile& tile) const { return HasCell(playableLayer, tile); }
bool SLGMapTiles::ForbidsCities(const MapTile& tile) const { return HasCell(forbiddenLayer, tile); }

bool SLGMapTiles::HasCell(std::string_view layer, const MapTile& tile) const {
  const TileLayer* cells = ground_->layer(layer);
  // A cell spans several tiles. With 2 to a cell, tile 5 lies in cell 2, but -1 would be rounded
  // to cell 0, so the bounds are checked before the division.
  return cells && IsOnSLGMap(tile) && cells->hasTileAt(tile.x / slgTilesPerCell, tile.y / slgTilesPerCell);
}

void SLGMapTiles::Occupy(const std::vector<MapTile>& tiles, int64_t unitId) {
  for (const MapTile& tile : tiles) units_.Set(tile, unitId);
}

void SLGMapTiles::Free(const std::vector<MapTile>& tiles, int64_t unitId) {
  for (const MapTile& tile : tiles) {
    // If unit 8 has occupied a tile that unit 7 is leaving, the tile keeps the 8.
    if (UnitAt(tile) == unitId) units_.Set(tile, 0);
  }
}

void SLGMapTiles::Block(const std::vector<MapTile>& tiles) {
  for (const MapTile& tile : tiles) blocked_.Set(tile, true);
}

}  // namespace game
