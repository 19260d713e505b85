/// What is in a box, as a cell shows it.
#pragma once
#include <variant>
#include "records/player/reward_box.h"
#include "ui/lists/list.h"

namespace game {

/// Draws a cell that has the icons "item_prop" and "item_hero". A tap on it shows its tip.
void ShowBoxReward(const BoxRewardEntry& entry, const Row& cell);
/// A hero in such a cell, also in a layout without a "name_label".
void ShowRewardHero(const RewardHero& hero, const Row& cell);

}  // namespace game
