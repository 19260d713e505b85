/*
 * Plane geometry for figures on the map: the bearing from one point to another, the skin that
 * shows a figure turned that way, and a point at a given distance along a line.
 */
#include "screens/worldmap/view/slg_directions.h"
#include <cmath>
#include "core/geometry.h"
#include "host/anim_node.h"

namespace game {

// Clockwise from straight up, above 0 and up to 360: right is 90, left is 270, and straight up is
// 360 instead of 0.
double GetBearing(Offset from, Offset to) {
  const double angle = std::atan2(to.x - from.x, to.y - from.y) * 180 / std::numbers::pi;
  return angle > 0 ? angle : angle + 360;
}

std::string GetSkinNameByAngle(double angle, int64_t skinNum) {
  // With 8 skins, 90 degrees give F2 and 360 give F8. Small angles round to 0 and are raised to
  // F1.
  const int64_t nearest = std::llround(angle * static_cast<double>(skinNum) / 360);
  return fmt::format("F{}", std::max<int64_t>(std::min(nearest, skinNum), 1));
}

void TurnFigure(const View& figure, double angle) {
  figure.Skin("", GetSkinNameByAngle(angle, figure.Node().sharedData().getSkinCount()));
}

Offset GetTwoPointDisPos(Offset from, Offset to, double distance) {
  const double whole = GetTwoPointDistance(from, to);
  // Two equal points have no direction, and the division below needs a length.
  if (whole == 0) return from;
  // Only whole units decide whether it goes backwards along an axis.
  const auto step = [&](double start, double end) {
    const double length = std::abs((end - start) * distance / whole);
    return std::floor(end) < std::floor(start) ? start - length : start + length;
  };
  return {step(from.x, to.x), step(from.y, to.y)};
}

}  // namespace game
