/// What the leaderboards of the recurring event and of the SSS event have in common.
#pragma once
#include "screens/events/ranks/activity_rank.h"
#include "shared/rankings/rank_row.h"

namespace game {

/// The place, the player, the alliance and the score, or what an empty place asks for. A tap shows the player's bubble.
void DrawContestPlayer(const RankRow& line, const Row& row);
/// The player's own row, without his alliance. When he has no entry it shows him as he is, without a place.
void DrawOwnContestPlayer(const View& row, const codec::Sub<RankEntry>& own);
/// A row of a board of alliances, where an entry's player is the leader.
void DrawContestAlliance(const View& row, const RankRow& line, RankLine where);

/// The bubble in the own row, which its button opens and closes, and a tap anywhere else on the window closes.
class ContestHint {
 public:
  explicit ContestHint(Screen& screen);
  ContestHint(const ContestHint&) = delete;
  void Close() { SetOpen(false); }
  /// To be called after the own row has got its skin, which may show the bubble again.
  void Redraw() const;

 private:
  void SetOpen(bool isOpen);

  Screen& screen_;
  bool isOpen_ = false;
};

}  // namespace game
