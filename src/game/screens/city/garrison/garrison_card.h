#pragma once
#include "protocol/game_data.h"
#include "ui/view.h"

namespace game {

/// The head of its hero, or an empty card.
void ShowGarrisonHero(const View& card, const ZULBuilding& building);

}  // namespace game
