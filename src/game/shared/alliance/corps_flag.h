/// The badge of an alliance: a pattern on a background, each a row of ct_corps.
#pragma once
#include "protocol/module_37_alliance.h"
#include "ui/view.h"

namespace game {

/// The path of the picture of a background or a pattern.
std::string GetBadgePicture(int64_t layerId);

/// Null draws what stands for no alliance. UpdateAllianceIconAndName of shared/players/player_icons.h takes a summary.
void UpdateCorpsFlag(const View& emblem, const AllianceInfo* alliance);

}  // namespace game
