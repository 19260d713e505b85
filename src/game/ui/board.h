/// A small window that stands beside what was tapped.
#pragma once
#include "ui/view.h"

namespace game {

/// Moves the layout to that point of the screen.
void MoveToScreenPoint(const View& layout, Offset point);
/// The same for one whose "board_node" opens upwards and to the right, unless the screen ends there.
void OpenBoardAt(const View& layout, Offset point);

}  // namespace game
