/// What the host's debug menu lists, and what its buttons do. Published builds have window_temp_replace in its place.
#pragma once
#include "core/core.h"

namespace game {

// Its switches for the world map, each for PlayerKey: the layers of cells, and marks on the blocked ones.
inline constexpr std::string_view showTilesSetting = "SLG_Show_Tile";
inline constexpr std::string_view showBlockedTilesSetting = "SLG_Show_Block_Tile";

void InstallDeveloperMenu();

}  // namespace game
