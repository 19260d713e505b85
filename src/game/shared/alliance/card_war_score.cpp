/*
 * Splits one width between two nodes by their scores, so that both parts together fill it.
 */
#include "shared/alliance/card_war_score.h"
#include <algorithm>

namespace game {

double DrawSharedScoreBar(const ScoreBarPart& own, const ScoreBarPart& enemy, double fullWidth) {
  constexpr double height = 13;
  const auto sum = static_cast<double>(own.score + enemy.score);
  // Scores of 30 and 10 on a width of 200 give 150 and 50. A sum of 0 gives 100 each and avoids
  // the division.
  const double ownWidth = fullWidth * (sum > 0 ? std::clamp(static_cast<double>(own.score) / sum, 0.0, 1.0) : 0.5);
  own.node.Width("", ownWidth);
  own.node.Height("", height);
  enemy.node.Width("", fullWidth - ownWidth);
  enemy.node.Height("", height);
  return ownWidth;
}

}  // namespace game
