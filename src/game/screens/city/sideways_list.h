#pragma once
#include "ui/lists/list.h"

namespace game {

/// For a list that scrolls sideways and whose size depends on the screen. Gives its node that size, centred on where
/// it stands, and answers the layout to make the List with.
inline ListLayout FitSidewaysList(const View& area, Size size, const char* item, double itemWidth) {
  area.Width("", size.width);
  area.Height("", size.height);
  area.Anchor("", {0.5, 0.5});
  return {.row = item, .rowHeight = itemWidth, .isSideways = true};
}

}  // namespace game
