#include <editline/readline.h>
#include <unistd.h>
#include <clocale>
#include <iostream>
#include "demo/app/console.h"
#include "demo/app/words.h"

namespace {

constexpr int exitFailure = 1, exitMisuse = 2;

std::string Usage() {
  return fmt::format(
      R"(Starts the game layer in the small host, against the stand-in server of demo/, and takes commands.

  ./run [OPTION…]                  on a terminal; `help` lists the commands
  ./run [OPTION…] < SESSION.txt    from a file or a pipe; ends with status 1 at the first command that fails

  --player NAME    who logs in: {}
  --verbose        show the whole log, not only its warnings and errors
  --release        as the first option: run the optimised build
)",
      demo::Enumerate(demo::PlayerNames()));
}

/// With line editing and a history.
std::optional<std::string> ReadFromTerminal() {
  const std::unique_ptr<char, void (*)(void*)> line(readline("> "), std::free);
  if (!line) {
    std::cout << '\n';  // the shell's prompt gets a line of its own
    return std::nullopt;
  }
  if (*line) add_history(line.get());
  return line.get();
}

}  // namespace

int main(int count, char** values) {
  demo::Console::Options options{.isInteractive = isatty(STDIN_FILENO) == 1,
                                 .hasColours = isatty(STDOUT_FILENO) == 1 && !std::getenv("NO_COLOR")};
  const std::vector<std::string_view> arguments(values + 1, values + count);
  for (auto argument = arguments.begin(); argument != arguments.end(); ++argument) {
    if (*argument == "--verbose") {
      options.isVerbose = true;
    } else if (*argument == "--player" && argument + 1 != arguments.end() && demo::FindPlayer(argument[1])) {
      options.player = *++argument;
    } else {
      const bool isAsked = *argument == "--help" || *argument == "-h";
      (isAsked ? std::cout : std::cerr) << Usage();
      return isAsked ? 0 : exitMisuse;
    }
  }

  if (options.isInteractive) std::setlocale(LC_CTYPE, "");  // or the prompt takes nothing but ASCII
  demo::Console console(std::cout, options);
  auto failure = console.Start();
  if (!failure) failure = options.isInteractive ? console.Play(ReadFromTerminal) : console.Play(std::cin);
  if (!failure) return 0;
  std::cerr << "Failed at " << *failure << '\n';
  return exitFailure;
}
