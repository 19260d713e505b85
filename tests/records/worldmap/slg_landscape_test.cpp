/*
 * Checks the geometry of the map: which tiles a unit or decoration covers, which level an area
 * gives a tile, and which decoration is found there. Sizes, areas and plants are parsed from text
 * columns in the tables, so each test supplies its own rows. It uses the plain Game fixture,
 * because none of this needs a player who has entered the map.
 */
#include "records/worldmap/slg_landscape.h"
#include "tables/ct_slg_map_union.h"
#include "tables/ct_slg_monster.h"
#include "tests/records/worldmap/map_game.h"

namespace game {
namespace {

using Tiles = std::vector<MapTile>;

TEST_CASE_FIXTURE(Game, "a city covers nine tiles, row by row") {
  CHECK(GetObjAllTilePos(City(1, playerId, {10, 20})) ==
        Tiles{{9, 19}, {10, 19}, {11, 19}, {9, 20}, {10, 20}, {11, 20}, {9, 21}, {10, 21}, {11, 21}});
}

TEST_CASE_FIXTURE(Game, "the width of a unit decides where its tiles lie around its point") {
  struct Case {
    const char* size;
    size_t count;
    MapTile first = {}, last = {};
  };
  // The tiles begin (width - 1) / 2 before the point on both axes, so width 6 at 20, 30 begins at
  // 18, 28. Width 3 covers a full square whatever its height says, and width 5 is not supported
  // and gives no tiles. A huge height is cut to 290 rows: 30 + 289 = 319, and 2 * 290 = 580 tiles.
  for (const Case& test :
       {Case{"1,1", 1, {20, 30}, {20, 30}}, Case{"2,3", 6, {20, 30}, {21, 32}}, Case{"3,1", 9, {19, 29}, {21, 31}},
        Case{"4,4", 16, {19, 29}, {22, 32}}, Case{"6,2", 12, {18, 28}, {23, 29}}, Case{"5,5", 0}, Case{"", 0},
        Case{"2,5000000", 580, {20, 30}, {21, 319}}}) {
    CAPTURE(std::string(test.size));
    GivenRows<ct_slg_monster>({{.id = 1, .size = test.size}});
    const Tiles tiles = GetObjAllTilePos(Monster(1, {20, 30}));
    REQUIRE(tiles.size() == test.count);
    if (!tiles.empty()) CHECK(Tiles{tiles.front(), tiles.back()} == Tiles{test.first, test.last});
  }
  // No row has this id, so the unit covers nothing.
  CHECK(GetObjAllTilePos(Monster(1, {20, 30}, /*cfgId=*/2)).empty());
}

TEST_CASE_FIXTURE(Game, "areas include both their ends, and the later one wins where they overlap") {
  // The rows are given in reverse, so it is the higher id that wins and not the position in the
  // list. The second area reaches far beyond the map and is cut to 0 to 289.
  GivenRows<ct_slg_map_union>({{.id = 2, .start = "5|5", .end = "9|6", .level = 5},
                               {.id = 1, .start = "-3|0", .end = "1000000000|8", .level = -1}});
  CHECK(GetMapTileLevelByPos({9, 6}) == 5);
  CHECK(CheckKingWarMap({5, 5}));
  CHECK_FALSE(CheckKingWarMap());
  // A level of -1 is a real result and differs from the empty one outside all areas.
  for (const MapTile& tile : Tiles{{0, 0}, {10, 6}, {9, 7}, {289, 8}}) CHECK(GetMapTileLevelByPos(tile) == -1);
  for (const MapTile& tile : Tiles{{0, 9}, {-1, 1}, {290, 0}}) CHECK_FALSE(GetMapTileLevelByPos(tile));
}

TEST_CASE_FIXTURE(Game, "a decoration is found at its anchor and on the tiles that it blocks") {
  // The flags run row by row over the size: 4 by 3 takes twelve, and here the middle two of the
  // first two rows block.
  GivenRows<ct_slg_map_decoration>({{.id = 1, .skin = "lake", .size = "4,3", .block_param = "0,1,1,0,0,1,1,0,0,0,0,0"},
                                    {.id = 2, .skin = "ford", .size = "1,2", .block_param = "0,0"},
                                    {.id = 3, .skin = "trees", .size = "2,2"}});
  // The offsets count from the start of the area, so the lake's anchor is 100 + 2, 100 + 5. The
  // skin without a row is skipped.
  GivenRows<ct_slg_map_union>(
      {{.id = 1, .start = "100|100", .end = "120|120", .plants = "2,5,lake|0,0,unknown|9,9,ford|12,9,trees"}});
  const SLGDecoration* lake = GetSLGDecoration({102, 105});
  REQUIRE(lake);
  CHECK(lake->blockTiles == Tiles{{103, 105}, {104, 105}, {103, 106}, {104, 106}});
  for (const MapTile& tile : lake->blockTiles) CHECK(GetSLGDecoration(tile) == lake);
  CHECK(GetObjAllTilePos(*lake).size() == 12);
  CHECK(GetObjAllTilePos(*lake).back() == MapTile{105, 107});
  // The first tile is covered by the lake but neither blocked nor its anchor, the second belongs
  // to the unknown skin, and the third is the unblocked side of the trees.
  for (const MapTile& tile : Tiles{{105, 105}, {100, 100}, {113, 109}}) CHECK_FALSE(GetSLGDecoration(tile));
  // The ford has flags, though all are 0, and counts as blocking; the trees have none and do not.
  CHECK(GetSLGDecoration({109, 109})->IsBlock());
  CHECK_FALSE(GetSLGDecoration({112, 109})->IsBlock());
}

}  // namespace
}  // namespace game
