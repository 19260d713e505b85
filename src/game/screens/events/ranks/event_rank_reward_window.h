/// The base of windows 1103 and 1122.
#pragma once
#include "screens/events/ranks/activity_rank.h"
#include "screens/events/ranks/window_1103_boss_rank_reward.h"
#include "ui/refreshing_popup.h"

namespace game {

/// What the places of an event's leaderboard bring. The board says which range and, in window 1122, which kind.
class EventRankRewardWindow : public RefreshingPopup<Window<BossRankRewardParams>> {
 protected:
  EventRankRewardWindow() : RefreshingPopup(rankRewardLayout) { ShowSingleRangeTexts(*this); }

 private:
  void UpdateUI() override {
    std::vector<RankBand> bands = GetActCommonRankReward(params.board);
    table_.ShowOwnPlace(params.ownRank);
    if (params.ownRank)
      table_.ShowOwnReward(FindRankBand(bands, *params.ownRank));
    else
      table_.ShowNoOwnReward();
    table_.ShowBands(std::move(bands));
  }

  RankRewardTable table_{*this};
};

}  // namespace game
