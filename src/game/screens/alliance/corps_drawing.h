/// Small pieces that the alliance's windows draw alike.
#pragma once
#include "core/core.h"
#include "shared/players/player_icons.h"
#include "ui/view.h"

namespace game {

/// A price in gold or diamonds, with its icon.
std::string GetCorpsPriceText(Amount price, bool hasSeparators = false);

/// The head of a member, an applicant or whoever asks for help, whose records name these fields alike.
template <class Player> void DrawCorpsHead(const View& head, const Player& player) {
  UpdatePlayerHead(head, {.level = player.level, .headIcon = player.headIcon, .headFrame = player.headFrame});
}

/// Puts the node at a point of the screen, or as much higher as the bubble's background needs to stay on it.
void PlaceCorpsBubble(const View& node, const View& background, Offset onScreen);

}  // namespace game
