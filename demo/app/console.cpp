/*
 * Plays a session line by line. Play reads the lines, PlayLine strips the comment, and Execute
 * runs the command and, if it acts, lets the game settle and prints what came of it. All of this
 * happens within Attempt, which turns exceptions, logged errors and the referee's findings into
 * one Failure. An interactive console prints the reason and goes on; any other stops and hands it
 * to the caller.
 */
#include "demo/app/console.h"
#include <istream>
#include "demo/app/screen.h"
#include "demo/app/words.h"
#include "host/small/log.h"

namespace demo {
namespace {

constexpr std::string_view whatToTry = R"(
Try:  open bag        any window, by its number or a part of its name; `windows` lists them
      press guanbi    a [button], as it is printed
      show            all that is on the screen
      help            the other commands)";

/// A comment takes a whole line, or begins at a "#" between blanks.
std::string_view WithoutComment(std::string_view line) {
  // "open bag # the usual one" becomes "open bag", while "press #3" stays whole, as its "#" has no
  // blank after it. If there is no comment, find answers npos and substr keeps the entire line.
  line = Trim(line);
  return line.starts_with('#') ? "" : Trim(line.substr(0, line.find(" # ")));
}

}  // namespace

// Members are initialised in the order of their declaration: session and printer come before the
// narrator that is given them, and the printer reads `options` before it is moved from.
Console::Console(std::ostream& output, Options options)
    : printer(output, options.hasColours),
      options_(std::move(options)),
      narrator_(session, printer, options_.isVerbose) {}

std::optional<std::string> Console::Start() {
  const auto failure = Attempt([this] {
    session.Start();
    Login(options_.player);
  });
  if (failure && !options_.isInteractive) return "the start: " + failure->reason;
  printer.PrintAside(whatToTry, Style::Faint);
  return std::nullopt;
}

std::optional<std::string> Console::Play(const ReadLine& readLine) {
  // The flag is checked before the next line is read, so nothing after `quit` is consumed.
  for (int64_t lineNumber = 1; !hasQuit_; ++lineNumber) {
    const std::optional<std::string> line = readLine();
    if (!line) break;
    if (!options_.isInteractive) Echo(*line);
    const auto failure = PlayLine(*line);
    if (failure && !options_.isInteractive) {
      return fmt::format("line {}, {}: {}", lineNumber, Trim(*line), failure->reason);
    }
  }
  return std::nullopt;
}

std::optional<std::string> Console::Play(std::istream& input) {
  return Play([&input] {
    std::string line;
    return std::getline(input, line) ? std::optional(line) : std::nullopt;
  });
}

std::optional<Failure> Console::PlayLine(std::string_view line) {
  return Attempt([&] { Execute(WithoutComment(line)); });
}

std::optional<Failure> Console::Attempt(const std::function<void()>& work) {
  using enum Failure::Kind;
  // `using enum` makes a bare Fault the kind of failure, so the exception is caught as
  // demo::Fault. It has its own handler ahead of the general one, which would report it as a mere
  // failed command.
  std::optional<Failure> failure;
  try {
    work();
  } catch (const demo::Fault& fault) {
    failure = {Fault, fault.what()};
  } catch (const std::exception& error) {
    failure = {Command, error.what()};
  }
  narrator_.SumUp();
  const std::vector<std::string> errors = host::small::TakeErrors();
  // The referee is asked even if the work succeeded, and its finding replaces whatever the work
  // has thrown.
  if (const auto fault = referee_.FindFault(errors)) failure = {Fault, *fault};
  if (failure && options_.isInteractive) printer.PrintAside(failure->reason, Style::Error);
  // A logged error outranks a failed command but not a fault, and it counts for nothing once the
  // server has misbehaved, since errors are then to be expected.
  if (errors.empty() || session.server.HasMisbehaved() || (failure && failure->kind == Fault)) return failure;
  return Failure{LoggedError, "the game has logged an error: " + errors.front()};
}

void Console::Echo(std::string_view line) {
  if (WithoutComment(line).empty())
    printer.PrintAside(line, Style::Faint);
  else
    printer.PrintAside(fmt::format("> {}", Trim(line)), Style::Strong);
}

void Console::Execute(std::string_view line) {
  if (line.empty()) return;
  Arguments arguments(line);
  if (!Run(arguments).acts) return;
  session.Settle();
  PrintOutcome();
}

const Command& Console::Run(Arguments& arguments) {
  const Command& command = CommandNamed(arguments.TakeWord("the command"));
  // A command that declares no arguments is checked here, before it runs; those that declare some
  // have to check the end themselves.
  if (command.arguments.empty()) arguments.RequireEnd();
  if (command.name != "expect") printer.Forget();
  command.run(*this, arguments);
  narrator_.CatchUp();
  return command;
}

void Console::PrintOutcome() {
  if (options_.showsWindows) outlook_.PrintChanges(printer);
  narrator_.SumUp();
  if (!TopWindow()) printer.Print("Scene: " + NameOfScene(), Style::Faint);
  PrintIndicator(printer);
}

void Console::Login(std::string_view player) {
  session.Login(player);
  if (options_.showsWindows) outlook_.Restart(printer);
  PrintOutcome();
}

}  // namespace demo
