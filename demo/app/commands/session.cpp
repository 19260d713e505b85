// Time, the server, and the console itself.
#include "demo/app/console.h"
#include "demo/app/words.h"

namespace demo {
namespace {

void Wait(Console& console, Arguments& arguments) {
  const auto duration = ToDuration(arguments.TakeText());
  if (!duration) Fail("a time is written like 2, 0.5, 90m, 3h or 1d");
  console.session.Wait(*duration);
  console.PrintOutcome();
}

void Login(Console& console, Arguments& arguments) { console.Login(arguments.TakeText()); }

void ReplaceAnswer(Console& console, Arguments& arguments) {
  const std::string subject = arguments.TakeWord("the request");
  console.session.server.Replace(ToInteger(subject) ? "Protocol" + subject : subject, arguments.TakeText());
}

void Push(Console& console, Arguments& arguments) {
  const int64_t messageId = arguments.TakeNumber("the message");
  const std::string fields = arguments.TakeText();
  console.session.server.Push(messageId, fields);
}

void Help(Console& console, Arguments&) {
  constexpr size_t column = 26;
  for (const Command& command : AllCommands()) {
    const std::string usage = fmt::format("{} {}", command.name, command.arguments);
    const bool isLong = usage.size() >= column;
    if (isLong) console.printer.Print("  " + usage);
    console.printer.Print(fmt::format("  {:{}}{}", isLong ? "" : usage, column, command.help));
  }
  console.printer.Print("The game's time stands still between commands. A # begins a comment.", Style::Faint);
}

const Commands commands = {
    {.name = "wait", .arguments = "SECONDS", .help = "lets time pass; also 90m, 3h, 1d", .run = Wait},
    {.name = "login", .arguments = "PLAYER", .help = "anew, as " + Enumerate(PlayerNames()), .run = Login},
    {.name = "answer",
     .arguments = "REQUEST [JSON]",
     .help = R"(in place of the server's files: answer 2402 {"refuse": 3})",
     .run = ReplaceAnswer},
    {.name = "push",
     .arguments = "MESSAGE [JSON]",
     .help = "the server sends it, with these fields or those of its files",
     .run = Push,
     .acts = true},
    {.name = "help", .help = "this list", .run = Help},
    {.name = "quit", .help = "ends the session", .run = [](Console& console, Arguments&) { console.Quit(); }},
};

}  // namespace
}  // namespace demo
