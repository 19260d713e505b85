/*
 * Shows the rewards for binding an account on the desktop, as they are handed over in the params.
 */
#include "screens/player/account/window_9005_jump_link_reward_tips.h"
#include "core/text/localization.h"
#include "shared/icons/reward_icons.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowJumpLinkRewardTips final : public Window<JumpLinkRewardTipsParams> {
 public:
  WindowJumpLinkRewardTips() : Window("popup_9005.ani") {
    SetCloseableMask(true);
    Title("loc_activity_bind_windows_title");
    Text("tips_label", tr("loc_activity_bind_windows_tips"));
    Text("reward_label", tr("loc_activity_bind_windows_reward"));
    Text("confirm_btn/btn_label", tr("loc_confirm"));
    Text("cancel_btn/btn_label", tr("loc_cancel"));
    ClosesOn("guanbi");
  }

 private:
  // Turns the pairs of id and count into reward entries in the order of the params. The strip
  // takes the list over, so it is built again at each drawing.
  void UpdateUI() override {
    std::vector<RewardEntry> rewards;
    for (const auto& [id, count] : params.rewardList) rewards.push_back({id, count});
    ShowRewardStrip(*this, "slider", std::move(rewards));
  }
};

}  // namespace
REGISTER_WINDOW(JumpLinkRewardTips, WindowJumpLinkRewardTips);

}  // namespace game
