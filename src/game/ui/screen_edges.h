/// For a window that fills the screen: its layout cannot know how large that is, and what the device covers of it.
#pragma once
#include "ui/view.h"

namespace game {

/// Where the safe area ends, as seen from the middle of the screen: {1, 1} is its top right corner, {-1, 0} the middle
/// of its left edge.
Offset GetSafeAreaEdge(Offset side);
/// Each of the window's groups is named after the place where it belongs: "left_top", "right_center", "center_bottom".
void PlaceAtEdges(const View& window, std::initializer_list<std::string_view> groups);
/// The node is as large as the whole screen.
void CoverScreen(const View& mask);

}  // namespace game
