/// Rounding for formulas with fractions. Tables hold decimals, which a double holds only nearly: 100 * 1.15 comes out a
/// hair below 115, and 100 * 1.1 a hair above 110. Rounded here, each is what it would be on paper.
#pragma once
#include <cmath>

namespace game {

inline constexpr double roundingSlack = 1e-7;

inline double RoundDown(double value) { return std::floor(value + roundingSlack); }
inline double RoundUp(double value) { return std::ceil(value - roundingSlack) + 0.0; }  // the sum makes 0 of -0

constexpr double PercentOf(double value, double percent) { return value * percent / 100; }

}  // namespace game
