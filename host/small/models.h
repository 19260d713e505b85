/// What the stores read from the configuration. A table that the host lacks counts as one without rows.
#pragma once
#include <chrono>
#include "host/data_army.h"

namespace host::small {

/// The model that this host takes for the equipment building. The game layer knows it only by its type of object.
inline constexpr int64_t equipmentBuildingModel = 1047;

std::optional<Row> FindRow(std::string_view table, int64_t id);
std::vector<Row> RowsOf(std::string_view table);
/// "a|b" at '|' gives "a" and "b"; an empty text gives nothing.
std::vector<std::string_view> Split(std::string_view text, char separator);

/// The row of a model's level, if the model is of that ENUM_COUNTRY_GID_GROUP.
std::optional<Row> LevelRow(int64_t groupKind, int64_t modelId, int64_t nation, int64_t level);
/// The same for a model of any kind and the player's nation.
std::optional<Row> OwnLevelRow(int64_t modelId, int64_t level);
/// The highest level that the model has for the player's nation; 0 for an unknown model.
int64_t MaxLevel(int64_t modelId);
/// How long it takes to reach that level: its "levelup_time".
std::chrono::milliseconds TimeToReach(const Row& level);

/// The model's stats in ct_host_stat: of each kind, the row of the highest level up to this one.
Stats ListedStats(int64_t modelId, int64_t level);
/// 0 for one that is missing.
double StatOf(const Stats& stats, int64_t infoKind);

}  // namespace host::small
