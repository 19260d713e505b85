/*
 * Shows the next goal of the recruit score with its reward, and lets the player claim it once the
 * score is reached. One button does both jobs: it claims, or else just closes.
 */
#include "core/text/localization.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_recruit.h"
#include "shared/icons/reward_icons.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

/// Exchanges the recruit score for its next reward. After the last exchange it shows that one as received.
class WindowRecruitScoreHeroLayer final : public RefreshingPopup<WindowBase> {
 public:
  WindowRecruitScoreHeroLayer() : RefreshingPopup("popup_integral_reward_commander_recruit.ani") {
    // Asks for the state at the tap and not at the last drawing. After a claim the window stays
    // open and is redrawn, ready for the next goal.
    OnButton("queren", [this] { IsRecruitScoreRed() ? RequestRecruitScoreReward(ThenRedraw()) : GoBack(); });
  }

 private:
  void UpdateUI() override {
    const bool isReached = IsRecruitScoreRed();
    Skin("confirm_anim", isReached ? "green_xc1" : "blue_xc1");
    Text("confirm_anim/btn_label", tr(isReached ? "loc_report_button_2" : "loc_button_confirm"));

    const std::optional<RecruitScoreGoal> goal = GetShownRecruitScoreGoal();
    // Without a goal the label and the icon stay as they are.
    if (!goal) return;
    Text("name_label", tr("loc_recruit_score_tips", goal->score));
    // Once no further goal is configured, the one shown is the last, and it gets the look of a
    // received reward.
    ShowRewardIcon(
        *this, {goal->reward.id, goal->reward.count},
        {.icon = "prop_anim", .button = "tips", .skin = GetRecruitScoreCfg() ? "reward" : "reward_complete"});
  }
};

}  // namespace
REGISTER_WINDOW(RecruitScoreHero, WindowRecruitScoreHeroLayer);

}  // namespace game
