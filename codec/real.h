/// Numbers with a fraction, read from text. The standard library of phones has no std::from_chars for them, and strtod
/// follows the device's language.
#pragma once
#include <cmath>
#include <optional>
#include <string_view>
#include "codec/type_info.h"

namespace codec {

/// "-1.5", "2e3". The whole text must be the number, decimal and finite, without white space or a leading "+".
std::optional<double> ParseReal(std::string_view text);

/// As BoundQuantity() does with whole numbers; 0 for what is no number.
inline double BoundReal(double number) {
  constexpr auto largest = static_cast<double>(largestQuantity);
  return std::isnan(number) ? 0.0 : std::clamp(number, -largest, largest);
}

}  // namespace codec
