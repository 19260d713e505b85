// What a player does with a finger.
#include "host/small/input.h"
#include "demo/app/buttons.h"
#include "demo/app/console.h"
#include "demo/app/screen.h"
#include "demo/app/words.h"
#include "host/small/globle_func.h"
#include "host/small/node_tree.h"
#include "host/small/touch.h"
#include "host/small/windows.h"

namespace demo {
namespace {

namespace small = host::small;

void RequireFreeScreen() {
  if (small::indicator.count > 0) Fail("the screen is blocked until the server has answered; wait lets time pass");
}

struct Target {
  Which which;
  Windows windows = WindowsInReach();
};

/// `[row N] [id N] [in WINDOW] [at PATH]`, in any order.
Target TakeTarget(Arguments& arguments) {
  Target target;
  while (true) {
    if (arguments.TakeIf("row")) {
      target.which.row = arguments.TakeNumber("the row");
    } else if (arguments.TakeIf("id")) {
      target.which.id = arguments.TakeNumber("the id");
    } else if (arguments.TakeIf("at")) {
      target.which.at = arguments.TakeWord("the path");
    } else if (arguments.TakeIf("in")) {
      target.windows = {OpenWindowNamed(arguments.TakeWord("the window"))};
    } else {
      arguments.RequireEnd();
      return target;
    }
  }
}

template <class Kind> std::vector<Kind*> ShownIn(const host::ScriptLayer& window) {
  std::vector<Kind*> nodes = small::FindAll<Kind>(window);
  std::erase_if(nodes, [](const Kind* node) { return !small::IsShown(*node); });
  return nodes;
}

// press

/// As they would have to be typed.
std::string EnumeratePlaces(const std::vector<ButtonPlace>& places) {
  std::vector<std::string> choices;
  for (const ButtonPlace& place : places) {
    std::string& choice = choices.emplace_back(place.type);
    if (place.id) choice += fmt::format(" id {}", *place.id);
    if (place.row) choice += fmt::format(" row {}", *place.row);
    if (!place.path.empty()) choice += " at " + place.path;
  }
  return Enumerate(choices);
}

void BringRowIntoSight(const host::ScriptLayer& window, std::string_view type, int64_t row) {
  for (host::GUIScrollSlider* list : ShownIn<host::GUIScrollSlider>(window)) {
    if (row < 0 || row >= list->getRowCount() || small::RowOnScreen(*list, row)) continue;
    if (FindButtons(*list, type).empty()) continue;
    return small::RunTurn("scrolling", [&] { list->jumpToRow(row); });
  }
}

void PressIn(host::ScriptLayer& window, const std::string& type, const Which& which) {
  if (which.row && FindButtons(window, type, which).empty()) BringRowIntoSight(window, type, *which.row);
  const std::vector<ButtonPlace> places = FindButtons(window, type, which);
  const std::string name = NameOfWindow(window.GetWindowID());
  if (places.empty()) Fail("window {} has it only as {}", name, EnumeratePlaces(FindButtons(window, type)));
  if (places.size() > 1) Fail("window {} has several: {}", name, EnumeratePlaces(places));
  if (!small::PressButton(*places.front().node, type, places.front().id.value_or(0))) Fail("the button is disabled");
}

void Press(Console&, Arguments& arguments) {
  const std::string type = arguments.TakeWord("the button's type");
  const Target target = TakeTarget(arguments);
  RequireFreeScreen();
  std::vector<std::string> others;
  for (const auto& window : target.windows) {
    const std::vector<ButtonPlace> places = ListButtons(*window);
    if (std::ranges::count(places, type, &ButtonPlace::type) > 0) return PressIn(*window, type, target.which);
    for (const ButtonPlace& place : places) {
      if (std::ranges::count(others, place.type) == 0) others.push_back(place.type);
    }
  }
  for (const auto& window : small::OpenWindows()) {
    if (FindButtons(*window, type).empty()) continue;
    Fail("\"{}\" is in window {}, which is out of reach; in reach are: {}", type, NameOfWindow(window->GetWindowID()),
         Enumerate(others));
  }
  Fail("no button \"{}\" is shown; in reach are: {}", type, Enumerate(others));
}

// scroll

/// "goods/slider"
std::string PathOf(const host::engine::Node& node) {
  const std::string above = node.getParent() ? PathOf(*node.getParent()) : "";
  return above + (above.empty() || node.getName().empty() ? "" : "/") + node.getName();
}

host::GUIScrollSlider& ListOf(const Target& target) {
  for (const auto& window : target.windows) {
    for (host::GUIScrollSlider* list : ShownIn<host::GUIScrollSlider>(*window)) {
      if (PathOf(*list).ends_with(target.which.at)) return *list;
    }
  }
  Fail("no such list is shown");
}

void Scroll(Console&, Arguments& arguments) {
  const bool isBack = arguments.TakeIf("up");
  if (!isBack) arguments.TakeIf("down");
  const Target target = TakeTarget(arguments);
  RequireFreeScreen();
  host::GUIScrollSlider& list = ListOf(target);
  if (const auto row = target.which.row) {
    if (*row < 0 || *row >= list.getRowCount()) Fail("the list has {} rows, counted from 0", list.getRowCount());
    return small::RunTurn("scrolling", [&] { list.jumpToRow(*row); });
  }
  const bool isSideways = list.getDirection() == host::GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT;
  const double page = isSideways ? list.getContentSize().width : list.getContentSize().height;
  if (!small::ScrollList(list, isBack ? -page : page)) Fail("the list cannot be scrolled");
}

// The others

void Type(Console&, Arguments& arguments) {
  const auto number = arguments.TakeIf("box") ? std::optional(arguments.TakeNumber("the box")) : std::nullopt;
  RequireFreeScreen();
  for (const auto& window : WindowsInReach()) {
    const auto boxes = ShownIn<host::engine::EditBox>(*window);
    if (boxes.empty()) continue;
    if (number ? *number < 1 || *number > std::ssize(boxes) : boxes.size() > 1) {
      Fail("window {} has box 1 to box {}", NameOfWindow(window->GetWindowID()), boxes.size());
    }
    small::TypeText(*boxes[static_cast<size_t>(number.value_or(1) - 1)], arguments.TakeText());
    return;
  }
  Fail("no edit box is shown");
}

void Touch(Console&, Arguments& arguments) {
  RequireFreeScreen();
  if (arguments.TakeIf("outside") || arguments.IsEmpty()) {
    arguments.RequireEnd();
    return small::TouchOutside();
  }
  const auto x = static_cast<double>(arguments.TakeNumber("x"));
  const auto y = static_cast<double>(arguments.TakeNumber("y"));
  arguments.RequireEnd();
  small::TouchScreen({x, y});
}

void Back(Console&, Arguments&) {
  RequireFreeScreen();
  if (!small::PressBackKey()) Fail("no open window takes the back key");
}

const Commands commands = {
    {.name = "press",
     .arguments = "TYPE [row N] [id N] [in WINDOW] [at PATH]",
     .help = "a [button], in the topmost window that has one of the type",
     .run = Press,
     .acts = true},
    {.name = "scroll",
     .arguments = "[up | down | row N] [in WINDOW] [at PATH]",
     .help = "the topmost list, by a page or to a row",
     .run = Scroll,
     .acts = true},
    {.name = "type", .arguments = "[box N] TEXT", .help = "into the topmost edit box", .run = Type, .acts = true},
    {.name = "touch",
     .arguments = "[outside | X Y]",
     .help = "the screen: outside the popups, or at a point",
     .run = Touch,
     .acts = true},
    {.name = "back", .help = "the back key", .run = Back, .acts = true},
};

}  // namespace
}  // namespace demo
