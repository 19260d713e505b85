/*
 * Turns the words behind a command into one button on the screen, and a button back into such
 * words. TakeTarget() reads the words, FindTarget() chooses the window and FindIn() the button in
 * it, scrolling a list if it must. The way back is WordsFor(), on which PressesIn() builds whole
 * commands. What does not lead to exactly one button ends in Fail(), which does not return; the
 * code after it relies on that.
 */
#include "demo/app/targets.h"
#include "demo/app/words.h"
#include "host/small/globle_func.h"
#include "host/small/screen/node_tree.h"
#include "host/small/screen/windows.h"

namespace demo {
namespace {

namespace small = host::small;

std::string WordsFor(const ButtonPlace& place) {
  std::string words = place.type.empty() ? noType : place.type;
  if (place.id) words += fmt::format(" id {}", *place.id);
  if (place.row) words += fmt::format(" row {}", *place.row);
  if (!place.path.empty()) words += " at " + place.path;
  return words;
}

/// As they would have to be typed.
std::string EnumeratePlaces(const std::vector<ButtonPlace>& places, std::string_view type) {
  std::vector<std::string> choices;
  for (const ButtonPlace& place : places) {
    if (place.type == type) choices.push_back(WordsFor(place));
  }
  // Two buttons that both read "mai row 2" leave one entry in the set against two in the list, so
  // only nth can tell them apart.
  const bool areAlike = std::set(choices.begin(), choices.end()).size() < choices.size();
  return Enumerate(choices) + (areAlike ? "; nth N takes one of those that are alike" : "");
}

// Only rows on the screen are searched for buttons, so one further down has to be scrolled to
// first.
void BringRowIntoSight(const std::shared_ptr<host::ScriptLayer>& window, std::string_view type, int64_t row) {
  for (host::GUIScrollSlider* list : InSight<host::GUIScrollSlider>({window})) {
    if (row < 0 || row >= list->getRowCount() || small::RowOnScreen(*list, row)) continue;
    // The rows now on the screen stand for the rest: a list that shows no such button in them is
    // passed over. Only the first list that fits is scrolled.
    if (FindButtons(*list, type).empty()) continue;
    return small::RunTurn("scrolling", [&] { list->jumpToRow(row); });
  }
}

ButtonPlace FindIn(const std::shared_ptr<host::ScriptLayer>& window, const std::string& type, const Target& target) {
  std::vector<ButtonPlace> places = FindButtons(*window, type, target.which);
  if (places.empty() && target.which.row) {
    BringRowIntoSight(window, type, *target.which.row);
    places = FindButtons(*window, type, target.which);
  }
  const std::string name = NameOfWindow(window->GetWindowID());
  const int64_t nth = target.nth.value_or(1);
  // Also catches an empty result, as nth is 1 by default. The message then names all buttons of
  // the type in the window, not just those that fit the words.
  if (nth < 1 || nth > std::ssize(places)) {
    Fail("window {} has it only as {}", name, EnumeratePlaces(ListButtons(*window), type));
  }
  if (!target.nth && places.size() > 1) Fail("window {} has several: {}", name, EnumeratePlaces(places, type));
  return places[static_cast<size_t>(nth - 1)];
}

}  // namespace

// Stops at the first word that is none of its own and leaves it to the caller. A word given twice
// counts as given last.
Target TakeTarget(Arguments& arguments) {
  Target target;
  while (true) {
    if (arguments.TakeIf("row")) {
      target.which.row = arguments.TakeNumber("the row");
    } else if (arguments.TakeIf("id")) {
      target.which.id = arguments.TakeNumber("the id");
    } else if (arguments.TakeIf("at")) {
      target.which.at = arguments.TakeWord("the path");
    } else if (arguments.TakeIf("nth")) {
      target.nth = arguments.TakeNumber("nth");
    } else if (arguments.TakeIf("in")) {
      // Takes the place of all windows in reach, so that no other is searched.
      target.windows = {FindOpenWindow(arguments.TakeWord("the window"))};
    } else {
      return target;
    }
  }
}

ButtonPlace FindTarget(const std::string& type, const Target& target) {
  std::vector<std::string> others;
  auto windows = target.windows;  // the resource bar lies above the window that has opened it, but is seldom meant
  std::ranges::stable_partition(windows, [](const auto& window) { return !window->IsDefaultShow(); });
  for (const auto& window : windows) {
    for (const ButtonPlace& place : ListButtons(*window)) {
      // The first window with the type decides. If the id, row or path fits nothing there, the
      // search fails and does not go on to the windows below.
      if (place.type == type) return FindIn(window, type, target);
      if (std::ranges::count(others, place.type) == 0) others.push_back(place.type);
    }
  }
  const std::string choice =
      others.empty() ? "none is in reach, but `touch` or `back` may lead on" : "in reach are: " + Enumerate(others);
  // Searched only for a better message; a button found here is not pressed.
  for (const auto& window : small::AllOpenWindows()) {
    if (FindButtons(*window, type).empty()) continue;
    Fail("\"{}\" is in window {}, which is out of reach; {}", type, NameOfWindow(window->GetWindowID()), choice);
  }
  Fail("no button \"{}\" is shown; {}", type, choice);
}

std::string WordsFor(const ButtonPlace& place, host::ScriptLayer& window) {
  std::string words = WordsFor(place);
  // Searches with the very words that have just been made. If the button comes second among the
  // results, it gets "nth 2".
  const auto alike = FindButtons(window, place.type, {.id = place.id.value_or(0), .row = place.row, .at = place.path});
  if (alike.size() > 1) {
    words += fmt::format(" nth {}", 1 + (std::ranges::find(alike, place.node, &ButtonPlace::node) - alike.begin()));
  }
  return WindowsInReach().front().get() == &window ? words : fmt::format("{} in {}", words, window.GetWindowID());
}

std::vector<std::string> PressesIn(host::ScriptLayer& window) {
  std::map<std::string, std::string> byType;
  // The first button of each type is kept, as emplace() leaves an existing entry alone.
  for (const ButtonPlace& place : ListButtons(window)) byType.emplace(place.type, WordsFor(place, window));
  std::vector<std::string> presses;
  const std::string where = fmt::format(" in {}", window.GetWindowID());
  for (const auto& [type, words] : byType) presses.push_back("press " + words + (words.ends_with(where) ? "" : where));
  return presses;
}

std::string PathOf(const host::engine::Node& node) {
  const std::string above = node.getParent() ? PathOf(*node.getParent()) : "";
  // A node without a name adds neither a name nor a slash: "goods", "" and "slider" give
  // "goods/slider".
  return above + (above.empty() || node.getName().empty() ? "" : "/") + node.getName();
}

void RequireFreeScreen() {
  if (small::indicator.count > 0) Fail("the screen is blocked until the server has answered; wait lets time pass");
}

}  // namespace demo
