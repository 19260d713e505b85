/// What the player's panel, the HUD of a visit and the profile draw alike.
#pragma once
#include "ui/view.h"

namespace game {

/// Draws what the player wears now.
void UpdateOwnHeadAndFrame(const View& head);
/// Writes the medals into "badge_label", and draws the military rank that they give in "icon".
void DrawRankBadge(const View& badge, int64_t medals);
/// How far the player is on the way to his next level, from 0 to 1.
double GetPlayerExpShare();

}  // namespace game
