#include "records/events/data_activity_recruit.h"
#include "screens/events/ranks/contest_reward_window.h"

namespace game {
namespace {

/// What the leaderboard of the SSS event brings.
class WindowActivitySSSRankReward final : public ContestRewardWindow {
  void UpdateUI() override {
    tabs.Draw({tr("loc_activity_sss_activity_rank")});
    DrawRewards({.actId = params.actId}, GetActivitySSSRankSelf(params.actId).rank);
  }
};

}  // namespace
REGISTER_WINDOW(ActivitySSSRankReward, WindowActivitySSSRankReward);

}  // namespace game
