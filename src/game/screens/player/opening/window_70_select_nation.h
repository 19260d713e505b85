#pragma once
#include "core/core.h"

namespace game {

/// A new player's choice of his nation, with its music.
void OpenNationChoice();

/// For PlayerKey. The choice sets it, and from then on the opening film is left out.
inline constexpr std::string_view hasSeenFilmSetting = "Is_Look_Start_Animation";

}  // namespace game
