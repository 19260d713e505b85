/*
 * Checks widgets one at a time without a game scene: edit boxes, touch listeners, scroll views,
 * tile maps, video players and the texture cache. Handlers write what they hear into `calls`,
 * which is compared as a whole, so order and repeats count. Several tests let a handler remove its
 * own widget; there `root` is the owner, and the references to the widget are dead once it has
 * gone.
 */
#include "host/widgets.h"
#include "host/small/screen/display.h"
#include "host/small/screen/input.h"

namespace host {
namespace {

using engine::EditBox;
using small::TouchPhase;

struct EmptyScreen {
  EmptyScreen() { small::Reset(); }

  /// A new node with a listener, which writes its name and the phases that it gets: ( ~ ).
  engine::Node& Listener(std::string name, int64_t zOrder, bool takes, bool swallows) {
    const auto node = engine::Node::create();
    root->addChild(node, zOrder);
    const auto listener = engine::TouchListener::create(*node, swallows);
    // The name and the flag are copied, because the parameters are gone when a touch arrives.
    listener->onBegan = [=, this](const Touch&) {
      calls += name + "( ";
      return takes;
    };
    listener->onMoved = [=, this](const Touch&) { calls += name + "~ "; };
    listener->onEnded = [=, this](const Touch&) { calls += name + ") "; };
    return *node;
  }
  // True when a listener that swallows has the touch, false when it would go on to whatever lies
  // behind.
  bool Finger(TouchPhase phase) { return small::DispatchTouchToListeners(phase, {}, {root.get()}); }

  std::shared_ptr<engine::Node> root = engine::Node::create();
  std::string calls;
};

TEST_CASE_FIXTURE(EmptyScreen, "An edit box takes what its keyboard has, up to its length in characters") {
  struct Case {
    int64_t mode, maxLength;
    std::string typed, taken;
  };
  // A length of 0 sets no limit. Three characters are 8 bytes in the second case, so bytes are not
  // what is counted. In the last, the minus and the letter go first, leaving "12.56", which is
  // then cut to 4; cutting first would leave "12".
  const Case cases[] = {{EditBox::inputAny, 0, "a\nb", "a\nb"},
                        {EditBox::inputAny, 3, "é英雄x", "é英雄"},
                        {EditBox::inputSingleLine, 0, "a\nb", "ab"},
                        {EditBox::inputDecimal, 4, "-1a2.56", "12.5"}};
  for (const Case& each : cases) {
    const auto box = EditBox::create({});
    box->setInputMode(each.mode);
    box->setMaxLength(each.maxLength);
    // The assignment starts a new record for each case. "old" is still there in the decimal box,
    // so text set by code is not filtered as typing is.
    box->onBegin = [&] { calls = "begin " + box->getText(); };
    box->onChanged = [&](std::string_view text) { calls += fmt::format(" changed {}", text); };
    box->onReturn = [&] { calls += " return " + box->getText(); };
    box->setText("old");
    CHECK(small::TypeText(*box, each.typed));
    CHECK(calls == fmt::format("begin old changed {0} return {0}", each.taken));
  }
}

TEST_CASE_FIXTURE(EmptyScreen, "An edit box that a handler removes hears nothing more, and a hidden one nothing") {
  root->addChild(EditBox::create({}));
  auto& box = static_cast<EditBox&>(*root->getChildren().front());
  box.onChanged = [&](std::string_view text) {
    // This ends the box while its own handler runs. The text and the handler are both used
    // afterwards, so they have to outlive the box. onReturn must then stay silent.
    root.reset();
    calls += text;
  };
  box.onReturn = [&] { calls += " return"; };
  // Hiding the parent is enough to hide the box.
  root->setVisible(false);
  CHECK_FALSE(small::TypeText(box, "hidden"));
  root->setVisible(true);
  CHECK(small::TypeText(box, "shown"));
  CHECK(calls == "shown");
}

TEST_CASE_FIXTURE(EmptyScreen, "A touch goes from front to back until a listener swallows it") {
  Listener("back", -1, true, false);
  engine::Node& wall = Listener("wall", 0, true, true);
  Listener("front", 9, true, false);
  // This one swallows but does not take the touch, so the touch goes on to the wall.
  Listener("picky", 5, false, true);

  SUBCASE("and on to those that took it") {
    for (const auto phase : {TouchPhase::Began, TouchPhase::Moved, TouchPhase::Ended}) CHECK(Finger(phase));
    // The touch is over, so a late move finds nobody.
    CHECK_FALSE(Finger(TouchPhase::Moved));
    CHECK(calls == "front( picky( wall( front~ wall~ front) wall) ");
  }
  SUBCASE("past hidden nodes") {
    wall.setVisible(false);
    // Front and back both take the touch, but neither swallows it, so it counts as free.
    CHECK_FALSE(Finger(TouchPhase::Began));
    CHECK(calls == "front( picky( back( ");
  }
  SUBCASE("and stays swallowed when that one's node ends") {
    Finger(TouchPhase::Began);
    wall.removeFromParent();
    // The wall hears nothing more, but the touch it swallowed must not fall through to what lies
    // behind.
    CHECK(Finger(TouchPhase::Ended));
    CHECK(calls == "front( picky( wall( front) ");
  }
}

TEST_CASE_FIXTURE(EmptyScreen,
                  "A scroll view shows the top of its area and moves its children no further than its end") {
  const auto view = engine::ScrollView::create({100, 100});
  view->setInnerHeight(250);
  view->addChild(root);
  // 250 is the top of the inner area, which at offset 0 meets the view's top edge at 100.
  root->setPosition(0, 250);
  CHECK(root->convertToWorldSpace({}).y == 100);
  view->setScrollOffset(999);
  // The offset stops at 250 - 100 = 150, which lifts the node from 100 to 250.
  CHECK(root->convertToWorldSpace({}).y == 250);
  CHECK(root->convertToNodeSpace({0, 250}).y == 0);
  view->setInnerHeight(20);
  // An area lower than the view leaves nothing to scroll, so the offset falls back from 150 to 0.
  CHECK(view->getScrollOffset() == 0);
}

TEST_CASE_FIXTURE(EmptyScreen, "The cells of a tile map are diamonds below its top corner") {
  small::display.tileMap = {.cells = {3, 3},
                            .cellSize = {100, 50},
                            .layers = {{"ground", {.exceptions = {{1, 1}}}}, {"rocks", {false, {{2, 0}}}}}};
  const auto map = engine::TileMap::create("world.tmx");
  map->setAnchorPoint(0.5, 0.5);
  CHECK(map->boundingBox() == Rect{-150, -75, 300, 150});
  CHECK(map->layer("water") == nullptr);

  const engine::TileLayer& ground = *map->layer("ground");
  // A position is the lower left corner of the cell's box. One step in the first index goes 50
  // right and 25 down, one in the second 50 left and 25 down. So (0, 2) lies at 100 - 100 = 0 and
  // 100 - 50 = 50. Cells off the map have positions too, but no tiles.
  CHECK(ground.positionAt(0, 0) == Point{100, 100});
  CHECK(ground.positionAt(0, -1) == Point{150, 125});
  CHECK(ground.positionAt(0, 2) == Point{0, 50});
  CHECK(ground.positionAt(2, 2) == Point{100, 0});
  CHECK(ground.hasTileAt(2, 2));
  CHECK_FALSE(ground.hasTileAt(1, 1));
  CHECK_FALSE(ground.hasTileAt(3, 0));
  CHECK(map->layer("rocks")->hasTileAt(2, 0));
  CHECK_FALSE(map->layer("rocks")->hasTileAt(0, 2));
}

TEST_CASE_FIXTURE(EmptyScreen, "A film can end only once it plays, and its handler may remove the player") {
  root->addChild(engine::VideoPlayer::create({}));
  auto& player = static_cast<engine::VideoPlayer&>(*root->getChildren().front());
  player.onEvent = [&](int64_t code) {
    player.removeFromParent();
    // The file is read after the removal, so the player has to live until its handler returns.
    calls += fmt::format("{} {}", player.getFile(), code);
  };
  CHECK_FALSE(small::FinishVideo(player));
  player.play("opening.mp4");
  CHECK(small::FinishVideo(player));
  CHECK(calls == "opening.mp4 3");
}

TEST_CASE_FIXTURE(EmptyScreen, "Textures stay loaded until they are removed, or given back by all who use them") {
  engine::SkeletalAnimation::create("hero/a.json", "hero/a.atlas", 0.25);
  engine::Sprite::create("grid.png");
  engine::TextureCache::removeTexture("hero/a.png");
  // The sprite made above is gone at once, yet its texture stays in the cache.
  CHECK(small::textures.cached == small::NameSet{"grid.png"});

  for (const auto path : {"icons", "icons", "heads"}) NEAnimManager::useSpriteframesFromPath(path);
  for (const auto path : {"icons", "heads", "heads"}) NEAnimManager::unuseSpriteframesFromPath(path);
  // Icons were used twice and given back once, so one use is left. Heads were given back once too
  // often, which leaves no entry rather than a negative count.
  CHECK(small::textures.spriteFrames == decltype(small::textures.spriteFrames){{"icons", 1}});
}

}  // namespace
}  // namespace host
