/// What a node does over time, besides the animations of its layout.
#pragma once
#include "ui/view.h"

namespace host::engine {
struct Action;
}

namespace game {

enum class Pace { Even, SpeedingUp, SlowingDown };

/// Sets a node going, and is not kept: `Motion(*this, At("pipe")).WidenTo(120, 1400ms, ThenRedraw());`
///
/// A node can move, widen and scale at once. Each takes the place of a running one of its own kind, whose `then`
/// never comes. A `then` runs if the node is still there and its screen open, also when that was opened anew meanwhile:
/// what belongs to one opening is wrapped in WhileOpen.
class Motion {
 public:
  Motion(Screen& screen, const View& node, Pace pace = Pace::Even);

  void MoveTo(Offset position, milliseconds time, Action then = {}) const;
  /// The same in the time that the distance takes.
  void SlideTo(Offset position, double unitsPerSecond, Action then = {}) const;
  void WidenTo(double width, milliseconds time, Action then = {}) const;
  void ScaleTo(double factor, milliseconds time, Action then = {}) const;
  /// Ends all three, and leaves the node as it is at that moment. It comes before a plain Place, Width or Scale, which
  /// they would overwrite.
  void Stop() const;

 private:
  void Run(int64_t kind, host::engine::Action change, Action then) const;

  std::weak_ptr<Screen*> screen_;
  View node_;
  Pace pace_;
};

/// For who waits for the end of an animation. That comes in the next frame when the layout lacks it, and never when
/// another one takes its place.
void PlayToEnd(const View& node, std::string_view animation, Action onEnd);

/// For an effect: plays the animation once and takes the node away at its end, after which `then` runs. It answers the
/// effect, to be written: `PlayAndRemove(Add("", "tips_critical.ani"), "Animation").Text("desc_label", text);`
View PlayAndRemove(const View& effect, std::string_view animation, Action then = {});

}  // namespace game
