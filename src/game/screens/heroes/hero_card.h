/// The cards of hero_icon.h as dialogs use them, and the tall card with half a portrait.
#pragma once
#include "records/heroes/hero_roster.h"
#include "shared/heroes/hero_icon.h"

namespace game {

struct ct_hero;

/// A card without what only the roster writes on it: its dot, its sign of growth and its line of text.
void ShowPlainHeroCard(const View& card, const HeroIcon& icon, bool isLocked = false);

/// The hero with its own level and stage, without those that a symbiosis slot lends it.
HeroRecord WithoutSymbiosis(const Hero& hero);

/// The picture on tall cards; "" for a model whom the tables lack, as the client then has none either.
std::string GetHalfPortrait(const ct_hero& model);
/// The tall card. Its skin is left to the caller.
void ShowHeroPortraitCard(const View& card, int64_t modelId, int64_t star);

}  // namespace game
