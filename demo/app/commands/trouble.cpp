// A server that cannot be trusted, and what has to hold all the same.
#include <utility>
#include "core/network.h"
#include "demo/app/console.h"
#include "demo/app/random/moves.h"
#include "demo/app/screen.h"
#include "demo/app/targets.h"
#include "demo/app/words.h"
#include "host/small/globle_func.h"
#include "host/small/platform.h"
#include "host/small/screen/camera.h"
#include "host/small/screen/windows.h"
#include "ui/host_window.h"

namespace demo {
namespace {

namespace small = host::small;
using namespace std::chrono_literals;

void SetManner(Console& console, Arguments& arguments) {
  const std::string name = arguments.TakeWord("the manner");
  const Manner* manner = std::ranges::find(allManners, name, NameOf);
  if (manner == std::end(allManners))
    Fail("a server is honest, ahead, far-ahead, moved-on, unreliable, mutating or inventing");
  const int64_t seed = arguments.IsEmpty() ? 1 : arguments.TakeNumber("the seed");
  arguments.RequireEnd();
  console.session.server.Behave(*manner, static_cast<uint64_t>(seed));
}

/// Those of the seconds in which the camera has stood still: a map asks for what comes into sight.
std::vector<std::string> RequestsOfIdleTime(Session& session, std::chrono::seconds time) {
  const std::vector<std::string>& all = session.server.Requests();
  std::vector<std::string> counted;
  for (; time > 0s; --time) {
    const auto before = std::ssize(all);
    const host::Point camera = small::camera.position;
    session.Wait(1s);
    if (small::camera.position == camera) counted.insert(counted.end(), all.begin() + before, all.end());
  }
  return counted;
}

void CheckIdleMinute(Session& session) {
  constexpr size_t mostRequests = 30;
  // Few windows ask for anything by themselves, and a glance shows those that do.
  const size_t before = session.server.Requests().size();
  small::Advance(1min);
  RequestsOfIdleTime(session, 3s);
  if (session.server.Requests().size() == before) return;

  const std::vector<std::string> requests = RequestsOfIdleTime(session, 1min);
  if (requests.size() <= mostRequests) return;
  throw Fault(
      fmt::format("an idle minute has sent {} requests, the last of them {}", requests.size(), requests.back()));
}

/// A move that cannot be made is only one more that has not helped.
void TryMove(Console& console, const std::string& move) {
  Arguments arguments(move);
  try {
    console.Run(arguments);
  } catch (const Fault&) {
    throw;
  } catch (const std::runtime_error&) {
    return;
  }
  console.session.Settle();
}

/// By the usual ways, by each of its buttons, and last by chance, for a way out that takes several steps.
bool CanLeave(Console& console, int64_t window) {
  constexpr size_t longestQueue = 80;  // of rewards, which all show in one window, each as the one before is left
  constexpr int64_t triesByChance = 60;
  const std::vector<std::string> usualWays = {"back", "touch outside", "wait 5"};
  const auto isLeft = [window] {
    const bool hasGameEnded = small::device.exits + small::device.restarts > 0;
    return hasGameEnded || std::ranges::count(small::AllOpenWindows(), window, &host::ScriptLayer::GetWindowID) == 0;
  };
  const auto leavesBy = [&](const std::string& move) {
    if (small::indicator.count > 0) console.session.Wait(game::requestTimeout);
    if (!isLeft()) TryMove(console, move);
    return isLeft();
  };
  if (std::ranges::any_of(usualWays, leavesBy)) return true;
  if (std::ranges::any_of(std::vector<std::string>(longestQueue, "touch outside"), leavesBy)) return true;
  if (std::ranges::any_of(PressesIn(*FindOpenWindow(std::to_string(window))), leavesBy)) return true;
  Dice dice(static_cast<uint64_t>(window));
  for (int64_t tries = 0; tries < triesByChance; ++tries) {
    const auto press = dice.OneIn(3) ? std::nullopt : SomePress(dice);
    if (leavesBy(press.value_or(dice.Pick(usualWays)))) return true;
  }
  return false;
}

void CheckWaysOut(Console& console) {
  constexpr int64_t mostWindows = 20;  // one may open the next as it goes
  for (int64_t left = 0; left < mostWindows; ++left) {
    Windows windows = small::AllOpenWindows();
    std::erase_if(windows, [](const auto& window) {
      return IsPartOfScene(*window) || !dynamic_cast<const game::HostWindow*>(window.get());  // or the host's own
    });
    if (windows.empty()) return;
    const int64_t top = windows.back()->GetWindowID();
    windows.clear();
    if (!CanLeave(console, top)) throw Fault(fmt::format("window {} cannot be left", NameOfWindow(top)));
  }
}

void Check(Console& console, Arguments&) {
  Session& session = console.session;
  const bool hadRealFrames = std::exchange(session.hasRealFrames, false);
  CheckIdleMinute(session);
  session.server.Behave(Manner::Honest);
  CheckWaysOut(console);
  session.hasRealFrames = hadRealFrames;
}

const Commands commands = {
    {.name = "server",
     .arguments = "MANNER [SEED]",
     .help = "makes it honest, ahead, far-ahead, moved-on, unreliable, mutating or inventing",
     .details = "ahead: it also names heroes, items and heads that the tables lack; far-ahead: hardly any others\n"
                "moved-on: the same player has gone on playing on another device\n"
                "unreliable: its answers come late, twice, never, refused, empty or cut off\n"
                "mutating: a few of their fields are dropped, doubled, unknown or huge\n"
                "inventing: they are made up from the schema\n"
                "Once it has not been honest, an error in the log fails no command.",
     .run = SetManner},
    {.name = "check",
     .help = "that an idle minute sends few requests, and that every open window can be left",
     .details = "It ends with an honest server and all windows closed.",
     .run = Check},
};

}  // namespace
}  // namespace demo
