/// What the words behind a command aim at: `mai row 2 in ShopList`.
#pragma once
#include "demo/app/commands.h"
#include "demo/app/screen.h"
#include "demo/app/view/buttons.h"
#include "demo/app/view/looks.h"

namespace demo {

/// The word for a button whose type is empty, as that of a rally's call in the chat is.
inline constexpr const char* noType = "\"\"";

struct Target {
  Which which;
  std::optional<int64_t> nth;  // from 1, of those that nothing else tells apart
  Windows windows = WindowsInReach();
};
/// `[id N] [row N] [at PATH] [nth N] [in WINDOW]`, in any order.
Target TakeTarget(Arguments& arguments);

/// In the topmost of the target's windows that has one of the type; its row is scrolled into sight. Fails with the
/// choices unless exactly one fits.
ButtonPlace FindTarget(const std::string& type, const Target& target);
/// The words that aim at this one of the window's buttons and at no other.
std::string WordsFor(const ButtonPlace& place, host::ScriptLayer& window);

/// The commands that press one button of each type, whatever covers the window.
std::vector<std::string> PressesIn(host::ScriptLayer& window);

/// "goods/slider"
std::string PathOf(const host::engine::Node& node);
void RequireFreeScreen();

template <class Kind> void CollectInSight(host::engine::Node& node, std::vector<Kind*>& found) {
  if (!IsInSight(node)) return;
  if (auto* match = dynamic_cast<Kind*>(&node)) found.push_back(match);
  for (const auto& child : node.getChildren()) CollectInSight(*child, found);
}
/// The lists or the edit boxes of those windows, in their order.
template <class Kind> std::vector<Kind*> InSight(const Windows& windows) {
  std::vector<Kind*> found;
  for (const auto& window : windows) CollectInSight(*window, found);
  return found;
}

}  // namespace demo
