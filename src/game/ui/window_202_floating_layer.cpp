#include "ui/window_202_floating_layer.h"
#include "core/guard.h"
#include "host/anim_node.h"
#include "ui/window.h"

namespace game {
namespace {

/// Holds a tip until the player touches something else.
class FloatingLayer : public Window<FloatingLayerParams> {
 public:
  explicit FloatingLayer(int64_t layer) : Window("") {
    SetZOrderLayer(layer);
    LeaveHudAlone();
    SetCloseableMask(true);
    ClosesOn(EVENT_TYPE::e_event_type_close_floating_window);
  }

 private:
  void OnOpen() override {
    if (!params.node) throw std::invalid_argument("a floating layer was opened without a tip");
    Node().removeAllChildren();
    Node().addChild(params.node);
    if (params.position) PlaceTip(*params.position);
    SetClickBoundBoxEmpty();
    if (!params.tipsBg.empty()) WaitForBackground();
    OnSecond();
  }

  View ShownTip() const { return View(*params.node); }

  void PlaceTip(Offset onScreen) {
    const Offset origin = OnScreen();
    ShownTip().Place("", {onScreen.x - origin.x, onScreen.y - origin.y});
  }

  /// It has its size and place only when the tip has unfolded.
  void WaitForBackground() {
    const auto onEnd = WhileOpen([this](const host::NEAnimNode& played, std::string_view /*animation*/) {
      if (&played == params.node.get()) SetClickBoundBox(ShownTip().At(params.tipsBg));
    });
    params.node->callbackAnimEnd = Guarded("the end of a tip's animation", onEnd);
  }

  void OnSecond() override {
    if (params.countdown && !params.countdown(ShownTip())) GoBack();
  }

  /// The touch that closes a tip goes on to what lies below: another tip, or the button that the player has meant.
  bool OnTouchBegan(Offset position) override {
    if (params.isTouchEndClose || IsInClickBoundBox(position)) return true;
    GoBack();
    return false;
  }
};

class WindowFloatingLayer final : public FloatingLayer {
 public:
  WindowFloatingLayer() : FloatingLayer(2) {}
  void GoBack() override {
    FloatingLayer::GoBack();
    PushEvent(EVENT_TYPE::e_event_type_close_tip_window);
  }
};

/// The second and the third.
class WindowUpperFloatingLayer final : public FloatingLayer {
 public:
  WindowUpperFloatingLayer() : FloatingLayer(10) {}
};

}  // namespace
REGISTER_WINDOW(FloatingLayer, WindowFloatingLayer);
REGISTER_WINDOW(SecondFloatingLayer, WindowUpperFloatingLayer);
REGISTER_WINDOW(ThirdFloatingLayer, WindowUpperFloatingLayer);

}  // namespace game
