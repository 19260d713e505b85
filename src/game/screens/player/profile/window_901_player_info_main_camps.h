/// The five hero camps in a profile.
#pragma once
#include "core/enums.h"
#include "protocol/common.h"
#include "ui/view.h"

namespace game {

inline constexpr int64_t profileCampCount = 5;

/// The cards "hero_anim1" to "hero_anim5".
void DrawOwnCamps(const View& cards, FormationSide side);
/// Another player's profile knows only his heroes, so those stand side by side, in the order of their camps.
void DrawOthersCamps(const View& cards, std::vector<CampHero> heroes);

/// Opens the detail of the hero in that camp of the player, from 1, or the choice of one for it. Tells why not where
/// there is no camp yet.
void OpenCampUI(int64_t slot, FormationSide side);

}  // namespace game
