/*
 * Checks arithmetic where plain division would surprise: signs, a divisor of 0, overflow and NaN.
 */
#include <limits>
#include "core/share.h"
#include "tests/support/game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game,
                  "a division rounds the same way on both sides of 0, and raises where the processor would trap") {
  struct Case {
    int64_t number, divisor, down, up;
  };
  // -7 / 2 is -3.5, so down is -4 and up is -3; C++ alone would cut it to -3 both times.
  for (const Case& one : {Case{7, 2, 3, 4}, {-7, 2, -4, -3}, {7, -2, -4, -3}, {-7, -2, 3, 4}, {-6, 2, -3, -3}}) {
    CHECK(FloorDiv(one.number, one.divisor) == one.down);
    CHECK(CeilDiv(one.number, one.divisor) == one.up);
  }
  CHECK_THROWS(FloorDiv(1, 0));
  // The result would be 2^63, one more than an int64_t can hold.
  CHECK_THROWS(CeilDiv(INT64_MIN, -1));
  CHECK(TakeErrors().size() == 2);
}

TEST_CASE("a share stays between 0 and 1, whatever the server or the simulation reports") {
  CHECK(ShareOf(1, 4) == 0.25);
  CHECK(ShareOf(5, 4) == 1);
  CHECK(ShareOf(-1, 4) == 0);
  CHECK(ShareOf(1, 0) == 0);
  // The quotient would be 0.25, but a total below 0 gives no share.
  CHECK(ShareOf(-1, -4) == 0);
  CHECK(ShareOf(std::numeric_limits<double>::quiet_NaN(), 4) == 0);
}

}  // namespace
}  // namespace game
