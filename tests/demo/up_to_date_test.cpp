// What a button has changed is seen in every open window, not only where it was pressed: see "What time does to a
// screen" in the README.
#include <map>
#include <regex>
#include "core/events.h"
#include "demo/app/screen.h"
#include "demo/app/view/outlook.h"
#include "host/small/runtime.h"
#include "host/small/screen/input.h"
#include "host/small/screen/windows.h"
#include "tests/demo/sweep.h"

namespace demo {
namespace {

namespace small = host::small;
using namespace std::chrono_literals;

/// What may be older than the records.
constexpr game::WindowId meant[] = {
    game::WindowId{350},  // a piece that was locked keeps its place until the list is made anew
    game::WindowId{774},  // how long ago a report has come
    game::WindowId{910},  // the player's stores, behind the result of the battle
};

/// Without the movements, which a drawing may begin anew.
std::map<game::WindowId, std::string> LookAtAll() {
  static const std::regex movement("  animation [^ \n]+( \\([^)]*\\))?");
  std::map<game::WindowId, std::string> looks;
  for (const auto& window : small::AllOpenWindows())
    looks[game::WindowId(window->GetWindowID())] = std::regex_replace(DescribeWindow(*window), movement, "");
  for (const game::WindowId window : meant) looks.erase(window);
  return looks;
}

/// As when a lost connection is back, but no reply comes.
void DrawAll(Session& session) {
  session.server.latency = 1h;
  for (const auto& window : small::AllOpenWindows())
    small::RunTurn("drawing", [&] { window->callbackDoEvent({.m_Event = game::loadingQueueFinished.number}); });
}

/// A drawing writes all that a window shows. So what another one changes was out of date.
std::string FindOutdated(Session& session) {
  const auto before = LookAtAll();
  DrawAll(session);
  for (const auto& [window, look] : LookAtAll()) {
    const auto shown = before.find(window);
    if (shown == before.end()) continue;
    const std::string changes = DescribeChanges(shown->second, look, Clocks::Ignored);
    if (!changes.empty()) return fmt::format("{} should have\n{}", NameOfWindow(int64_t(window)), changes);
  }
  return "";
}

/// Such as the popup of what was won: many windows are drawn when it closes.
void CloseWhatLiesAbove(Session& session, game::WindowId window) {
  for (int key = 0; key < 3 && game::IsWindowShow(window); ++key) {
    const auto top = TopWindow();
    if (!top || top->GetWindowID() == int64_t(window)) return;
    small::PressBackKey();
    session.Settle();
    session.Wait(2s);
  }
}

std::string PressSenders(Console& console, const Example& example) {
  if (example.window == game::WindowId::ResourcesBar) return "";  // its example shows diamonds that nobody has
  Session& session = console.session;
  session.Wait(2s);
  for (const std::string& type : ListSenders(session, example)) {
    const Ending pressed = RunInCopy([&](const Tell& tell) {
      PressAndConfirm(example, type);
      session.Settle();
      session.Wait(2s);  // until the counters have counted
      CloseWhatLiesAbove(session, example.window);
      tell(FindOutdated(session));
    });
    if (const std::string failure = pressed.LastWord(); !failure.empty())
      return fmt::format("press {}; then window {}", type, failure);
  }
  return "";
}

[[maybe_unused]] const bool areListed =
    ListsTests([](const AddTest& add) { AddSweep(add, __FILE__, "leaves no window out of date", PressSenders); });

}  // namespace
}  // namespace demo
