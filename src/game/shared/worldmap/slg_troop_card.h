/// A troop as the HUD and the troop list show it: a small card with its number and its main hero's head.
#pragma once
#include "protocol/module_60_slg.h"
#include "ui/view.h"

namespace game {

/// The skin of the mark of an SLGTroopState; "" for a state without one.
std::string_view GetTroopStateMark(std::string_view state);
/// The head of the troop's main hero, if it has one.
void DrawMainHero(const View& card, const SLGTroopRecord& troop);
/// All but the card's own skin. An empty `mark` shows none.
void DrawTroopCard(const View& card, const SLGTroopRecord& troop, std::string_view mark);

}  // namespace game
