#include "core/geometry.h"
#include "ui/view.h"

namespace game {
namespace {

TEST_CASE("an angle does not tell opposite directions apart until it is converted") {
  struct Case {
    Offset to;
    double fromHorizontal, fromVertical, direction;
  };
  const Offset from;
  for (const Case& angle : {Case{{1, 1}, 45, 45, 45}, Case{{-1, -1}, 45, 45, 225}, Case{{1, -1}, -45, -45, 315},
                            Case{{0, 2}, 90, 0, 90}, Case{{2, 0}, 0, 90, 0}}) {
    CHECK(GetAngleByPos(from, angle.to) == doctest::Approx(angle.fromHorizontal));
    CHECK(GetAngleFromVertical(from, angle.to) == doctest::Approx(angle.fromVertical));
    CHECK(ConvertAngle(angle.fromHorizontal, from, angle.to) == angle.direction);
  }
  CHECK(GetTwoPointDistance(from, Offset{3, 4}) == 5);
}

}  // namespace
}  // namespace game
