/// The equipment that a hero wore in a battle, as its report has it.
#pragma once
#include "protocol/common.h"
#include "ui/view.h"

namespace game {

/// Slots count from 1. Null for an empty one.
const EquipRecord* FindWornPiece(const BattleHero& hero, int64_t slot);
/// Draws all six slots, the nodes "icon_anim1" to "icon_anim6".
void ShowWornPieces(const View& view, const BattleHero& hero);

}  // namespace game
