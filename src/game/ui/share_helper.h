/// Small helpers that belong to no feature.
#pragma once
#include "ui/view.h"

namespace game {

/// Puts "numberLabel" behind "resIcon", and centres "resNode", which holds the two, on the view's origin.
void AlignIconLabel(const View& view);

/// Whether this client is newer than that one, by the second number of their versions.
bool CheckUpVersion(int64_t number);

/// For lines of the log.
constexpr std::string_view BooleanToString(bool value) { return value ? "是" : "否"; }

/// Tells the player that his account is bound.
void ShowBindAccountSuccessView();

}  // namespace game
