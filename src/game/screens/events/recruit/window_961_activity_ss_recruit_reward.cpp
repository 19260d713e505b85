/*
 * Shows the results of a draw in the shared result window, with its own layout and texts, and
 * picks the intro by the number of items.
 */
#include "shared/recruitment/window_961_activity_ss_recruit_reward.h"
#include "core/text/localization.h"
#include "shared/recruitment/draw_result_window.h"

namespace game {
namespace {

/// What a chest has held.
class WindowActivitySSRecruitReward final : public DrawResultWindow<ActivitySSRecruitRewardParams> {
 public:
  WindowActivitySSRecruitReward() : DrawResultWindow("ui_reward_unbox_activity.ani", "prop_icon", "item1") {
    Text("title_label", tr("loc_rewards_title"));
    Text("close_label", tr("loc_commander_recruit_show_close"));
  }

 private:
  /// The layout knows 1, 2 and 10.
  void BringInItems() override {
    // Counts of 1 and 2 play their own intro, and 3 or more the one for mostItems. With no items
    // nothing is played.
    if (CountItems() > 0) PlayIntro(CountItems() <= 2 ? CountItems() : mostItems);
  }
};

}  // namespace
REGISTER_WINDOW(ActivitySSRecruitReward, WindowActivitySSRecruitReward);

}  // namespace game
