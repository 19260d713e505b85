#pragma once
#include "core/share.h"
#include "ui/view.h"

namespace game {

/// Gives the bar its share of the full width, never more than all. A goal of 0 is reached.
inline void DrawProgressBar(const View& bar, double fullWidth, int64_t progress, int64_t goal) {
  bar.Width("", fullWidth * (goal > 0 ? ShareOf(progress, goal) : 1));
}

}  // namespace game
