/// Opens windows of the shared world map that have to fetch something first, or that stand in for others.
#pragma once
#include "protocol/module_60_slg.h"
#include "shared/worldmap/window_641_slg_king_war_report.h"
#include "ui/view.h"

namespace game {

/// The card of whatever the player has tapped, beside that place of the screen.
void OpenSLGMapTip(const SLGUnitRecord& unit, Offset position);
/// The reinforcements in a city or a front.
void OpenSLGSupportView(const SLGUnitRecord& place);
/// How long each alliance has held a front.
void OpenSLGBuildOccupyTimeView(const SLGUnitRecord& front);

// The war intelligence and the automatic joining of rallies, with its present state. Tell when the map is still closed.
void OpenMilitaryView();
void OpenAutoMilitaryView();

/// Shows the search bar in place of the HUD. `searchType` is an SLGSearchType. Refused while the player's city stands
/// where the king war is fought.
void OpenSLGSearchView(int64_t searchType);
/// Brings the HUD back.
void CloseSLGSearchView();

/// A battle between players. A report that is not on the device yet is only fetched: call again on
/// e_event_resouce_download_success.
void ReplaySLGBattleRecord(SLGReportTab tab, const SLGPvpReport& report);

/// Offers to move the player's city back to where its shadow stands, and does it. Nothing happens without a shadow.
void SLGReturnShadow();
/// A tip about the defence of cities and fronts.
void ShowSLGDefTips(const View& anchor);

}  // namespace game
