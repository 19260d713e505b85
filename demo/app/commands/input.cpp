// What a player does with a finger.
#include "host/small/screen/input.h"
#include "demo/app/console.h"
#include "demo/app/targets.h"
#include "host/small/screen/touch.h"
#include "host/small/screen/windows.h"
#include "ui/view.h"

namespace demo {
namespace {

namespace small = host::small;

// The arguments are taken and checked before the button is sought. With twice, both presses happen
// here with no waiting or settling between them.
void Press(Console&, Arguments& arguments) {
  // A button without a type is typed as noType and sought under the empty one.
  const std::string word = arguments.TakeWord("the button's type"), type = word == noType ? "" : word;
  const Target target = TakeTarget(arguments);
  const bool isTwice = arguments.TakeIf("twice");
  arguments.RequireEnd();
  RequireFreeScreen();
  const ButtonPlace place = FindTarget(type, target);
  // The first press may destroy the button, for instance by closing its window. The weak pointer
  // tells whether it still exists without keeping it alive.
  const auto life = place.node->weak_from_this();
  // A button that has no id is pressed with 0.
  const auto press = [&] { return small::PressButton(*place.node, type, place.id.value_or(0)); };
  if (!press()) Fail("the button is disabled");
  if (isTwice && !life.expired()) press();
}

host::GUIScrollSlider& ListOf(const Target& target) {
  int64_t passed = 0;
  for (host::GUIScrollSlider* list : InSight<host::GUIScrollSlider>(target.windows)) {
    // passed goes up just for a list whose path fits, so nth 2 is the second that fits; without
    // nth it is the first.
    if (PathOf(*list).ends_with(target.which.at) && ++passed == target.nth.value_or(1)) return *list;
  }
  Fail("no such list is shown");
}

void Scroll(Console&, Arguments& arguments) {
  const bool isBack = arguments.TakeIf("up");
  // Down is the default, so the word is merely taken out of the way.
  if (!isBack) arguments.TakeIf("down");
  const Target target = TakeTarget(arguments);
  arguments.RequireEnd();
  RequireFreeScreen();
  host::GUIScrollSlider& list = ListOf(target);
  // A row wins over up and down, which then have no effect.
  if (const auto row = target.which.row) {
    // Of 5 rows, 0 to 4 pass; an empty list refuses every number.
    if (*row < 0 || *row >= list.getRowCount()) Fail("the list has {} rows, counted from 0", list.getRowCount());
    return small::RunTurn("scrolling", [&] { list.jumpToRow(*row); });
  }
  const bool isSideways = list.getDirection() == host::GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT;
  // A page is the list's content size along its direction: with a height of 300 it moves by 300,
  // or by -300 for up.
  const double page = isSideways ? list.getContentSize().width : list.getContentSize().height;
  if (!small::ScrollList(list, isBack ? -page : page)) Fail("the list cannot be scrolled");
}

void Type(Console&, Arguments& arguments) {
  const auto number = arguments.TakeIf("box") ? std::optional(arguments.TakeNumber("the box")) : std::nullopt;
  RequireFreeScreen();
  const auto boxes = InSight<host::engine::EditBox>(WindowsInReach());
  if (boxes.empty()) Fail("no edit box is shown");
  // The conditional binds last: with a number its range is tested, without one there must be a
  // single box. Of three boxes, box 3 passes and becomes index 2, while box 0, box 4 and no number
  // at all fail.
  if (number ? *number < 1 || *number > std::ssize(boxes) : boxes.size() > 1) {
    Fail("there are box 1 to box {}", boxes.size());
  }
  small::TypeText(*boxes[static_cast<size_t>(number.value_or(1) - 1)], arguments.TakeText());
}

/// A window that any tap closes takes it as a button; any other lies beside the finger.
void TouchAnywhere() {
  const Windows windows = WindowsInReach();
  // Just the first window in reach is searched, and front must not be called when there is none.
  const auto places = windows.empty() ? std::vector<ButtonPlace>{} : FindButtons(*windows.front(), game::anyButton);
  if (places.empty()) return small::TouchOutside();
  small::PressButton(*places.front().node, game::anyButton);
}

void Touch(Console&, Arguments& arguments) {
  RequireFreeScreen();
  if (arguments.IsEmpty()) return TouchAnywhere();
  if (arguments.TakeIf("outside")) {
    arguments.RequireEnd();
    return small::TouchOutside();
  }
  const auto x = static_cast<double>(arguments.TakeNumber("x"));
  const auto y = static_cast<double>(arguments.TakeNumber("y"));
  arguments.RequireEnd();
  small::TouchScreen({x, y});
}

// Tries the key first. The search for back buttons serves the message alone: none of them is
// pressed.
void Back(Console&, Arguments&) {
  RequireFreeScreen();
  if (small::PressBackKey()) return;
  const Windows windows = WindowsInReach();
  const bool hasButton = std::ranges::any_of(windows, [](const auto& w) { return !FindButtons(*w, "back").empty(); });
  Fail("no open window takes the back key{}", hasButton ? "; the button is `press back`" : "");
}

const Commands commands = {
    {.name = "press",
     .arguments = "TYPE [id N] [row N] [at PATH] [nth N] [in WINDOW] [twice]",
     .help = "a [button], in the topmost window that has one of the type",
     .details = "TYPE        \"\" for one that is printed as []\n"
                "id N        as it is printed, [xuanze id 2], or the number of a cell in its row\n"
                "row N       of its list, from 0; it is scrolled into sight\n"
                "at PATH     the end of the path of the node that it is printed at\n"
                "nth N       of those that are still alike, from 1\n"
                "in WINDOW   even if a popup covers that\n"
                "twice       before the screen can be blocked",
     .run = Press,
     .acts = true},
    {.name = "scroll",
     .arguments = "[up | down | row N] [at PATH] [nth N] [in WINDOW]",
     .help = "the topmost list, by a page or to a row",
     .run = Scroll,
     .acts = true},
    {.name = "type", .arguments = "[box N] TEXT", .help = "into the topmost edit box", .run = Type, .acts = true},
    {.name = "touch",
     .arguments = "[outside | X Y]",
     .help = "the screen, beside what is open, or at a point",
     .run = Touch,
     .acts = true},
    {.name = "back", .help = "the back key", .run = Back, .acts = true},
};

}  // namespace
}  // namespace demo
