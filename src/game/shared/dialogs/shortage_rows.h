/// What the dialogs share that make up for something with items or diamonds, or say where items come from.
#pragma once
#include "core/jump_func.h"
#include "ui/lists/list.h"

namespace game {

inline constexpr ListLayout offeredItemLayout{
    .row = "package_prop_line_insufficient_resource.ani", .rowHeight = 55, .cells = 6, .cell = "item"};
/// With a count above 0 it is marked as chosen. Its button is "item".
void DrawOfferedItem(const View& cell, Amount owned, int64_t chosenCount);

inline constexpr ListLayout sourceRowLayout{.row = "path_jump_common_confirm_window.ani", .rowHeight = 52};
/// Draws the row, and leaves the handler of its button "qianwang" to the caller.
void DrawJumpSource(const View& row, const JumpSource& source);
/// The same with a button that follows the link and closes the dialogs of the shortage.
void DrawShortageSource(const Row& row, const JumpSource& source, WindowBase& dialog);

std::string GetDiamondButtonText(int64_t diamonds);

}  // namespace game
