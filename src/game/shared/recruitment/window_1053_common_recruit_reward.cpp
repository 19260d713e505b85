#include "shared/recruitment/window_1053_common_recruit_reward.h"
#include "core/text/localization.h"
#include "shared/recruitment/draw_result_window.h"

namespace game {
namespace {

void DrawButton(const View& node, const CommonRecruitRewardParams::DrawButton& button) {
  node.Skin("", button.skin);
  node.Text("btn_label", button.label);
}

/// What the draws of an event page have brought, with the page's two buttons.
class WindowCommonRecruitReward final : public DrawResultWindow<CommonRecruitRewardParams> {
 public:
  WindowCommonRecruitReward() : DrawResultWindow("ui_reward_activity_recruit.ani", "reward_anim", "prop_anim") {
    Text("confirm_btn/btn_label", tr("loc_playername_confirm"));
    Text("time_label", "");
    ClosesOn("queren");
    OnButton("yici", [this] { DrawAgain(params.once.callback); });
    OnButton("duoci", [this] { DrawAgain(params.several.callback); });
  }

 private:
  /// The layout knows 1, 5 and 10. Any other number stands at once in the smallest of those that has room.
  void BringInItems() override {
    const int64_t arrangement = CountItems() <= 1 ? 1 : CountItems() <= 5 ? 5 : mostItems;
    arrangement == CountItems() ? PlayIntro(arrangement) : SkipIntro(arrangement);
  }

  void UpdateUI() override {
    DrawResultWindow::UpdateUI();
    DrawButton(At("recruit_btn1"), params.once);
    DrawButton(At("recruit_btn2"), params.several);
  }

  /// By value, as the event of the closing may open the window anew.
  void DrawAgain(Action draw) {
    GoBack();
    if (draw) draw();
  }
};

}  // namespace
REGISTER_WINDOW(CommonRecruitReward, WindowCommonRecruitReward);

}  // namespace game
