/// How far a list has scrolled, for a screen that shows what lies beyond its edges.
#pragma once
#include "ui/view.h"

namespace game {

/// Of the list at this node, from the start of its first row.
double GetScrollOffset(const View& area);
/// Runs whenever the list at that node has placed a row, so several times for one move. It must not redraw the list.
void OnScrolled(Screen& screen, std::string_view path, Action run);

}  // namespace game
