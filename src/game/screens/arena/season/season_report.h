/// What both lists of the season's battles show of a report.
#pragma once
#include "protocol/module_15_battle.h"
#include "ui/view.h"

namespace game {

bool HasWonSeasonBattle(const SeasonBattleReport& report);
/// Draws the opponent's alliance into "icon_union" and "unionlabel".
void ShowOpponentAlliance(const View& row, const SeasonBattleReport& report);
/// Draws the resources that the player has won or lost into the row's group "res_anim", and answers the badges.
/// Losses are below 0.
int64_t ShowSeasonLoot(const View& row, const SeasonBattleReport& report, bool isDefence);

}  // namespace game
