/*
 * Builds the views of players that screens show. The own summary is put together from the host and
 * several records, while another player's profile is fetched and sorted. Worn skins are found by
 * position, so lists of skins must keep one fixed order, and ranks are found by walking up the
 * table.
 */
#include "records/player/data_player_profile.h"
#include <algorithm>
#include "core/network.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_player.h"
#include "tables/ct_new_rank.h"

namespace game {

PlayerSummary GetOwnSummary() {
  const CosmeticStore& worn = gCosmeticData;
  // The skins must stand in this order, beginning with the frame, because readers such as
  // GetWornSkin pick them by place.
  return {.playerId = host::DataPlayer::GetPlayerID().value_or(0),
          .name = GetOwnName(),
          .level = host::DataPlayer::GetPlayerLevel(),
          .baseLevel = host::DataBuilding::GetPlayerHQLevel(),
          .power = gPlayerData.power,
          .nation = host::DataPlayer::GetNationType(),
          .serverId = gPlayerData.zoneId,
          .alliId = gCorpsData.corpsId,
          .headIcon = worn.useHead,
          .headFrame = worn.useFrame,
          .curSkins = PlayerSkins{{worn.useFrame, worn.useCastleSkin, worn.useNameBoardSkin, worn.useMarchSkin}}};
}

CosmeticRecord GetWornSkin(const PlayerSkins& worn, CosmeticKind kind) {
  // The distance from Frame is the index into the list. A kind directly after Frame reads place 1,
  // which a list of one skin lacks, so the default is returned. An id of 0 also counts as not
  // worn.
  const auto place = static_cast<int64_t>(kind) - static_cast<int64_t>(CosmeticKind::Frame);
  const bool isListed = place >= 0 && place < std::ssize(worn.skins) && worn.skins[place].cfgId != 0;
  return isListed ? worn.skins[place] : CosmeticRecord{.cfgId = defaultSkinId};
}

void RequestPlayerProfile(int64_t playerId, std::function<void(const Protocol1121Reply&)> onDone) {
  // The reply is taken by value because it is sorted here. The stable sort leaves heroes with the
  // same bid in the order they were sent.
  SendRequest(Protocol1121{.playerId = playerId}, [=](Protocol1121Reply profile) {
    std::ranges::stable_sort(profile.attack, {}, &CampHero::bid);
    std::ranges::stable_sort(profile.defense, {}, &CampHero::bid);
    onDone(profile);
  });
}

PlayerRank GetPlayerRankData(int64_t badge) {
  const auto& ranks = Table<ct_new_rank>();
  // The first rank is the starting point, so even too few medals give a rank and cfg is never
  // null.
  PlayerRank reached{.cfg = &ranks.at(1), .index = 1};
  // Relies on rows numbered from 1 without gaps and on rising badge values. If the ranks needed 0,
  // 10 and 30 medals, 12 would stop at the third and return index 2; exactly 30 would reach it.
  for (int64_t index = 1; const ct_new_rank* rank = ranks.row(index); ++index) {
    if (rank->badge > badge) break;
    reached = {.cfg = rank, .index = index};
  }
  return reached;
}

}  // namespace game
