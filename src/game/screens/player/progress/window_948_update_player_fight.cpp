/*
 * Shows a change of fight power as a number that grows along with an animation. Opening plays one
 * of two clips, and when the clip ends the full change is drawn and the window goes back. In
 * between, a cue starts a frame counter, and each update draws a larger share of the change until
 * the counter is full.
 */
#include "records/player/window_948_update_player_fight.h"
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "ui/window.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

constexpr int64_t countingFrames = 22;

class WindowUpdatePlayerFightLayer final : public Window<UpdatePlayerFightParams> {
 public:
  WindowUpdatePlayerFightLayer() : Window("popup_948.ani") {
    LetTouchesThrough();
    // A second cue does not restart the count, because the counter is set only while it is absent.
    OnAnimationCue("", [this](std::string_view cue) {
      if (cue == "start_fight" && !countedFrames_) countedFrames_ = 0;
    });
  }

 private:
  void OnOpen() override {
    countedFrames_.reset();
    Text("increase_label", "");
    Text("decrease_label", "");
    PlayThen("", params.changeFight > 0 ? "upgrade" : "decline", [this] {
      DrawChange(params.changeFight);
      GoBack();
    });
  }

  void UpdateUI() override { Text("power_label", tr("loc_player_ce", FormatThousand(params.oldFight))); }

  void OnUpdate(double) override {
    if (!countedFrames_ || *countedFrames_ == countingFrames) return;
    // The counter rises first, and the product is formed before the division, which drops the
    // fraction: a change of 100 shows 4 on the first frame, 50 on the eleventh and exactly 100 on
    // the twenty-second.
    DrawChange(params.changeFight * ++*countedFrames_ / countingFrames);
  }

  void DrawChange(int64_t change) {
    // The sign of the whole change picks the label, not the share drawn now, so the small first
    // steps stay in the right one. A change of zero counts as a decrease.
    if (params.changeFight > 0)
      Text("increase_label", "+" + FormatThousand(change));
    else
      Text("decrease_label", host::GlobleFunc::FormatThousandDecimal(static_cast<double>(change)));
  }

  std::optional<int64_t> countedFrames_;  // absent until the animation gives its cue
};

}  // namespace
REGISTER_WINDOW(UpdatePlayerFight, WindowUpdatePlayerFightLayer);

}  // namespace game
