/// The diamonds of a box on the world map burst out of it and fly to the resource bar.
#pragma once
#include "host/event_classes.h"
#include "ui/window.h"

namespace game {

/// Each raises the amount that the counter shows as it lands: by one, or by its share of a box too rich to send them
/// all. The player's own are the host's to add.
void PlayDiamondShower(Screen& bar, const View& counter, const host::event_world_box& box);

}  // namespace game
