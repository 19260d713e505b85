/// The test as a player: what he sees in a window, and what he does there.
#pragma once
#include "core/windows.h"
#include "demo/app/view/buttons.h"
#include "host/small/screen/input.h"
#include "host/small/screen/touch.h"
#include "host/small/screen/windows.h"
#include "tests/support/game.h"
#include "ui/view.h"

namespace game {

/// An open window, or a part of one. Whatever is asked of it and isn't there fails the test.
/// What a skin or an animation leaves out, by the looks.csv of demo/, is not visible.
class Seen {
 public:
  explicit Seen(WindowId window);
  explicit Seen(const View& view);

  Seen At(std::string_view path) const;
  host::NEAnimNode& Node(std::string_view path = "") const;
  std::string Text(std::string_view path) const;
  std::string Skin(std::string_view path = "") const;
  std::string Animation(std::string_view path = "") const;
  std::string Picture(std::string_view path) const;
  /// Also every node between this one and it.
  bool Shows(std::string_view path) const;
  /// Whether a visible label anywhere in it has this in its text.
  bool Says(std::string_view text) const;

  // Of the first visible list at or below the path

  int64_t RowCount(std::string_view path = "") const;
  /// From 0. Scrolls it into sight.
  Seen Row(int64_t row, std::string_view path = "") const;

  void Press(std::string_view type, const demo::Which& which = {}) const;
  bool HasButton(std::string_view type) const;
  /// Into its first visible edit box.
  void Type(std::string_view text) const;

 private:
  std::shared_ptr<host::NEAnimNode> node_;
};

/// Opens a window, and answers what the player sees of it.
Seen Open(WindowId window);
template <WindowParams Params> Seen Open(const Params& params, WindowId window = Params::window) {
  OpenWindow(params, window);
  return Seen(window);
}

using host::small::PressBackKey;
using host::small::TouchOutside;

/// An empty window takes this one's place, for a test of whoever opens it.
void StandInFor(WindowId window);
/// The windows that the host opens with a scene are stand-ins, unless they were named here before it is entered.
void UseRealWindows(std::initializer_list<WindowId> windows);
void InstallStandIns();
const std::any* FindStandInParams(WindowId window);
/// What the stand-in was last opened with.
template <WindowParams Params> Params ParamsOf(WindowId window = Params::window) {
  const auto* params = std::any_cast<Params>(FindStandInParams(window));
  REQUIRE_MESSAGE(params, "no stand-in for window ", static_cast<int>(window), " was opened with these parameters");
  return *params;
}

}  // namespace game
