// The server names heroes, items and heads that the tables lack, as after an update. That costs one picture, not the
// row, the list or the record: see "What time does to a screen" in the README. A row that is asked for all the same
// raises an error.
#include "core/scenes.h"
#include "demo/app/examples.h"
#include "demo/app/scene.h"
#include "demo/app/server/messages.h"
#include "demo/app/world_copy.h"
#include "host/small/log.h"
#include "host/small/runtime.h"
#include "tests/support/started_console.h"

namespace demo {
namespace {

namespace small = host::small;

// The command is only text for the report, so that a reader can repeat the step by hand; what the
// test does is in take.
struct Step {
  std::string command;  // of ./run
  game::Action take;
};
using Steps = std::vector<Step>;

// Joins the errors logged since the last call, and gives "" if there are none. Those that begin
// with "an example: " are dropped first, as they do not count as faults here.
std::string TakeFaults() {
  constexpr std::string_view hasNothingToOpen = "an example: ";
  std::vector<std::string> errors = small::TakeErrors();
  std::erase_if(errors, [&](const std::string& error) { return error.starts_with(hasNothingToOpen); });
  return fmt::to_string(fmt::join(errors, "; "));
}

void ReturnToCity() {
  constexpr host::SCENE_TYPE city = host::SCENE_TYPE::SCENE_MAIN_CITY;
  game::CloseAllWindows();
  // The scene is replaced only from elsewhere; in the city, closing the windows is enough.
  if (!game::IsInScene(city)) game::ReplaceScene(city);
}

/// Takes them in one world, each from the city.
void TakeSteps(Manner manner, const Steps& steps) {
  static constexpr std::string_view isFine = "fine";
  Session& session = StartedConsole().session;
  // Runs in a copy of the started world, so neither the server's manner nor a crash reaches other
  // tests. The notes sent by tell are what comes back.
  const Ending ending = RunInCopy([&](const Tell& tell) {
    const auto tellOf = [&](const std::string& command) {
      const std::string faults = TakeFaults();
      // Sends a note even when all is well, because the number of notes later shows how far the
      // copy came.
      tell(faults.empty() ? isFine : fmt::format("{}: {}", command, faults));
    };
    session.hasRealFrames = false;
    // Set before the reconnect, so that the data of the new login already come from a server of
    // this manner.
    session.server.Behave(manner);
    session.Reconnect();
    tellOf("reconnect");
    for (const Step& step : steps) {
      step.take();
      session.Settle();
      tellOf(step.command);
      small::RunTurn("going home", ReturnToCity);
      session.Settle();
    }
  });
  std::vector<std::string> faults = ending.notes;
  if (!ending.crash.empty()) {
    // The first note belongs to the reconnect. With 3 notes, steps[0] and steps[1] have reported,
    // so the crash is laid to steps[2]. The minimum covers a crash on the last way home, when
    // there is one note more than there are steps.
    const size_t taken = std::min(ending.notes.size(), steps.size());
    faults.push_back(
        fmt::format("{}: {}\n{}", taken == 0 ? "reconnect" : steps[taken - 1].command, ending.crash, ending.details));
  }
  // Comes after the crash has been placed, which needs the "fine" notes for its count.
  std::erase(faults, isFine);
  CHECK_MESSAGE(faults.empty(), "./run, then: server ", NameOf(manner), "; reconnect; and one of these\n",
                fmt::to_string(fmt::join(faults, "\n")));
}

Steps OpenAll(const std::vector<game::WindowId>& windows) {
  Steps steps;
  for (const game::WindowId window : windows) {
    for (const Example& example : ExamplesOf(window)) {
      // The example is copied into the step, since the list it comes from is gone before the step
      // is taken.
      steps.push_back(
          {fmt::format("open {} {}", static_cast<int>(window), example.name), [example] { Open(example); }});
    }
  }
  return steps;
}

Steps PushAll() {
  Steps steps;
  for (const int64_t message : ServerMessageIds()) {
    // The session is looked up when the step runs, so the message is pushed inside the copy.
    steps.push_back({fmt::format("push {}", message), [message] { StartedConsole().session.server.Push(message); }});
  }
  return steps;
}

[[maybe_unused]] const bool areListed = ListsTests([](const AddTest& add) {
  std::map<int64_t, std::vector<game::WindowId>> hundreds;
  for (const game::WindowId window : game::GetRegisteredWindows()) {
    // Integer division forms the groups: window 212 falls under 2, in the test "windows 200 to 299
    // open".
    hundreds[static_cast<int64_t>(window) / 100].push_back(window);
  }
  for (const Manner manner : {Manner::Ahead, Manner::FarAhead}) {
    const auto addSteps = [&](const std::string& what, const std::function<Steps()>& list) {
      // The list is made only when the test runs, so listing the tests opens no examples.
      // Everything is captured by value, because the locals here are gone by then.
      add(__FILE__, fmt::format("{} when the server is {}", what, NameOf(manner)), [=] { TakeSteps(manner, list()); });
    };
    addSteps("messages are taken", PushAll);
    for (const auto& [hundred, windows] : hundreds) {
      addSteps(fmt::format("windows {}00 to {}99 open", hundred, hundred), [=] { return OpenAll(windows); });
    }
  }
});

}  // namespace
}  // namespace demo
