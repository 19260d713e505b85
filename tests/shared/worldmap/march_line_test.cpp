#include "shared/worldmap/march_line.h"
#include "tests/support/blank_window.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "the arrows of a march lie along its legs") {
  const View layer = OpenBlankWindow(WindowId::Task).At("line");
  auto line = DrawMarchLine(layer, {{{0, 0}, {100, 0}}, {{100, 0}, {40, 80}}}, MarchLineColor::Own);
  REQUIRE(line.size() == 2);
  const host::engine::Node& arrows = *line[1].Node().getChildren().at(0);
  const host::Size size = arrows.getContentSize();
  const host::Point tip = arrows.convertToWorldSpace({size.width, size.height / 2});
  const Offset end = layer.FromScreen("", {tip.x, tip.y});
  CHECK(std::hypot(end.x - 40, end.y - 80) < 1);

  line.clear();
  CHECK(layer.Node().getChildren().empty());
}

}  // namespace
}  // namespace game
