/// The layouts of tips whose files have no agreed name yet. A host that names them otherwise changes them here.
#pragma once

namespace game::TipLayout {

inline constexpr const char* Arrow = "popup_202_arrow.ani";
inline constexpr const char* Breakdown = "popup_202_breakdown.ani";
inline constexpr const char* BreakdownLine = "popup_202_breakdown_row.ani";

}  // namespace game::TipLayout
