/*
 * Draws the map's scenery in two groups. Corners and mountains are built once and change layout
 * with the view level's gear. Other decorations are added from the area the camera asks about and
 * kept in drawn_ by their first tile. CheckDecorationVisible shows or hides them and notes the
 * hidden ones in hidden_, from which OnUpdate frees one at a time; one that is wanted again before
 * its turn is taken off that list and kept.
 */
#include "screens/worldmap/view/window_620_decorations.h"
#include "core/among.h"
#include "core/settings.h"
#include "screens/worldmap/view/window_620_camera.h"

namespace game {
namespace {

// Columns of ct_slg_map_decoration
constexpr int64_t smallClass = 1, bigClass = 2;  // dec_type
constexpr int64_t givesWay = 1, isGround = 2;    // dtype
constexpr int64_t lowestGrounds[] = {601, 602};  // id
// Once added, these skip the tests of sight and view level, but a unit can still push aside one
// that gives way.
constexpr std::string_view seenEverywhere[] = {"slg_map_castle_ground_decor_snow", "slg_map_fortrees_ground_decor_snow",
                                               "slg_map_building_castle_moat"};

// One animation and the tiles at which it stands; isVertical picks the corner of the tile it is
// anchored to.
struct MountainRange {
  const char* animation;
  bool isVertical;
  std::vector<MapTile> tiles;
};
const MountainRange mountainRanges[] = {
    {"vertical6", true, {{64, 289}, {64, 59}, {224, 289}, {224, 59}}},
    {"transverse7", false, {{0, 224}, {0, 64}, {220, 224}, {220, 64}}},
    {"transverse9_door", false, {{0, 144}, {200, 144}}},
    {"vertical9_door", true, {{144, 289}, {144, 89}}},
    {"transverse9", false, {{100, 194}, {100, 94}}},
    {"vertical11", true, {{94, 198}, {194, 198}}},
};

/// Each gear above 0 has lighter layouts, for a farther zoom.
std::string LayoutForGear(std::string_view name, int64_t gear) {
  // Gear 2 turns "name" into "name_hv_thumbnail2.ani"; gear 0 gives "name.ani".
  return gear > 0 ? fmt::format("{}_hv_thumbnail{}.ani", name, gear) : fmt::format("{}.ani", name);
}

int64_t ZOrderOf(const SLGDecoration& decoration) {
  // A larger tile y lies lower on the map, so it must be drawn in front: a decoration at y 40
  // covers one at y 39.
  if (decoration.cfg->dtype != isGround) return SLGZOrder::unit + decoration.point.y;
  return IsAmong(decoration.cfg->id, lowestGrounds) ? SLGZOrder::lowestGround : SLGZOrder::ground;
}

}  // namespace

SLGMapDecorations::SLGMapDecorations(SLGMapView& view) : Screen(view.window), view_(view) {
  OnEvent<SlgUnitsNamed>([this](const auto& named) {
    if (!named.units.empty()) CheckDecorationVisible();
  });
  AddCorners();
  AddMountains();
}

// What is always there

void SLGMapDecorations::AddCorners() {
  constexpr int64_t last = slgMapSide - 1;
  constexpr double scale = 5;
  const SLGMapGrid& grid = view_.tiles.grid;
  // The map is a diamond with tile {0, 0} at the top, {last, last} at the bottom, {0, last} at the
  // left and {last, 0} at the right. This pushes the corner pieces out past those four tiles.
  const Size beyond{4 * grid.halfTile.width, 5.1 * grid.halfTile.height};
  const double left = grid.TileToMapPos({0, last}).x - beyond.width;
  const double right = grid.TileToMapPos({last, 0}).x + beyond.width;
  const double top = grid.TileToMapPos({0, 0}).y + beyond.height;
  const double bottom = grid.TileToMapPos({last, last}).y - beyond.height;
  const std::pair<const char*, Offset> corners[] = {{"up_right", {right, top}},
                                                    {"up_left", {left, top}},
                                                    {"down_left", {left, bottom}},
                                                    {"down_right", {right, bottom}}};
  for (const auto& [animation, place] : corners) {
    AddLandmark("slg_map_corner_decorate", animation, {.zOrder = SLGZOrder::corner, .position = place})
        .Scale("", scale);
  }
}

void SLGMapDecorations::AddMountains() {
  const SLGMapGrid& grid = view_.tiles.grid;
  for (const MountainRange& range : mountainRanges) {
    for (const MapTile& tile : range.tiles) {
      const Offset centre = grid.TileToMapPos(tile);
      // A vertical range starts from the point below its tile, a transverse one half a tile to the
      // left of the centre.
      const Offset place = range.isVertical ? grid.BelowTile(tile) : Offset{centre.x - grid.halfTile.width, centre.y};
      AddLandmark("slg_map_mountain", range.animation, {.zOrder = SLGZOrder::mountain, .position = place});
    }
  }
}

const View& SLGMapDecorations::AddLandmark(const char* name, const char* animation, const Placement& placement) {
  landmarks_.push_back({name, animation, Placed(view_.tiles.map, LayoutForGear(name, landmarkGear_), placement)});
  landmarks_.back().node.Play("", animation);
  // The reference holds only until the next landmark is added, as the vector may then move its
  // elements.
  return landmarks_.back().node;
}

void SLGMapDecorations::UpdateLandmarks() {
  const int64_t gear = view_.camera->ViewLevel().resolution_gear;
  // Stores the new gear and compares the old one in a single step, so layouts are reloaded only on
  // a change. The animation has to be started again after a load.
  if (std::exchange(landmarkGear_, gear) == gear) return;
  for (const Landmark& landmark : landmarks_) {
    landmark.node.Load("", LayoutForGear(landmark.name, gear)).Play("", landmark.animation);
  }
}

// What comes and goes

void SLGMapDecorations::ShowDecorations(const SLGViewArea& area) {
  // Sees() divides the margin by the scale, so this amounts to 20 units of the map at any zoom: at
  // scale 0.5 it is 10 / 0.5.
  const double margin = 20 * view_.camera->CameraScale();
  // The box of tiles around the area also holds tiles outside the screen, hence the test of sight
  // for each decoration.
  const auto [first, last] = GetTileBox(area);
  for (int64_t x = first.x; x <= last.x; ++x) {
    for (int64_t y = first.y; y <= last.y; ++y) {
      const SLGDecoration* decoration = GetSLGDecoration({x, y});
      if (!decoration || IsHiddenByLevel(*decoration)) continue;
      const bool isOnScreen = view_.camera->Sees(view_.tiles.grid.GetVertexMapPos({x, y}, decoration->size), margin);
      if (isOnScreen && !IsPushedAside(*decoration)) AddOneObject(*decoration);
    }
  }
  CheckDecorationVisible();
}

void SLGMapDecorations::AddOneObject(const SLGDecoration& decoration) {
  const Key key{decoration.point.x, decoration.point.y};
  // One that is hidden but not yet freed also ends here; the check at the end of ShowDecorations
  // shows it again. levelId starts at 0 for a new one, so that same check gives it the skin of the
  // view level.
  if (drawn_.contains(key)) return;
  const SLGBounds bounds = view_.tiles.grid.GetVertexMapPos(decoration.point, decoration.size);
  const Offset topCorner{view_.tiles.grid.TileToMapPos(decoration.point).x, bounds.top};
  Drawn drawn{.decoration = decoration,
              .bounds = bounds,
              .node = {view_.tiles.map, LayoutOf(decoration), {.zOrder = ZOrderOf(decoration), .position = topCorner}},
              .isEverywhere = IsAmong(decoration.cfg->skin, seenEverywhere)};
  // SLGMapClicks relies on this: a blocked tile without a unit takes no tap.
  view_.tiles.Block(decoration.blockTiles);
  if (decoration.IsBlock() && Settings::getBool(PlayerKey(showBlockedTilesSetting))) MarkBlockedTiles(drawn);
  drawn_.emplace(key, std::move(drawn));
}

void SLGMapDecorations::MarkBlockedTiles(const Drawn& drawn) const {
  const Offset origin = drawn.node.PositionOf();
  for (const MapTile& tile : drawn.decoration.blockTiles) {
    // The marks are children of the decoration's node, so they go when it goes and need places
    // relative to it: a tile at {130, 20} under a node at {100, 50} gets {30, -30}.
    const Offset place = view_.tiles.grid.TileToMapPos(tile);
    const View mark = drawn.node.Add("", "slg_build_terrain_tile_state_res.ani", -1);
    mark.Skin("", "red");
    mark.Scale("", 0.4);
    mark.Place("", {place.x - origin.x, place.y - origin.y});
  }
}

void SLGMapDecorations::CheckDecorationVisible() {
  // Half a screen's width, in screen points, so a decoration just past the edge stays ready for a
  // small move back.
  const double margin = GetScreenSize().width / 2;
  const int64_t levelId = view_.camera->ViewLevel().ID;
  for (auto& [key, drawn] : drawn_) {
    const bool isOnScreen =
        drawn.isEverywhere || (!IsHiddenByLevel(drawn.decoration) && view_.camera->Sees(drawn.bounds, margin));
    const bool isShown = isOnScreen && !IsPushedAside(drawn.decoration);
    // The exchange runs only for what is shown. A hidden decoration keeps its old levelId and so
    // gets the right layout when it returns.
    if (isShown && std::exchange(drawn.levelId, levelId) != levelId) {
      drawn.node.Load("", LayoutOf(drawn.decoration)).Skin("", fmt::format("state{}", levelId));
    }
    drawn.node.Show("", isShown);
    if (isShown)
      hidden_.erase(key);
    else
      hidden_.insert(key);
  }
  UpdateLandmarks();
}

void SLGMapDecorations::OnUpdate(double) {
  // Both containers lose the key together. Freeing 300 hidden decorations thus takes 300 updates
  // instead of one long one.
  if (!hidden_.empty()) drawn_.erase(hidden_.extract(hidden_.begin()).value());
}

bool SLGMapDecorations::IsHiddenByLevel(const SLGDecoration& decoration) const {
  const ct_slg_hv_setting& level = view_.camera->ViewLevel();
  const int64_t size = decoration.cfg->dec_type;
  // A decoration of neither class is not hidden by the view level.
  return (size == smallClass && level.small_dec_show == SLGViewParam::hidden) ||
         (size == bigClass && level.big_dec_show == SLGViewParam::hidden);
}

/// Asked of every decoration at every update of units, so it makes no list of the tiles.
bool SLGMapDecorations::IsPushedAside(const SLGDecoration& decoration) const {
  // Scenery that blocks its tiles stays put; other scenery of this type goes as soon as one of its
  // tiles is taken.
  if (decoration.cfg->dtype != givesWay || decoration.IsBlock()) return false;
  for (int64_t y = 0; y < decoration.size.height; ++y) {
    for (int64_t x = 0; x < decoration.size.width; ++x) {
      if (view_.tiles.IsTaken({decoration.point.x + x, decoration.point.y + y})) return true;
    }
  }
  return false;
}

std::string SLGMapDecorations::LayoutOf(const SLGDecoration& decoration) const {
  // Without gears of its own a decoration keeps its plain layout at every zoom.
  const bool hasGears = decoration.cfg->resolution == 1;
  return LayoutForGear(decoration.cfg->skin, hasGears ? view_.camera->ViewLevel().resolution_gear : 0);
}

}  // namespace game
