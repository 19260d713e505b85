#include "screens/events/ranks/window_1103_boss_rank_reward.h"
#include "screens/events/ranks/activity_rank.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

/// What the places of an event's leaderboard bring. The board says which range and, in window 1122, which kind.
class WindowBossRankReward final : public RefreshingPopup<Window<BossRankRewardParams>> {
 public:
  WindowBossRankReward() : RefreshingPopup(rankRewardLayout) { ShowSingleRangeTexts(*this); }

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

}  // namespace
REGISTER_WINDOW(BossRankReward, WindowBossRankReward);
REGISTER_WINDOW(BossRankReward2, WindowBossRankReward);

}  // namespace game
