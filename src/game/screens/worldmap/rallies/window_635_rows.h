/// The rows of the war intelligence, with their countdowns and their ways to the map.
#pragma once
#include "records/worldmap/data_slg.h"
#include "ui/lists/list.h"

namespace game {

inline constexpr ListLayout slgMilitaryRows{.row = "slg_popup_corps_muster_res_btn.ani", .rowHeight = 114};

/// A button that leads to the map closes `window`.
void ShowSLGMilitaryRow(WindowBase& window, const Row& row, const SLGMilitaryRow& entry);

}  // namespace game
