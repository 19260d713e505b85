/// The overview of the player's queues.
#pragma once
#include "ui/view.h"

namespace game {

/// For the buttons that open and close it.
void ToggleQueueOverview();

// Its pages
std::shared_ptr<Screen> MakeBuildQueuePage(WindowBase& window);
std::shared_ptr<Screen> MakeGatherQueuePage(WindowBase& window);

}  // namespace game
