// Where the guide's arrow ends after a link or a task's go-to, with the real windows. The demo prints no arrows.
#include "core/jump_func.h"
#include "core/scenes.h"
#include "demo/app/view/looks.h"
#include "host/event_classes.h"
#include "host/small/world/scenes.h"
#include "records/tasks/task.h"
#include "shared/tasks/task_go_to.h"
#include "tables/ct_chapter_task.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

// Listens for the event that sets the guide's arrow and keeps the node it names, so that a case
// can perform a step and compare the arrow's place as a text.
struct Arrows : DemoGame {
  Arrows() {
    hasRealFrames = false;
    // The listener writes into this fixture through its pointer and must not be called once the
    // fixture is gone.
    host::small::events.listeners.push_back([this](const host::Event& event) {
      using Focus = host::event_trigger_layer_focus_button;
      if (event.Is(Focus::event)) target = ReadEvent<Focus>(event).m_pButtonNode;
    });
  }

  /// The window and the named nodes and rows down to where the arrow then points: "62/slider/0/btn".
  std::string After(const Action& step) {
    // Without this, a step that sets no arrow would report the place of the one before.
    target.reset();
    host::small::RunTurn("a way", step);
    // The arrow may be set only after windows have opened, so the path is read when the game has
    // come to rest.
    Settle();
    std::string path;
    // Climbs from the target and puts each name in front, so the path reads from the window down.
    // The first window reached ends it.
    for (const host::engine::Node* node = target.get(); node; node = node->getParent()) {
      // One hidden parent is enough to hide the target; the path so far shows where that happened.
      if (!demo::IsInSight(*node)) return "out of sight: " + path;
      if (const auto* window = dynamic_cast<const host::ScriptLayer*>(node)) {
        return fmt::format("{}{}", window->GetWindowID(), path);
      }
      // A list adds the number of the row that holds the target, not its own name.
      if (const auto* list = dynamic_cast<const host::GUIScrollSlider*>(node)) {
        path = fmt::format("/{}{}", RowOfTarget(*list), path);
      } else if (!node->getName().empty()) {
        path = fmt::format("/{}{}", node->getName(), path);
      }
    }
    // Reached when no arrow was set, or when its node stands in no window.
    return "nowhere";
  }

  // Climbs from the target again until a node is itself one of this list's rows, compared by
  // address. Gives -1 when the target lies in none of those on screen.
  int64_t RowOfTarget(const host::GUIScrollSlider& list) const {
    for (const host::engine::Node* node = target.get(); node; node = node->getParent()) {
      for (const auto& row : list.getRowsOnScreen()) {
        if (&*row.item == node) return row.number;
      }
    }
    return -1;
  }

  static Action Guide(int64_t type, int64_t para1 = 0, std::string para2 = "1") {
    // Captures by value, because the action runs after Guide has returned.
    return
        [=] { TaskGoToFunction(ct_chapter_task{.task_type = type, .para1 = para1, .para2 = para2, .jump_type = 2}); };
  }

  // Shared, so that the node outlives a window that closes before the path is read.
  std::shared_ptr<host::engine::Node> target;
};

TEST_CASE_FIXTURE(Arrows, "a link points into the window that it has opened") {
  const std::pair<int64_t, std::string> cases[] = {
      {6201, "62/guanbi"}, {46001, "460/slider/2/goto_anim"}, {60001, "600/btn"}, {91201, "912/slider/1/res_anim"}};
  for (const auto& [link, place] : cases) {
    CHECK(After([link] { JumpToManager(link); }) == place);
    // The next link must open its window itself and not find it there.
    CloseAllWindows();
  }
}

TEST_CASE_FIXTURE(Arrows, "a task points at the next button to press, also when the city has to be entered first") {
  constexpr int64_t gunTower = 1101, sawmill = 1201, wood = 2;
  // The guide to the sawmill has to stay last, because the checks after the loops go on from it.
  const std::pair<Action, std::string> cases[] = {{Guide(2, gunTower, "1,6"), "33/button2"},
                                                  {Guide(3), "33/button3"},
                                                  {Guide(16), "200/build_anim"},
                                                  {Guide(4, wood), "200/build_anim"},
                                                  {Guide(1, sawmill), "200/build_anim"}};
  for (const bool isAway : {false, true}) {
    for (const auto& [guide, place] : cases) {
      // Leaves the city before each guide, since the guide before has led back into it.
      if (isAway) After([] { EnterWorldMapScene(); });
      CHECK_MESSAGE(After(guide) == place, "away: ", isAway);
    }
  }
  // Goes on with the sawmill's guide: pressing the button on the HUD moves the arrow to the first
  // row of the building list.
  CHECK(After([] { Seen(WindowId::HUD).Press("jianzao"); }) == "62/slider/0/btn");
  // Row 0 alone proves little; this shows that it is the building that the task asks for.
  CHECK(Seen(WindowId::BuildingList).Row(0).Says("Sawmill"));
}

}  // namespace
}  // namespace game
