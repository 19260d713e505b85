/*
 * Runs timers, motions and layout animations on a blank Task window and checks what their ends
 * report. The Note callbacks append a line to the fixture's story while Wait advances the time, so
 * the order of the lines is the order in which the ends ran. doctest runs a case from its top for
 * each subcase with a new fixture, so no story carries over.
 */
#include "ui/motion.h"
#include "host/small/screen/display.h"
#include "tests/support/blank_window.h"
#include "ui/timer.h"

namespace game {
namespace {

using Lines = Texts;

struct Moving : Game {
  // The action keeps the bare pointer, so the line has to outlive it; the callers pass string
  // literals.
  Action Note(const char* line) {
    return [this, line] { story.push_back(line); };
  }
  BlankWindow& window = OpenBlankWindow(WindowId::Task);
  Lines story;
};

TEST_CASE_FIXTURE(Moving, "a timer waits for one thing, and only within its opening") {
  // The optional lets the subcase "gone" destroy a running timer: emplace destroys the old one
  // before it builds the next.
  std::optional<Timer> timer(std::in_place, window);
  timer->Start(1s, Note("first"));
  Wait(500ms);
  REQUIRE(timer->IsRunning());
  Lines expected;
  SUBCASE("left alone") { expected = {"first"}; }
  SUBCASE("started anew") {
    timer->Start(1s, Note("second"));
    // Now 1.2 s after the first start and 0.7 s after the second: an uncancelled "first" would
    // have run at 1 s.
    Wait(700ms);
    CHECK(story.empty());
    expected = {"second"};
  }
  SUBCASE("stopped") { timer->Stop(); }
  SUBCASE("opened anew") { OpenWindow(WindowId::Task); }
  SUBCASE("gone") { timer.emplace(window); }
  Wait(3s);
  // After a stop, a new opening or the loss of the timer, expected is still empty, so nothing may
  // have run.
  CHECK(story == expected);
  CHECK_FALSE(timer->IsRunning());
}

TEST_CASE_FIXTURE(Moving, "a repeating timer can be stopped by what it runs") {
  Timer timer(window);
  int ticks = 0;
  timer.Repeat(100ms, [&] {
    if (++ticks == 3) timer.Stop();
  });
  // Two seconds leave room for about twenty ticks, so a count of 3 shows that Stop works from
  // within the callback.
  Wait(2s);
  CHECK(ticks == 3);
}

TEST_CASE_FIXTURE(Moving, "a motion replaces only one of its own kind") {
  const Motion pipe(window, window.At("pipe"));
  window.Place("pipe", {0, 0});
  pipe.WidenTo(500, 2s, Note("wide"));
  pipe.MoveTo({-50, 0}, 1s, Note("replaced"));
  // The slide covers 300 at a speed of 300, so it takes 1 s and is at 150 after 500 ms. It
  // displaces the move but not the widening, which ends later, at 2 s.
  pipe.SlideTo({0, 300}, 300, Note("up"));
  Wait(500ms);
  CHECK(window.PositionOf("pipe").y == doctest::Approx(150).epsilon(0.05));
  Lines expected;
  SUBCASE("to its end") { expected = {"up", "wide"}; }
  SUBCASE("stopped") { pipe.Stop(); }
  SUBCASE("closed") { CloseWindow(WindowId::Task); }
  Wait(2s);
  CHECK(story == expected);
}

TEST_CASE_FIXTURE(Moving, "every pace ends in the same place") {
  // Halfway through the time the car has covered a half, a quarter or three quarters of the 720.
  for (const auto& [pace, halfway] : {std::pair(Pace::Even, 360), {Pace::SpeedingUp, 180}, {Pace::SlowingDown, 540}}) {
    window.Place("car", {0, 0});
    Motion(window, window.At("car"), pace).MoveTo({720, 0}, 2s);
    Wait(1s);
    CHECK(window.PositionOf("car").x == doctest::Approx(halfway).epsilon(0.05));
    Wait(2s);
    CHECK(window.PositionOf("car").x == 720);
  }
}

TEST_CASE_FIXTURE(Moving, "an error at the end of a motion does not reach the host") {
  Motion(window, window.At("car")).ScaleTo(2, 1s, [] { throw std::runtime_error("no such cell"); });
  Wait(2s);
  const auto errors = TakeErrors();
  REQUIRE(errors.size() == 1);
  CHECK(errors[0] == "the end of a motion: no such cell");
}

TEST_CASE_FIXTURE(Moving, "an effect goes at the end of its animation, also of one that its layout lacks") {
  host::small::display.layoutNodes[{"broken.ani", ""}].missingAnimations = {"Animation"};
  for (const char* layout : {"effect.ani", "broken.ani"}) {
    // The text is written right after the start, also on the broken layout, so the node must still
    // exist then.
    PlayAndRemove(window.Add("effects", layout), "Animation", Note(layout)).Text("label", 1);
  }
  CHECK(window.Node("effects").getChildren().size() == 2);
  Wait(5s);
  CHECK(window.Node("effects").getChildren().empty());
  // The broken layout has no animation to wait for, so it ends first although it was added last.
  CHECK(story == Lines{"broken.ani", "effect.ani"});
}

TEST_CASE_FIXTURE(Moving, "who waits for an animation that the layout lacks goes on without it") {
  host::small::LayoutNode("chest.ani").missingAnimations = {"open"};
  window.Add("", "chest.ani", 0, "own chest");
  window.PlayThen("own chest", "open", Note("opened"));
  // Even without the animation the action does not run inside PlayThen, but shortly afterwards.
  CHECK(story.empty());
  Wait(100ms);
  CHECK(story == Lines{"opened"});
}

TEST_CASE_FIXTURE(Moving, "an animation that is kept playing is not begun again, unless it was held") {
  window.PlayThen("chest", "shake", Note("ended"));
  window.KeepPlaying("chest", "shake");
  Wait(5s);
  CHECK(story == Lines{"ended"});
  window.Hold("chest", "shake");
  window.KeepPlaying("chest", "shake");
  CHECK_FALSE(window.Node("chest").getAnimation().isHeld);
}

}  // namespace
}  // namespace game
