/*
 * Plays a failure animation over the whole screen: after a lost battle the window then closes
 * itself and the warnings are updated, while other states bring their own layout and skin.
 */
#include "records/worldmap/window_633_slg_fail_mask.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* lostBattleLayout = "slg_battle_settle_accounts_mask.ani";

class WindowSLGFailMask final : public Window<SLGFailMaskParams> {
 public:
  WindowSLGFailMask() : Window(lostBattleLayout) { LetTouchesThrough(); }

 private:
  void OnOpen() override {
    const bool isLostBattle = params.state == SLGWarning::LostBattle;
    // The constructor cannot know the state, so the layout is chosen here, on opening.
    Load("", isLostBattle ? lostBattleLayout : params.aniStr);
    CoverScreen(At("mask"));
    if (isLostBattle) {
      return PlayThen("", "fail", [this] {
        GoBack();
        UpdateSLGWarningTips();
      });
    }
    Skin("", params.skinStr);
    Play("", "fail");
  }
};

}  // namespace
REGISTER_WINDOW(SLGFailMask, WindowSLGFailMask);

}  // namespace game
