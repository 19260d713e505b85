/// The base of the mall's pages on which purchases add to a score, with a reward at each milestone of a bar.
#pragma once
#include "shared/events/activity_page.h"

namespace game {

/// The bar is a list with a start piece and a middle piece for every milestone but the last, which has a box of its
/// own behind the list.
class ScoreBarPage : public ActivityPage {
 protected:
  /// `firstRow` outlasts the page: after a claim, the bar begins with the piece before that milestone.
  ScoreBarPage(const ActivityPageContext& page, size_t& firstRow);
  void OnFetched() override;
  virtual bool TakesTaps() const { return true; }

  /// Writes the score, and draws the box of the last milestone.
  void DrawScore(int64_t score);
  void DrawScoreBar();

 private:
  struct Piece {
    size_t row;
    double fill;
    std::optional<ActivityGoal> milestone;  // none in the start piece
  };
  double WidthOf(const Piece& piece) const;
  void DrawPiece(const Piece& piece, const Row& row);
  void DrawMilestone(const Row& place, const ActivityGoal& milestone, const char* waitingSkin, Action onClaimed);

  size_t& firstRow_;
  std::optional<size_t> shownFirstRow_;  // until the next claim, the player scrolls the bar
  List<Piece> bar_;
};

}  // namespace game
