/// A new player's way to the choice of his nation, which on a phone leads through the opening film.
#pragma once
#include "core/core.h"

namespace game {

/// For PlayerKey. The nation choice sets it, and from then on the film is left out.
inline constexpr std::string_view hasSeenFilmSetting = "Is_Look_Start_Animation";

/// With its music.
void OpenNationChoice();

}  // namespace game
