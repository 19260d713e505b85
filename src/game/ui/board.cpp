/*
 * Places a layout at a point of the screen and flips its board where it would cross the right or
 * upper edge.
 */
#include "ui/board.h"

namespace game {

void MoveToScreenPoint(const View& layout, Offset point) {
  const Offset present = layout.OnScreen();
  layout.Move("", {point.x - present.x, point.y - present.y});
}

void OpenBoardAt(const View& layout, Offset point) {
  const Size board = layout.SizeOf("board_node"), screen = GetScreenSize();
  MoveToScreenPoint(layout, point);
  // On a screen 1000 wide, a board of 200 at x 900 would end at 1100, so its anchor becomes 1 and
  // it opens to the left.
  layout.Anchor("board_node", {.x = point.x + board.width > screen.width ? 1.0 : 0.0,
                               .y = point.y + board.height > screen.height ? 1.0 : 0.0});
}

}  // namespace game
