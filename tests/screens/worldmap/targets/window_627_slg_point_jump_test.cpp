/*
 * Types coordinates into the two boxes of a window and sends the camera to that tile. Until
 * something is typed the boxes follow the camera; typed text then stays until the window is opened
 * again.
 */
#include "host/widgets.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {
namespace {

/// For x and for y.
std::vector<host::engine::EditBox*> Boxes() {
  std::vector<host::engine::EditBox*> boxes;
  for (const auto& child : Seen(WindowId::SLGPointJump).Node().getChildren()) {
    if (auto* box = dynamic_cast<host::engine::EditBox*>(child.get())) boxes.push_back(box);
  }
  REQUIRE(boxes.size() == 2);
  return boxes;
}

TEST_CASE_FIXTURE(MapViewGame, "whatever the player types leads to a tile of the map") {
  LookAt({145, 145});
  const Seen jump = Open(WindowId::SLGPointJump);
  CHECK(jump.Text("desc_label") == "loc_slg_coordinate_desc_2(loc_mapname_kingwar)");
  const auto boxes = Boxes();
  // Coordinates run from 0 to 289, so a camera beyond the map's edge shows the nearest end in each
  // box.
  LookAt({-4, 300});
  CHECK(boxes[0]->getText() == "0");
  CHECK(boxes[1]->getText() == "289");

  // Too many digits for an integer end at 289 like any number that is too high, a lone point
  // counts as 0, and a fraction is cut off.
  const std::pair<const char*, std::string> cases[] = {
      {"300", "289"}, {".", "0"}, {"99999999999999999999", "289"}, {"12.7", "12"}};
  for (const auto& each : cases) {
    host::small::TypeText(*boxes[0], each.first);
    CHECK(boxes[0]->getText() == each.second);
  }
  // The typing is not finished when the button is pressed, yet 34 counts. The 12 is left from the
  // last case.
  host::small::StartTyping(*boxes[1], "34");
  jump.Press("qianwang");
  Wait(1s);
  CHECK(gSLGData.centerTile == MapTile{12, 34});
  CHECK_FALSE(IsWindowShow(WindowId::SLGPointJump));
}

TEST_CASE_FIXTURE(MapViewGame, "what the player has typed stays while the camera follows a march") {
  OpenWindow(WindowId::SLGPointJump);
  const auto boxes = Boxes();
  host::small::TypeText(*boxes[0], "100");
  LookAt({12, 10});
  host::small::TypeText(*boxes[1], "120");
  LookAt({14, 10});
  Seen(WindowId::SLGPointJump).Press("qianwang");
  Wait(1s);
  CHECK(gSLGData.centerTile == MapTile{100, 120});

  OpenWindow(WindowId::SLGPointJump);
  // The same two boxes serve the second opening. They start from the camera's tile and follow it
  // again.
  CHECK(boxes[0]->getText() == "100");
  LookAt({7, 10});
  CHECK(boxes[0]->getText() == "7");
}

}  // namespace
}  // namespace game
