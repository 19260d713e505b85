/*
 * Turns one camera view, a position and a scale, into places for the windows that lie in the
 * scene. Move() either arrives at once or stores a glide, which GlideCamera() then draws frame by
 * frame until a timer calls Arrive(). Both ways lead to Show(), which stores the view, places the
 * windows and then pushes the events.
 */
#include "host/small/screen/camera.h"
#include <cmath>
#include <utility>
#include "host/scenes.h"
#include "host/small/screen/windows.h"
#include "host/small/world/city_work.h"

namespace host::small {

Camera& camera = NewState<Camera>();

namespace {

Point ScreenMiddle() {
  const Size screen = engine::Screen::visibleSize();
  return {screen.width / 2, screen.height / 2};
}

// The glide and its timer go together: a timer left behind would later throw the camera to the old
// target.
void StopGlide() {
  if (const auto glide = std::exchange(camera.glide, {})) Cancel(glide->end);
}

void Show(CameraView view) {
  const bool hasZoomed = view.scale != camera.scale;
  // Only the view is replaced, so the input lock and a glide under way survive each step.
  static_cast<CameraView&>(camera) = view;
  for (const auto& window : AllOpenWindows()) {
    if (window->IsPlacedInScene()) PlaceWithCamera(*window);
  }
  if (hasZoomed) Push(event_scene_do_change_camera{view.scale});
  Push(EVENT_TYPE::e_event_scene_camera_changed);
}

void Arrive(const CameraView& view) {
  SteerCamera(view);
  Push(EVENT_TYPE::e_event_scene_camera_end);
}

void Move(double seconds, int64_t what, Point position, double scale) {
  constexpr int64_t movesPosition = 1, movesScale = 2;
  // With what = 2 and scale = 1.5 the camera zooms where it stands; with 3 it does both. A scale
  // of 0 or less keeps the present one.
  const CameraView to{what & movesPosition ? position : camera.position,
                      (what & movesScale) && scale > 0 ? scale : camera.scale};
  const Duration length = FromSeconds(seconds);
  if (length <= Duration::zero()) return Arrive(to);
  StopGlide();
  camera.glide = {camera, to, Elapsed(), length, Schedule(length, [to] { Arrive(to); })};
}

Point TargetOf(const event_scene_camera& move) {
  const Point base = move.m_posBase;
  if (move.m_bInSLG) return {-base.x, -base.y};  // where the map goes, not the camera
  const Scene* scene = SceneManager::GetCurScene();
  if (move.isRenderPosition || !scene || !scene->GetGame()) return base;
  return scene->GetGame()->GetRenderPosition(base.x, 0, base.y);
}

}  // namespace

void SetCamera(const CameraView& view) {
  RunTurn("the camera", [view] { Arrive(view); });
}

Point ToScreen(Point renderPosition) {
  const Point middle = ScreenMiddle();
  // With the camera at (100, 50), scale 2 and a screen of 720 x 360, the render position (110, 50)
  // is at (380, 180).
  return {middle.x + (renderPosition.x - camera.position.x) * camera.scale,
          middle.y + (renderPosition.y - camera.position.y) * camera.scale};
}

Point FromScreen(Point screenPoint) {
  const Point middle = ScreenMiddle();
  return {camera.position.x + (screenPoint.x - middle.x) / camera.scale,
          camera.position.y + (screenPoint.y - middle.y) / camera.scale};
}

void ResetCamera(SCENE_TYPE scene) {
  // Comes before the reset, which would lose the id of the timer.
  StopGlide();
  camera = {};
  // At scale 1 this puts the render position (0, 0) at the screen's (0, 0).
  if (scene == SCENE_TYPE::SCENE_BATTLE || scene == SCENE_TYPE::SCENE_REPLAY) camera.position = ScreenMiddle();
}

void PlaceWithCamera(ScriptLayer& layer) {
  layer.setPosition(ToScreen({}));
  layer.setScale(camera.scale);
}

void MoveCamera(const event_scene_camera& move) {
  Move(move.m_fTransitionTime, move.m_nModifyFlag, TargetOf(move), move.m_fCameraZoom);
}

void MoveCamera(const event_corps_battle_map_move& move) {
  Move(move.m_fTransitionTime, move.m_nModifyFlag, FromScreen(move.m_posTarget), move.m_fCameraZoom);
}

void GlideCamera() {
  if (!camera.glide || camera.glide->start == Elapsed()) return;
  const auto [from, to, start, length, end] = *camera.glide;
  // After 0.5 of 2 seconds this is 0.25. The cap keeps a late frame from overshooting, and Move()
  // stores no glide without a length.
  const double progress = std::min(1.0, ToSeconds(Elapsed() - start) / ToSeconds(length));
  Show({{std::lerp(from.position.x, to.position.x, progress), std::lerp(from.position.y, to.position.y, progress)},
        std::lerp(from.scale, to.scale, progress)});
}

void SteerCamera(const CameraView& view) {
  StopGlide();
  Show(view);
}

}  // namespace host::small
