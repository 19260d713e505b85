/*
 * Draws the player's own look and a rank badge, and works out his share of experience, reading the
 * current data on each call.
 */
#include "shared/players/player_look.h"
#include "core/share.h"
#include "host/data_player.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_player_profile.h"
#include "shared/players/player_icons.h"
#include "tables/ct_new_rank.h"
#include "ui/texture_pool.h"

namespace game {

void UpdateOwnHeadAndFrame(const View& head) {
  // No skin is named here; with head id 0 the overload turns it into "empty".
  UpdatePlayerHeadAndFrame(head, {.headId = gCosmeticData.useHead.cfgId, .frameId = gCosmeticData.useFrame.cfgId});
}

void DrawRankBadge(const View& badge, int64_t medals) {
  badge.Text("badge_label", medals);
  badge.Picture("icon", GetPlayerRankData(medals).cfg->icon_name, CommanderTexPool);
}

double GetPlayerExpShare() {
  return ShareOf(host::DataPlayer::GetPlayerExp(), host::DataPlayer::getCurPlayerLevelMaxExp());
}

}  // namespace game
