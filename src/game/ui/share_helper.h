/// Small helpers that belong to no feature.
#pragma once
#include "ui/view.h"

namespace game {

/// Puts "numberLabel" behind "resIcon", and centres "resNode", which holds the two, on the view's origin.
void AlignIconLabel(const View& view);

/// Gives the bar its share of the full width, never more than all. A goal of 0 is reached.
void DrawProgressBar(const View& bar, double fullWidth, int64_t progress, int64_t goal);

/// Whether this client is newer than that one, by the second number of their versions.
bool CheckUpVersion(int64_t number);

/// For lines of the log.
constexpr std::string_view BooleanToString(bool value) { return value ? "是" : "否"; }

/// Tells the player that his account is bound.
void ShowBindAccountSuccessView();

}  // namespace game
