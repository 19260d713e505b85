#pragma once
#include "ui/view.h"

namespace game {

/// The list that stands at the node cannot be dragged beyond its ends. One line in the constructor of its screen.
void StopListAtEnds(const View& area);

}  // namespace game
