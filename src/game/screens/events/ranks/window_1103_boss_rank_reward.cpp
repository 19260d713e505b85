#include "screens/events/ranks/event_rank_reward_window.h"

namespace game {
namespace {

/// For the leaderboards of window 1102.
class WindowBossRankReward final : public EventRankRewardWindow {};

}  // namespace
REGISTER_WINDOW(BossRankReward, WindowBossRankReward);

}  // namespace game
