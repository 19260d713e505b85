/*
 * Works out positions at the edges of the safe area, counted from the middle of the screen, and
 * stretches masks over the whole screen. PlaceAtEdges reads a side from each group's name and
 * scales it by half the safe area.
 */
#include "ui/screen_edges.h"

namespace game {
namespace {

// "right_bottom" gives {1, -1}, which in a safe area of 800 by 600 becomes {400, -300}. Any other
// word, such as "center", counts as 0.
Offset GetSide(std::string_view group) {
  return {.x = group.starts_with("left")    ? -1.0
               : group.starts_with("right") ? 1.0
                                            : 0.0,
          .y = group.ends_with("bottom") ? -1.0
               : group.ends_with("top")  ? 1.0
                                         : 0.0};
}

}  // namespace

Offset GetSafeAreaEdge(Offset side) {
  const Size area = GetSafeAreaSize();
  return {side.x * area.width / 2, side.y * area.height / 2};
}

void PlaceAtEdges(const View& window, std::initializer_list<std::string_view> groups) {
  for (const std::string_view group : groups) window.Place(group, GetSafeAreaEdge(GetSide(group)));
}

void CoverScreen(const View& mask) {
  mask.Width("", GetScreenSize().width);
  mask.Height("", GetScreenSize().height);
}

}  // namespace game
