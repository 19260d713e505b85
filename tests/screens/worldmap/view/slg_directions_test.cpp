/*
 * Checks with tables of cases how one point's direction from another is measured, which skin is
 * chosen for it, and where a point at a given distance in that direction lies.
 */
#include "screens/worldmap/view/slg_directions.h"

namespace game {
namespace {

TEST_CASE("a bearing runs clockwise from up, which is 360") {
  const std::pair<Offset, double> cases[] = {{{0, 5}, 360},  {{5, 5}, 45},   {{5, 0}, 90},
                                             {{5, -5}, 135}, {{0, -5}, 180}, {{-5, -5}, 225},
                                             {{-5, 0}, 270}, {{-5, 5}, 315}, {{0, 0}, 360}};
  for (const auto& [to, bearing] : cases) CHECK(GetBearing({}, to) == doctest::Approx(bearing));
}

TEST_CASE("the skin that faces a bearing") {
  // Each of the 8 skins covers 45 degrees around its own multiple: 180 lies between 157.5 and
  // 202.5, hence F4. Bearings below 22.5 would round to 0, but get F1.
  const std::pair<double, std::string> skins[] = {{10, "F1"},  {22.5, "F1"}, {67.4, "F1"}, {67.5, "F2"},
                                                  {180, "F4"}, {350, "F8"},  {360, "F8"}};
  for (const auto& each : skins) CHECK(GetSkinNameByAngle(each.first, 8) == each.second);
}

TEST_CASE("a point lies at its distance towards another, also straight below, and nowhere towards itself") {
  // The distance may lead beyond the target: {3, 4} is 5 long, so 10 gives {6, 8} and the point
  // {16, 18}.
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
