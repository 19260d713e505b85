/*
 * Plays taps, drags, holds and zooms on a map scene and checks who hears of them and in what
 * order. The scene's events, the buttons' events, the listeners and the lists' callbacks add their
 * words to one string, `heard`, which the tests compare as a whole. A touch is offered to the grip
 * it starts on, then to the listeners and lists, and reaches the scene if nothing on the way keeps
 * it.
 */
#include "host/small/screen/touch.h"
#include "host/scroll_slider.h"
#include "host/widgets.h"
#include "tests/host/map_scene.h"

namespace host {
namespace {

using namespace std::chrono_literals;
using small::camera;

/// Everything that hears of a touch writes it into `heard`; what it hears twice in a row, once.
struct Touches : MapScene {
  Touches() {
    small::events.listeners.push_back([this](const Event& event) {
      using enum EVENT_TYPE;
      // Only the first entry spells out the pair; the others take their type from it.
      for (const auto& [type, word] : {std::pair(e_event_scene_touch_begin, "scene("),
                                       {e_event_scene_touch_moved, "scene~"},
                                       {e_event_scene_touch_ended, "scene)"},
                                       {e_event_scene_clicked, "clicked"},
                                       {e_event_scene_hold, "held"},
                                       {e_event_scene_wheel_zoom, "zoomed"},
                                       {e_event_scene_camera_end, "stands"}}) {
        if (event.Is(type)) Hear(word);
      }
    });
    // Buttons in the rows of lists below this root are heard here too.
    map->root->callbackButton = [this](NEAnimNode&, NEButtonEvent event) {
      // The event's number is the index, so the words must stay in the order of NEButtonEvent.
      constexpr const char* words[] = {"", "click", "up", "off", "down", "in", "out", "enter", "exit"};
      Hear(words[static_cast<int>(event)]);
    };
  }

  void Hear(const std::string& word) {
    // A drag may arrive in many steps, but "scene~ scene~ " would make the tests depend on how
    // many, so a word that already stands last is left out.
    if (!heard.ends_with(word + ' ')) heard += word + ' ';
  }

  void AddListener(bool swallows) {
    const auto listener = engine::TouchListener::create(*map, swallows);
    listener->onBegan = [this](const Touch&) {
      // Returning true claims the touch; otherwise onEnded would not be called.
      Hear("listener(");
      return true;
    };
    listener->onEnded = [this](const Touch&) { Hear("listener)"); };
  }

  /// 200 by 100, with its lower left corner in the middle of the screen.
  GUIScrollSlider& AddList(engine::Node& parent, GUI_SCROLL_DIRECTION direction) {
    const auto list = GUIScrollSlider::create({200, 100}, {100, 100}, direction);
    parent.addChild(list);
    list->callbackItemsCountForSlider = [](auto&) { return 20; };
    list->callbackCreateItemForSlider = [](auto&) { return NEAnimNode::createNodeFromFile("row.ani"); };
    list->refresh();
    return *list;
  }
  static small::Grip ButtonOfFirstRow(const GUIScrollSlider& list) {
    return {list.getRowsOnScreen().front().item.get(), "icon"};
  }

  static constexpr Point from{400, 200}, right{480, 200};
  std::string heard;
};

TEST_CASE_FIXTURE(Touches, "A touch that nothing takes is the scene's") {
  SUBCASE("a tap, also a shaky one") {
    // Eight to the side still counts as a tap. The click is reported where the finger came down,
    // and the camera does not follow the small move.
    CHECK(small::DragScreen(from, {from.x + 8, from.y}).isScene);
    CHECK(heard == "scene( scene) clicked ");
    CHECK(Last<event_scene_clicked>().m_posClick == from);
    CHECK(camera.position == Point{});
  }
  SUBCASE("a drag keeps the place under the finger, and ends a glide") {
    small::SetCamera({{10, 10}, 2});
    Push(event_scene_camera{true, 1, 1, 0, {900, 900}});
    // Taken before the drag, since the camera moves with it. The first "stands" is the glide being
    // cut short by the touch, and the wait afterwards shows that it does not go on.
    const Point grabbed = small::FromScreen(from);
    small::DragScreen(from, {320, 280});
    small::Advance(2s);
    CHECK(map->convertToWorldSpace(grabbed) == Point{320, 280});
    CHECK(heard == "stands scene( scene~ scene) stands ");
  }
  SUBCASE("a hold is no tap") {
    small::BeginTouch(from);
    small::Advance(1s);
    small::EndTouch();
    CHECK(heard == "scene( held scene) ");
  }
  SUBCASE("a zoom") {
    CHECK(small::Zoom(0.5));
    CHECK(map->getScale() == 0.5);
    CHECK(heard == "scene( zoomed scene) stands ");
    small::Zoom(1e9);
    // A zoom beyond the range is held at its nearest end.
    CHECK(camera.scale == small::nearestZoom);
  }
  SUBCASE("a locked camera stays") {
    CurrentGame().SetCameraInputLock(true);
    small::DragScreen(from, right);
    CHECK_FALSE(small::Zoom(2));
    // A point beside the origin is used because it would give away a changed scale as well as a
    // shift.
    CHECK(map->convertToWorldSpace({1, 0}) == Point{middle.x + 1, middle.y});
    CHECK(heard == "scene( scene~ scene) scene( scene) ");
  }
  SUBCASE("the next scene hears nothing of its rest") {
    small::BeginTouch(from);
    // The scene changes while the finger is down. The hold, the move and the end that follow must
    // then reach nobody from the old touch.
    small::EnterScene(SCENE_TYPE::SCENE_SLG_UNION);
    small::Advance(1s);
    small::MoveTouch(right);
    small::EndTouch();
    CHECK(heard == "scene( ");
  }
}

TEST_CASE_FIXTURE(Touches, "A window keeps a touch from the scene only if it takes touches") {
  const auto window = WindowManager::GetCurrentWindowManager().OpenWindow(9000);
  CHECK(small::TouchScreen(from).isScene);
  heard.clear();
  window->OpenTouch();
  CHECK(small::DragScreen(from, right).window == window);
  CHECK_FALSE(small::Zoom(2));
  CHECK(heard.empty());
}

TEST_CASE_FIXTURE(Touches, "A touch goes to the button, then to the listeners, and on as far as they let it") {
  NEAnimNode& point = *map->root->getNodeByName("point");
  const small::Grip button{&point, "build"};
  SUBCASE("a button keeps it") {
    AddListener(false);
    small::TouchScreen(from, button);
    small::DragScreen(from, right, button);
    // The button hears each phase before the listener does. The second touch ends beside the
    // button, so it gives "off" in place of "up click".
    CHECK(heard == "down listener( up click listener) down listener( exit out off listener) ");
  }
  SUBCASE("a finger that comes back to it clicks") {
    small::BeginTouch(from, button);
    small::MoveTouch(right);
    small::MoveTouch(from);
    small::EndTouch();
    CHECK(heard == "down exit out enter in up click ");
  }
  SUBCASE("one that lets touches through has the tap, and the scene has the drag") {
    point.setSwallowTouches(false);
    small::TouchScreen(from, button);
    CHECK(heard == "down scene( up click scene) ");
    heard.clear();
    small::BeginTouch(from, button);
    small::MoveTouch(right);
    // The finger went 80 to the right, so the camera went 80 to the left.
    CHECK(camera.position == Point{-80, 0});
    small::MoveTouch(from);
    small::EndTouch();
    // The finger is back on the button, but the scene has taken the drag by now, so the button
    // gets "off" and no click, unlike above.
    CHECK(heard == "down scene( exit out scene~ enter in scene~ off scene) stands ");
  }
  SUBCASE("a disabled one is not there") {
    point.setEnabled(false);
    small::TouchScreen(from, button);
    CHECK(heard == "scene( scene) clicked ");
  }
  SUBCASE("a listener that swallows keeps it from a list") {
    AddListener(true);
    GUIScrollSlider& list = AddList(point, GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT);
    small::DragScreen(right, from, {&list});
    CHECK(heard == "listener( listener) ");
    CHECK(list.getScrollOffset() == 0);
  }
  SUBCASE("a node that ends under the finger hears no more") {
    // The list hangs below `point` and ends with it, so it is used for nothing but the grip.
    small::BeginTouch(from, ButtonOfFirstRow(AddList(point, GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT)));
    point.removeFromParent();
    small::MoveTouch(right);
    small::EndTouch();
    CHECK(heard == "down ");
  }
}

TEST_CASE_FIXTURE(Touches, "Nested lists follow a drag each in its own direction, if it may") {
  GUIScrollSlider& outer = AddList(*map->root, GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_DOWN);
  GUIScrollSlider& inner = AddList(*outer.getRowsOnScreen()[0].item, GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT);
  outer.callbackSliderTouchEnd = [this](auto&) { Hear("released"); };
  // The finger goes 80 to the left and 40 up. The inner list takes the first part and the outer
  // the second, and the button under the finger gets no click.
  small::DragScreen(right, {from.x, from.y + 40}, ButtonOfFirstRow(inner));
  CHECK(inner.getScrollOffset() == 80);
  CHECK(outer.getScrollOffset() == 40);
  CHECK(heard == "down exit out off released ");

  inner.callbackSliderCanScroll = [](auto&) { return false; };
  small::DragScreen(right, from, {&inner});
  CHECK(inner.getScrollOffset() == 80);
  // A list that may not scroll still keeps the drag from the scene, so the camera stays.
  CHECK(camera.position == Point{});
}

TEST_CASE_FIXTURE(Touches, "A finger that leaves a list through its top drags out of it, if the list allows that") {
  GUIScrollSlider& list = AddList(*map->root, GUI_SCROLL_DIRECTION::SCROLL_DIRECTION_RIGHT);
  const auto noting = [this](std::string word) {
    // `word` is copied, as the callback outlives this call.
    return [this, word](GUIScrollSlider&, Point at) { Hear(fmt::format("{} {},{}", word, at.x, at.y)); };
  };
  list.callbackSliderDragOutBegan = noting("began");
  list.callbackSliderDragOutMoved = noting("moved");
  list.callbackSliderDragOutEnded = noting("ended");
  small::DragScreen(from, {from.x, 350}, {&list});
  CHECK(heard.empty());

  list.setDragOutEnabled(true);
  small::BeginTouch(right, {&list});
  // The first step stays within the list and scrolls it by 480 - 450 = 30. The second leaves
  // through the top and begins the drag out. From then on the list no longer scrolls, even though
  // the last step comes back down.
  for (const Point to : {Point{450, 270}, {440, 290}, {380, 200}}) small::MoveTouch(to);
  small::EndTouch();
  CHECK(heard == "began 440,290 moved 380,200 ended 380,200 ");
  CHECK(list.getScrollOffset() == 30);
}

}  // namespace
}  // namespace host
