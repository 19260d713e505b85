// Each file of demo/<area>/sessions/ is a test of its own, under the file's name.
#include <sstream>
#include "demo/app/world_copy.h"
#include "tests/support/started_console.h"

namespace demo {
namespace {

// Plays the file's lines as console commands in a copy of the process, so the shared console stays
// as it was for the next test. The end of the file ends the play, and a failure is told last,
// where LastWord finds it.
void PlaySession(const std::filesystem::path& file) {
  Console& console = StartedConsole();
  const Ending ending = RunInCopy([&](const Tell& tell) {
    std::istringstream input(ReadFile(file));
    const auto failure = console.Play([&] {
      tell("");
      std::string line;
      return std::getline(input, line) ? std::optional(line) : std::nullopt;
    });
    if (failure) tell(*failure);
  });
  const std::string failure = ending.LastWord();
  CHECK_MESSAGE(failure.empty(), failure, "\n", ending.details, "./run < ", NameOfFile(file), " shows the way there");
}

[[maybe_unused]] const bool areListed = ListsTests([](const AddTest& add) {
  for (const auto& file : FilesOfAreas(DemoDirectory(), "sessions", ".txt")) {
    // Captures the path by value, because the test runs after this loop has ended.
    add(NameOfFile(file), NameOfFile(file), [file] { PlaySession(file); });
  }
});

}  // namespace
}  // namespace demo
