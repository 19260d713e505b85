#pragma once
#include "protocol/game_data.h"
#include "ui/view.h"

namespace game {

/// Shows the hero who garrisons the building, or an empty card.
void ShowGarrisonHero(const View& card, const ZULBuilding& building);

}  // namespace game
