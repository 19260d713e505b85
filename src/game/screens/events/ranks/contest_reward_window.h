/// The base of windows 965 and 982.
#pragma once
#include "core/text/localization.h"
#include "screens/events/ranks/activity_rank.h"
#include "screens/events/ranks/window_965_activity_loop_rank_reward.h"
#include "ui/controls/tabs.h"
#include "ui/refreshing_popup.h"

namespace game {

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
  void Fetch() override {
    GetActivityIsOpen(params.actId) ? RequestActivityById(params.actId, ThenRedraw()) : GoBack();
  }

  RankRewardTable table_{*this, {.row = "recur_activity_popup_reward_show_res.ani"}};
};

}  // namespace game
