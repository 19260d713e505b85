// The back key leaves what the player looks at, and takes away no part of a scene: see "What time does to a screen" in
// the README. `back` presses it in ./run.
#include "demo/app/scene.h"
#include "demo/app/screen.h"
#include "host/small/screen/windows.h"
#include "tests/demo/sweep.h"

namespace demo {
namespace {

namespace small = host::small;

bool IsLeftByKey(const std::shared_ptr<host::ScriptLayer>& window) {
  return !IsPartOfScene(*window) && window->AcceptsBackKey();
}

/// A map that is a window has strips of its own, which go with it.
bool IsStrip(const host::ScriptLayer& window) { return IsPartOfScene(window) && !window.IsDefaultShow(); }

std::string PressBack(Console& console, const Example&) {
  const std::string scene = NameOfScene();
  const Windows before = small::AllOpenWindows();
  const auto left = std::find_if(before.rbegin(), before.rend(), IsLeftByKey);
  small::PressBackKey();
  console.session.Settle();

  std::string outcome;
  if (NameOfScene() != scene) outcome += "\n  he is led to the " + NameOfScene();
  for (auto window = before.rbegin(); window != before.rend(); ++window) {
    const bool isOpen = small::IsOpen(*window), isMeant = window == left;
    if (isMeant ? !isOpen : isOpen || (left != before.rend() && IsStrip(**window))) continue;
    outcome += fmt::format("\n  {} {}", NameOfWindow((*window)->GetWindowID()), isOpen ? "stays" : "goes");
  }
  return outcome.empty() ? "" : "back" + outcome;
}

[[maybe_unused]] const bool areListed =
    ListsTests([](const AddTest& add) { AddSweep(add, __FILE__, "is what the back key leaves", PressBack); });

}  // namespace
}  // namespace demo
