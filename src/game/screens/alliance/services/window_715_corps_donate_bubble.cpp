/*
 * Draws a bubble of reward rows next to the point that the parameters give. Each redraw empties
 * the holder, stacks one row per reward, sizes the background to fit them and then chooses the
 * side.
 */
#include "screens/alliance/services/window_715_corps_donate_bubble.h"
#include "host/anim_node.h"
#include "screens/alliance/corps_drawing.h"
#include "shared/icons/icons.h"
#include "ui/window.h"

namespace game {
namespace {

/// Lists rewards beside a place of the screen, until the next touch.
class WindowCorpsDonateBubble final : public Window<CorpsDonateBubbleParams> {
 public:
  WindowCorpsDonateBubble() : Window("popup_bubble_corps_donate_reward.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
  }

 private:
  void UpdateUI() override {
    constexpr double width = 125, margins = 14, rowHeight = 32;
    Play("", "common");
    Node("prop").removeAllChildren();
    double height = 0;
    for (const RewardEntry& reward : params.rewards) {
      const View row = Add("prop", "popup_bubble_corps_donate_reward_prop.ani");
      row.Place("", {0, -height});
      row.Text("prop_name_label", UpdateRewardIcon(row.At("prop"), reward));
      height += rowHeight;
    }
    Width("bubble_bg", width);
    // Three rewards make 14 + 3 * 32 = 110.
    Height("bubble_bg", margins + height);
    // On a screen 800 wide, x = 700 would reach 825, so the skin is "left".
    Skin("", params.position.x + width > GetScreenSize().width ? "left" : "right");
    PlaceCorpsBubble(At("node"), At("bubble_bg"), params.position);
  }
};

}  // namespace

REGISTER_WINDOW(CorpsDonateBubble, WindowCorpsDonateBubble);

}  // namespace game
