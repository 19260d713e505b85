/*
 * Draws the player's own head and frame and the badge of a rank, and works out how far the present
 * level is filled.
 */
#include "player/profile/player_look.h"
#include "host/data_player.h"
#include "player/data_cosmetic.h"
#include "player/data_player.h"
#include "player/player_icons.h"
#include "tables/ct_new_rank.h"
#include "ui/texture_pool.h"

namespace game {

void UpdateOwnHeadAndFrame(const View& head) {
  UpdatePlayerHeadAndFrame(head, {.headId = gCosmeticData.useHead.cfgId, .frameId = gCosmeticData.useFrame.cfgId});
}

void DrawRankBadge(const View& badge, int64_t medals) {
  badge.Text("badge_label", medals);
  badge.Picture("icon", GetPlayerRankData(medals).cfg->icon_name, CommanderTexPool);
}

double GetPlayerExpShare() {
  // 50 of 200 points give 0.25. Where no points are needed the share is 0, which avoids a division
  // by zero; a surplus is cut to 1.
  const auto needed = static_cast<double>(host::DataPlayer::getCurPlayerLevelMaxExp());
  return needed > 0 ? std::clamp(static_cast<double>(host::DataPlayer::GetPlayerExp()) / needed, 0.0, 1.0) : 0;
}

}  // namespace game
