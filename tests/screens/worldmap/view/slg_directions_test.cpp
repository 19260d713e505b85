#include "screens/worldmap/view/slg_directions.h"

namespace game {
namespace {

TEST_CASE("a bearing runs clockwise from up, which is 360") {
  const std::pair<Offset, double> cases[] = {{{0, 5}, 360},  {{5, 5}, 45},   {{5, 0}, 90},
                                             {{5, -5}, 135}, {{0, -5}, 180}, {{-5, -5}, 225},
                                             {{-5, 0}, 270}, {{-5, 5}, 315}, {{0, 0}, 360}};
  for (const auto& [to, bearing] : cases) CHECK(ConvertAngle360({}, to) == doctest::Approx(bearing));
}

TEST_CASE("a point lies at its distance towards another, also straight below, and nowhere towards itself") {
  const std::pair<Offset, Offset> cases[] = {
      {{13, 14}, {16, 18}}, {{-20, 50}, {4, 18}}, {{10, 9}, {10, 0}}, {{10, 10}, {10, 10}}};
  for (const auto& [to, expected] : cases) {
    const Offset point = GetTwoPointDisPos({10, 10}, to, 10);
    CHECK(point.x == doctest::Approx(expected.x));
    CHECK(point.y == doctest::Approx(expected.y));
  }
}

}  // namespace
}  // namespace game
