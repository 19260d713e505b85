// Opening windows without the way that leads to them, and looking at them.
#include "host/small/screen/windows.h"
#include "demo/app/console.h"
#include "demo/app/examples.h"
#include "demo/app/screen.h"
#include "demo/app/words.h"

namespace demo {
namespace {

namespace small = host::small;

// The usual example of a window has an empty name, which nobody could type or read in a list, so
// it is left out: of "" and "daily" only "daily" remains.
std::vector<std::string> NamesOf(const std::vector<Example>& examples) {
  std::vector<std::string> names;
  for (const Example& example : examples) {
    if (!example.name.empty()) names.push_back(example.name);
  }
  return names;
}

void OpenExample(Console&, Arguments& arguments) {
  const int64_t window = WindowNamed(arguments.TakeWord("the window"));
  const std::string name = arguments.TakeText();
  const std::vector<Example> examples = ExamplesOf(static_cast<game::WindowId>(window));
  // ExamplesOf adds a plain opener when nothing is registered, so begin() points at an example for
  // every window. Registered ones come sorted by name, which puts the unnamed one first; if all
  // have names, the first in that order is opened.
  const auto example = name.empty() ? examples.begin() : std::ranges::find(examples, name, &Example::name);
  if (example == examples.end()) Fail("the named examples of this window are: {}", Enumerate(NamesOf(examples)));
  Open(*example);
}

void Close(Console&, Arguments& arguments) {
  const auto window = arguments.IsEmpty() ? TopWindow() : FindOpenWindow(arguments.TakeText());
  // TopWindow answers null when nothing lies over the scene, so this has to come before the window
  // is asked for its ID.
  if (!window) Fail("no window covers the scene");
  // The window is closed by its ID through the window manager and not by a tap, so a blocked
  // screen does not get in the way.
  small::RunTurn("closing", [&] { host::WindowManager::GetCurrentWindowManager().CloseWindow(window->GetWindowID()); });
}

void ListWindows(Console& console, Arguments& arguments) {
  // Without a word this is empty, and an empty text is found in every line, so all windows are
  // listed.
  const std::string wanted = ToLower(arguments.TakeText());
  for (const game::WindowId window : game::GetRegisteredWindows()) {
    const std::vector<std::string> examples = NamesOf(ExamplesOf(window));
    std::string line = fmt::format("{:6} {}", static_cast<int>(window), game::GetWindowName(window));
    // The word is compared with the number and the name, before examples and "(open)" are added:
    // "50" finds window 500, while "open" does not find a window merely because it is open.
    if (ToLower(line).find(wanted) == line.npos) continue;
    if (!examples.empty()) line += "  examples: " + Enumerate(examples);
    if (game::IsWindowShow(window)) line += "  (open)";
    console.printer.Print(line);
  }
}

void Show(Console& console, Arguments& arguments) {
  if (arguments.IsEmpty()) return PrintScreen(console.printer);
  const auto window = FindOpenWindow(arguments.TakeText());
  PrintWindow(console.printer, window->GetWindowID(), DescribeWindow(*window));
}

/// So that what is expected need not match the columns of the output.
std::string WithSingleBlanks(std::string_view text) { return fmt::format("{}", fmt::join(Split(text, ' '), " ")); }

/// The HUD names tasks, players and events, which would be taken for what the popup above it says.
bool IsCoveredPartOfHud(const std::shared_ptr<host::ScriptLayer>& window) {
  using enum game::WindowId;
  // Being part of the HUD is not enough: one of these windows that is still within reach is read
  // like any other. The count compares pointers, so it looks for this very window and not for one
  // of the same kind.
  const auto id = static_cast<game::WindowId>(window->GetWindowID());
  const bool isOfHud = id == HUD || id == ResourcesBar || id == TaskPreview || id == ChatPreview || id == PlayerInfoHud;
  return isOfHud && std::ranges::count(WindowsInReach(), window) == 0;
}

void Expect(Console& console, Arguments& arguments) {
  const bool isWanted = !arguments.TakeIf("no");
  const std::string text = WithSingleBlanks(arguments.TakeText());
  // An empty text would be found in whatever is seen, so `expect` would always pass and `expect
  // no` would always fail.
  if (text.empty()) Fail("the text is missing");

  // Run does not clear the remembered output for `expect`, so several of them in a row can each
  // look at what the same earlier command has told.
  std::string seen = console.LastOutput() + DescribeScene();
  for (const auto& window : small::AllOpenWindows()) {
    if (IsCoveredPartOfHud(window)) continue;
    seen += fmt::format("Window {}\n{}", NameOfWindow(window->GetWindowID()), DescribeWindow(*window));
  }
  // Both sides are brought to single blanks before they are compared, so "Gold 120" matches a row
  // printed as "Gold     120".
  const bool isSeen = WithSingleBlanks(seen).find(text) != seen.npos;
  if (isWanted && !isSeen) Fail("\"{}\" is neither on the screen nor in the last output", text);
  if (!isWanted && isSeen) Fail("\"{}\" is on the screen or in the last output", text);
}

// Those marked `acts` change the game, so after them Console::Execute lets the session settle and
// prints the outcome. The others just look, and no time passes for them.
const Commands commands = {
    {.name = "open",
     .arguments = "WINDOW [EXAMPLE]",
     .help = "by its number or a part of its name, with example parameters",
     .details = "open bag\nopen 500 daily",
     .run = OpenExample,
     .acts = true},
    {.name = "close",
     .arguments = "[WINDOW]",
     .help = "the top window or another, even while the screen is blocked",
     .run = Close,
     .acts = true},
    {.name = "windows", .arguments = "[WORD]", .help = "those that can be opened", .run = ListWindows},
    {.name = "show", .arguments = "[WINDOW]", .help = "the open windows in whole, with their [buttons]", .run = Show},
    {.name = "expect",
     .arguments = "[no] TEXT",
     .help = "fails unless it is on the screen or in the last output",
     .details = "It looks at the scene, at all open windows but a covered HUD, and at what the last other command has "
                "told.",
     .run = Expect},
};

}  // namespace
}  // namespace demo
