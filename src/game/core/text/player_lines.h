#pragma once
#include "core/core.h"

namespace game {

/// BreakMarks for what players write in several lines, such as a notice: it keeps the line breaks.
std::string BreakMarksByLine(const PlayerText& text);

}  // namespace game
