#include "ui/window.h"

namespace game {
namespace {

/// Lies over the whole HUD of the shared world map, and takes no touches.
class WindowSLGHudMask final : public WindowBase {
 public:
  WindowSLGHudMask() : WindowBase("slg_hud_mask_commo.ani") {
    LetTouchesThrough();
    const Size screen = GetScreenSize();
    Width("mask_camera", screen.width);
    Height("mask_camera", screen.height);
    Width("blueBoard", screen.width);
  }
};

}  // namespace
REGISTER_WINDOW(SLGHudMask, WindowSLGHudMask);

}  // namespace game
