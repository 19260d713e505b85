/*
 * Turns a start time and a list of timed legs into a position; ShareTime() can set the legs' times
 * before a Walk takes them over.
 */
#include "ui/walk.h"
#include <stdexcept>
#include <utility>
#include "core/geometry.h"

namespace game {

double Leg::Length() const { return GetTwoPointDistance(from, to); }

Offset Leg::PointAt(double share) const {
  share = std::clamp(share, 0.0, 1.0);
  return {std::lerp(from.x, to.x, share), std::lerp(from.y, to.y, share)};
}

double Leg::Direction() const { return GetDirection(from, to); }

void ShareTime(std::vector<Leg>& legs, milliseconds time) {
  double length = 0;
  for (const Leg& leg : legs) length += leg.Length();
  // Each end is rounded, not each leg, so that the last one ends exactly in time.
  double walked = 0;
  milliseconds spent{0};
  for (Leg& leg : legs) {
    walked += leg.Length();
    // Two equal legs in 5 ms end at 2 and 5, so they take 2 and 3. Without length, the first leg
    // takes all the time.
    const milliseconds end = length > 0 ? std::chrono::round<milliseconds>(time * (walked / length)) : time;
    leg.time = end - std::exchange(spent, end);
  }
}

Walk::Walk(milliseconds start, std::vector<Leg> legs) : start_(start), legs_(std::move(legs)) {
  if (legs_.empty()) throw std::invalid_argument("a walk needs a leg");
  // With no negative time, a moment before the start stays on the first leg, at share 0.
  for (Leg& leg : legs_) leg.time = std::max(leg.time, 0ms);
}

Walk::Step Walk::Advance(milliseconds now) {
  size_t index = 0;
  milliseconds onLeg = now - start_;
  while (index + 1 < legs_.size() && onLeg >= legs_[index].time) onLeg -= legs_[index++].time;

  const Leg& leg = legs_[index];
  const bool hasArrived = onLeg >= leg.time;
  const double share = hasArrived ? 1 : onLeg <= 0ms ? 0 : std::chrono::duration<double>(onLeg) / leg.time;
  // Empty before the first call, so that one reports a new leg too.
  return {leg.PointAt(share), leg, std::exchange(lastLeg_, index) != index, hasArrived};
}

}  // namespace game
