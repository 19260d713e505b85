/*
 * Lists the season's rewards for each row of the table, with the leaderboard places for the
 * highest tier. ListLines does all the work on the rows, and DrawLine only shows the finished
 * lines. The sort by falling id matters beyond the looks, since the lowest band is recognised by
 * its position in the list.
 */
#include <algorithm>
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/globle_func.h"
#include "screens/arena/season/season.h"
#include "screens/arena/season/season_rank_rewards.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_seasons_rank_reward.h"
#include "ui/window.h"

namespace game {
namespace {

struct RewardLine {
  int64_t tier;
  std::string places;  // of the leaderboard
  std::vector<RewardEntry> rewards;
};

/// The first and the last place. Only the highest tier has bands.
std::vector<int64_t> GetBand(const ct_seasons_rank_reward& row) {
  return row.badge >= highestTier ? SplitNumberArray(row.rank) : std::vector<int64_t>{};
}

/// The lowest band also holds every place below it.
std::string FormatBand(const std::vector<int64_t>& band, bool isLowest) {
  if (band.empty()) return "";
  // The bands {1, 1}, {2, 10} and, as the lowest, {11, 50} become "1", "2-10" and "11+". A single
  // number is one place unless it is the lowest band. When band[1] is read for the range, two
  // numbers are certain, because a single one has been settled before.
  const bool isOnePlace = band.size() > 1 ? band[0] == band[1] : !isLowest;
  const std::string end = isOnePlace ? "" : isLowest ? "+" : "-" + TextOf(band[1]);
  return fmt::format("（{}{}{}）", tr("loc_rank_hero_ce_ranking"), band[0], end);
}

std::vector<RewardLine> ListLines() {
  const RowList<ct_seasons_rank_reward> inTable = GetSeasonRankRewardRows();
  // Copies the pointers, so that sorting leaves the table's own order alone.
  std::vector rows(inTable.begin(), inTable.end());
  std::ranges::stable_sort(rows, std::greater{}, &ct_seasons_rank_reward::id);
  const int64_t bandCount = std::ranges::count_if(rows, [](const auto* row) { return !GetBand(*row).empty(); });

  std::vector<RewardLine> lines;
  for (const ct_seasons_rank_reward* row : rows) {
    // The number of lines so far is this row's index. With three bands the row at index 2 is the
    // lowest, which holds only if the bands have the highest ids and so come first.
    const bool isLowestBand = std::ssize(lines) + 1 == bandCount;
    lines.push_back({row->badge, FormatBand(GetBand(*row), isLowestBand), ListSeasonRankRewards(*row)});
  }
  return lines;
}

void DrawLine(const RewardLine& line, const Row& row) {
  const View view = row.At("res_anim");
  ShowTier(view, line.tier);
  view.Text("ranking_label", line.places);
  view.Text("badge_label", host::GlobleFunc::FormatThousand(Table<ct_new_rank>().at(line.tier).badge));
  // No animation name is passed, so three rewards play just "3".
  ShowSeasonRankRewards(row, "res_anim/reward_anim", line.rewards);
}

/// What each tier gets when the season ends, the best first.
class WindowPvpRankReward final : public WindowBase {
 public:
  WindowPvpRankReward() : WindowBase("rank_rewards_competition_season.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(seasonRankBox.width, seasonRankBox.height);
    Title("loc_seasons_rank_rewards");
    Text("rank_label", tr("loc_military_rank"));
    Text("badge_label", tr("loc_medal"));
    Text("reward_label", tr("loc_achievement_reward"));
    Text("tips_label", tr("loc_pvp_reward_time"));
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    list_.Show(ListLines());
    list_.ScrollToTop();
  }

  List<RewardLine> list_{
      *this, "slider", {.row = "rank_rewards_competition_season_res_btn.ani", .rowHeight = 70}, DrawLine};
};

}  // namespace
REGISTER_WINDOW(PvpRankReward, WindowPvpRankReward);

}  // namespace game
