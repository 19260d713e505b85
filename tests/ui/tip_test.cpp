/*
 * Shows tips on the three floating layers and checks which layer each takes, what closes it, where
 * it lies and how long its callbacks work. ShowText puts up a short tip and Layers reads all three
 * layers back as one string, so a case can compare the whole stack at once.
 */
#include "ui/tip.h"
#include "host/small/screen/display.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using host::small::TouchScreen;
constexpr WindowId first = WindowId::FloatingLayer, second = WindowId::SecondFloatingLayer,
                   third = WindowId::ThirdFloatingLayer;

void ShowText(std::string_view text, const TipPlace& place = {}) {
  // The Tip object ends with this function, but what it has shown stays open on its layer.
  const Tip tip("tip.ani");
  tip.Text("label", text);
  tip.ShowAt({100, 100}, place);
}

/// What each of the three layers says, "-" for one that is closed.
std::string Layers() {
  std::string texts;
  for (const WindowId layer : {first, second, third}) texts += IsWindowShow(layer) ? Seen(layer).Text("label") : "-";
  return texts;
}

TEST_CASE_FIXTURE(Game, "a tip takes the first free layer, or replaces the highest that it may take") {
  // With one level, b may only take the first layer and replaces a. With two, c finds the second
  // free and d then replaces c. With three, e takes the third and f replaces e.
  const std::tuple<const char*, int, std::string> steps[] = {{"a", 3, "a--"}, {"b", 1, "b--"}, {"c", 2, "bc-"},
                                                             {"d", 2, "bd-"}, {"e", 3, "bde"}, {"f", 3, "bdf"}};
  for (const auto& [text, levels, layers] : steps) {
    ShowText(text, {.levels = levels});
    CHECK(Layers() == layers);
  }
  CHECK_FALSE(Seen(first).Says("a"));
  CloseWindow(third);
  CHECK(Layers() == "bd-");
}

TEST_CASE_FIXTURE(Game, "one touch or the event closes all tips, and the first layer says so") {
  for (const char* text : {"a", "b", "c"}) ShowText(text, {.levels = 3});
  SUBCASE("a touch, also on a tip without a background") { TouchScreen({110, 110}); }
  SUBCASE("the event") { PushEvent(EVENT_TYPE::e_event_type_close_floating_window); }
  CHECK(Layers() == "---");
  // Three tips have closed, yet the event is sent once and not for each layer.
  CHECK(CountEvents(EVENT_TYPE::e_event_type_close_tip_window) == 1);
}

TEST_CASE_FIXTURE(Game, "a touch on the background leaves a tip open once it has unfolded") {
  host::small::LayoutNode("tip.ani", "bg").size = host::Size{50, 50};
  const auto staysOpen = [](milliseconds wait, host::Point touch) {
    const Tip tip("tip.ani");
    tip.Play("sparkle", "short");
    // Gives the part's animation a head start, so that it can end before "open" does; its end must
    // not count as the tip's unfolding.
    Wait(250ms);
    tip.Play("", "open");
    tip.ShowAt({100, 100}, {.tipsBg = "bg", .levels = 1});
    Wait(wait);
    TouchScreen(touch);
    return IsWindowShow(first);
  };
  // The order matters: this tip stays open, so the next call replaces one whose box was already
  // known. After 400 ms the new tip is still unfolding, and the same touch closes it.
  CHECK(staysOpen(1s, {140, 140}));
  CHECK_FALSE_MESSAGE(staysOpen(400ms, {140, 140}),
                      "neither the last tip's box counts nor the end of a part's animation");
  CHECK_FALSE(staysOpen(1s, {160, 140}));
}

TEST_CASE_FIXTURE(Game, "a tip closes as the touch begins, unless it waits for its end") {
  for (const bool isTouchEndClose : {false, true}) {
    ShowText("a", {.isTouchEndClose = isTouchEndClose});
    // A tip that closes at once leaves no window to take the touch; one that waits takes it and
    // stays until EndTouch.
    const auto taker = host::small::BeginTouch({1, 1}).window;
    CHECK(IsWindowShow(first) == isTouchEndClose);
    CHECK((taker != nullptr) == isTouchEndClose);
    host::small::EndTouch();
    CHECK_FALSE(IsWindowShow(first));
  }
}

TEST_CASE_FIXTURE(Game, "a tip beside a node stays on the screen on the sides to which it extends") {
  const auto parent = host::NEAnimNode::createNodeFromFile("icon.ani");
  parent->setPosition(20, 330);
  // The parent and the offset give (30, 335). A board of 200 by 100 that extends to the left needs
  // x = 200, and one that extends upwards is lowered to 260, so that its top is at 360. To the
  // right and downwards there is room, so 30 and 335 stay.
  const std::tuple<host::Point, double, double> cases[] = {{{1, 0}, 200, 260}, {{1, 1}, 200, 335}, {{0, 1}, 30, 335}};
  for (const auto& [anchor, x, y] : cases) {
    const Tip tip("tip.ani");
    tip.Node("board").setContentSize(200, 100);
    tip.Node("board").setAnchorPoint(anchor);
    tip.ShowBeside(View(*parent), {.offsetPos = {10, 5}, .board = "board"});
    CHECK(tip.OnScreen().x == x);
    CHECK(tip.OnScreen().y == y);
  }
  const Tip centred("tip.ani");
  centred.ShowCentred({.levels = 1});
  CHECK(centred.OnScreen().x == GetScreenCenter().x);
}

TEST_CASE_FIXTURE(Game, "texts are stacked on their board, whether they lie inside it or beside it") {
  const Tip tip("tip.ani");
  tip.Place("board", {50, 20});
  tip.Anchor("board", {1, 1});
  tip.Anchor("board/title", {0.5, 1});
  tip.Place("text", {7, 0});
  tip.Text("board/title", "one line");
  tip.Text("text", "two{N}lines");
  // The height is the sum of the gaps, one line of 12, two lines of 24 and the 8 at the end: 59.
  // The title hangs 10 below the top, at 49; the second text gives no x and keeps its 7.
  tip.FitBoard("board", {{.label = "board/title", .gap = 10, .x = 30}, {.label = "text", .gap = 5}}, 8);
  CHECK(tip.SizeOf("board").height == 10 + 12 + 5 + 24 + 8);
  CHECK(tip.PositionOf("board/title").x == 30);
  CHECK(tip.PositionOf("board/title").y == 59 - 10);
  CHECK(tip.PositionOf("text").x == 7);
  // This text is not inside the board, so the two are compared on the screen; the final 8 is the
  // space left below it.
  CHECK(tip.OnScreen("text").y == tip.OnScreen("board").y + 8);
}

TEST_CASE_FIXTURE(Game, "a reply reaches a tip only while that is there") {
  std::function<void(const char*)> onReply;
  {
    const Tip tip("tip.ani");
    // The view is captured by value because the Tip goes at the end of this block, before the
    // first reply arrives. Once "b" has replaced the tip, the wrapped callback does nothing.
    onReply = tip.WhileThere([view = View(tip)](const char* text) { view.Text("label", text); });
    tip.ShowCentred();
  }
  onReply("a");
  CHECK(Layers() == "a--");
  ShowText("b", {.levels = 1});
  onReply("c");
  CHECK(Layers() == "b--");
}

TEST_CASE_FIXTURE(Game, "a tip's list and buttons outlive whoever has built it, and a button may replace its own tip") {
  std::weak_ptr<host::engine::Node> node;
  {
    const Tip tip("tip.ani");
    // A weak pointer watches the node without keeping it alive, so the last check shows that no
    // callback still holds the replaced tip.
    node = tip.Node().weak_from_this();
    const auto draw = [](const std::string& name, const Row& row) {
      // The name is copied, since the button is pressed long after draw has returned. With one
      // level, the new tip must replace the very tip whose button is running this action.
      row.OnButton("pick", [name] { ShowText(name, {.levels = 1}); });
    };
    tip.ShowList("slider", {.row = "row.ani", .rowHeight = 300}, Texts{"x", "y", "z"}, draw);
    tip.ShowCentred();
  }
  CHECK(Seen(first).RowCount() == 3);
  Seen(first).Row(2).Press("pick");
  CHECK(Layers() == "z--");
  CHECK(node.expired());
}

}  // namespace
}  // namespace game
