/// What the buttons below a node do, by their type. Windows mostly just say OnButton.
#pragma once
#include "ui/view.h"

namespace game {

class Row;

/// A button that is the only one of its type in the window, and is answered wherever in the layout it lies. The node
/// at `path` is its look: tests and the demo press it there, and not while that is hidden.
void OnButtonShownBy(Screen& screen, std::string_view path, std::string_view type, Action run);
/// The same for the only one of its type in a row.
void OnButtonShownBy(const Row& row, std::string_view path, std::string_view type, Action run);

/// Replaces the owner's earlier handler of the type. A tap goes to the nearest node above the button that knows the
/// type, and there to the newest handler whose owner is open: a page comes before its window.
void SetButtonHandler(host::NEAnimNode& node, std::string_view type, ButtonOwner owner, OnTap run,
                      Gesture gesture = Gesture::Tap, std::optional<ButtonIds> ids = {});
/// From now on the log names each button below the node that is tapped without a handler. With the type that a layout
/// really gives it, that shows which handler has it wrong.
void LogUnansweredTaps(host::NEAnimNode& node);
/// Raises an error if the owner has one there.
void RequireNoButtonHandler(const host::NEAnimNode& node, std::string_view type, const Screen& owner, Gesture gesture);
/// A button of the row that lies in none of its cells and has the number as its id goes to the handlers in the cell.
void AddButtonCell(host::NEAnimNode& row, int64_t number, host::NEAnimNode& cell);
/// Forgets the handlers of the node and of all below it, for when a list uses a row again.
void ClearButtonHandlers(host::NEAnimNode& node);

/// A button that would be answered now.
struct KnownButton {
  std::string type;
  std::optional<int64_t> id = {};         // absent where any will do
  host::NEAnimNode* standsFor = nullptr;  // the tab or the like that the id means, if the handler has named it
  bool takesTaps = true;                  // false for one that is only held or dragged
};
/// The buttons that the handlers at this node would answer. Those that take taps are listed once for each id that a
/// handler knows.
std::vector<KnownButton> GetButtons(const host::NEAnimNode& node);

struct ButtonCell {
  host::NEAnimNode* row;
  int64_t number;
};
/// The innermost cell that the node is or lies in: its handlers also answer that id at the row.
std::optional<ButtonCell> FindButtonCell(const host::NEAnimNode& node);

inline OnTap IgnoringButton(Action run) {
  return [run = std::move(run)](const Button&) { run(); };
}

}  // namespace game
