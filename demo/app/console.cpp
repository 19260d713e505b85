#include "demo/app/console.h"
#include <istream>
#include "demo/app/screen.h"
#include "demo/app/words.h"

namespace demo {
namespace {

constexpr std::string_view prompt = "> ";

/// A comment takes a whole line, or begins at a "#" between blanks.
std::string_view WithoutComment(std::string_view line) {
  line = Trim(line);
  return line.starts_with('#') ? "" : Trim(line.substr(0, line.find(" # ")));
}

}  // namespace

Console::Console(std::ostream& output, Options options)
    : printer(output, options.hasColours),
      options_(std::move(options)),
      narrator_(session, printer, options_.isVerbose) {}

std::optional<std::string> Console::Start() {
  const auto failure = Attempt([this] {
    session.Start();
    Login(options_.player);
  });
  if (failure && !options_.isInteractive) return "the start: " + *failure;
  if (options_.isInteractive) printer.PrintAside("\nType help for the commands.", Style::Faint);
  return std::nullopt;
}

std::optional<std::string> Console::Play(std::istream& input) {
  std::string line;
  for (int64_t lineNumber = 1; !hasQuit_ && ReadLine(input, line); ++lineNumber) {
    const auto failure = Attempt([&] { Execute(WithoutComment(line)); });
    if (failure && !options_.isInteractive) return fmt::format("line {}, {}: {}", lineNumber, Trim(line), *failure);
  }
  return std::nullopt;
}

std::optional<std::string> Console::Attempt(const std::function<void()>& work) {
  std::optional<std::string> failure;
  try {
    work();
  } catch (const std::exception& error) {
    failure = error.what();
  }
  narrator_.SumUp();
  if (failure && options_.isInteractive) printer.PrintAside(*failure, Style::Error);
  const std::vector<std::string> errors = TakeRealErrors();
  return errors.empty() ? failure : "the game has logged an error: " + errors.front();
}

bool Console::ReadLine(std::istream& input, std::string& line) {
  if (options_.isInteractive) printer.Prompt(prompt);
  if (!std::getline(input, line)) {
    if (options_.isInteractive) printer.PrintAside("", Style::Plain);  // the shell's prompt gets a line of its own
    return false;
  }
  if (options_.isInteractive) return true;
  if (WithoutComment(line).empty())
    printer.PrintAside(line, Style::Faint);
  else
    printer.PrintAside(fmt::format("{}{}", prompt, Trim(line)), Style::Strong);
  return true;
}

void Console::Execute(std::string_view line) {
  if (line.empty()) return;
  Arguments arguments(line);
  const std::string name = arguments.TakeWord("the command");
  const auto command = std::ranges::find(AllCommands(), name, &Command::name);
  if (command == AllCommands().end()) Fail("there is no command \"{}\"; help lists them", name);
  if (command->arguments.empty()) arguments.RequireEnd();

  if (name != "expect") printer.Forget();
  command->run(*this, arguments);
  if (!command->acts) return;
  narrator_.CatchUp();
  session.Settle();
  PrintOutcome();
}

void Console::PrintOutcome() {
  narrator_.SumUp();
  PrintTopWindow(printer);
}

void Console::Login(std::string_view player) {
  session.Login(player);
  narrator_.SumUp();
  printer.Print("");
  PrintScreen(printer);
  for (const Command& command : AllCommands()) {
    Arguments none("");
    if (command.followsLogin) command.run(*this, none);
  }
}

}  // namespace demo
