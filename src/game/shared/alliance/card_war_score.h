/// The bar that two alliances share by their scores, on the card war's HUD and on the page of its event.
#pragma once
#include "ui/view.h"

namespace game {

struct ScoreBarPart {
  View node;
  int64_t score;
};
/// Divides the bar by the scores, or in halves while nobody has scored. Answers the width of the first part.
double DrawSharedScoreBar(const ScoreBarPart& own, const ScoreBarPart& enemy, double fullWidth);

}  // namespace game
