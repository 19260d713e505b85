/*
 * Answers what the season's windows ask about season and tier, from gBattleData and the config
 * tables, and draws tier icons and hero plates. GetSeasonEnds builds on GetSeasonId, which builds
 * on GetSeason, so all of them follow the last season fetched.
 */
#include "screens/arena/season/season.h"
#include <algorithm>
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "records/battle/data_battle.h"
#include "records/heroes/hero_quality.h"
#include "records/player/data_player_profile.h"
#include "shared/heroes/hero_figure.h"
#include "shared/heroes/hero_icon.h"
#include "tables/ct_hero.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_seasons_config.h"

namespace game {

PvpSeason GetSeason() { return gBattleData.pvpSeasonInfo.value_or(PvpSeason{}); }
// Without a known season this is 1, so the ends come from the first row.
int64_t GetSeasonId() { return GetSeason().seasonId.value_or(1); }
// Badges that lead past the last tier still give that one: an index of 27 becomes 26.
int64_t GetOwnTier() { return std::min(GetPlayerRankData(host::DataPlayer::GetBadge()).index, highestTier); }

SeasonEnds GetSeasonEnds() {
  const ct_seasons_config& season = RowOrBlank<ct_seasons_config>(GetSeasonId());
  // The start of the settlement is the end of the season.
  return {timeutils::ToUnixTimeStamp(season.balance_start), timeutils::ToUnixTimeStamp(season.balance_over)};
}

void ShowTierIcon(const View& icon, int64_t tier) { icon.Picture("", RowOrBlank<ct_new_rank>(tier).icon_name); }

void ShowTier(const View& view, int64_t tier, const TierNodes& nodes) {
  ShowTierIcon(view.At(nodes.icon), tier);
  view.Text(nodes.name, Local::GetRankName(tier));
}

void ShowSeasonHeroPlate(const View& plate, int64_t modelId) {
  const ct_hero& model = RowOrBlank<ct_hero>(modelId);
  ShowHeroNameplate(plate, {.modelId = modelId, .star = model.init_star});
  plate.Skin("quality_frame_anim", GetHeroQualityBgSkinName(model.quality));
}

}  // namespace game
