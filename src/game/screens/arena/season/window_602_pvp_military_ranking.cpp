/*
 * Shows the ladder of all tiers, the player's own tier and badges, and the reward he would get for
 * them. UpdateUI finds the earned row through FindOwnReward, draws its rewards and then lets
 * DrawLadder fill the list and scroll to the player's step. The list calls DrawStep for a step's
 * content and LiftStep for its height, which depends on where the step is in view.
 */
#include <algorithm>
#include <numeric>
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/data_player.h"
#include "host/globle_func.h"
#include "screens/arena/season/season.h"
#include "screens/arena/season/season_rank_rewards.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_seasons_rank_reward.h"
#include "ui/controls/countdown.h"
#include "ui/lists/list_scroll.h"
#include "ui/window.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

// The column is text: "-1" marks a row for the whole tier, other values a band of places.
bool IsOfWholeTier(const ct_seasons_rank_reward* row) { return row->rank == "-1"; }

/// The player's place on the leaderboard is not known here, so in the highest tier the table's first band stands for
/// all. Null when he earns nothing.
const ct_seasons_rank_reward* FindOwnReward() {
  const RowList<ct_seasons_rank_reward> rows = GetSeasonRankRewardRows();
  if (GetOwnTier() == highestTier) {
    const auto band = std::ranges::find_if_not(rows, IsOfWholeTier);
    return band == rows.end() ? nullptr : *band;
  }
  const ct_seasons_rank_reward* reached = nullptr;
  for (const ct_seasons_rank_reward* row : rows) {
    if (!IsOfWholeTier(row)) continue;
    // Stops at the first tier that needs more badges than the player has, so the rows must come by
    // rising badges. If the tiers need 0, 100 and 300, a player with 150 gets the second row. If
    // even the first is out of reach, the result stays null.
    if (Table<ct_new_rank>().at(row->badge).badge > host::DataPlayer::GetBadge()) break;
    reached = row;
  }
  return reached;
}

void DrawStep(const int64_t& tier, const Row& step) {
  const bool isOwn = tier == GetOwnTier();
  ShowTier(step, tier);
  step.Text("badge_label", FormatThousand(Table<ct_new_rank>().at(tier).badge));
  step.Play("", isOwn ? "yellow" : "blue");
  if (isOwn) host::NEParticleManager::setNodeSpaceTarget(step.Node());
}

/// The ladder rises from the left edge of the list to its right one.
void LiftStep(const View& step, double position) {
  constexpr double lowest = -15, rise = 82;
  step.Place("rank_icon", {step.PositionOf("rank_icon").x, lowest + rise * position});
}

/// The ladder of the tiers, with where the player stands on it and what that earns.
class WindowPvpMilitaryRanking final : public WindowBase {
 public:
  WindowPvpMilitaryRanking() : WindowBase("ui_military_ranking_competition_season.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(seasonRankBox.width, seasonRankBox.height);
    Text("my_rank_label", tr("loc_seasons_my_military_rank"));
    Text("my_badge_label", tr("loc_seasons_my_badge"));
    Text("rewards_label", tr("loc_seasons_rank_rewards"));
    // Has to follow the label's text, whose width differs between languages.
    PlaceAfter("rewards_tips_anim", "rewards_label");
    ClosesOn("guanbi");
    OnButton("tanchuang", [] { OpenWindow(WindowId::PvpRankReward); });
    OnRowPlaced(*this, "slider", LiftStep);
  }

  void GoBack() override {
    WindowBase::GoBack();
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_close_pvp_rank_ui);
  }

 private:
  void OnOpen() override {
    PlayThen("", "idle", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_pvp_rank_ui); });
  }

  void UpdateUI() override {
    TitleText(tr("loc_season_title", GetSeasonId()));
    ShowTimeLeft(*this, At("countdown_label"),
                 {.end = GetSeasonEnds().season, .prefix = tr("loc_seasons_countdown_no_para")});

    ShowTier(*this, GetOwnTier());
    Text("badge_label", FormatThousand(host::DataPlayer::GetBadge()));
    const ct_seasons_rank_reward* earned = FindOwnReward();
    // Null becomes an empty list, for which no "military" animation is played.
    ShowSeasonRankRewards(*this, "rewards_anim", earned ? ListSeasonRankRewards(*earned) : std::vector<RewardEntry>{},
                          "military");
    DrawLadder();
  }

  void DrawLadder() {
    constexpr int64_t stepsBeforeOwn = 3;
    std::vector<int64_t> tiers(highestTier);
    // Tiers count from 1 and the list from 0, so tier n stands at index n - 1.
    std::iota(tiers.begin(), tiers.end(), 1);
    ladder_.Show(std::move(tiers));
    // Keeps three steps before the player's own: tier 6 scrolls to index 2. The limit at 0 is
    // applied while the number is still signed, since for tier 3 the cast would turn -1 into a
    // huge index.
    ladder_.ScrollTo(static_cast<size_t>(std::max<int64_t>(GetOwnTier() - 1 - stepsBeforeOwn, 0)));
  }

  List<int64_t> ladder_{*this,
                        "slider",
                        {.row = "military_ranking_competition_season_res.ani", .rowHeight = 80, .isSideways = true},
                        DrawStep};
};

}  // namespace
REGISTER_WINDOW(PvpMilitaryRanking, WindowPvpMilitaryRanking);

}  // namespace game
