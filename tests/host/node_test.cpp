/*
 * Checks the node tree, its timers, its actions and the measuring of labels on a simulated clock
 * that moves only when a test advances it. The fixture holds one root node and a text, calls, to
 * which the callbacks made by Note add their name and time, so that one comparison covers what
 * ran, in which order and when. Advancing in small steps or in one leap must give the same record.
 */
#include "host/node.h"
#include <random>
#include "host/anim_node.h"
#include "host/small/log.h"

namespace host {
namespace {

using namespace std::chrono_literals;
using engine::Action;
using engine::Node;

struct OneNode {
  OneNode() { small::Reset(); }

  // The parent keeps the child alive, so the reference holds only until the child is removed and
  // nothing else owns it.
  Node& Child(std::string_view name, int64_t zOrder = 0) {
    const auto child = Node::create();
    child->setName(name);
    node->addChild(child, zOrder);
    return *child;
  }
  std::string Order() const {
    std::string names;
    for (const auto& child : node->getChildren()) names += child->getName();
    return names;
  }
  /// Writes down its name and the millisecond at which it is called.
  std::function<void()> Note(std::string name) {
    return [this, name] { calls += fmt::format("{}@{} ", name, small::Elapsed() / 1ms); };
  }

  std::shared_ptr<Node> node = Node::create();
  std::string calls;
};

TEST_CASE_FIXTURE(OneNode, "Children stand by their z-order, then as they were added, and have one parent") {
  Child("a", 5);
  Node& b = Child("b");
  Child("c", 5).setTag(7);
  Child("d", -1);
  CHECK(Order() == "dbac");
  CHECK(node->getChildByTag(7) == node->getChildByName("c"));

  // A changed z-order puts the child behind those that already have it, as if it were added last:
  // b comes after a and c.
  b.setZOrder(5);
  CHECK(Order() == "dacb");
  node->getChildByName("a")->addChild(b.shared_from_this());
  CHECK(Order() == "dac");
  // b now belongs to a, so removing it from its former parent must change nothing.
  node->removeChild(b);
  CHECK(b.getParent()->getName() == "a");
  // The root is above a, which is above b, so this would close a circle.
  CHECK_THROWS(b.addChild(node));
  CHECK_THROWS(b.addChild(nullptr));

  const auto survivor = b.shared_from_this();
  node.reset();
  CHECK(survivor->getParent() == nullptr);
}

TEST_CASE_FIXTURE(OneNode, "Children keep their order however many come and go before anybody looks") {
  // The default seed gives the same numbers in each run, so a failure can be repeated.
  std::minstd_rand random;
  std::vector<Node*> expected;
  for (int round = 0; round < 3000; ++round) {
    // The fuller the list, the likelier a removal. An empty list is never larger than the random
    // number, so the modulo below never divides by 0, and at 30 children one is sure to go.
    if (expected.size() > random() % 30) {
      const auto gone = expected.begin() + static_cast<int>(random() % expected.size());
      (*gone)->removeFromParent();
      expected.erase(gone);
    } else {
      const auto zOrder = static_cast<int64_t>(random() % 4);
      // upper_bound finds the place behind all children of the same z-order, which is the rule the
      // node must keep.
      expected.insert(std::ranges::upper_bound(expected, zOrder, {}, &Node::getZOrder), &Child("unit", zOrder));
    }
    REQUIRE(node->getChildByName("unit") == (expected.empty() ? nullptr : expected.front()));
    // The whole list is compared only now and then, so that many changes gather in between.
    if (round % 50 == 0) REQUIRE(std::ranges::equal(node->getChildren(), expected, {}, &std::shared_ptr<Node>::get));
  }
}

TEST_CASE_FIXTURE(OneNode, "Timers run at their moments and make no frames of their own within a frame") {
  std::vector<double> frames;
  small::EveryFrame([&](double seconds) { frames.push_back(seconds); });
  int64_t repeats = 0;
  // This timer renews itself without delay. It must wait for the next frame each time, or a single
  // frame would never end.
  std::function<void()> again = [&] { small::Schedule(0s, [&] { ++repeats, again(); }); };
  for (const int delay : {1, 2, 9}) small::Schedule(delay * 1ms, Note("timer"));
  const double frame = small::ToSeconds(small::frameTime);

  SUBCASE("frame by frame") {
    small::AdvanceFrames(1);
    again();
    small::AdvanceFrames(2);
    CHECK(frames == std::vector{frame, frame, frame});
    CHECK(repeats == 2);
  }
  SUBCASE("in a long wait, where the frame that shows their work is not left out") {
    small::Advance(1h);
    // The timers all fall into the first frame, which is shown; the rest of the hour, with nothing
    // to do, passes as one long frame.
    CHECK(frames == std::vector{frame, small::ToSeconds(1h - small::frameTime)});
  }
  CHECK(calls == "timer@1 timer@2 timer@9 ");
}

TEST_CASE_FIXTURE(OneNode, "Points pass between a node and the screen through anchors, scales and turns") {
  node->setPosition(100, 50);
  node->setScale(2);
  Node& child = Child("child");
  child.setContentSize(20, 10);
  child.setAnchorPoint(0.5, 0.5);
  child.setPosition(30, 30);
  // The anchor lies at (10, 5) in the child, so its corner is at (20, 25) in the parent, and on
  // the screen at 100 + 2 * 20 = 140 and 50 + 2 * 25 = 100. The bounding box below is in the
  // parent's units, without the parent's scale.
  CHECK(child.convertToWorldSpace({0, 0}) == Point{140, 100});
  CHECK(child.convertToNodeSpace({140, 100}) == Point{0, 0});
  CHECK(child.boundingBox() == Rect{20, 25, 20, 10});

  child.setRotation(90);
  const Point rightEdge = child.convertToWorldSpace({20, 5});  // now points down
  CHECK(rightEdge.x == doctest::Approx(160));
  CHECK(rightEdge.y == doctest::Approx(90));
  CHECK(child.convertToNodeSpace(rightEdge).x == doctest::Approx(20));
  CHECK(child.boundingBox().height == doctest::Approx(20));
}

TEST_CASE_FIXTURE(OneNode, "Each step of a sequence starts where the one before ended, however time passes") {
  // The steps end at 0s, 1s, 3s, 4s, 4s and 6s. At 3.5s the second move is half done, at y 20, and
  // at 5s the width is 40 of 80. The final box is 80 * 3 = 240 wide.
  node->runAction(Action::sequence({Action::call(Note("start")), Action::moveTo(1, {100, 0}),
                                    Action::sequence({Action::delay(2), Action::call(Note("waited"))}),
                                    Action::moveTo(1, {100, 40}), Action::scaleTo(0, 3), Action::widthTo(2, 80),
                                    Action::call(Note("end"))}));
  CHECK(calls.empty());
  small::Advance(0s);

  SUBCASE("bit by bit") {
    small::Advance(250ms);
    CHECK(node->getPosition() == Point{25, 0});
    small::Advance(3250ms);
    CHECK(node->getPosition() == Point{100, 20});
    small::Advance(1500ms);
    CHECK(node->getContentSize().width == 40);
  }
  // Empty on purpose: it adds a run in which the whole day passes in one leap.
  SUBCASE("at once") {}
  small::Advance(24h);
  CHECK(calls == "start@0 waited@3000 end@6000 ");
  CHECK(node->boundingBox() == Rect{100, 40, 240, 0});
}

TEST_CASE_FIXTURE(OneNode, "Actions are stopped by their tag and scheduled calls by their key") {
  const auto later = [&](std::string name) { return Action::sequence({Action::delay(1), Action::call(Note(name))}); };
  node->runAction(later("one"), 1);
  node->runAction(later("two"), 2);
  node->stopAction(1);
  // A second call under the same key takes the place of the first, while a and b, which have no
  // key, both run.
  node->scheduleOnce(Note("replaced"), 1, "key");
  node->scheduleOnce(Note("keyed"), 3, "key");
  node->scheduleOnce(Note("dropped"), 1, "other");
  node->unschedule("other");
  node->scheduleOnce(Note("a"), 2);
  node->scheduleOnce(Note("b"), 2);
  small::Advance(1s);
  node->runAction(later("three"), 3);
  // Ends "three" but leaves the scheduled calls, which still come at 2s and 3s.
  node->stopAllActions();
  small::Advance(1h);
  CHECK(calls == "two@1000 a@2000 b@2000 keyed@3000 ");
}

TEST_CASE_FIXTURE(OneNode, "A paused node takes up its actions where they were") {
  node->runAction(Action::sequence(
      {Action::moveTo(2, {100, 0}), Action::call([&] { node->pause(); }), Action::call(Note("resumed"))}));
  Child("child").scheduleOnce(Note("child"), 5);
  small::Advance(1s);
  node->pause();
  // Scheduled on a paused node, this waits too: its half second counts from the resume at 10s,
  // hence 10500. The child is not paused along with its parent and keeps its time.
  node->scheduleOnce(Note("new"), 0.5);
  small::Advance(9s);
  CHECK(node->getPosition().x == 50);

  node->resume();
  small::Advance(500ms);
  CHECK(node->getPosition().x == 75);
  small::Advance(9500ms);
  // The move had one second left at 10s, so the sequence paused its own node at 11s, and the step
  // after it has to wait for the resume at 20s.
  CHECK(node->isPaused());
  node->resume();
  small::Advance(0s);
  CHECK(calls == "child@5000 new@10500 resumed@20000 ");
}

TEST_CASE_FIXTURE(OneNode, "What an action calls may end its node, stop it, start the next one or raise") {
  Node& child = Child("child");
  const auto first = [&](std::function<void()> run) {
    child.runAction(Action::sequence({Action::delay(1), Action::call(std::move(run)), Action::call(Note("next"))}));
    small::Advance(1h);
  };

  SUBCASE("ends its node") {
    child.scheduleOnce(Note("scheduled"), 2);
    child.runAction(Action::moveTo(2, {1, 1}));
    first([&] {
      // The parent gives up the child while the child's own action is running. Its name must still
      // be readable afterwards, and neither the next step nor the scheduled call may follow.
      child.removeFromParent();
      calls = child.getName();
    });
    CHECK(calls == "child");
  }
  SUBCASE("stops it and starts another") {
    first([&] {
      child.stopAllActions();
      child.scheduleOnce(Note("another"), 1);
    });
    CHECK(calls == "another@2000 ");
  }
  SUBCASE("pauses and resumes") {
    first([&] {
      child.pause();
      child.resume();
    });
    // Resuming inside the call must neither lose the next step nor run it twice.
    CHECK(calls == "next@1000 ");
  }
  SUBCASE("raises") {
    first([] { throw std::runtime_error("broken"); });
    CHECK(calls == "next@1000 ");
    CHECK(small::log.errors.size() == 1);
  }
}

TEST_CASE_FIXTURE(OneNode, "A label is as large as its text") {
  struct Case {
    std::string_view text;
    double lineWidth;
    bool wrapsAtSpaces;
    Size size;
  };
  const Case cases[] = {
      {"", 0, false, {0, 0}},
      {"Größe", 0, false, {25, 10}},
      {"英雄a", 0, false, {25, 10}},
      {"{C=#FF0000}{W=0.8}ab{T=rich/gold.png}", 0, false, {20, 10}},
      {"a{S=20}b{N}c", 0, false, {15, 40}},
      {"{S=x}a", 0, false, {5, 10}},
      {"a\n\nbcd", 0, false, {15, 30}},
      {"{0}{X=1}{C=", 0, false, {55, 10}},
      {"abc def ghi", 30, false, {30, 20}},
      {"abc def ghi", 30, true, {15, 30}},
      {"ab def ghi", 30, true, {30, 20}},
      {"a bcdefghi", 30, true, {30, 30}},
      {"英雄英雄", 30, true, {30, 20}},
      {"英雄", 4, false, {10, 20}},
  };
  for (const Case& each : cases) {
    CAPTURE(std::string(each.text));
    // The setting belongs to the class and not to one label, so each case sets it anew.
    engine::Label::setWordWrap(each.wrapsAtSpaces);
    engine::Label label;
    label.setString(each.text);
    label.setFontSize(10);
    label.setWidth(each.lineWidth);
    CHECK(label.m_realSize.width == each.size.width);
    CHECK(label.m_realSize.height == each.size.height);
    CHECK(label.getContentSize() == each.size);
  }
}

TEST_CASE_FIXTURE(OneNode, "A label counts to its number and ends exactly there") {
  const auto label = std::make_shared<engine::Label>();
  label->runAction(LWLabelNumChange::create(2, 3000, -1000, true));
  small::Advance(500ms);
  // After a quarter of the 2s the number has gone a quarter of the way: 3000 - 4000 / 4 = 2000.
  CHECK(label->getString() == "2,000");
  small::Advance(1h);
  CHECK(label->getString() == "-1,000");

  // This is 2^53 + 1, which a double would round to a number ending in 992, so the last text has
  // to come from the integer itself.
  label->runAction(LWLabelNumChange::create(1, 0, 9'007'199'254'740'993));  // more than a double holds
  small::Advance(1s);
  CHECK(label->getString() == "9007199254740993");
}

}  // namespace
}  // namespace host
