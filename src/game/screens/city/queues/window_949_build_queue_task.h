/// The overview of the player's queues. It takes no parameters.
#pragma once
#include "ui/view.h"

namespace game {

std::shared_ptr<Screen> MakeBuildQueuePage(WindowBase& window);
std::shared_ptr<Screen> MakeGatherQueuePage(WindowBase& window);

}  // namespace game
