/*
 * Follows one touch on the scene from its start through drags and zooms to its end, and announces
 * each stage by an event. All functions share the one `touch` record, which BeginSceneTouch fills
 * and ForgetSceneTouch clears. Without a touch that is down, drags and zooms return false and an
 * end pushes nothing.
 */
#include "host/small/screen/scene_touch.h"
#include <utility>
#include "host/scenes.h"
#include "host/small/screen/camera.h"
#include "host/small/screen/touch.h"
#include "host/small/world/city_work.h"

namespace host::small {
namespace {
using enum EVENT_TYPE;

constexpr Duration holdTime = std::chrono::milliseconds(600);

struct SceneTouch {
  bool isDown = false;
  Point start;
  TimerId hold = 0;
  bool wasHeld = false, isOnSelection = false, hasDraggedSelection = false, hasMovedCamera = false;
};
SceneTouch& touch = NewState<SceneTouch>();

bool Steer(const CameraView& view) {
  if (camera.isInputLocked) return false;
  touch.hasMovedCamera = true;
  SteerCamera(view);
  return true;
}

}  // namespace

bool BeginSceneTouch(Point start) {
  const Scene* scene = SceneManager::GetCurScene();
  if (!scene || scene->GetSceneType() == SCENE_TYPE::SCENE_LOADING) return false;
  touch = {.isDown = true, .start = start, .isOnSelection = CanDragSelectionAt(start)};
  touch.hold = Schedule(holdTime, [] {
    touch.wasHeld = true;
    Push(e_event_scene_hold);
  });
  Push(e_event_scene_touch_begin);
  return true;
}

bool DragScene(Point from, Point to) {
  if (!touch.isDown) return false;
  // A hold needs a resting finger, so a drag calls it off.
  Cancel(touch.hold);
  Push(e_event_scene_touch_moved);
  if (touch.isOnSelection) {
    DragSelectionTo(to);
    return touch.hasDraggedSelection = true;
  }
  // The camera moves against the finger, so that the grabbed point stays under it: from x 100,
  // grabbed at 40 and reached at 55, it goes to 85.
  const Point grabbed = FromScreen(from), reached = FromScreen(to);
  return Steer({{camera.position.x + grabbed.x - reached.x, camera.position.y + grabbed.y - reached.y}, camera.scale});
}

bool ZoomScene(double factor) {
  if (!touch.isDown || !Steer({camera.position, std::clamp(camera.scale * factor, farthestZoom, nearestZoom)})) {
    return false;
  }
  Push(e_event_scene_wheel_zoom);
  return true;
}

void EndSceneTouch(bool isTap) {
  // Copied and cleared before any event is pushed; the rest reads the copy.
  const SceneTouch ended = touch;
  ForgetSceneTouch();
  if (!ended.isDown) return;
  Push(e_event_scene_touch_ended);
  if (ended.hasMovedCamera) Push(e_event_scene_camera_end);
  if (ended.hasDraggedSelection) DropSelection();
  if (!isTap || ended.wasHeld) return;
  Push(event_scene_clicked{ended.start});
  TapCity(ended.start);
}

void ForgetSceneTouch() { Cancel(std::exchange(touch, {}).hold); }

}  // namespace host::small
