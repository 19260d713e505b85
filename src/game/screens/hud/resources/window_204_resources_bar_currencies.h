/// The counters that only some looks of the resource bar have: tickets, keys, tokens and their like.
#pragma once
#include "ui/lists/list.h"

namespace game {

/// Every tap on the bar first stops the camera of the alliance war's map, which lies behind it.
void OnBarButton(const Row& counter, std::string_view type, Action run);
/// The pay mall, unless the tutorial runs.
void OfferDiamonds();

/// Their buttons, once.
void SetUpCurrencies(const Row& strip);
/// Those of the look. `diceId` is the item of the board game.
void DrawCurrencies(const View& strip, std::string_view skin, int64_t diceId);
/// Whether a counter of the look stands in their place.
bool HidesDiamonds(std::string_view skin);

}  // namespace game
