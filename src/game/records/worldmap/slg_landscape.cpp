/*
 * Tells what the fixed landscape of the shared map holds on a tile, and which tiles a unit, a
 * decoration or a city covers. The rows of the areas are read into two caches, one of levels and
 * one of decorations. Both readings go through the areas in the order of their ids, so where areas
 * or decorations overlap, the later one wins. The decorations lie in one list, and a grid of
 * numbers leads from a tile to its entry. The tiles of units are not cached but worked out from
 * their table row at each call.
 */
#include "records/worldmap/slg_landscape.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "records/worldmap/data_slg.h"
#include "records/worldmap/slg_tile_grid.h"
#include "tables/ct_slg_map_building.h"
#include "tables/ct_slg_map_union.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tables/ct_slg_resource.h"

namespace game {
namespace {

using AreaLevels = SLGTileGrid<std::optional<int16_t>>;

// The numbers are places in the list, so the list must not be reordered or shortened once the grid
// is filled. They start at 1 because 0 marks a tile without a decoration.
struct Decorations {
  std::vector<SLGDecoration> all;
  SLGTileGrid<uint32_t> numbers;  // in `all`, from 1
};

/// Two caches, as the HUD asks for levels long before the map is drawn.
struct Landscape {
  TableCache<AreaLevels> areaLevels;
  TableCache<Decorations> decorations;
};
// Both caches come from tables alone and hold nothing of a player, so they belong to the device.
Landscape& gLandscape = NewRecord<Landscape>(Owner::Device);

/// What is missing is 0. It reads the size of every unit that is drawn, so it makes no list.
template <class Pair> Pair ParsePair(std::string_view text, char separator) {
  // "3|4" gives 3 and 4, and "3" gives 3 and 0. Whatever follows a second separator is cut off
  // before the number is read.
  const size_t end = text.find(separator);
  const std::string_view rest = end == text.npos ? "" : text.substr(end + 1);
  return {ToCount(text.substr(0, end)), ToCount(rest.substr(0, rest.find(separator)))};
}
MapTile ParseTile(std::string_view text) { return ParsePair<MapTile>(text, '|'); }
/// Nothing is larger than the map: whoever walks over all tiles of a thing comes to an end.
SLGTileSize ParseSize(std::string_view text) {
  const SLGTileSize size = ParsePair<SLGTileSize>(text, ',');
  // Only the upper end is limited. A size of 0 passes, and GetTilesFromCorner then makes no tiles
  // of it.
  return {std::min(size.width, slgMapSide), std::min(size.height, slgMapSide)};
}

// The fixed order decides which area wins where two overlap, so both readers must use this list.
RowList<ct_slg_map_union> GetAreas() { return Table<ct_slg_map_union>().sortedBy(&ct_slg_map_union::id); }

AreaLevels ReadAreaLevels() {
  AreaLevels levels;
  for (const ct_slg_map_union* area : GetAreas()) {
    const MapTile first = ParseTile(area->start), last = ParseTile(area->end);
    // Both corners belong to the area. What reaches over the edge of the map is cut off, so the
    // walk stays between 0 and slgMapSide - 1.
    for (int64_t y = std::max<int64_t>(first.y, 0); y <= std::min(last.y, slgMapSide - 1); ++y) {
      for (int64_t x = std::max<int64_t>(first.x, 0); x <= std::min(last.x, slgMapSide - 1); ++x) {
        levels.Set({x, y}, static_cast<int16_t>(area->level));
      }
    }
  }
  return levels;
}

std::vector<MapTile> GetBlockedTiles(const SLGDecoration& decoration) {
  // At least 1, as the width is a divisor below.
  const int64_t width = std::max<int64_t>(decoration.size.width, 1);
  std::vector<MapTile> tiles;
  for (int64_t place = 0; const int64_t mark : ParseNumbers(decoration.cfg->block_param)) {
    // The marks run row by row. With a width of 3, the mark at place 4 is the tile one to the
    // right of the point and one further in y.
    if (mark == 1) tiles.push_back({decoration.point.x + place % width, decoration.point.y + place / width});
    // Counts the marks that are not 1 as well, else the tiles after them would shift.
    ++place;
  }
  return tiles;
}

/// From "dx,dy,name". Nothing for a name that the table of decorations lacks.
std::optional<SLGDecoration> ParsePlant(std::string_view plant, const ct_slg_map_union& area) {
  const std::vector<std::string> parts = split(plant, ",");
  if (parts.size() < 3) return std::nullopt;
  const auto named = Table<ct_slg_map_decoration>().rows(&ct_slg_map_decoration::skin, parts[2]);
  if (named.empty()) return std::nullopt;

  const MapTile origin = ParseTile(area.start);
  // When several rows share the skin, the last one is taken. The offsets count from the start of
  // the area: "3,4,name" in an area that starts at 100|200 stands at 103, 204.
  SLGDecoration decoration{.cfg = named.back(),
                           .areaId = area.id,
                           .point = {origin.x + ToCount(parts[0]), origin.y + ToCount(parts[1])},
                           .size = ParseSize(named.back()->size),
                           .blockTiles = {}};
  // This needs the row, the point and the size, so it can only follow once those are set.
  decoration.blockTiles = GetBlockedTiles(decoration);
  return decoration;
}

Decorations ReadDecorations() {
  Decorations decorations;
  for (const ct_slg_map_union* area : GetAreas()) {
    for (const std::string& plant : split(area->plants, "|")) {
      std::optional<SLGDecoration> parsed = ParsePlant(plant, *area);
      if (!parsed) continue;
      // The reference holds only until the next one is added, which may move the list. The number
      // is the size after adding, so the first decoration gets 1.
      const SLGDecoration& decoration = decorations.all.emplace_back(std::move(*parsed));
      const auto number = static_cast<uint32_t>(decorations.all.size());
      for (const MapTile& tile : decoration.blockTiles) decorations.numbers.Set(tile, number);
      // The point itself is entered even when its mark does not block, so that every decoration is
      // entered at its own point.
      decorations.numbers.Set(decoration.point, number);
    }
  }
  return decorations;
}

/// `corner` is the tile with the smallest x and y.
std::vector<MapTile> GetTilesFromCorner(const MapTile& corner, SLGTileSize size) {
  std::vector<MapTile> tiles;
  for (int64_t x = 0; x < size.width; ++x) {
    for (int64_t y = 0; y < size.height; ++y) tiles.push_back({corner.x + x, corner.y + y});
  }
  return tiles;
}

/// A unit's point is as near to its middle as a tile can be. The width alone decides where that is.
template <class Row> std::vector<MapTile> GetTilesAround(const MapTile& point, const Row* row) {
  // No row, no tiles: a unit whose id the table lacks covers nothing.
  if (!row) return {};
  const SLGTileSize size = ParseSize(row->size);
  if (size.width == 1) return GetTilesFromCorner(point, size);
  // A width of 3 takes the nine tiles of a city, whatever height the row names.
  if (size.width == 3) return GetCityTilePos(point);
  if (size.width % 2 != 0) return {};
  // An even width has no middle tile, so the point lies just before the middle. With a width of 4
  // around 10,10 the corner is 9,9 and x runs from 9 to 12; with 2 the point is the corner itself.
  // The height uses the same offset.
  const int64_t before = size.width / 2 - 1;
  return GetTilesFromCorner({point.x - before, point.y - before}, size);
}

}  // namespace

std::optional<int64_t> GetMapTileLevelByPos(const MapTile& tile) {
  // The result is empty for a tile that no area covers, which is not the same as level 0.
  return gLandscape.areaLevels.Get(ReadAreaLevels).Get(tile);
}

const SLGDecoration* GetSLGDecoration(const MapTile& tile) {
  const Decorations& decorations = gLandscape.decorations.Get(ReadDecorations);
  const uint32_t number = decorations.numbers.Get(tile);
  // The pointer leads into the cached list, so it is good only as long as that cache stays as it
  // is.
  return number > 0 ? &decorations.all[number - 1] : nullptr;
}

std::vector<MapTile> GetObjAllTilePos(const SLGUnitRecord& unit) {
  using namespace SLGObjectType;
  const MapTile& point = *unit.point;
  // The type says which part of the unit is filled, so each part is read only after its type has
  // matched. A type that is not listed here has no tiles.
  if (unit.type == city || unit.type == shadowCity) return GetCityTilePos(point);
  if (unit.type == monster) return GetTilesAround(point, GetMonsterById(unit.monster->cfgId));
  if (unit.type == resource) return GetTilesAround(point, GetSLGResourceCfgById(unit.resource->cfgId));
  if (unit.type == assembleMonster) return GetTilesAround(point, GetAssembleMonsterById(unit.assembleMonster->cfgId));
  if (unit.type == placementBoss) return GetTilesAround(point, GetAssembleMonsterById(unit.placementBoss->cfgId));
  if (unit.type == front) return GetTilesAround(point, GetSLGBuildingCfgById(unit.front->cfgId));
  return {};
}

std::vector<MapTile> GetObjAllTilePos(const SLGDecoration& decoration) {
  // The point of a decoration is its corner, not its middle as with units, so the size is laid out
  // from there without an offset.
  return GetTilesFromCorner(decoration.point, decoration.size);
}

std::vector<MapTile> GetCityTilePos(const MapTile& centre) {
  const auto [x, y] = centre;
  // Row by row, with the centre as the fifth of nine. Tiles beyond the edge of the map are not cut
  // off, so a centre at 0,0 also gives -1,-1.
  return {{x - 1, y - 1}, {x, y - 1},     {x + 1, y - 1}, {x - 1, y},    {x, y},
          {x + 1, y},     {x - 1, y + 1}, {x, y + 1},     {x + 1, y + 1}};
}

}  // namespace game
