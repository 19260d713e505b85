#pragma once
#include "core/core.h"

namespace game {

/// For what players write in several lines, such as a notice: without marks as everywhere, but with its line breaks.
std::string BreakMarksByLine(const PlayerText& text);

}  // namespace game
