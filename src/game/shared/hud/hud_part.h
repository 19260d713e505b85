/// What the windows that are always on the screen have in common. Each is made of parts, so that an event redraws only
/// what it concerns, and a part that fails costs no other one its turn.
#pragma once
#include "host/event_classes.h"
#include "ui/window.h"

namespace game {

class HudPart : public Screen {
 public:
  /// At every opening of its window, before it is drawn.
  virtual void OnOpen() {}

 protected:
  explicit HudPart(WindowBase& window, std::string_view path = "") : Screen(window, path) {}

  /// The button that the node shows, which keeps still during the tutorial unless that points at it.
  void OnHudButton(std::string_view path, std::string_view type, Action run);
  /// The same for the numbered nodes of `ids`, whose buttons have those numbers as their ids.
  void OnHudButton(std::string_view type, const ButtonIds& ids, OnTap run);
};

/// For the OnOpen of such a window.
void OpenHudParts(const std::vector<std::shared_ptr<Screen>>& parts);

/// Writes a number on a button, in its "amount" on its "reddot". Both are hidden at 0.
void DrawHudCount(const View& button, int64_t count);

/// "enter" and "out" slide the window; of any other animation it shows the first frame. "" changes nothing.
void PlayHudAnimation(const View& window, std::string_view animation);

/// A panel at the top of the screen, which the tutorial pushes out of sight and brings back.
struct SlidingPanel {
  int64_t partId;  // as the tutorial names it
  const char* path;
  Offset side;  // of the safe area
  double lift;  // by which it is out of sight
};
void FollowGuideOrder(Screen& screen, const SlidingPanel& panel,
                      const host::event_trigger_action_hide_show_main_city_ui_by_part& order);
/// A build for recording films has a switch that hides the panel.
void FollowRecorderMode(const View& panel);

}  // namespace game
