/*
 * Carries one finger's touch from press to release through buttons, listeners, lists, windows and
 * the scene. BeginTouch() makes a Finger and Begin() settles who hears of it; MoveTouch() and
 * EndTouch() hand that same Finger to Move() and End(). It hangs on the one hand there is, so a
 * move or an end with no finger down does nothing. TouchScreen(), DragScreen() and Zoom() are
 * whole touches made of these phases.
 */
#include "host/small/screen/touch.h"
#include <cmath>
#include <utility>
#include "host/small/screen/input.h"
#include "host/small/screen/node_state.h"
#include "host/small/screen/node_tree.h"
#include "host/small/screen/scene_touch.h"
#include "host/small/screen/windows.h"

namespace host::small {
namespace {

using engine::Node;
using enum NEButtonEvent;

/// It holds none of what it is on: what a handler ends hears no more of the touch.
struct Finger {
  Touch touch;
  Point dragged;  // how far the lists and the scene have followed
  // isInPlace follows the finger back and forth across touchSlop, while hasLeftItsPlace stays true
  // once set, so a finger that returns still scrolls and makes no click on the scene.
  bool isInPlace = true, hasLeftItsPlace = false;
  bool hasDraggedSomething = false;

  std::weak_ptr<NEAnimNode> buttonPlace = {};  // the node above the button
  std::string buttonType = {};
  int64_t buttonId = 0;
  bool hasButton = false;

  std::vector<std::weak_ptr<GUIScrollSlider>> lists = {};  // the innermost first
  // Empty until the finger leaves a list; set for good after that, even if that list dies, so the
  // others do not begin to scroll midway.
  std::optional<std::weak_ptr<GUIScrollSlider>> draggedOutOf = {};
  std::weak_ptr<ScriptLayer> window = {};
};
struct Hand {
  std::shared_ptr<Finger> finger;  // null while it is off the screen
};
Hand& hand = NewState<Hand>();

template <class Kind> std::shared_ptr<Kind> As(Node& node) {
  return std::dynamic_pointer_cast<Kind>(node.shared_from_this());
}

// The button

bool Tell(const Finger& finger, NEButtonEvent event) {
  const auto place = finger.buttonPlace.lock();
  return place && SendButtonEvent(*place, finger.buttonType, finger.buttonId, event, finger.touch.location);
}

// One layout on the way up that lets touches through is enough for a false; nodes of other types
// do not count.
bool SwallowsTouches(const Node& buttonPlace) {
  for (const Node* above = &buttonPlace; above; above = above->getParent()) {
    const auto* layout = dynamic_cast<const NEAnimNode*>(above);
    if (layout && !NEAnimNode::State::Of(*layout).swallowsTouches) return false;
  }
  return true;
}

/// True when it keeps the touch from the windows and the scene.
bool PressDown(Finger& finger, const Grip& grip) {
  if (!grip.node || grip.button.empty()) return false;
  // Asked before the handler runs, since that may take the node from its parents.
  const bool swallows = SwallowsTouches(*grip.node);
  finger.buttonPlace = As<NEAnimNode>(*grip.node);
  finger.buttonType = grip.button;
  finger.buttonId = grip.id;
  finger.hasButton = Tell(finger, NEButtonEventTouchDown);
  if (!finger.hasButton) finger.buttonPlace.reset();
  return finger.hasButton && swallows;
}

// A finger that came back within touchSlop still clicks, but not if it has scrolled, dragged the
// scene or left a list in between.
void ReleaseButton(const Finger& finger) {
  const bool isTap = finger.isInPlace && !finger.hasDraggedSomething;
  Tell(finger, isTap ? NEButtonEventTouchUpInside : NEButtonEventTouchUpOutside);
  if (isTap) Tell(finger, NEButtonEventClick);
}

// The lists

std::vector<std::weak_ptr<GUIScrollSlider>> ListsUnder(const Grip& grip) {
  std::vector<std::weak_ptr<GUIScrollSlider>> lists;
  if (!grip.node || !IsShown(*grip.node)) return lists;
  for (Node* above = grip.node; above; above = above->getParent()) {
    if (const auto list = As<GUIScrollSlider>(*above)) lists.push_back(list);
  }
  return lists;
}

/// True once the finger is out of one, and from then on.
bool DragOut(Finger& finger) {
  const Point location = finger.touch.location;
  if (finger.draggedOutOf) {
    const auto list = finger.draggedOutOf->lock();
    if (list) Call("callbackSliderDragOutMoved", list->callbackSliderDragOutMoved, *list, location);
    return true;
  }
  for (const auto& each : finger.lists) {
    const auto list = each.lock();
    if (!list || !IsDragOutEnabled(*list)) continue;
    // Only the top edge counts: in a list 300 high, a finger at 310 in the list's own space is
    // out, one at 300 or below 0 is not.
    if (list->convertToNodeSpace(location).y <= list->getContentSize().height) continue;
    finger.draggedOutOf = list;
    Call("callbackSliderDragOutBegan", list->callbackSliderDragOutBegan, *list, location);
    return true;
  }
  return false;
}

/// Each follows along its own direction. That nested ones do not scroll together is up to their callbacks.
bool ScrollLists(const Finger& finger, Point from, Point to) {
  bool hasScrolled = false;
  for (const auto& each : finger.lists) {
    const auto list = each.lock();
    if (!list) continue;
    const bool isSideways = list->getDirection() == GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT;
    // A finger going left from x 200 to 180 gives 20 in a sideways list, and one going up from y
    // 100 to 130 gives 30 in any other; the opposite ways are negative.
    const double distance = isSideways ? from.x - to.x : to.y - from.y;
    if (distance != 0 && DragList(*list, distance)) hasScrolled = true;
  }
  return hasScrolled;
}

void ReleaseLists(const Finger& finger) {
  if (const auto list = finger.draggedOutOf ? finger.draggedOutOf->lock() : nullptr) {
    Call("callbackSliderDragOutEnded", list->callbackSliderDragOutEnded, *list, finger.touch.location);
  }
  for (const auto& each : finger.lists) {
    if (const auto list = each.lock()) ReleaseList(*list);
  }
}

// The windows

bool OfferToListeners(const Touch& touch) {
  const auto windows = AllOpenWindows();
  std::vector<Node*> roots;
  for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
    roots.push_back(window->get());
    if ((*window)->TakesTouches()) break;  // it covers the listeners below it
  }
  return DispatchTouchToListeners(TouchPhase::Began, touch, roots);
}

std::shared_ptr<ScriptLayer> OfferToWindows(const Touch& touch) {
  const auto windows = AllOpenWindows();
  for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
    // Openness is tested at each window's turn, as the callback of one above may have closed it.
    if (IsOpen(*window) && (*window)->TakesTouches() && (*window)->callbackOnTouchBegan(touch)) return *window;
  }
  return nullptr;
}

// The phases

TouchTaker Begin(Finger& finger, const Grip& grip) {
  finger.lists = ListsUnder(grip);  // first, as the button's handler may end the node
  const bool isKeptByButton = PressDown(finger, grip);
  if (OfferToListeners(finger.touch)) {
    finger.lists.clear();
    return {};
  }
  if (isKeptByButton || !finger.lists.empty()) return {};
  const auto window = OfferToWindows(finger.touch);
  finger.window = window;
  return {window, !window && BeginSceneTouch(finger.touch.location)};
}

void Move(Finger& finger, Point to) {
  const Point start = finger.touch.startLocation;
  finger.touch.location = to;
  // From (100, 100), a move to (106, 108) is exactly 10 away and still in place; (107, 108) is
  // about 10.6 away and out.
  const bool wasInPlace = std::exchange(finger.isInPlace, std::hypot(to.x - start.x, to.y - start.y) <= touchSlop);
  if (wasInPlace != finger.isInPlace) Tell(finger, wasInPlace ? NEButtonEventDragExit : NEButtonEventDragEnter);
  Tell(finger, finger.isInPlace ? NEButtonEventDragInside : NEButtonEventDragOutside);
  DispatchTouchToListeners(TouchPhase::Moved, finger.touch);

  if (!finger.isInPlace) finger.hasLeftItsPlace = true;
  if (!finger.hasLeftItsPlace) return;
  // dragged is not advanced before the finger first leaves the slop, so the first drag makes up
  // the whole way from the start.
  const Point from = std::exchange(finger.dragged, to);
  // The first that answers true ends the chain: a finger out of a list scrolls nothing, and the
  // scene is dragged only if no list scrolled.
  if (DragOut(finger) || ScrollLists(finger, from, to) || DragScene(from, to)) finger.hasDraggedSomething = true;
}

void End(const Finger& finger) {
  ReleaseButton(finger);
  DispatchTouchToListeners(TouchPhase::Ended, finger.touch);
  ReleaseLists(finger);
  if (const auto window = finger.window.lock(); window && IsOpen(window)) window->callbackOnTouchEnded(finger.touch);
  EndSceneTouch(/*isTap=*/!finger.hasLeftItsPlace && !finger.hasButton);
}

}  // namespace

Point MiddleOf(const Node& node) {
  const Size size = node.getContentSize();
  return node.convertToWorldSpace({size.width / 2, size.height / 2});
}

TouchTaker BeginTouch(Point start, const Grip& grip) {
  // The handlers that EndTouch() sets off may let go of the node, and grip holds only a bare
  // pointer.
  const auto heldNode = grip.node ? grip.node->shared_from_this() : nullptr;
  EndTouch();
  // The local share keeps the Finger alive if a handler ends the touch while Begin() still works
  // on it.
  const auto finger = hand.finger = std::make_shared<Finger>(Finger{.touch = {start, start}, .dragged = start});
  TouchTaker taker;
  RunTurn("a touch", [&] { taker = Begin(*finger, grip); });
  return taker;
}

void MoveTouch(Point to) {
  if (const auto finger = hand.finger) RunTurn("a touch", [&] { Move(*finger, to); });
}

void EndTouch() {
  // The hand is emptied first, so a handler that calls EndTouch() finds no finger and the end is
  // not told twice.
  if (const auto finger = std::exchange(hand.finger, nullptr)) RunTurn("a touch", [&] { End(*finger); });
}

TouchTaker TouchScreen(Point position, const Grip& grip) {
  const TouchTaker taker = BeginTouch(position, grip);
  EndTouch();
  return taker;
}

void TouchOutside() { TouchScreen({1, 1}); }

TouchTaker DragScreen(Point from, Point to, const Grip& grip) {
  constexpr double steps = 4;
  const TouchTaker taker = BeginTouch(from, grip);
  for (double step = 1; step <= steps; ++step) {
    MoveTouch({std::lerp(from.x, to.x, step / steps), std::lerp(from.y, to.y, step / steps)});
  }
  EndTouch();
  return taker;
}

bool Zoom(double factor) {
  const Size screen = engine::Screen::visibleSize();
  BeginTouch({screen.width / 2, screen.height / 2});
  bool hasZoomed = false;
  RunTurn("a touch", [&] {
    // Makes EndTouch() report no tap, so that a zoom does not also click in the middle. A handler
    // of the press may already have ended the touch, hence the test.
    if (hand.finger) hand.finger->hasLeftItsPlace = true;
    hasZoomed = factor > 0 && ZoomScene(factor);
  });
  EndTouch();
  return hasZoomed;
}

}  // namespace host::small
