#include "screens/events/popups/window_972_activity_wish_big.h"
#include <utility>
#include "ui/window.h"

namespace game {
namespace {

/// Celebrates a wish that has won the pool.
class WindowActivityWishBig final : public Window<ActivityWishBigParams> {
 public:
  WindowActivityWishBig() : Window("wishing_festival_activity_reward.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    OnAnimationEnd("Animation", [this] { GoBack(); });
    OnAnimationCue("", [this](std::string_view cue) {
      if (cue == "fly") HandOver();
    });
  }

  void GoBack() override {
    Window::GoBack();
    PushEvent(EVENT_TYPE::e_event_type_lua_view_goback);
  }

 private:
  void OnOpen() override {
    HandOver();  // of a win that this one has cut short
    unpaid_ = params.callback;
    Play("", "Animation");
  }

  /// Whoever does not watch to the end has won all the same.
  void OnClose() override { HandOver(); }

  void HandOver() {
    if (const Action pay = std::exchange(unpaid_, {})) pay();
  }

  Action unpaid_;
};

}  // namespace
REGISTER_WINDOW(ActivityWishBig, WindowActivityWishBig);

}  // namespace game
