/// What the tables say about a model of building, for the player's nation.
#pragma once
#include "core/core.h"

namespace game {

struct ct_new_buildings;

/// Null for a model that is no building, or a level that the table lacks.
const ct_new_buildings* GetBuildingRow(int64_t modelId, int64_t level = 1);
/// What it costs to reach the row's level: wood, oil and iron, in this order, without those that are not asked for.
std::vector<Amount> GetBuildingCosts(const ct_new_buildings& level);
/// The headquarters' levels from which the first, the second, … building of the model may stand.
std::vector<int64_t> GetBuildingUnlockLevels(int64_t modelId);
/// The level from which a hero can garrison a building of the model; 0 for never.
int64_t GetGarrisonLevel(int64_t modelId);

}  // namespace game
