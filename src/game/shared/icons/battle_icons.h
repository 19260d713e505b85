/// What the screens before, in and after a battle all draw.
#pragma once
#include "ui/view.h"

namespace game {

/// The skin that a node takes for a resource which battles are about; "" for any other ResourceType.
std::string_view GetBattleResourceSkin(int64_t resource);
/// Draws such a node, with the amount on one of its labels.
void DrawBattleResource(const View& entry, std::string_view label, const Amount& resource);
/// The picture that a troop or an elite troop has on the cards of a battle. One without a row has none.
void DrawTroopBattleIcon(const View& icon, int64_t modelId, int64_t nation);
/// "Power 12,500"
std::string GetPowerText(int64_t power);

}  // namespace game
