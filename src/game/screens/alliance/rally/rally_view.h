/// What the windows of the alliance rally show alike.
#pragma once
#include "records/alliance/data_corps_rally.h"
#include "ui/lists/list.h"

namespace game {

struct ct_corps_h3o;

/// The target's name with its level.
std::string GetRallyTargetName(const ct_corps_h3o& target);
/// What the alliance gains by the target, and what a player does in that role. Null shows nothing.
void ShowRallyYields(const Row& window, const ct_corps_h3o* target, RallyRole role);

/// The player's head, level and name, and a power.
void ShowRallyPlayer(const View& row, const PlayerSummary& player, int64_t power);

/// The time until `end` as the rally's clocks write it; absent once that has passed.
std::optional<std::string> FormatRallyClock(seconds end);

}  // namespace game
