/*
 * Finds what the places of an event's leaderboard bring. The module of the activity picks a config
 * table, whose rows are narrowed by activity, range and kind and then turned into bands. The
 * tables differ in their columns, so the shared templates test at compile time whether a column
 * exists and skip the step that needs it.
 */
#include "records/events/config_activity_model.h"
#include "screens/events/ranks/activity_rank.h"
#include "tables/ct_activity_challenge_rank.h"
#include "tables/ct_activity_daily_cycle_rank.h"
#include "tables/ct_activity_kingwar_rank.h"
#include "tables/ct_activity_rich_rank.h"
#include "tables/ct_activity_universal_rank.h"
#include "tables/ct_holiday_rank.h"
#include "tables/ct_slg_boss_rank_reward.h"
#include "tables/ct_slg_upgrade_monster_rank.h"

namespace game {
namespace {

template <class Row> RankBand ToRankBand(const Row& row) {
  RankBand band = MakeRankBand(row.rank, GetRewardListByCfg(row));
  band.id = row.id;
  // A table with rank_baseline must also have show_type, or this does not compile. For the other
  // tables both fields stay as MakeRankBand left them.
  if constexpr (requires { row.rank_baseline; }) {
    band.rankBaseline = row.rank_baseline;
    band.isShowEmptyPlace = row.show_type == 1;
  }
  return band;
}

/// A table without a column for the range has the same bands for all. `kind` is the column that tells players from
/// alliances, where there is one.
template <class Row> std::vector<RankBand> ListBands(const RankBoard& board, int64_t Row::* kind = nullptr) {
  auto rows = GetActivityRows(board.actId, &Row::id);
  if constexpr (requires { &Row::rank_range; }) rows = KeepRows(std::move(rows), &Row::rank_range, board.rankRange);
  // With a null kind the rows of players and alliances stay together in one list.
  if (kind) rows = KeepRows(std::move(rows), kind, board.rankType);
  std::vector<RankBand> bands;
  for (const Row* row : rows) bands.push_back(ToRankBand(*row));
  return bands;
}

}  // namespace

std::vector<RankBand> GetActCommonRankReward(const RankBoard& board) {
  const ct_activity* cfg = GetActivityCfgById(board.actId);
  // An activity without a row is treated as module 0 instead of being dereferenced.
  switch (cfg ? cfg->module_id : 0) {
    case ActivityType::bossChallenge: return ListBands<ct_activity_challenge_rank>(board);
    case ActivityType::eventArtillery: return ListBands<ct_slg_boss_rank_reward>(board);
    case ActivityType::festivalTurnTable: return ListBands<ct_holiday_rank>(board);
    case ActivityType::millionaire: return ListBands<ct_activity_rich_rank>(board);
    case ActivityType::dailyLoop: return ListBands<ct_activity_daily_cycle_rank>(board);
    case ActivityType::sssActivity: return ListBands<ct_activity_universal_rank>(board);
    // The member pointer also tells the template which table to read, so no type is named.
    case ActivityType::kingWar: return ListBands(board, &ct_activity_kingwar_rank::rank_type);
    case ActivityType::northBattlefield:
      // A rankType of 0 asks for no kind, so the rows are not narrowed by it; 1 keeps those of
      // players and 2 those of alliances.
      return ListBands(board, board.rankType == 0 ? nullptr : &ct_slg_upgrade_monster_rank::rank_type);
    default: return {};
  }
}

}  // namespace game
