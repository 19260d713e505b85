/// The camera of the current scene. The windows that lie in the scene follow it.
#pragma once
#include <optional>
#include "host/event_classes.h"
#include "host/small/runtime.h"
#include "host/windows.h"

namespace host::small {

struct CameraView {
  Point position;  // the render position at the screen's middle
  double scale = 1;
};

/// To be read; SetCamera() moves it.
struct Camera : CameraView {
  bool isInputLocked = false;

  struct Glide {
    CameraView from, to;
    Duration start, length;
    TimerId end;
  };
  std::optional<Glide> glide;  // that is under way
};
extern Camera& camera;

/// At once, with the events of a move that has ended.
void SetCamera(const CameraView& view);
/// Where a render position is on the screen, and back.
Point ToScreen(Point renderPosition);
Point FromScreen(Point screenPoint);

// For the host itself

/// A scene begins with the render position (0, 0) in the middle. A battle has it in the lower left corner, so that a
/// tap there has the numbers of the place that it hits.
void ResetCamera(SCENE_TYPE scene);
void PlaceWithCamera(ScriptLayer& layer);
/// A later move takes the place of one that is under way, and begins where that has come to.
void MoveCamera(const event_scene_camera& move);
void MoveCamera(const event_corps_battle_map_move& move);
/// Once a frame and before the windows, which may ask for a new move in every one.
void GlideCamera();
/// A step of a move that the player makes, which ends any other.
void SteerCamera(const CameraView& view);

}  // namespace host::small
