/*
 * Checks how long added layouts live. A Placed takes its node off the screen when it is erased,
 * overwritten or cleared, while a Kept may still be written to once its node has gone.
 */
#include "ui/placed.h"
#include "host/anim_node.h"
#include "tests/support/blank_window.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "a placed layout is on the screen for as long as its owner has it") {
  const View map = OpenBlankWindow(WindowId::Task).At("map");
  std::vector<Placed> units;
  for (const char* name : {"first", "second", "third"}) units.emplace_back(map, "unit.ani", Placement{.name = name});
  CHECK(map.Node().getChildren().size() == 3);

  // The node's address stays the same, so a move hands the node over and does not build it again.
  units.erase(units.begin());  // moves the others down
  CHECK_FALSE(map.FindAdded("first"));
  CHECK(&map.FindAdded("second")->Node() == &units[0].Node());

  // The assignment removes "third", and the z-order of -1 puts the new icon in front of "second"
  // in the list of children.
  units[1] = Placed(map, "icon.ani", {.zOrder = -1, .position = {3, 4}});
  CHECK_FALSE(map.FindAdded("third"));
  CHECK(map.Node().getChildren().front()->getPosition() == host::Point{3, 4});

  units.clear();
  CHECK(map.Node().getChildren().empty());
}

TEST_CASE_FIXTURE(Game, "a kept view can be written to after what it stood on has gone") {
  const View unit = OpenBlankWindow(WindowId::Task).Add("", "unit.ani");
  const Kept bar(unit.Add("", "bar.ani", 100, "barNode"));
  const Placed mark(unit, "mark.ani");
  CHECK(bar.IsAttached());

  // Removing the unit also detaches the bar and the mark that stand on it.
  unit.Remove();
  bar.Text("label", 5);
  CHECK_FALSE(bar.IsAttached());
  CHECK_FALSE(mark.IsAttached());
}

}  // namespace
}  // namespace game
