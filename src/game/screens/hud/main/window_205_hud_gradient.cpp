#include "ui/window.h"

namespace game {
namespace {

/// Shades the edges of the scene, below the HUD.
class WindowHUDGradient final : public WindowBase {
 public:
  WindowHUDGradient() : WindowBase("mask_common_hud.ani") {
    LetTouchesThrough();
    const Size screen = GetScreenSize();
    Width("mask_camera", screen.width);
    Height("mask_camera", screen.height);
    Width("blueBoard", screen.width);
  }

  void GoBack() override {}
};

}  // namespace
REGISTER_WINDOW(HUDGradient, WindowHUDGradient);

}  // namespace game
