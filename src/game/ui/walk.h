/// A troop's way over a map. Its place follows from the server's time alone, so it is right after any pause:
///
///   void OnUpdate(double) override {
///     const Walk::Step step = march.walk.Advance(timeutils::ServerTime());
///     march.node.Place("", step.position);
///     if (step.isNewLeg) Face(march.node, step.leg);
///   }
#pragma once
#include "ui/view.h"

namespace game {

/// A straight piece of a way, walked at an even speed.
struct Leg {
  Offset from, to;
  milliseconds time{0};

  double Length() const;
  /// The point after that share of it, which is held within 0 and 1.
  Offset PointAt(double share) const;
  /// Degrees counterclockwise from due right, from 0 to below 360. A leg of no length points right.
  double Direction() const;
};

/// Divides the time among the legs by their lengths, for one speed all the way.
void ShareTime(std::vector<Leg>& legs, milliseconds time);

class Walk {
 public:
  /// It sets out at that server time, and stands at the start until then. Without a leg it raises an error.
  Walk(milliseconds start, std::vector<Leg> legs);

  struct Step {
    Offset position;
    Leg leg;
    bool isNewLeg;    // the first step, or the first on this leg
    bool hasArrived;  // it stays at the end of the last leg
  };
  Step Advance(milliseconds now);

 private:
  milliseconds start_;
  std::vector<Leg> legs_;
  std::optional<size_t> lastLeg_;
};

}  // namespace game
