/*
 * Calculates directions and points along a line on the map.
 */
#include "worldmap/view/slg_directions.h"
#include "core/geometry.h"

namespace game {

double ConvertAngle360(Offset from, Offset to) {
  // With x first, the angle runs from the positive y axis towards positive x: due right is 90, and
  // straight along y is 360, not 0.
  const double angle = std::atan2(to.x - from.x, to.y - from.y) * 180 / std::numbers::pi;
  return angle > 0 ? angle : angle + 360;
}

Offset GetTwoPointDisPos(Offset from, Offset to, double distance) {
  const double whole = GetTwoPointDistance(from, to);
  if (whole == 0) return from;
  // Only whole units decide whether it goes backwards along an axis.
  const auto step = [&](double start, double end) {
    const double length = std::abs((end - start) * distance / whole);
    return std::floor(end) < std::floor(start) ? start - length : start + length;
  };
  return {step(from.x, to.x), step(from.y, to.y)};
}

}  // namespace game
