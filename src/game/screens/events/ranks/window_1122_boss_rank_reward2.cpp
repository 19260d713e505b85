#include "screens/events/ranks/event_rank_reward_window.h"

namespace game {
namespace {

/// For the leaderboards of window 1121.
class WindowBossRankReward2 final : public EventRankRewardWindow {};

}  // namespace
REGISTER_WINDOW(BossRankReward2, WindowBossRankReward2);

}  // namespace game
