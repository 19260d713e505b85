/// For a row of buttons of which a build leaves some out.
#pragma once
#include <vector>
#include "ui/view.h"

namespace game {

/// Shows or hides the numbered nodes, from 1, and moves those that are shown into the first places. Call it once for a
/// layout: it takes the places from where the nodes stand.
inline void CloseRanks(const View& view, std::string_view nodes, const std::vector<bool>& isShown) {
  std::vector<Offset> places;
  size_t taken = 0;
  for (const bool shows : isShown) {
    const View node = view.At(nodes, std::ssize(places) + 1);
    places.push_back(node.PositionOf());
    node.Show("", shows);
    if (shows) node.Place("", places[taken++]);
  }
}

}  // namespace game
