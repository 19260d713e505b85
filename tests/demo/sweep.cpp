/*
 * Tries the examples of the registered windows and presses their buttons, for tests that claim
 * something about every window. AddSweep lists one test per window; when it runs, TryExample opens
 * each example in a copy of the world and hands it to the caller's check. The checks can use
 * PressAll, which presses one button of each type and records the requests through the server's
 * onExchange, or ListSenders, which keeps the types that sent something.
 */
#include "tests/demo/sweep.h"
#include <set>
#include <utility>
#include "demo/app/scene.h"
#include "demo/app/screen.h"
#include "demo/app/view/buttons.h"
#include "host/small/log.h"
#include "host/small/screen/input.h"
#include "host/small/screen/windows.h"

namespace demo {
namespace {

namespace small = host::small;

// Compares pairs, and false sorts before true: "back" comes after "zoom", while types of the same
// kind go by name.
struct WaysOutLast {
  static bool IsWayOut(const std::string& type) { return type == "guanbi" || type == "fanhui" || type == "back"; }
  bool operator()(const std::string& one, const std::string& other) const {
    return std::pair(IsWayOut(one), one) < std::pair(IsWayOut(other), other);
  }
};

/// The ways out last, so that the window is seldom opened again.
std::set<std::string, WaysOutLast> ButtonTypesOf(game::WindowId window) {
  std::set<std::string, WaysOutLast> types;
  if (const auto layer = FindOpen(window)) {
    for (const ButtonPlace& place : ListButtons(*layer)) types.insert(place.type);
  }
  return types;
}

/// Does nothing when there is none. Answers whether the window is open.
bool PressFirst(game::WindowId window, const std::string& type) {
  const auto layer = FindOpen(window);
  const std::vector<ButtonPlace> places = layer ? ListButtons(*layer) : std::vector<ButtonPlace>();
  const auto place = std::ranges::find(places, type, &ButtonPlace::type);
  if (place != places.end()) small::PressButton(*place->node, type, place->id.value_or(0));
  // The layer was looked up before the press, so this is true even if the press has closed the
  // window or no button had the type.
  return layer != nullptr;
}

void Reopen(Session& session, const Example& example) {
  // Takes the delay away while the window opens, so that the raised latency of PressAll holds just
  // for the replies to its presses.
  const auto latency = std::exchange(session.server.latency, {});
  Open(example);
  session.Settle();
  session.server.latency = latency;
}

void TryExample(const Example& example, const Check& check) {
  Console& console = StartedConsole();
  const Ending ending = RunInCopy([&](const Tell& tell) {
    console.session.hasRealFrames = false;
    Open(example);
    console.session.Settle();
    // Throws away what opening the window has logged, so that the check sees its own errors.
    small::TakeErrors();
    tell(check(console, example));
  });
  const std::string failure = ending.LastWord();
  CHECK_MESSAGE(failure.empty(), "./run, then: open ", static_cast<int>(example.window), " ", example.name, "; ",
                failure, "\n", ending.details);
}

}  // namespace

std::shared_ptr<host::ScriptLayer> FindOpen(game::WindowId window) {
  const Windows open = small::AllOpenWindows();
  const auto found = std::ranges::find(open, static_cast<int64_t>(window), &host::ScriptLayer::GetWindowID);
  return found == open.end() ? nullptr : *found;
}

void AddSweep(const AddTest& add, const char* file, std::string_view promise, const Check& check) {
  if (IsSanitized()) return;  // a sweep looks for faults of meaning, and takes many minutes there
  for (const game::WindowId window : game::GetRegisteredWindows()) {
    // Copies window and check, since the test runs later; the examples are not looked up before
    // then.
    add(file, fmt::format("window {} {}", NameOfWindow(static_cast<int64_t>(window)), promise), [=] {
      for (const Example& example : ExamplesOf(window)) TryExample(example, check);
    });
  }
}

void PressAndConfirm(const Example& example, const std::string& type) {
  PressFirst(example.window, type);
  PressFirst(game::WindowId::ConfirmDialog, "confirm");
}

std::vector<std::string> PressAll(Session& session, const Example& example, std::chrono::milliseconds apart) {
  const std::string scene = NameOfScene();
  std::vector<std::string> presses, requests;
  session.server.onExchange = [&](const Exchange& exchange) {
    if (exchange.isRequest) requests.push_back(fmt::format("{} {{{}}}", exchange.name, exchange.fields));
  };
  for (const std::string& type : ButtonTypesOf(example.window)) {
    if (apart.count() > 0 || !game::IsWindowShow(example.window)) Reopen(session, example);
    // Comes after Reopen, so that requests sent by opening the window are not put down to the
    // button.
    requests.clear();
    // A press that has led to another scene ends the round, as does a window that could not be
    // opened again.
    if (NameOfScene() != scene || !PressFirst(example.window, type)) break;
    PressFirst(game::WindowId::ConfirmDialog, "confirm");
    presses.push_back(fmt::format("press {}: {}", type, fmt::join(requests, ", ")));
    // With `apart` at 100 ms, the replies to the second button take 100 ms longer than those to
    // the first, and those to the third 200 ms longer.
    session.server.latency += apart;
  }
  // The callback refers to `requests`, which ends with this function.
  session.server.onExchange = nullptr;
  return presses;
}

std::vector<std::string> ListSenders(Session& session, const Example& example) {
  return RunInCopy([&](const Tell& tell) {
           for (const std::string& press : PressAll(session, example)) {
             // Takes "press buy: Protocol2402 {...}" apart: the type starts after the 6 characters
             // of "press ", and with the colon at 9 it is 3 long. Nothing after ": " means that
             // nothing was sent.
             const size_t colon = press.find(": ");
             if (press.size() > colon + 2) tell(press.substr(6, colon - 6));
           }
         })
      .notes;
}

}  // namespace demo
