/*
 * Shows the rewards for the places on one of the maze's leaderboards, chosen by the rank type that
 * the opener passes in.
 */
#include "screens/modes/maze/window_1095_maze_rank_reward.h"
#include "records/events/config_activity_model.h"
#include "records/modes/data_maze.h"
#include "shared/rankings/rank_rewards.h"
#include "tables/ct_maze_rank_reward.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

/// What the places on a leaderboard of the maze bring.
class WindowMazeRankReward final : public RefreshingPopup<Window<MazeRankRewardParams>> {
 public:
  WindowMazeRankReward() : RefreshingPopup(rankRewardLayout) { ShowSingleRangeTexts(*this); }

 private:
  void UpdateUI() override {
    std::vector<RankBand> bands;
    // Each configured row becomes one band of places with its rewards, in the order in which the
    // configuration lists them.
    for (const ct_maze_rank_reward* cfg : GetMazeRankCfgs(params.rankType))
      bands.push_back(MakeRankBand(cfg->rank, GetRewardListByCfg(*cfg)));
    // The own rank comes from the leaderboard that opened this, so nothing is fetched here.
    table_.Show(std::move(bands), params.ownRank);
  }

  RankRewardTable table_{*this};
};

}  // namespace
REGISTER_WINDOW(MazeRankReward, WindowMazeRankReward);

}  // namespace game
