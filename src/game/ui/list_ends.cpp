/*
 * Turns off bouncing for the host lists that are direct children of a node; deeper ones keep
 * theirs.
 */
#include "ui/list_ends.h"
#include "host/scroll_slider.h"
#include "host/scroll_slider_ends.h"

namespace game {

void StopListAtEnds(const View& area) {
  for (const auto& child : area.Node().getChildren()) {
    if (auto* list = dynamic_cast<host::GUIScrollSlider*>(child.get())) host::SetBounceEnabled(*list, false);
  }
}

}  // namespace game
