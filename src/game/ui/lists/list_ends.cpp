/*
 * Switches off bouncing for each scroll slider that is a direct child of the node; sliders deeper
 * down keep theirs.
 */
#include "ui/lists/list_ends.h"
#include "host/scroll_slider.h"

namespace game {

void StopListAtEnds(const View& area) {
  for (const auto& child : area.Node().getChildren()) {
    if (auto* list = dynamic_cast<host::GUIScrollSlider*>(child.get())) list->setBounceEnabled(false);
  }
}

}  // namespace game
