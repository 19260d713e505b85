/// Where a point of a war's map lies, which its table writes as "x,y".
#pragma once
#include <array>
#include "core/text/stringutils.h"
#include "ui/view.h"

namespace game {

/// The two numbers as they are written, for a text. One that is missing is empty.
inline std::array<std::string, 2> SplitPosition(std::string_view position) {
  std::vector<std::string> halves = split(position, ",");
  halves.resize(2);
  return {halves[0], halves[1]};
}

inline Offset ParsePosition(std::string_view position) {
  const auto [x, y] = SplitPosition(position);
  return {ToReal(x), ToReal(y)};
}

}  // namespace game
