/// Players as the screens show them: the own summary, another's profile, and ranks.
#pragma once
#include "core/core.h"
#include "protocol/module_11_player.h"

namespace game {

enum class CosmeticKind;
struct ct_new_rank;

/// The player himself, as lists and maps show players.
PlayerSummary GetOwnSummary();

/// The castle, name-board or march skin among the `curSkins` of any player; the default one where they name none.
CosmeticRecord GetWornSkin(const PlayerSkins& worn, CosmeticKind kind);
/// Fetches a player's profile. Its heroes come in the order of their camps: the host counts those of a visited city by
/// their places in the list.
void RequestPlayerProfile(int64_t playerId, std::function<void(const Protocol1121Reply&)> onDone);

struct PlayerRank {
  const ct_new_rank* cfg;
  int64_t index;  // from 1: Local::GetRankName
};
/// The rank in the city-attack season that so many medals give.
PlayerRank GetPlayerRankData(int64_t badge);

}  // namespace game
