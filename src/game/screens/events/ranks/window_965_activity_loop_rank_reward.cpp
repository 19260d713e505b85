#include "screens/events/ranks/window_965_activity_loop_rank_reward.h"
#include "core/text/localization.h"
#include "records/events/data_activity_recruit.h"
#include "screens/events/ranks/activity_rank.h"
#include "ui/controls/tabs.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

/// What the places of a contest bring, with a tab for each of its boards.
class ContestRewardWindow : public RefreshingPopup<Window<ActivityLoopRankRewardParams>> {
 protected:
  ContestRewardWindow() : RefreshingPopup("recur_activity_popup_reward_show.ani") { Title("loc_rank_reward"); }

  void DrawRewards(const RankBoard& board, int64_t ownPlace) {
    std::vector<RankBand> bands = GetActCommonRankReward(board);
    Text("tips_label", bands.empty() ? "" : tr("loc_activity_loop_rank_reward_tips", bands.back().lastPlace));
    table_.Show(std::move(bands), ownPlace);
  }

  Tabs tabs{*this, {.node = "tag_anim", .button = "tag", .label = "log_label", .places = 2}};

 private:
  RankRewardTable table_{*this, {.row = "recur_activity_popup_reward_show_res.ani"}};
};

/// Of a recurring event.
class WindowActivityLoopRankReward final : public ContestRewardWindow {
  void OnOpen() override { tabs.Select(static_cast<int64_t>(params.tabIndex)); }

  void UpdateUI() override {
    tabs.Draw({tr("loc_rank_person"), tr("loc_rank_corp")});
    const auto range = static_cast<LoopRankRange>(tabs.Selected());
    const DailyCycleDetail& cycle = *ReadActivity(params.actId).dailyCycle;
    const RankEntry& own = *(range == LoopRankRange::Players ? cycle.selfPlayer : cycle.selfAlliance);
    DrawRewards(GetActivityLoopBoard(params.actId, range), own.rank);
  }
};

/// Of the SSS event.
class WindowActivitySSSRankReward final : public ContestRewardWindow {
  void UpdateUI() override {
    tabs.Draw({tr("loc_activity_sss_activity_rank")});
    DrawRewards({.actId = params.actId}, GetActivitySSSRankSelf(params.actId).rank);
  }
};

}  // namespace
REGISTER_WINDOW(ActivityLoopRankReward, WindowActivityLoopRankReward);
REGISTER_WINDOW(ActivitySSSRankReward, WindowActivitySSSRankReward);

}  // namespace game
