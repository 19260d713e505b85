/*
 * Shows the single leaderboard of the SSS event, with the player's own row and the lowest baseline
 * below it. Fetch requests the ranking or leaves if the event is closed, and UpdateUI then draws
 * it from the event's stored record. The button for rewards opens the matching window for the same
 * event.
 */
#include "core/text/localization.h"
#include "records/events/data_activity_recruit.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/ranks/contest_rank.h"
#include "screens/events/ranks/window_965_activity_loop_rank_reward.h"
#include "shared/rankings/leaderboard.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

/// The leaderboard of the SSS event.
class WindowActivitySSSRank final : public RefreshingPopup<Window<ActivitySSSRankParams>> {
 public:
  WindowActivitySSSRank() : RefreshingPopup("sss_activity_popup_ranking_list.ani") {
    ShowLeaderboardTexts(*this);
    Text("time_label", "");
    // There is only one board, so both tabs are drawn once as selected and get no handler.
    DrawTab(At("tag_anim1/tag_big_anim"), /*isSelected=*/true);
    Text("tag_anim1/tag_big_anim/name_label", tr("loc_activity_sss_activity_rank"));
    DrawTab(At("tab_anim1"), /*isSelected=*/true);
    Text("tab_anim1/tag_label", tr("loc_rank_server"));
    OnButton("jiangli", [this] {
      // The second argument replaces the window that the params name by default, which is the one
      // for recurring events.
      OpenWindow(ActivityLoopRankRewardParams{.actId = params.actId}, WindowId::ActivitySSSRankReward);
    });
  }

 private:
  // An open hint from the last time must not greet the player again.
  void OnOpen() override { hint_.Close(); }
  void Fetch() override {
    GetActivityIsOpen(params.actId) ? RequestActivitySSSRank(params.actId, ThenRedraw()) : GoBack();
  }

  void UpdateUI() override {
    const ActivityRank& rankData = *ReadActivity(params.actId).sssGift->rank;
    // The bands serve twice: they shape the listed places and give the lowest baseline.
    const std::vector<RankBand> bands = GetActCommonRankReward({.actId = params.actId});
    Skin("", "ordinary");
    list_.Show(SortRankData(rankData.rank, bands));
    DrawOwnContestPlayer(At("own_anim"), rankData.self);
    hint_.Redraw();
    Text("own_anim/desc_label", FormatLowestBaseline(bands));
  }

  ContestHint hint_{*this};
  List<RankRow> list_{
      *this, "slider_res", {.row = "sss_activity_popup_ranking_list_res.ani", .rowHeight = 46}, DrawContestPlayer};
};

}  // namespace
REGISTER_WINDOW(ActivitySSSRank, WindowActivitySSSRank);

}  // namespace game
