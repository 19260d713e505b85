/*
 * Checks that GetDirection measures in degrees from due right towards positive y, so that straight
 * down is 270 and not -90, and that two equal points give direction 0 instead of an error.
 */
#include "core/geometry.h"
#include "ui/view.h"

namespace game {
namespace {

TEST_CASE("a direction runs counter-clockwise from due right") {
  const std::pair<Offset, double> cases[] = {{{2, 0}, 0},    {{1, 1}, 45},   {{0, 2}, 90},
                                             {{-1, 1}, 135}, {{-2, 0}, 180}, {{-1, -1}, 225},
                                             {{0, -1}, 270}, {{1, -1}, 315}, {{0, 0}, 0}};
  for (const auto& [to, direction] : cases) CHECK(GetDirection(Offset(), to) == doctest::Approx(direction));
}

TEST_CASE("the distance of two points") { CHECK(GetTwoPointDistance(Offset(), Offset{3, 4}) == 5); }

}  // namespace
}  // namespace game
