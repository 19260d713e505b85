// A reply that comes after the game has given its request up, when the player has gone elsewhere: see "What time does
// to a screen" in the README. `latency` delays replies in ./run.
#include <set>
#include "core/among.h"
#include "core/network.h"
#include "core/scenes.h"
#include "demo/app/scene.h"
#include "demo/app/screen.h"
#include "host/small/screen/windows.h"
#include "tests/demo/sweep.h"

namespace demo {
namespace {

namespace small = host::small;
using game::IsAmong;
using namespace std::chrono_literals;

constexpr auto latency = 40s;

// What is meant to come late, too

/// These show what the player has got.
constexpr int64_t showGains[] = {203, 404, 405, 413, 415, 429, 432, 961, 972, 1053, 1104};
/// These only bring records up to date, after what he has done.
const std::string fetches[] = {"Protocol1115", "Protocol1851", "Protocol1852", "Protocol2900", "Protocol3700",
                               "Protocol3705", "Protocol3728", "Protocol3731", "Protocol4201", "Protocol4300"};
/// One order in two requests: who leaves his point of the mine for another one stops there first.
const std::string secondHalf = "Protocol4303";
/// Another server or language takes a reload of the game, wherever he is.
constexpr int64_t reloads[] = {1080, 9003};

std::set<int64_t> OpenWindowNumbers() {
  std::set<int64_t> numbers;
  for (const auto& window : small::OpenWindows()) numbers.insert(window->GetWindowID());
  return numbers;
}

void GoElsewhere(Session& session) {
  small::RunTurn("going elsewhere", [] {
    game::ResetWindow();
    game::ReplaceScene(host::SCENE_TYPE::SCENE_WORLD_MAP);
  });
  session.Settle();
}

/// What becomes of the player by the late replies to all that the window's buttons send.
std::string AnswerLate(Console& console, const Example& example) {
  if (IsAmong(static_cast<int64_t>(example.window), reloads)) return "";
  Session& session = console.session;
  session.server.latency = latency;
  const size_t before = session.server.Requests().size();
  const std::vector<std::string> presses = PressAll(session, example);
  if (session.server.Requests().size() == before) return "";
  const auto arrival = small::Elapsed() + latency;
  session.server.latency = 0s;
  small::Advance(game::requestTimeout);
  GoElsewhere(session);

  const std::string scene = NameOfScene();
  const std::set<int64_t> windows = OpenWindowNumbers();
  const auto asked = std::ssize(session.server.Requests());
  small::Advance(arrival - small::Elapsed());
  session.Settle();

  std::string outcome;
  if (NameOfScene() != scene) outcome += "\n  he is led to the " + NameOfScene();
  for (const int64_t window : OpenWindowNumbers()) {
    if (!windows.contains(window) && !IsAmong(window, showGains)) outcome += "\n  opened " + NameOfWindow(window);
  }
  for (const int64_t window : windows) {
    if (!OpenWindowNumbers().contains(window)) outcome += "\n  closed " + NameOfWindow(window);
  }
  const auto& requests = session.server.Requests();
  for (auto request = requests.begin() + asked; request != requests.end(); ++request) {
    if (!IsAmong(*request, fetches) && *request != secondHalf) outcome += "\n  sent " + *request;
  }
  if (outcome.empty()) return "";
  return fmt::format("latency 40; press its buttons; latency 0; wait 20; press ditu; wait 20{}\n  {}", outcome,
                     fmt::join(presses, "\n  "));
}

[[maybe_unused]] const bool areListed =
    ListsTests([](const AddTest& add) { AddSweep(add, __FILE__, "leads nobody away by a late reply", AnswerLate); });

}  // namespace
}  // namespace demo
