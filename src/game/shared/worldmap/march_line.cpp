/*
 * Draws a path as one holder node for each leg, with a strip of repeated arrows as its child. The
 * holder stands at the start of the leg and is turned along it, so the strip itself is laid out
 * flat along the x axis.
 */
#include "shared/worldmap/march_line.h"
#include <cmath>
#include "host/anim_node.h"
#include "host/widgets.h"

namespace game {
namespace {

/// One sprite whose texture repeats, in place of a node for every arrow.
std::shared_ptr<host::engine::Sprite> MakeArrows(double length, MarchLineColor color) {
  constexpr double scale = 0.15, texturePerUnit = 6.6, textureHeight = 22;
  const auto arrows = host::engine::Sprite::create("slg_march_line_arrow_white.png");
  arrows->setTextureRepeat(true);
  // A rectangle wider than the picture makes it repeat. A length of 10.7 gives 10 * 6.6 = 66 of
  // texture, which the scale of 0.15 brings back to 9.9.
  arrows->setTextureRect({0, 0, std::floor(length) * texturePerUnit, textureHeight});
  arrows->setColor(static_cast<uint32_t>(color));
  arrows->setScale(scale);
  arrows->setAnchorPoint(0.5, 0.5);
  arrows->setPosition(std::floor(length / 2), 0);
  return arrows;
}

}  // namespace

std::vector<Placed> DrawMarchLine(const View& layer, const std::vector<Leg>& legs, MarchLineColor color,
                                  int64_t zOrder) {
  std::vector<Placed> line;
  for (const Leg& leg : legs) {
    const Placed& holder = line.emplace_back(layer, "", Placement{.zOrder = zOrder, .position = leg.from});
    holder.Turn("", -leg.Direction());
    holder.Node().addChild(MakeArrows(leg.Length(), color));
  }
  return line;
}

}  // namespace game
