/// What the hero arena's windows have in common.
#pragma once
#include "core/enums.h"
#include "core/text/localization.h"
#include "protocol/module_40_wrestle.h"
#include "shared/players/player_icons.h"
#include "ui/controls/tabs.h"

namespace game {

inline constexpr Size arenaRankBox{462, 326};
inline constexpr TabsLayout arenaRankTabs{.node = "tab_anim", .button = "tab", .label = "tag_label", .places = 2};

/// Head, name, power and score.
inline void ShowArenaRankPlayer(const View& row, const HeroArenaPlayerRow& entry) {
  // The row must have its player set: the head, name and power are all read through that pointer.
  UpdatePlayerHead(row.At("player_head_anim"), *entry.player);
  row.Text("name_label", entry.player->name);
  row.Text("fighting_label", tr("loc_player_ce", entry.player->power));
  row.Text("integral_label", entry.score);
}

// Takes the place of UpdatePlayerHead where there is no player to draw, as on an empty step of the
// podium.
inline void ShowNobodysHead(const View& head) {
  head.Skin("", "empty");
  head.Show("reddot", false);
}

}  // namespace game
