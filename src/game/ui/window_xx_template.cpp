// The skeleton of a window, to be copied. It is compiled so that it stays right, but no number opens it.
#include "host/event_classes.h"
#include "ui/window.h"

namespace game {
namespace {

/// Say what it is for. With parameters, derive from Window<TheirStruct> and put the struct in a header of its own.
class WindowTemplate final : public WindowBase {
 public:
  /// Once: how it stands on the screen, and a line for each fixed text, button and event.
  WindowTemplate() : WindowBase("ui_soldier_add_page_hull.ani") {
    SetZOrderLayer(1);
    ClosesOn("guanbi");
    RedrawOn({host::event_trigger_action_focus_soldier_in_soldier_list::event});
  }

 private:
  /// The host keeps the object, so set every member that an opening starts with.
  void OnOpen() override {}
  /// When a lost connection is back: requests what no login brings, and reads anew what the members have copied.
  void Fetch() override {}
  /// The only place that writes what the player sees. Everything else changes a record or a choice and calls Redraw().
  void UpdateUI() override {}
};

}  // namespace
// REGISTER_WINDOW(itsWindow, WindowTemplate);

}  // namespace game
