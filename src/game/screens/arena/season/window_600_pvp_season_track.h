/// The rewards for a season's activity stars, along a bar that scrolls.
#pragma once
#include "ui/window.h"

namespace game {

class SeasonTrack final : public Screen {
 public:
  explicit SeasonTrack(WindowBase& window);
  /// Makes the track of a season for a player with so many activity stars. The rewards that he has reached count as
  /// seen from then on, which ends their dot.
  void Prepare(int64_t seasonId, int64_t stars);

 private:
  /// A stretch of the bar, from `left` stars to `right`, with a reward at `mid`. The two ends of the bar have none.
  struct Cell {
    enum Kind { Start, Reward, End } kind;
    int64_t id = 0;  // row of ct_seasons_active_reward
    int64_t left = 0, mid = 0, right = 0;
  };

  void UpdateUI() override;
  double LengthOf(const Cell& cell) const;
  void DrawCell(const Cell& cell, const Row& row);
  void DrawBar(const Cell& cell, const View& row) const;
  void DrawReward(int64_t rewardId, const Row& row);
  void ClaimOrExplain(int64_t rewardId, const View& icon);
  /// Scrolls to the cell, with two others before it unless it is near an end of the track.
  void BringIntoSight(size_t index);
  /// The hint stands in for the highlighted reward while that is out of sight.
  void ShowOrHideHint() const;

  int64_t stars_ = 0;
  std::vector<Cell> cells_;
  std::optional<size_t> current_;      // the next reward to reach, or the last of all
  std::optional<size_t> highlighted_;  // the next important one
  List<Cell> list_;
};

}  // namespace game
