/*
 * Checks that a Walk finds its place from the time alone, even when whole legs pass between two
 * calls, and that ShareTime splits a total over legs without losing any of it.
 */
#include "ui/walk.h"

namespace game {
namespace {

TEST_CASE("a walk is where the time says, however seldom it is asked") {
  // The legs run from 100s to 110s and from 110s to 130s, with one of no length and no time
  // between them. At 115s a quarter of the last leg is done, so y is -40 * 5 / 20 = -10.
  Walk walk(100s, {{{0, 0}, {10, 0}, 10s}, {{10, 0}, {10, 0}, 0s}, {{10, 0}, {10, -40}, 20s}});
  const struct {
    milliseconds now;
    double x, y, direction;
    bool isNewLeg, hasArrived;
  } steps[] = {{98s, 0, 0, 0, true, false},
               {105s, 5, 0, 0, false, false},
               {115s, 10, -10, 270, true, false},
               {130s, 10, -40, 270, false, true},
               {900s, 10, -40, 270, false, true}};
  for (const auto& expected : steps) {
    CAPTURE(expected.now.count());
    const Walk::Step step = walk.Advance(expected.now);
    CHECK(step.position.x == doctest::Approx(expected.x));
    CHECK(step.position.y == doctest::Approx(expected.y));
    CHECK(step.leg.Direction() == doctest::Approx(expected.direction));
    CHECK(step.isNewLeg == expected.isNewLeg);
    CHECK(step.hasArrived == expected.hasArrived);
  }
}

TEST_CASE("legs that share a time end exactly with it") {
  std::vector<Leg> legs{{{0, 0}, {1, 0}}, {{1, 0}, {2, 0}}, {{2, 0}, {3, 0}}};
  ShareTime(legs, 1s);
  CHECK(legs[0].time == 333ms);
  // 1s / 3 leaves 1ms over, which the later legs have to take up.
  CHECK(legs[0].time + legs[1].time + legs[2].time == 1s);

  std::vector<Leg> onTheSpot{{{5, 5}, {5, 5}}};
  ShareTime(onTheSpot, 1s);
  const Walk::Step step = Walk(0s, onTheSpot).Advance(500ms);
  CHECK(step.position.x == 5);
  CHECK(step.leg.Direction() == 0);
  CHECK_FALSE(step.hasArrived);
}

}  // namespace
}  // namespace game
