// A connection that is lost and comes back brings the player's data anew while a window is open: see "What time does to
// a screen" in the README. `reconnect` does that in ./run.
#include <functional>
#include <regex>
#include "demo/app/screen.h"
#include "demo/app/words.h"
#include "host/small/screen/windows.h"
#include "tests/demo/sweep.h"

namespace demo {
namespace {

using namespace std::chrono_literals;

/// Every line of the window and of those over it, and what its buttons send. The HUD has a test of its own.
std::vector<std::string> LookAndTry(Session& session, const Example& example) {
  std::vector<std::string> lines;
  for (const auto& window : host::small::OpenWindows()) {
    const bool isOwn = window->GetWindowID() == static_cast<int64_t>(example.window);
    if (window->IsDefaultShow() && !isOwn) continue;
    lines.push_back("Window " + NameOfWindow(window->GetWindowID()));
    std::ranges::copy(Split(DescribeWindow(*window), '\n'), std::back_inserter(lines));
  }
  std::ranges::copy(PressAll(session, example), std::back_inserter(lines));
  return lines;
}

/// The stand-in server counts its times from the present, so what grows or shrinks by the second begins anew.
const std::pair<game::WindowId, const char*> meant[] = {
    {game::WindowId{352}, "exp_label"},  // of a piece that gathers experience
    {game::WindowId{353}, "Experience"},
    {game::WindowId{470}, "exp_label"},  // the battle goes on meanwhile
    {game::WindowId{621}, "collect_label"},
    {game::WindowId{750}, "integral_label"},  // the scores of the war, which its points bring
    {game::WindowId{753}, "exp_label"},
    {game::WindowId{774}, "log_time_label"},
    {game::WindowId{989}, "accumul"},  // of the wishing well, which fills by itself
    {game::WindowId{9001}, "time_label"},
};

/// These examples show what the stand-in server does not know of, so it rightly goes with the new data: an attack, a new
/// period of the arena, a hero's rise, diamonds, and a mark on a battlefield that the player has not entered.
const std::pair<game::WindowId, std::string_view> madeUp[] = {{game::WindowId::SLGFailMask, ""},
                                                              {game::WindowId::HeroArenaGoto, ""},
                                                              {game::WindowId::HeroSymbiosisSuccess, ""},
                                                              {game::WindowId::ResourcesBar, "diamonds"},
                                                              {game::WindowId::CorpsBattlePointInfo, "computer"}};

bool IsMadeUp(const Example& example) {
  return std::ranges::find(madeUp, std::pair(example.window, std::string_view(example.name))) != std::end(madeUp);
}

/// A countdown at its end is a fault; any other has only gone on.
std::string WithoutClocks(const std::string& line) {
  static const std::regex clock("(?!00:00:00)[0-9]+:[0-9][0-9](:[0-9][0-9])?|[0-9]+ ?s\\b");
  return std::regex_replace(line, clock, "clock");
}

bool AreAlike(const Example& example, const std::string& one, const std::string& other) {
  if (one == other || WithoutClocks(one) == WithoutClocks(other)) return true;
  return std::ranges::any_of(meant, [&](const auto& difference) {
    return difference.first == example.window && one.find(difference.second) != one.npos;
  });
}

std::string Compare(Console& console, const Example& example) {
  if (IsMadeUp(example)) return "";
  Session& session = console.session;
  session.Wait(3s);  // until the camera has arrived, and what closes by itself has done so
  const std::vector<std::string> before = RunInCopy([&](const Tell& tell) {
                                            for (const auto& line : LookAndTry(session, example)) tell(line);
                                          }).notes;
  session.Reconnect();
  const std::vector<std::string> after = LookAndTry(session, example);
  const auto [lost, come] = std::ranges::mismatch(before, after, std::bind_front(AreAlike, std::cref(example)));
  if (lost == before.end() && come == after.end()) return "";
  return fmt::format("reconnect\n  before: {}\n  after:  {}", lost == before.end() ? "nothing more" : *lost,
                     come == after.end() ? "nothing more" : *come);
}

[[maybe_unused]] const bool areListed =
    ListsTests([](const AddTest& add) { AddSweep(add, __FILE__, "outlasts a reconnection", Compare); });

}  // namespace
}  // namespace demo
