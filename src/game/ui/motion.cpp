/*
 * Changes a node's position, width or scale over time, and calls back at the end of that or of a
 * layout's animation. The methods of Motion turn their time or speed into seconds and hand a host
 * action to Run, which replaces the running one of the same tag, applies the pace and puts the
 * callback behind it. PlayAndRemove builds on PlayToEnd.
 */
#include "ui/motion.h"
#include "core/geometry.h"
#include "core/guard.h"
#include "host/anim_node.h"
#include "ui/window.h"

namespace game {
namespace {

using HostAction = host::engine::Action;

// The tags must differ: by them Run replaces one kind of motion and leaves the others running.
constexpr int64_t movingTag = 1001, wideningTag = 1002, scalingTag = 1003;

double ToSeconds(milliseconds time) { return std::chrono::duration<double>(std::max(time, 0ms)).count(); }

// For a time from 0 to 1, speeding up gives t * t and slowing down t * (2 - t). Halfway the change
// stands at 0.25 or 0.75, while 0 and 1 stay as they are, so the pace alters neither start nor
// end.
HostAction AtPace(HostAction action, Pace pace) {
  if (pace == Pace::Even) return action;
  for (HostAction::Step& step : action.steps) {
    step.begin = [begin = std::move(step.begin), pace](host::engine::Node& node) -> HostAction::Change {
      return [change = begin(node), pace](double time) { change(time * (pace == Pace::SpeedingUp ? time : 2 - time)); };
    };
  }
  return action;
}

}  // namespace

Motion::Motion(Screen& screen, const View& node, Pace pace) : screen_(screen.Life()), node_(node), pace_(pace) {}

void Motion::MoveTo(Offset position, milliseconds time, Action then) const {
  Run(movingTag, HostAction::moveTo(ToSeconds(time), {position.x, position.y}), std::move(then));
}

void Motion::SlideTo(Offset position, double unitsPerSecond, Action then) const {
  // The speed is a divisor below: 300 units at 150 per second take 2 seconds.
  if (unitsPerSecond <= 0) throw std::invalid_argument("a node cannot slide without a speed");
  const double time = GetTwoPointDistance(node_.PositionOf(), position) / unitsPerSecond;
  Run(movingTag, HostAction::moveTo(time, {position.x, position.y}), std::move(then));
}

void Motion::WidenTo(double width, milliseconds time, Action then) const {
  Run(wideningTag, HostAction::widthTo(ToSeconds(time), width), std::move(then));
}

void Motion::ScaleTo(double factor, milliseconds time, Action then) const {
  Run(scalingTag, HostAction::scaleTo(ToSeconds(time), factor), std::move(then));
}

void Motion::Stop() const {
  for (const int64_t kind : {movingTag, wideningTag, scalingTag}) node_.Node().stopAction(kind);
}

void Motion::Run(int64_t kind, HostAction change, Action then) const {
  // Captures the weak handle of the screen and not the Motion, which is usually a temporary and
  // gone by then.
  const auto end = Guarded("the end of a motion", [screen = screen_, then = std::move(then)] {
    if (then) Screen::RunIfOpen(screen, then);
  });
  node_.Node().stopAction(kind);
  node_.Node().runAction(HostAction::sequence({AtPace(std::move(change), pace_), HostAction::call(end)}), kind);
}

void PlayToEnd(const View& node, std::string_view animation, Action onEnd) {
  const auto end = Guarded("the end of an animation", std::move(onEnd));
  // Without the animation the end is scheduled, not called here, so that onEnd never runs before
  // this function has returned.
  if (node.Node().sharedData().hasAnimationNamed(animation))
    node.Node().playAnimation(animation, 0, /*hold=*/false, end);
  else
    node.Node().scheduleOnce(end, 0);
}

View PlayAndRemove(const View& effect, std::string_view animation, Action then) {
  PlayToEnd(effect, animation, [effect, then = std::move(then)] {
    effect.Remove();
    if (then) then();
  });
  return effect;
}

}  // namespace game
