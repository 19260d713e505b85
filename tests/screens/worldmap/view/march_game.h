#pragma once
#include "host/widgets.h"
#include "screens/worldmap/view/window_620_slg_union_map.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {

/// With one march, which is number 5 and sets out from the player's city.
struct MarchGame : MapViewGame {
  static constexpr const char *troop = "slg_march_hero_position.ani", *name = SLGLabelLayout::marchText;
  static constexpr int64_t marchId = 5;

  /// 640 to the right, of which it walks 600.
  static SLGMarchRecord ToTheRight(int64_t sender) {
    SLGMarchRecord march = Marching(marchId, sender, {{10, 10}, {15, 5}}, 60s);
    march.walking.edit().speed = std::hypot(5, 5) * 500 / 60;
    return march;
  }
  static double Walked(const char* layout = troop) { return PlaceOf(Only(layout)).x - CentreOf({10, 10}).x; }

  /// The colour of each leg of a march's line that is shown.
  static std::vector<uint32_t> Lines() {
    std::vector<uint32_t> colors;
    CollectArrows(Seen(WindowId::SLGUnionMap).Node(), colors);
    return colors;
  }

 private:
  static void CollectArrows(host::engine::Node& node, std::vector<uint32_t>& colors) {
    if (!node.isVisible()) return;
    if (dynamic_cast<host::engine::Sprite*>(&node)) colors.push_back(node.getColor());
    for (const auto& child : node.getChildren()) CollectArrows(*child, colors);
  }
};

}  // namespace game
