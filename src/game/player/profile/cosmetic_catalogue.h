/// All heads, frames and skins that there are, whichever of the five tables lists them.
#pragma once
#include "player/data_cosmetic.h"
#include "ui/view.h"

namespace game {

struct Cosmetic {
  CosmeticKind kind;
  int64_t id;
  std::string name;  // text key
  std::string icon;
  int64_t star = 0;          // heads have none
  std::string hanging = {};  // of a frame: the picture above the head
  std::string preview = {};  // of a skin: its layout
};

/// Those that the player owns first, each half by id.
std::vector<Cosmetic> ListCosmetics(CosmeticKind kind);

/// What so many more stars would add to the player's bonuses, beside the node.
void ShowStarBonusTip(const View& button, int64_t stars);

}  // namespace game
