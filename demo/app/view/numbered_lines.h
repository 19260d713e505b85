#pragma once
#include <string>
#include <string_view>

namespace demo {

/// A window's tree with one line, such as "slot3-50  skin empty", for at least four that only their numbers tell apart.
/// Those with a button or something below stay.
std::string JoinNumberedLines(std::string_view tree);

}  // namespace demo
