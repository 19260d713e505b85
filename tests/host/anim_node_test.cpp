/*
 * Tests the tree of animation nodes as the small host plays it: how nodes grow from a layout, how
 * animations end, how taps find their callback and how a tree is described. The fixture holds one
 * layout and a string to which callbacks append, so a single comparison checks which calls came
 * and in what order. Time passes only where a test calls small::Advance.
 */
#include "host/anim_node.h"
#include "host/small/screen/display.h"
#include "host/small/screen/input.h"
#include "host/small/screen/node_tree.h"

namespace host {
namespace {

using namespace std::chrono_literals;
using enum NEButtonEvent;

struct OneLayout {
  OneLayout() { small::Reset(); }
  // Grows the node if it is not there yet, so a call without use of the result also has an effect.
  // It dereferences what it finds: for a path that may be lacking, ask root->getNodeByName and
  // compare with nullptr.
  NEAnimNode& At(std::string_view path) const { return *root->getNodeByName(path); }
  // Replaces the listener's end callback by one that appends, for example, "root:chest.open ": who
  // was told, which node played and what.
  void NoteEnds(NEAnimNode& listener, std::string name) {
    listener.callbackAnimEnd = [this, name](NEAnimNode& node, std::string_view animation) {
      calls += fmt::format("{}:{}.{} ", name, node.getName(), animation);
    };
  }

  std::shared_ptr<NEAnimNode> root = NEAnimNode::createNodeFromFile("shop.ani");
  std::string calls;
};

// "title/label" grows a label inside title, while "label" alone grows another directly below the
// root. That leaves the root with two children, title and the second label.
TEST_CASE_FIXTURE(OneLayout, "A layout grows each node once, directly below the node before it in the path") {
  NEAnimNode& label = At("title/label");
  CHECK(&At("") == root.get());
  CHECK(At("title").getNodeByName("label") == &label);
  CHECK(&At("label") != &label);
  CHECK(root->getChildren().size() == 2);

  // A node added by hand is found under its name, and no other is grown in its place.
  const auto icon = NEAnimNode::createNodeFromFile("icon.ani");
  icon->setName("icon");
  root->addChild(icon);
  CHECK(&At("icon") == icon.get());
}

TEST_CASE_FIXTURE(OneLayout, "A layout file can be said to lack a node or an animation, or to measure a node") {
  small::LayoutNode("shop.ani", "tabs/third").isMissing = true;
  small::LayoutNode("shop.ani", "tabs/first") = {.size = Size{30, 20}, .position = Point{5, 6}};
  small::LayoutNode("tank.ani", "body").missingAnimations = {"aim"};
  small::LayoutNode("row.ani").size = Size{200, 90};

  // What is missing is one path of the file, with all below it. A node of the same name directly
  // below the root can still grow.
  CHECK(root->getNodeByName("tabs/third/label") == nullptr);
  CHECK(At("tabs").getNodeByName("third") == nullptr);
  CHECK(root->getNodeByName("third") != nullptr);
  CHECK(At("tabs/first").boundingBox() == Rect{5, 6, 30, 20});
  CHECK(NEAnimNode::createNodeFromFile("row.ani")->getContentSize() == Size{200, 90});

  // From here on the nodes below model belong to tank.ani, which is why "model/body" obeys what
  // was said about "body" of that file.
  At("model").changeFile("tank.ani");
  NEAnimNode& body = At("model/body");
  CHECK_FALSE(body.sharedData().hasAnimationNamed("aim"));
  body.playAnimation("idle");
  // The file lacks "aim", so the call changes nothing and "idle" stays the current animation.
  body.playAnimation("aim");
  CHECK(body.getAnimation().name == "idle");
}

TEST_CASE_FIXTURE(OneLayout, "Another file replaces what a node shows, the same file does not") {
  NoteEnds(*root, "root");
  At("label").setString("kept");
  root->useSkin("gold");
  root->playAnimation("appear");
  root->changeFile("shop.ani");
  CHECK(At("label").getString() == "kept");

  // A different file drops the label, the skin and the running animation. Even after an hour the
  // end of "appear" is not reported.
  root->changeFile("bag.ani");
  small::Advance(1h);
  CHECK(small::DescribeTree(*root) == "bag.ani\n");
  CHECK(calls.empty());

  // Without a file there is no layout from which a node could grow, so the lookup gives nullptr.
  root->changeFile("");
  CHECK(root->getNodeByName("label") == nullptr);
}

TEST_CASE_FIXTURE(OneLayout, "The end of an animation reaches its own handler and then every layout above") {
  NoteEnds(*root, "root");
  NoteEnds(At("page"), "page");
  NEAnimNode& chest = At("page/chest");

  SUBCASE("when its time is over, and once") {
    chest.playAnimation("open", 0, false, [&] { calls += "own "; });
    // Does not stop the animation: its end still comes at animationTime, not a millisecond
    // earlier, and is not repeated in the hour that follows.
    chest.stopAllActions();
    small::Advance(small::animationTime - 1ms);
    CHECK(calls.empty());
    small::Advance(1h);
    CHECK(calls == "own page:chest.open root:chest.open ");
  }
  // "open" is replaced before its end, so not even its own handler is called. The time of the
  // pause does not count, and "shine" ends only after resume().
  SUBCASE("not when it holds, is replaced or is paused") {
    chest.playAnimation("open", 0, false, [&] { calls += "own "; });
    chest.playAnimation("idle", NEAnimNode::lastFrame, true);
    At("light").playAnimation("shine");
    At("light").pause();
    small::Advance(1h);
    CHECK(calls.empty());
    At("light").resume();
    small::Advance(1s);
    CHECK(calls == "root:light.shine ");
  }
  // The handler has already begun "idle" when the layouts above are told, yet they still hear of
  // "open" first.
  SUBCASE("under its own name when a handler plays the next one") {
    chest.playAnimation("open", 0, false, [&] { chest.playAnimation("idle"); });
    small::Advance(1h);
    CHECK(calls == "page:chest.open root:chest.open page:chest.idle root:chest.idle ");
  }
  // The handler takes page out of the tree, so page is no longer told, but the root is.
  SUBCASE("but none that a handler has ended") {
    chest.playAnimation("open", 0, false, [&] { root->removeAllChildren(); });
    small::Advance(1h);
    CHECK(calls == "root:chest.open ");
  }
}

TEST_CASE_FIXTURE(OneLayout, "The cues of an animation come in their order before its end") {
  small::LayoutNode("shop.ani", "chest").cues["open"] = {"shake", "fly"};
  NoteEnds(*root, "root");
  root->callbackAnimEvent = [&](NEAnimNode& node, std::string_view, std::string_view cue) {
    calls += fmt::format("{}!{} ", node.getName(), cue);
  };
  At("chest").playAnimation("open");
  small::Advance(small::animationTime);
  CHECK(calls == "chest!shake chest!fly root:chest.open ");
}

TEST_CASE_FIXTURE(OneLayout, "A tap sends its events to the nearest callback, in one turn") {
  std::vector<NEButtonEvent> events;
  root->callbackButton = [&](NEAnimNode& button, NEButtonEvent event) {
    events.push_back(event);
    // Is put off at the first event of a tap but runs after the last one, hence "buy1 later " and
    // not "later buy1 ".
    if (event == NEButtonEventTouchDown) small::AfterCallback([&] { calls += "later "; });
    if (event == NEButtonEventClick) calls += button.buttonType + button.buttonID + " ";
  };
  NEAnimNode& cell = At("row/cell");

  // The third tap has the type and id of the first and uses its button again, so three taps leave
  // two children. Of their nine events the first three are compared, which are those of one tap.
  SUBCASE("through one button for each type and id") {
    for (const int64_t id : {1, 2, 1}) CHECK(small::PressButton(cell, "buy", id));
    CHECK(calls == "buy1 later buy2 later buy1 later ");
    CHECK(cell.getChildren().size() == 2);
    events.resize(3);
    CHECK(events == std::vector{NEButtonEventTouchDown, NEButtonEventTouchUpInside, NEButtonEventClick});
  }
  // The callback of row is nearer than the root's and keeps all events to itself. It writes at
  // touch down and at touch up, and as its node is then gone, the click does not come: "buy "
  // twice, not three times.
  SUBCASE("and no further, also when that removes its node") {
    At("row").callbackButton = [&](NEAnimNode& button, NEButtonEvent event) {
      if (event == NEButtonEventTouchUpInside) root->removeAllChildren();
      calls += button.buttonType + " ";
    };
    CHECK(small::PressButton(cell, "buy"));
    CHECK(calls == "buy buy ");
    CHECK(events.empty());
  }
  SUBCASE("or one at a time, with the finger's place") {
    root->callbackButton = [&](NEAnimNode& button, NEButtonEvent) { calls += fmt::to_string(button.touchLocation.x); };
    CHECK(small::SendButtonEvent(cell, "knob", 0, NEButtonEventDragInside, {42, 7}));
    CHECK(calls == "42");
  }
}

// Each subcase spoils one condition and the checks below are shared. Row is hidden above the cell,
// so the state of the parents counts too.
TEST_CASE_FIXTURE(OneLayout, "A button does not answer below a hidden or disabled node, or without a callback") {
  root->callbackButton = [&](NEAnimNode&, NEButtonEvent) { calls += "called"; };
  SUBCASE("hidden") { At("row").setVisible(false); }
  SUBCASE("disabled") { At("row/cell").setEnabled(false); }
  SUBCASE("no callback") { root->callbackButton = nullptr; }
  CHECK_FALSE(small::PressButton(At("row/cell"), "buy"));
  CHECK(calls.empty());
}

TEST_CASE_FIXTURE(OneLayout, "The description of a tree has the visible nodes that say something") {
  root->playAnimation("appear");
  At("title/label").setString("{C=#FFFFFF}Shop{N}{T=rich/gold.png}5");
  // Grows three nodes with nothing to tell, which must not appear in the description.
  At("nothing/at/all");
  At("hidden/label").setString("secret");
  At("hidden").setVisible(false);
  At("footer/buy").useSkin("grey");
  At("footer/buy").setEnabled(false);
  At("footer/close");
  const auto box = engine::EditBox::create({});
  box->setPlaceHolder("Count");
  // A node without a name or content gets no line, and its edit box is listed as if it were
  // directly below footer.
  const auto unnamed = engine::Node::create();
  unnamed->addChild(box);
  At("footer").addChild(unnamed);

  const auto list = GUIScrollSlider::create({100, 100});
  list->callbackItemsCountForSlider = [](GUIScrollSlider&) { return 40; };
  list->callbackCreateItemForSlider = [](GUIScrollSlider&) { return NEAnimNode::createNodeFromFile("row.ani"); };
  // Only row 7 gets a picture, so row 8 is described by its heading alone.
  list->callbackSliderUpdate = [](GUIScrollSlider&, int64_t row, NEAnimNode& item) {
    if (row == 7) item.getNodeByName("icon")->changeTextureName("wood.png");
  };
  At("slider").addChild(list);
  list->jumpToRow(7);

  // Adds words of the caller's own to a node. They are enough to give close a line, though it
  // shows nothing else.
  const auto note = [](const engine::Node& node) { return node.getName() == "close" ? "[guanbi]" : ""; };
  CHECK(small::DescribeTree(*root, note) == R"(shop.ani  animation appear
  title/label  "Shop\n[gold]5"
  footer
    buy  skin grey  disabled
    close  [guanbi]
    edit box  empty  hint "Count"
  slider/list  2 of 40
    row 7
      icon  picture wood.png
    row 8
)");
  CHECK(small::FindAll<engine::EditBox>(*root) == std::vector{box.get()});
}

}  // namespace
}  // namespace host
