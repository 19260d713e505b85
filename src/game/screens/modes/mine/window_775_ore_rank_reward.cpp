/*
 * Shows what each band of places on the mine's leaderboards brings, and the player's own place and
 * reward. The tab holds the range, which selects both the rows of ct_mine_rank and the fetched
 * board. The bands come from the table alone, so they can be drawn before the answer to
 * RequestOreRankList; that answer supplies the player's place.
 */
#include "core/text/localization.h"
#include "records/events/config_activity_model.h"
#include "records/modes/data_ore.h"
#include "shared/rankings/leaderboard.h"
#include "shared/rankings/rank_rewards.h"
#include "tables/ct_mine_rank.h"
#include "ui/window.h"

namespace game {
namespace {

/// What the places bring. Of the rewards of one place, the highest id comes first.
std::vector<RankBand> ListBands(int64_t range) {
  std::vector<RankBand> bands;
  for (const ct_mine_rank* cfg : Table<ct_mine_rank>().rows(&ct_mine_rank::rank_type, range)) {
    std::vector<RewardEntry> rewards = GetRewardListByCfg(*cfg);
    // Being stable, the sort leaves rewards of equal id in the order of the table.
    std::ranges::stable_sort(rewards, std::greater(), &RewardEntry::rewardId);
    bands.push_back(MakeRankBand(cfg->rank, std::move(rewards)));
  }
  return bands;
}

/// 200 where the last band does not say where it ends.
int64_t GetLastRewardedPlace(int64_t range) {
  // Relies on the table's order, in which the last row of a range holds its lowest places. If that
  // row's rank splits into 101 and 200, the result is 200.
  const RowList<ct_mine_rank> rows = Table<ct_mine_rank>().rows(&ct_mine_rank::rank_type, range);
  const std::vector<int64_t> ends = SplitNumberArray(rows.empty() ? "" : rows.back()->rank);
  return ends.size() > 1 ? ends[1] : lastUsualPlace;
}

std::string FormatPlaces(const RankBand& band) {
  return tr("loc_commander_battle_rank_over_200", band.firstPlace, band.lastPlace);
}

/// What the places on the mine's leaderboards bring.
class WindowOreRankReward final : public WindowBase {
 public:
  WindowOreRankReward() : WindowBase(rankRewardLayout) {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(wideLeaderboardBox.width, wideLeaderboardBox.height);
    Title("loc_rank_reward");
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override { tabs_.Select(RankRange::Server); }
  void Fetch() override { RequestOreRankList(ThenRedraw()); }

  void UpdateUI() override {
    tabs_.Draw(GetRankRangeNames());
    const int64_t range = tabs_.Selected();
    const Protocol4308Reply* board = FindOrNull(gOreData.rankList, range);
    // Place 0 means unranked or not yet fetched, and hides the player's own part below.
    const int64_t place = board ? board->self->rank : 0;
    std::vector<RankBand> bands = ListBands(range);

    Text("tips_label", tr("loc_armoury_rank_tips", GetLastRewardedPlace(range)));
    Show("reward_own_anim", place > 0);
    table_.ShowOwnPlace(place);
    // Has to come before ShowBands, which takes the bands away.
    table_.ShowOwnReward(FindRankBand(bands, place), "loc_armoury_rank_rewards_tips");
    table_.ShowBands(std::move(bands));
  }

  Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "log_label", .look = {.frame = TabFrame::Release}}};
  RankRewardTable table_{*this, {.rowHeight = 42, .formatPlaces = FormatPlaces, .beginsWithLast = false}};
};

}  // namespace
REGISTER_WINDOW(OreRankReward, WindowOreRankReward);

}  // namespace game
