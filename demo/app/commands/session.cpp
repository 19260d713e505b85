// Time, the server, and the console itself.
#include "demo/app/console.h"
#include "demo/app/words.h"
#include "host/game_script_handler.h"
#include "host/small/http.h"
#include "host/small/screen/node_tree.h"
#include "host/windows.h"

namespace demo {
namespace {

// Prints the outcome itself, like Quickly and Reconnect; the entries of these three do not set
// acts.
void Wait(Console& console, Arguments& arguments) {
  const auto duration = arguments.TakeDuration();
  arguments.RequireEnd();
  console.session.Wait(duration);
  console.PrintOutcome();
}

// Moves the server's clock alone; unlike Wait, it does not have the session wait. jump 1d adds the
// whole day in one go.
void Jump(Console&, Arguments& arguments) {
  const auto duration = arguments.TakeDuration();
  arguments.RequireEnd();
  host::small::SetServerTime(host::small::ServerTime() + duration);
}

void SetFrames(Console& console, Arguments& arguments) {
  const std::string speed = arguments.TakeText();
  // An unknown word fails before the setting is touched.
  if (speed != "slow" && speed != "real") Fail("frames are slow or real");
  console.session.hasRealFrames = speed == "real";
}

void SetPopups(Console& console, Arguments& arguments) {
  const std::string choice = arguments.TakeText();
  if (choice != "stay" && choice != "go") Fail("popups stay or go");
  console.session.dismissesPopups = choice == "go";
}

// What is left of the arguments is a whole command, which is run here. Its outcome is printed at
// once, with no waiting or settling in this function.
void Quickly(Console& console, Arguments& arguments) {
  console.Run(arguments);
  console.PrintOutcome();
}

void Login(Console& console, Arguments& arguments) { console.Login(arguments.TakeText()); }

void Reconnect(Console& console, Arguments&) {
  console.session.Reconnect();
  console.PrintOutcome();
}

void SetLatency(Console& console, Arguments& arguments) {
  const auto latency = arguments.TakeDuration();
  arguments.RequireEnd();
  // Nothing here sets it back, so latency 0 is needed to end the delay.
  console.session.server.latency = latency;
}

void ReplaceAnswer(Console& console, Arguments& arguments) {
  // A number means a protocol: 2402 becomes Protocol2402, while a name is used as typed. word is
  // declared first because subject is made from it.
  const std::string word = arguments.TakeWord("the request"), subject = ToInteger(word) ? "Protocol" + word : word;
  const bool isChange = arguments.TakeIf("with");
  const std::string json = arguments.TakeText();
  isChange ? console.session.server.Change(subject, json) : console.session.server.Replace(subject, json);
}

/// 12980, or as it is printed: Message12980.
int64_t TakeMessage(Arguments& arguments) {
  constexpr std::string_view prefix = "Message";
  const std::string word = arguments.TakeWord("the message");
  // Message12980 and 12980 both leave 12980. What is then no integer fails, and the error shows
  // the word as typed. number only views the characters of word, so word has to be a variable that
  // lives as long.
  const std::string_view number = std::string_view(word).substr(word.starts_with(prefix) ? prefix.size() : 0);
  if (const auto messageId = ToInteger(number)) return *messageId;
  Fail("{} is no message", word);
}

void Push(Console& console, Arguments& arguments) {
  const int64_t messageId = TakeMessage(arguments);
  const std::string fields = arguments.TakeText();
  console.session.server.Push(messageId, fields);
}

/// They lie in the login layer, which is covered once the game has begun.
void ShowNotices(Console& console, Arguments& arguments) {
  // Must be in place before the turn that asks for it. Doubled braces in the format stand for
  // single ones, and the text goes in unquoted, so it has to be a JSON list itself: [] gives
  // {"alert": true, "notices": []}.
  host::small::http.answers["http://localhost:8080/api/notice"] = {
      .body = fmt::format(R"({{"alert": true, "notices": {}}})", arguments.TakeText())};
  host::small::RunTurn("the notices", host::GameScriptHandler::callbackOnRequestNotice);
  // Gives the answer time to arrive and be shown before the children of the layer are printed.
  console.session.Settle();
  const auto login = host::WindowManager::GetCurrentWindowManager().GetWindowByID(host::WINDOW_TYPE::LAYER_LOGIN);
  for (const auto& shown : login->getChildren()) console.printer.Print(host::small::DescribeTree(*shown));
}

void ListCommands(Printer& printer) {
  constexpr size_t column = 26;
  for (const Command& command : AllCommands()) {
    const std::string usage = fmt::format("{} {}", command.name, command.arguments);
    // From 26 characters on, the usage gets a line of its own and the help starts below it at the
    // same column. answer REQUEST [[with] JSON] has 28 and is split; wait SECONDS has 12 and is
    // padded to 26.
    const bool isLong = usage.size() >= column;
    if (isLong) printer.Print("  " + usage);
    // The inner braces take the width from the argument after the padded text, so column must stay
    // second.
    printer.Print(fmt::format("  {:{}}{}", isLong ? "" : usage, column, command.help));
  }
  printer.Print("The game's time stands still between commands. A # begins a comment.", Style::Faint);
}

void Help(Console& console, Arguments& arguments) {
  Printer& printer = console.printer;
  if (arguments.IsEmpty()) return ListCommands(printer);
  const Command& command = CommandNamed(arguments.TakeText());
  // A command without arguments would otherwise leave a blank at the end.
  printer.Print(Trim(fmt::format("{} {}", command.name, command.arguments)), Style::Strong);
  // Joined and split again so that each line of either text gets the indent.
  for (const std::string& line : Split(command.help + '\n' + command.details, '\n')) printer.Print("  " + line);
}

void Quit(Console& console, Arguments&) { console.Quit(); }

// Built during start-up, so PlayerNames, which the help of login calls, must not need anything
// that is set up later. quit and exit share one function.
const Commands commands = {
    {.name = "wait",
     .arguments = "SECONDS",
     .help = "lets time pass; also 90m, 3h, 1d",
     .details = "On a map and in a battle up to a minute passes frame by frame. A longer time is a leap, as when the\n"
                "game was in the background, and ends with some seconds of frames.",
     .run = Wait},
    {.name = "jump",
     .arguments = "TIME",
     .help = "sets the server's clock ahead, as if the device had slept: no timer runs",
     .run = Jump,
     .acts = true},
    {.name = "frames",
     .arguments = "slow | real",
     .help = "one a second on a map and in a battle, too, or sixty",
     .run = SetFrames},
    {.name = "quickly",
     .arguments = "COMMAND",
     .help = "lets no time pass after it: the next command comes before the reply",
     .details = "quickly press mai\nclose",
     .run = Quickly},
    {.name = "login", .arguments = "PLAYER", .help = "anew, as " + Enumerate(PlayerNames()), .run = Login},
    {.name = "reconnect",
     .help = "the connection was lost and is back: the data comes anew, the scene and its windows stay",
     .run = Reconnect},
    {.name = "latency",
     .arguments = "SECONDS",
     .help = "how much longer each answer takes from now on; after 20 s the game waits no more",
     .details = "latency 21\npress mai\nclose\nlatency 0\nwait 21",
     .run = SetLatency},
    {.name = "popups",
     .arguments = "stay | go",
     .help = "whether the next login leaves the offers open that greet the player",
     .run = SetPopups},
    {.name = "answer",
     .arguments = "REQUEST [[with] JSON]",
     .help = R"(in place of the server's files: answer 2402 {"refuse": 3})",
     .details = "It is written like a file of replies (demo/README.md). Without JSON the files count again.\n"
                "answer 3600 with {\"chapterTasks\": {\"isPass\": true}}   only these fields of the reply differ\n"
                "A list's entry is found by its first field, and [] empties the list.",
     .run = ReplaceAnswer},
    {.name = "push",
     .arguments = "MESSAGE [JSON]",
     .help = "the server sends it, with these fields or those of its files",
     .details = R"(push 12490 {"shopId": [1]})",
     .run = Push,
     .acts = true},
    {.name = "notices",
     .arguments = "JSON",
     .help = "shows the server's notices, as the host does before a login",
     .details = R"(notices [{"tab": "News", "title": "A new season", "content": "It begins on Monday."}])",
     .run = ShowNotices},
    {.name = "help", .arguments = "[COMMAND]", .help = "this list, or more about one of them", .run = Help},
    {.name = "quit", .help = "ends the session", .run = Quit},
    {.name = "exit", .help = "the same as quit", .run = Quit},
};

}  // namespace
}  // namespace demo
