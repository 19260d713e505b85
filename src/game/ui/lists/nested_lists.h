/// Keeps a list and the lists inside its rows from scrolling together. Windows don't come here: every List does it.
#pragma once
#include "ui/view.h"

namespace host {
class GUIScrollSlider;
}

namespace game {

/// The player can scroll the list while `mayScroll` says so and his finger has none of the others.
void ScrollAlone(host::GUIScrollSlider& list, const ButtonOwner& owner, std::function<bool()> mayScroll);

}  // namespace game
