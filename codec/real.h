/// Numbers with a fraction, read from text. The standard library of phones has no std::from_chars for them, and strtod
/// follows the device's language.
#pragma once
#include <optional>
#include <string_view>

namespace codec {

/// "-1.5", "2e3". The whole text must be the number, decimal and finite, without white space or a leading "+".
std::optional<double> ParseReal(std::string_view text);

}  // namespace codec
