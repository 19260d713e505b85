/// What the windows of the city-attack season have in common. Its record and its requests are in
/// records/battle/data_battle.h.
#pragma once
#include "protocol/module_15_battle.h"
#include "ui/view.h"

namespace game {

/// The tiers, or military ranks, are the rows of ct_new_rank from 1 to this one.
inline constexpr int64_t highestTier = 26;

/// The season as it was last fetched; an empty one while it is unknown.
PvpSeason GetSeason();
/// Row of ct_seasons_config.
int64_t GetSeasonId();
/// The player's tier, which his badges decide.
int64_t GetOwnTier();

/// The end of the season, and that of the settlement which follows.
struct SeasonEnds {
  milliseconds season{}, settlement{};
};
SeasonEnds GetSeasonEnds();

/// The nodes of a tier's icon and name.
struct TierNodes {
  std::string_view icon = "rank_icon";
  std::string_view name = "rank_label";
};
void ShowTierIcon(const View& icon, int64_t tier);
void ShowTier(const View& view, int64_t tier, const TierNodes& nodes = {});

/// The nameplate of the hero whom a season features. Its frame has the colour of his quality, whatever his stars.
void ShowSeasonHeroPlate(const View& plate, int64_t modelId);

}  // namespace game
