/*
 * Keeps the map's measurements in step with the scene camera, sends that camera to tiles, and asks
 * the server for what is in view. A move goes out as an event; when the camera reports a change,
 * OnCameraChanged measures again and marks the view as moved. OnUpdate turns that mark into a
 * request after a pause, and the reply brings decorations, marches and battle heads up to date.
 * The view level is chosen just before a request or when units are named, so it can lag behind the
 * zoom for a moment.
 */
#include "screens/worldmap/view/window_620_camera.h"
#include <cmath>
#include <utility>
#include "core/geometry.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "host/event_classes.h"
#include "host/scene_game.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/view/window_620_battles.h"
#include "screens/worldmap/view/window_620_decorations.h"
#include "screens/worldmap/view/window_620_marches.h"
#include "screens/worldmap/view/window_620_selection.h"
#include "screens/worldmap/view/window_620_units.h"

namespace game {
namespace {

using enum EVENT_TYPE;

constexpr double secondsBetweenAsks = 0.8;

/// Null between two levels.
const ct_slg_hv_setting* FindViewLevel(double scale) {
  const auto& levels = Table<ct_slg_hv_setting>();
  // The limits in the table are in ten-thousandths: a scale of 0.5 is looked up as 5000.
  const double vision = scale * 10000;
  for (const ct_slg_hv_setting& level : levels) {
    if (vision >= level.vision_min && vision <= level.vision_max) return &level;
  }
  // A zoom past either end takes the end row, which relies on row 1 being the nearest and the last
  // row the farthest. In a gap between two rows the result is null, and UpdateMapViewCfg then
  // keeps the level it had.
  const ct_slg_hv_setting &nearest = levels.at(1), &farthest = levels.at(std::ssize(levels));
  return vision > nearest.vision_max ? &nearest : vision < farthest.vision_min ? &farthest : nullptr;
}

bool IsOnScreen(Offset point) {
  const Size screen = GetScreenSize();
  return point.x >= 0 && point.x <= screen.width && point.y >= 0 && point.y <= screen.height;
}

}  // namespace

SLGMapCamera::SLGMapCamera(SLGMapView& view)
    : Screen(view.window), view_(view), level_(&Table<ct_slg_hv_setting>().at(1)) {
  OnEvent(host::EVENT_TYPE::e_event_scene_camera_changed, [this] { OnCameraChanged(); });
  OnEvent(host::EVENT_TYPE::e_event_slg_scene_switch_head, [this] { MoveCameraToSelfPos(); });
  OnEvent(e_event_type_slg_move_self_pos, [this] { MoveCameraToSelfPos(); });
  OnEvent(e_event_type_slg_move_camera_to_tile, [this] { JumpToTile(); });
  OnEvent(e_event_type_slg_self_city_pos_update, [this] { UpdateSelfCityDistance(); });
  OnEvent<SlgUnitsNamed>([this](const auto& named) {
    if (!named.units.empty()) UpdateMapViewCfg();
  });
  Measure();
}

// Moving it

void SLGMapCamera::MoveCameraToPos(Offset tile, milliseconds moveTime, std::optional<double> scale) {
  constexpr int64_t movesPosition = 1, movesScale = 2, delivery = 3;
  constexpr int64_t lastAboveMiddle = slgMapSide / 2 - 1;
  lastTarget_ = tile;
  // The base is a shift of the map, so it runs against the target: a tile 300 to the right of the
  // middle gives -300.
  const Offset middle = view_.tiles.grid.BelowTile({lastAboveMiddle, lastAboveMiddle});
  const Offset target = view_.tiles.grid.PreciseTileToMapPos(tile);
  // An empty optional compares as not greater than 0, so no scale and a scale of 0 both leave the
  // zoom alone. The flags add up: 1 moves, 3 moves and zooms.
  const bool zooms = scale > 0;
  const host::event_scene_camera move{.m_bInSLG = true,
                                      .m_fTransitionTime = std::chrono::duration<double>(moveTime).count(),
                                      .m_nModifyFlag = movesPosition + (zooms ? movesScale : 0),
                                      .m_fCameraZoom = zooms ? *scale : 0,
                                      .m_posBase = {middle.x - target.x, middle.y - target.y}};
  host::EventManager::PushEvent_Immiditly(MakeEvent(move), delivery);
}

void SLGMapCamera::MoveCameraToSelfPos() {
  view_.selection->ClearSelectMarch();
  if (const MapTile* city = GetSLGSelfCityTile()) MoveCameraToPos(WithFractions(*city));
}

void SLGMapCamera::JumpToTile() {
  // The request is taken out as it is read, so a repeated event without a new one does nothing.
  const std::optional<SLGCameraJump> jump = std::exchange(gSLGData.jumpTileParam, std::nullopt);
  if (!jump) return;
  view_.selection->ClearSelectMarch();
  MoveCameraToPos(WithFractions(jump->tile), jump->moveTime, jump->scale);
}

// When it has moved

void SLGMapCamera::OnCameraChanged() {
  // Kept before Measure() overwrites scale_, since the steps below depend on whether the zoom has
  // changed.
  const double scaleBefore = scale_;
  Measure();
  hasMoved_ = true;
  // Stored before the event goes out, so that listeners read the new tile.
  gSLGData.centerTile = view_.tiles.TileAt(GetScreenCenter());
  PushEvent(e_event_type_slg_update_center_tile_pos);
  UpdateSelfCityDistance();

  if (scale_ == scaleBefore) return;
  view_.units->UpdateObjectScale();
  view_.marches->UpdateMarchScale();
  // Following survives a tiny change of zoom: 1.004 to 1.006 stays within one hundredth, while
  // 0.998 to 1.002 crosses into the next and stops it.
  if (std::floor(scale_ * 100) != std::floor(scaleBefore * 100)) view_.selection->StopFollowing();
}

void SLGMapCamera::Measure() {
  const Size screen = GetScreenSize();
  const Offset low = view_.tiles.map.FromScreen("", {});
  const Offset high = view_.tiles.map.FromScreen("", {screen.width, screen.height});
  inSight_ = {.left = low.x, .right = high.x, .bottom = low.y, .top = high.y};
  scale_ = GetSceneGame()->GetCameraScale();
}

void SLGMapCamera::UpdateSelfCityDistance() const {
  const MapTile* city = GetSLGSelfCityTile();
  // A player without a city counts as having it on screen, which leaves angle and distance
  // untouched.
  gSLGData.selfCityIsInScreen = !city || IsOnScreen(view_.tiles.OnScreen(*city));
  if (!gSLGData.selfCityIsInScreen) {
    const MapTile centre = view_.tiles.TileAt(GetScreenCenter());
    gSLGData.selfCityAngle = -GetDirection(view_.tiles.OnScreen(centre), view_.tiles.OnScreen(*city));
    gSLGData.selfCityDistance = static_cast<int64_t>(GetTwoPointDistance(centre, *city));
  }
  PushEvent(e_event_type_slg_update_self_city_distance);
}

// Asking the server

void SLGMapCamera::OnUpdate(double elapsed) {
  // The wait runs whether or not the camera moves. sinceLastAsk_ starts at 0.5, so the first check
  // comes after about 0.3 seconds, and several moves within one wait lead to a single request.
  if (sinceLastAsk_ < secondsBetweenAsks) {
    sinceLastAsk_ += elapsed;
    return;
  }
  sinceLastAsk_ = 0;
  if (std::exchange(hasMoved_, false)) UpdateChangeView();
}

void SLGMapCamera::UpdateMapViewCfg() {
  if (const ct_slg_hv_setting* level = FindViewLevel(scale_)) level_ = level;
}

void SLGMapCamera::UpdateChangeView() {
  const Size screen = GetScreenSize();
  const SLGViewArea area{.p1 = view_.tiles.TileAt({0, 0}),
                         .p2 = view_.tiles.TileAt({0, screen.height}),
                         .p3 = view_.tiles.TileAt({screen.width, screen.height}),
                         .p4 = view_.tiles.TileAt({screen.width, 0})};
  // Must come before the request, which carries the level's ID. The reply handler holds its own
  // copy of the area, as the camera may have moved on by then.
  UpdateMapViewCfg();
  RequestSLGChangeView(ClampViewArea(area), level_->ID, WhileOpen([this, area] { ShowViewArea(area); }));
}

/// The units and marches of the reply have come by their events.
void SLGMapCamera::ShowViewArea(const SLGViewArea& area) {
  view_.decorations->ShowDecorations(area);
  view_.marches->FollowViewLevel();
  view_.battles->UpdateHeadVisible();
}

}  // namespace game
