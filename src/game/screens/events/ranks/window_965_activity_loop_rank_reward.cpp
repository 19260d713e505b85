/*
 * Draws the rewards of the chosen leaderboard together with the player's own rank, which comes
 * from the event's stored record. The window opens on the tab that its caller asks for.
 */
#include "screens/events/ranks/window_965_activity_loop_rank_reward.h"
#include "screens/events/ranks/contest_reward_window.h"

namespace game {
namespace {

/// What the leaderboards of a recurring event bring.
class WindowActivityLoopRankReward final : public ContestRewardWindow {
  // The values of LoopRankRange serve as tab numbers, so the captions in UpdateUI must keep that
  // order.
  void OnOpen() override { tabs.Select(static_cast<int64_t>(params.tabIndex)); }

  void UpdateUI() override {
    tabs.Draw({tr("loc_rank_person"), tr("loc_rank_corp")});
    const auto range = static_cast<LoopRankRange>(tabs.Selected());
    const DailyCycleDetail& cycle = *ReadActivity(params.actId).dailyCycle;
    const RankEntry& own = *(range == LoopRankRange::Players ? cycle.selfPlayer : cycle.selfAlliance);
    DrawRewards(GetActivityLoopBoard(params.actId, range), own.rank);
  }
};

}  // namespace
REGISTER_WINDOW(ActivityLoopRankReward, WindowActivityLoopRankReward);

}  // namespace game
