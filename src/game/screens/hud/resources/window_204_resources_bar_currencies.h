/// The counters that only some looks of the resource bar have: tickets, keys, tokens and their like.
#pragma once
#include "ui/lists/list.h"

namespace game {

/// Every tap on the bar first stops the camera of the alliance war's map, which lies behind it.
void OnBarButton(const Row& counter, std::string_view type, Action run);
/// The pay mall, unless the tutorial runs.
void OfferDiamonds();

/// Connects the buttons of all these counters; to be called once.
void SetUpCurrencies(const Row& strip);
/// Writes the counters that the look `skin` has. `diceId` is the item of the board game.
void DrawCurrencies(const View& strip, std::string_view skin, int64_t diceId);
/// Whether the look has another counter in the place of the diamonds.
bool HidesDiamonds(std::string_view skin);

}  // namespace game
