/*
 * Gives the VIP level from the VIP activity, or from the player's record while that activity has
 * no VIP data.
 */
#include "events/data_activity_welfare.h"
#include "player/data_player.h"

namespace game {

int64_t GetVipLevel() {
  const Activity* activity = GetActivityByModuleId(ActivityType::vip);
  return activity && activity->vip ? activity->vip->level : gPlayerData.vipLv;
}

}  // namespace game
