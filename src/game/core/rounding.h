/// Rounding for formulas with fractions. Tables hold decimals, which a double holds only nearly: 100 * 1.15 comes out a
/// hair below 115, and 100 * 1.1 a hair above 110. Rounded here, each is what it would be on paper.
#pragma once
#include <algorithm>
#include <cmath>

namespace game {

inline constexpr double roundingSlack = 1e-7;

/// Limits the value to what a double holds exactly, so that it fits into an integer; 0 for what is no number.
inline double BoundWhole(double value) {
  constexpr double largestExact = 0x1p53;
  return std::isnan(value) ? 0.0 : std::clamp(value, -largestExact, largestExact);
}

inline double RoundDown(double value) { return BoundWhole(std::floor(value + roundingSlack)); }
inline double RoundUp(double value) { return BoundWhole(std::ceil(value - roundingSlack)) + 0.0; }  // makes 0 of -0

constexpr double PercentOf(double value, double percent) { return value * percent / 100; }

}  // namespace game
