/// What the buttons below a node do, by their type. Windows don't come here: they say OnButton.
#pragma once
#include "ui/view.h"

namespace game {

/// Replaces the owner's earlier handler of the type. A tap goes to the nearest node above the button that knows the
/// type, and there to the newest handler whose owner is open: a page comes before its window.
void SetButtonHandler(host::NEAnimNode& node, std::string_view type, ButtonOwner owner, OnTap run,
                      Gesture gesture = Gesture::Tap);
bool HasButtonHandler(const host::NEAnimNode& node, std::string_view type, const Screen& owner,
                      Gesture gesture = Gesture::Tap);
/// Of the node and of all below it, when a list reuses a row.
void ClearButtonHandlers(host::NEAnimNode& node);
/// Those that have a handler of taps at this node now.
std::vector<std::string> GetButtonTypes(const host::NEAnimNode& node);

inline OnTap IgnoringButton(Action run) {
  return [run = std::move(run)](const Button&) { run(); };
}

}  // namespace game
