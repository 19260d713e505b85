/// What a battle has cost the player, as a row of cards. The results of all battles with troops show it.
#pragma once
#include "records/battle/battle_losses.h"
#include "ui/view.h"

namespace game {

/// Fills "slider_army" of a result's layout, with its heading. When nothing was lost, "loss_desc_label" says so.
void ShowDeadArmyList(const View& result, const BattleLosses& losses);

}  // namespace game
