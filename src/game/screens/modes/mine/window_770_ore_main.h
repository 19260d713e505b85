/// The parts of the mine's window. An event redraws only those that it concerns.
#pragma once
#include "shared/hud/hud_part.h"

namespace game {

struct OreTimes;

/// What the player looks at. The window has it, and its parts follow it.
struct OreView {
  int64_t land = 0;       // 0 for all three side by side
  int64_t page = 1;       // of land 3, also while another is shown
  bool isMoving = false;  // into a land or out of it

  bool IsSeniorLand() const;
  /// Whether the player looks at the page of land 3 that produces more.
  bool IsDoublePage() const;
  /// The attempts that come back with time: the challenges on land 3, the refreshes elsewhere.
  OreTimes& ReturningTimes() const;
};

/// The lands with their points, in a layout of its own below the window's. The end of an animation ends `isMoving`.
std::shared_ptr<Screen> MakeOreMap(WindowBase& window, OreView& view, std::function<void(int64_t land)> enter);
/// The title and the counters of a land, or the prizes on the overview.
std::shared_ptr<Screen> MakeOreHud(WindowBase& window, const OreView& view);
/// How the player's own gathering goes.
std::shared_ptr<Screen> MakeOreGatherPanel(WindowBase& window);
/// The buttons to the formation, the leaderboard, the shop, the tasks and the reports.
std::shared_ptr<HudPart> MakeOreEntries(WindowBase& window);

}  // namespace game
