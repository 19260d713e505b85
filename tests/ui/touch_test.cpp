/*
 * Sends button events and touches to a blank Task window and checks gestures, holds, drags, knobs
 * and nested lists. The Touches fixture owns both the window and a Part on it, whose handlers
 * write to story, so a case can end the screen or the window's opening separately and see which
 * handlers fall silent.
 */
#include "host/small/platform.h"
#include "tests/support/blank_window.h"
#include "ui/drag.h"

namespace game {
namespace {

using enum host::NEButtonEvent;
using host::small::SendButtonEvent;
using Lines = Texts;

/// Opens the words of a constructor to the test.
struct Part final : Screen {
  explicit Part(WindowBase& window) : Screen(window) {}
  using Screen::OnButton, Screen::OnDrag;
};

struct Touches : Game {
  Action Note(const char* line) {
    return [this, line] { story.push_back(line); };
  }
  void Send(host::NEButtonEvent event, double x = 0) { SendButtonEvent(window.Node(), "item", 0, event, {x, 0}); }

  BlankWindow& window = OpenBlankWindow(WindowId::Task);
  // Held by a shared pointer so that a case can let the screen go with reset while its window
  // stays.
  std::shared_ptr<Part> part = std::make_shared<Part>(window);
  Lines story;
};

TEST_CASE_FIXTURE(Touches, "a button tells its gestures apart") {
  part->OnButton("item", Note("tap"));
  for (const auto& [gesture, line] : {std::pair(Gesture::Press, "press"),
                                      {Gesture::Drag, "drag"},
                                      {Gesture::Exit, "exit"},
                                      {Gesture::Enter, "enter"},
                                      {Gesture::Release, "release"},
                                      {Gesture::SlipOff, "slip"}}) {
    part->OnButton("item", gesture, Note(line));
  }
  // A screen takes one handler for a gesture of a button; a second one is an error and does not
  // replace the first.
  CHECK_THROWS(part->OnButton("item", Gesture::Press, [] {}));

  Seen(WindowId::Task).Press("item");
  // The exchange also empties story for the next sequence.
  CHECK(std::exchange(story, {}) == Lines{"press", "release", "tap"});
  for (const auto event : {NEButtonEventTouchDown, NEButtonEventDragExit, NEButtonEventDragOutside,
                           NEButtonEventDragEnter, NEButtonEventTouchUpOutside}) {
    Send(event);
  }
  // Lifting the finger outside gives a release and a slip, but no tap.
  CHECK(story == Lines{"press", "exit", "drag", "enter", "release", "slip"});
}

TEST_CASE_FIXTURE(Touches, "a button is held once, unless it is let go or its opening ends") {
  const Row row(window, *part);
  row.OnButton("item", Gesture::Hold, Note("held"));
  Send(NEButtonEventTouchDown);
  // Too short for a hold, so each subcase steps in while the hold is still pending.
  Wait(500ms);
  REQUIRE(story.empty());
  Lines expected;
  SUBCASE("still down") { expected = {"held"}; }
  SUBCASE("drawn again") {
    // Unlike the screen's own handlers, a row's may be set again. The hold that is already under
    // way keeps the action it began with.
    row.OnButton("item", Gesture::Hold, Note("another item"));
    expected = {"held"};
  }
  SUBCASE("let go") { Send(NEButtonEventTouchUpInside); }
  SUBCASE("let go elsewhere") { Send(NEButtonEventTouchUpOutside); }
  SUBCASE("left by the finger") { Send(NEButtonEventDragExit); }
  SUBCASE("opened anew") { OpenWindow(WindowId::Task); }
  // The window is still open here, so the end of the screen alone has to cancel the hold.
  SUBCASE("its screen has gone") { part.reset(); }
  Wait(2s);
  CHECK(story == expected);
}

TEST_CASE_FIXTURE(Touches, "a screen watches drags without taking them, for as long as it is there") {
  using host::small::TouchPhase;
  const auto note = [this](const char* phase) {
    return [this, phase](const Drag& drag) { story.push_back(fmt::format("{} {}", phase, drag.IsBeyond(10))); };
  };
  const auto drag = [this] {
    CHECK_FALSE(DispatchTouchToListeners(TouchPhase::Began, {{50, 50}, {50, 50}}, {&window.Node()}));
    // Moves 10 along both axes, which is not beyond 10: the axes count separately, as the diagonal
    // would be about 14. The end, 11 away along y, is beyond it.
    DispatchTouchToListeners(TouchPhase::Moved, {{50, 50}, {60, 60}});
    DispatchTouchToListeners(TouchPhase::Ended, {{50, 50}, {50, 39}});
  };
  part->OnDrag({.onMove = note("move"), .onEnd = note("end")});
  drag();
  part.reset();
  // The same touches again, now without the screen, must add nothing to story.
  drag();
  CHECK(story == Lines{"move false", "end true"});
  CHECK(window.Node().getChildren().empty());
}

TEST_CASE_FIXTURE(Touches, "a point of the screen is found on a node that is moved and scaled") {
  window.Anchor("slot", {0, 0});
  window.Node("slot").setContentSize(40, 20);
  window.Place("slot", {100, 10});
  window.Scale("slot", 2);
  const Offset corner = window.OnScreen("slot");
  // The scale of 2 makes 10 on the screen 5 on the node, and its 40 by 20 cover 80 by 40. The far
  // corner still belongs to the node, while one point further does not.
  CHECK(window.FromScreen("slot", {corner.x + 10, corner.y}).x == 5);
  CHECK(window.Contains("slot", {corner.x + 80, corner.y + 40}));
  CHECK_FALSE(window.Contains("slot", {corner.x + 81, corner.y + 40}));
  CHECK_FALSE(window.Contains("slot", {corner.x, corner.y - 1}));
}

TEST_CASE_FIXTURE(Touches, "a knob follows the finger, and waits at the end of its track for it to come back") {
  static constexpr KnobLayout knob{.button = "item", .knob = "knob", .fill = "fill", .track = 100};
  // A share of 0.1 on a track of 100 puts the knob at 10, where the drag picks it up.
  ShowKnob(window, knob, 0.1);
  OnKnobDrag(Row(window, *part), knob, [this](double share) { ShowKnob(window, knob, share); });
  Send(NEButtonEventTouchDown, 300.7);
  // From 300.7 to 340 counts as 40, as the fraction is dropped, so the knob goes from 10 to 50. At
  // 500 it stops at 100, and steps still count from 340: 350 keeps it at the end, 330 brings it
  // back by 10 to 90, and 100 takes it to 0.
  for (const auto& [finger, x] : {std::pair(340, 50), {500, 100}, {350, 100}, {330, 90}, {100, 0}}) {
    Send(NEButtonEventDragOutside, finger);
    CHECK(window.PositionOf("knob").x == doctest::Approx(x));
    CHECK(window.SizeOf("fill").width == doctest::Approx(x));
  }
}

host::GUIScrollSlider& ListAt(host::NEAnimNode& area) {
  // Relies on the list being the first child of its area; with no child, or one of another type,
  // this throws.
  return dynamic_cast<host::GUIScrollSlider&>(*area.getChildren().at(0));
}

// Gives each pack a list of its own with fifty rewards, which makes the nest of lists that the
// last case needs.
void DrawPack(const int&, const Row& row) {
  row.ShowList("rewards", {.row = "reward.ani"}, std::vector<int>(50), [](int, const Row&) {});
}

TEST_CASE_FIXTURE(Touches, "a drag out of a list starts where the finger has left it") {
  // The area has no list yet, and a drag out of it needs one, so the List below has to be made
  // before OnDragOut is called.
  CHECK_THROWS(OnDragOut(*part, "store", {}));
  const List<int> store(*part, "store", {.row = "pack.ani"}, DrawPack);
  const auto note = [this](const char* phase) {
    return [this, phase](const Drag& drag) { story.push_back(fmt::format("{} {}", phase, drag.Distance().y)); };
  };
  OnDragOut(*part, "store", {.onBegin = note("begin"), .onMove = note("move"), .onEnd = note("end")});
  auto& list = ListAt(window.Node("store"));
  // The list's upper edge on the screen; the touches below are given relative to it.
  const host::Point top = list.convertToWorldSpace({5, list.getContentSize().height});

  host::small::BeginTouch({top.x, top.y - 40}, {&list});
  host::small::MoveTouch({top.x, top.y - 5});
  CHECK(story.empty());
  // The move to 5 below the edge was still inside. The drag begins at 20 above, so 50 gives 30 and
  // -10 gives -30. Coming back into the list does not end it.
  for (const double above : {20, 50, -10}) host::small::MoveTouch({top.x, top.y + above});
  host::small::EndTouch();
  CHECK(std::exchange(story, {}) == Lines{"begin 0", "move 30", "move -30", "end -30"});

  host::small::BeginTouch({top.x, top.y - 40}, {&list});
  host::small::MoveTouch({top.x, top.y + 70});
  // Closing the window drops the drag: lifting the finger afterwards reports no end.
  CloseWindow(WindowId::Task);
  host::small::EndTouch();
  CHECK(story == Lines{"begin 0"});
}

TEST_CASE_FIXTURE(Touches, "a finger scrolls one list of a nest at a time") {
  using host::small::DragList, host::small::ReleaseList, host::small::ScrollList;
  List<int> packs(*part, "packs", {.row = "pack.ani"}, DrawPack);
  packs.Show(std::vector<int>(50));
  auto& outer = ListAt(window.Node("packs"));
  auto& inner = ListAt(Seen(WindowId::Task).Row(0).Node("rewards"));

  REQUIRE(DragList(outer, 1));
  // The outer list has the finger, so the inner one may not scroll until the outer is released;
  // then the roles are swapped.
  CHECK_FALSE(ScrollList(inner, 1));
  CHECK(DragList(outer, 1));
  ReleaseList(outer);
  REQUIRE(DragList(inner, 1));
  CHECK_FALSE(DragList(outer, 1));

  SUBCASE("let go") { ReleaseList(inner); }
  // The inner list goes with its row while it still has the finger, and that must free the outer
  // one. Only outer may be used from here on.
  SUBCASE("its row has gone") { packs.Show({}); }
  SUBCASE("opened anew") { OpenWindow(WindowId::Task); }
  CHECK(ScrollList(outer, 1));

  packs.SetCanScroll(false);
  CHECK_FALSE(ScrollList(outer, 1));
  packs.SetCanScroll(true);
  CHECK(ScrollList(outer, 1));
}

}  // namespace
}  // namespace game
