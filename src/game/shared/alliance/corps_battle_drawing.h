/// What the main window and the battlefield of the alliance war draw alike.
#pragma once
#include "protocol/common.h"
#include "ui/view.h"

namespace game {

/// The text key of a CorpsBattleStage's name.
const char* GetCorpsBattleStageKey(int64_t stage);

/// The way back, which bears the war's name, and the button of the rules behind it.
void ShowCorpsBattleBackButton(const View& screen);

void ShowOwnAlliance(const View& badge, const View& name, const AllianceSummary& alliance);
/// Draws the enemy's badge, and writes its server in place of its name.
void ShowEnemyAlliance(const View& badge, const View& name, const AllianceSummary& alliance, int64_t zoneId);
/// Writes the score, and gives the bar its share of the highest one.
void ShowCorpsBattleScore(const View& number, const View& bar, int64_t score, double fullWidth = 110);

}  // namespace game
