/// The player's finger. A touch goes, in this order, to
///
///  1. the button that it is put on,
///  2. the nodes' touch listeners, from front to back,
///  3. the lists that it is put on, unless a listener has swallowed it,
///  4. the windows from the top down, unless one of those has kept it,
///  5. the scene, unless a window takes it. There a drag moves the camera and a tap is a click.
///
/// Each call is one turn, and no time passes in any. Points are on the screen; host/small/screen/camera.h says where a
/// place of the scene is. host/small/screen/input.h has the short ways to a button or a list alone.
#pragma once
#include "host/windows.h"

namespace host::small {

/// What the finger is put on. Without layout files no point tells that.
struct Grip {
  engine::Node* node = nullptr;  // it is on every list at or above this one
  std::string button = {};       // the type of a button directly below the node, as for PressButton()
  int64_t id = 0;
};
Point MiddleOf(const engine::Node& node);

/// A finger that stays this near to where it came down is still on its button, scrolls nothing and makes a tap.
inline constexpr double touchSlop = 10;

/// Who has taken a touch: a window, the scene, or neither when a button, a listener or a list has kept it.
struct TouchTaker {
  std::shared_ptr<ScriptLayer> window;
  bool isScene = false;
};

TouchTaker TouchScreen(Point position, const Grip& grip = {});
/// Touches the lower left corner, where no popup reaches.
void TouchOutside();
/// Drags in a straight line, in a few steps.
TouchTaker DragScreen(Point from, Point to, const Grip& grip = {});

/// The phases of those, for what happens while the finger is down. There is one finger: an earlier touch ends first.
TouchTaker BeginTouch(Point start, const Grip& grip = {});
void MoveTouch(Point to);
void EndTouch();

/// Zooms about the screen's middle, nearer for a factor above 1. False when a touch there does not reach the scene, or
/// the camera is locked.
bool Zoom(double factor);
inline constexpr double farthestZoom = 0.01, nearestZoom = 10;

}  // namespace host::small
