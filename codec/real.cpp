/*
 * Parses a terminated copy with protobuf's locale-free strtod, and accepts only finite results
 * that used up the text.
 */
#include "codec/real.h"
#include <google/protobuf/io/strtod.h>
#include <cmath>
#include <string>

namespace codec {

std::optional<double> ParseReal(std::string_view text) {
  // Keeps out what strtod may also take, such as white space, "inf" or hexadecimal.
  if (text.empty() || text.starts_with('+') || text.find_first_not_of("0123456789.eE+-") != text.npos) {
    return std::nullopt;
  }
  const std::string terminated(text);
  char* end = nullptr;
  const double number = google::protobuf::io::NoLocaleStrtod(terminated.c_str(), &end);
  return *end == '\0' && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

}  // namespace codec
