/// The three columns of the hero arena's main window. An event redraws only the one that it concerns.
#pragma once
#include "ui/view.h"

namespace game {

std::shared_ptr<Screen> MakeArenaScoreRewards(WindowBase& window);
std::shared_ptr<Screen> MakeArenaRanking(WindowBase& window);
std::shared_ptr<Screen> MakeArenaOwnStanding(WindowBase& window);

}  // namespace game
