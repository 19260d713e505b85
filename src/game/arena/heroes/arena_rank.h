/// What the hero arena's popups of rewards and rankings have in common.
#pragma once
#include "core/localization.h"
#include "player/player_icons.h"
#include "protocol/module_40_wrestle.h"
#include "ui/tabs.h"

namespace game {

inline constexpr Size arenaRankBox{462, 326};
inline constexpr TabsLayout arenaRankTabs{.node = "tab_anim", .button = "tab", .label = "tag_label", .places = 2};

/// Head, name, power and score.
inline void ShowArenaRankPlayer(const View& row, const HeroArenaPlayerRow& entry) {
  UpdatePlayerHead(row.At("player_head_anim"), *entry.player);
  row.Text("name_label", entry.player->name);
  row.Text("fighting_label", tr("loc_player_ce", entry.player->power));
  row.Text("integral_label", entry.score);
}

}  // namespace game
