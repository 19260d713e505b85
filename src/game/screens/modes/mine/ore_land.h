/// What the windows of the mine battle show and ask alike.
#pragma once
#include "protocol/module_43_mine.h"
#include "ui/view.h"

namespace game {

/// The last of the three lands, and the one that has pages.
inline constexpr int64_t seniorOreLand = 3;

std::string GetOreLandName(int64_t oreType);
/// The skin of the building that stands on the points of a land.
std::string GetOreBuildingSkin(int64_t oreType);
std::string GetOreSpeedText(int64_t productionOfMinute);

/// When his gathering ends, in server time.
milliseconds GetOreHoldingEnd(const MineOccupier& occupier);
void DrawOreBar(const View& bar, Size full, double share);

/// Whether the player would give something up by leaving his point.
bool IsGatheringAt(const std::optional<MinePoint>& ownPoint);
/// Ends his gathering, after a question if there is one to end. With a `nextLand`, that asks whether he wants to leave
/// his point for one there.
void LeaveOrePoint(Action onLeft = {}, std::optional<int64_t> nextLand = {});

}  // namespace game
