#include "ui/window.h"

namespace game {
namespace {

/// Shades the edges of the scene, below the HUD.
class WindowHUDGradient final : public WindowBase {
 public:
  WindowHUDGradient() : WindowBase("mask_common_hud.ani") {
    LetTouchesThrough();
    const Size screen = GetScreenSize();
    Width("camera_mask", screen.width);
    Height("camera_mask", screen.height);
    Width("board", screen.width);
  }

  void GoBack() override {}
};

}  // namespace
REGISTER_WINDOW(HUDGradient, WindowHUDGradient);

}  // namespace game
