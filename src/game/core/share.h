#pragma once
#include <algorithm>

namespace game {

/// How much of the whole the part is, from 0 to 1; 0 when the whole is not above 0.
constexpr double ShareOf(auto part, auto whole) {
  return part > 0 && whole > 0 ? std::min(static_cast<double>(part) / static_cast<double>(whole), 1.0) : 0;
}

}  // namespace game
