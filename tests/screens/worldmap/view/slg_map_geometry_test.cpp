/*
 * Checks how tiles become map positions and back, how footprints and view areas are bounded, and
 * how a march's record becomes the route that is still ahead. The first cases need only the grid
 * above them. The route cases use the fixture for its server time and its table rows; each changes
 * the march first and then plans the route for a chosen moment.
 */
#include "screens/worldmap/view/slg_map_geometry.h"
#include "screens/worldmap/view/slg_march_route.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {
namespace {

/// Of 29 by 29 cells, each 1280 by 640.
const SLGMapGrid grid = SLGMapGrid::OfCells({17920, 17920}, {18560, 18240});

bool Is(Offset point, double x, double y) { return IsNear({point.x, point.y}, {x, y}); }

TEST_CASE("a tile's centre on the map, and the way back from there") {
  // The last tile lies outside the map: 18560 - 64 * 14 = 17664 and 18560 - 32 * 13 = 18144. With
  // its negative x it also shows that FloorTile rounds down and not towards zero.
  const struct {
    MapTile tile;
    Offset centre;
  } cases[] = {{{0, 0}, {18560, 18528}},  {{289, 0}, {37056, 9280}},   {{0, 289}, {64, 9280}},
               {{289, 289}, {18560, 32}}, {{144, 144}, {18560, 9312}}, {{-1, 13}, {17664, 18144}}};
  for (const auto& each : cases) {
    CAPTURE(each.tile.x);
    CHECK(Is(grid.TileToMapPos(each.tile), each.centre.x, each.centre.y));
    // Takes positions from the map's middle. In its result a tile's centre is at a half, while in
    // PreciseTileToMapPos below whole numbers are the centre.
    const Offset back = RenderToTilePos({each.centre.x - 18560, each.centre.y - 9280}, {29, 29}, {37120, 18560});
    CHECK(Is(back, each.tile.x + 0.5, each.tile.y + 0.5));
    CHECK(FloorTile(back) == each.tile);
  }
  CHECK(Is(grid.PreciseTileToMapPos({0.5, 0}), 18592, 18512));
  CHECK(Is(SLGMapGrid().TileToMapPos({7, 9}), 0, 0));
}

TEST_CASE("a footprint spans its four corners, and counts as near up to the margin") {
  // Four tiles in x reach 4 * 64 to the right, three in y reach 3 * 64 to the left, and both
  // together 7 * 32 down from the top corner.
  const SLGBounds lake = grid.GetVertexMapPos({0, 0}, {4, 3});
  CHECK(lake == SLGBounds{.left = 18368, .right = 18816, .bottom = 18336, .top = 18560});
  // Begins 20 to the right of the lake's edge at 18816, so a margin of exactly 20 still counts.
  const SLGBounds screen{.left = 18836, .right = 19556, .bottom = 18300, .top = 18660};
  CHECK(screen.Meets(lake, 20));
  CHECK_FALSE(screen.Meets(lake, 19));
}

TEST_CASE("each corner of a view area is cut only at the edge that it points to") {
  const SLGViewArea area{MapTile{-5, 300}, MapTile{-9, -2}, MapTile{295, -4}, MapTile{310, 305}};
  // In turn y is capped at 290, x raised to 0, y raised to 0 and x capped at 290; the other
  // coordinate stays outside. The box, in contrast, is cut on all sides to the tiles 0 to 289.
  CHECK(ClampViewArea(area) == SLGViewArea{MapTile{-5, 290}, MapTile{0, -2}, MapTile{295, 0}, MapTile{290, 305}});
  CHECK(GetTileBox(area) == SLGTileBox{{0, 0}, {289, 289}});
  CHECK(ClampTile({-3, 289}, 1) == MapTile{1, 288});
}

TEST_CASE_FIXTURE(MapViewGame, "what is left of a march's route") {
  // To the right, 128 for each step of both coordinates, and then straight down.
  SLGMarchRecord march = Marching(1, ally, {{0, 0}, {3, -3}, {6, 0}}, 10s);
  const double firstLeg = std::hypot(3, 3) * 500;
  // Holds the march by reference, so it sees what a subcase has changed. Each subcase runs the
  // whole body anew, with a fresh march.
  const auto plan = [&](milliseconds later = {}) { return PlanMarchRoute(march, grid, Now() + later); };

  SUBCASE("it stops short of its target") {
    const SLGMarchRoute route = plan().value();
    REQUIRE(route.ahead.size() == 2);
    CHECK(Is(route.ahead[0].from, 18560, 18528));
    CHECK(Is(route.whole[1].to, 18944, 18336));
    // 40 above the target's centre at 18336.
    CHECK(Is(route.ahead[1].to, 18944, 18376));
  }
  SUBCASE("it has come as far as the whole seconds, its head start and its speed-ups say") {
    // 1900 ms count as one whole second, which is 500. With the 200 skipped this makes up for the
    // 700, so the march is halfway along a leg 384 wide, at 192.
    march.walking.edit().passed = firstLeg / 2 - 700;
    march.walking.edit().skipped = 200;
    CHECK(Is(plan(1900ms)->ahead[0].from, 18560 + 192, 18528));
  }
  SUBCASE("a leg that is just over is dropped") {
    march.walking.edit().passed = firstLeg;
    CHECK(plan()->ahead.size() == 1);
  }
  SUBCASE("it is drawn from two seconds before its start until its end") {
    CHECK(Is(plan(-1500ms)->ahead[0].from, 18560, 18528));
    CHECK_FALSE(plan(-3s));
    // At speed 500 nine seconds make 4500, more than the route's 4243. The slow march has not
    // arrived, so the end time alone decides.
    march.walking.edit().speed = 1;
    CHECK(plan(9999ms));
    CHECK_FALSE(plan(10s));
  }
  SUBCASE("one point is no route") {
    march.line.resize(1);
    CHECK_FALSE(plan());
  }
  SUBCASE("the middle of an even target lies between its tiles, on the way there and back") {
    march.assembleMonster = SLGConfigRow{1};
    // 32 below the centre of tile {6, 0}, as the target covers 2 by 2 tiles.
    CHECK(Is(plan()->whole[1].to, 18944, 18304));
    march.state = SLGTroopState::backing;
    CHECK(Is(plan()->whole[0].from, 18560, 18496));
    // On the way back the march goes right to its end, and the 40 are missing at the start
    // instead.
    CHECK(Is(plan()->ahead[1].to, 18944, 18336));
    CHECK(plan()->ahead[0].Length() == doctest::Approx(plan()->whole[0].Length() - 40));
  }
  SUBCASE("on a route shorter than its distance from the target, it stands still") {
    const SLGMapGrid tiny{{0, 0}, {5, 2.5}};
    march.line.resize(2);
    CHECK(PlanMarchRoute(march, tiny, Now())->ahead[0].Length() == 0);
  }
}

}  // namespace
}  // namespace game
