#pragma once
#include "host/scroll_slider.h"
#include "host/small/screen/node_tree.h"
#include "tests/support/screens.h"

namespace game {

/// Whether the list at the node can be dragged beyond its ends.
inline bool Bounces(const Seen& area) {
  return host::small::FindAll<host::GUIScrollSlider>(area.Node()).at(0)->isBounceEnabled();
}

}  // namespace game
