/*
 * Builds the text of a price with its icon, and places a bubble so that its background stays on
 * the screen.
 */
#include "screens/alliance/corps_drawing.h"
#include "records/player/data_resource.h"
#include "shared/icons/cost_text.h"
#include "ui/tip.h"

namespace game {

std::string GetCorpsPriceText(Amount price, bool hasSeparators) {
  const char* icon =
      price.id == ResourceIcon::Gold ? "rich/btn_consume_12_gold.png" : "rich/btn_consume_12_diamond.png";
  return GetPriceText(price, {.icon = icon, .red = "{C=#ff0000}", .hasSeparators = hasSeparators});
}

void PlaceCorpsBubble(const View& node, const View& background, Offset onScreen) {
  // The point must leave room for the background's lower part: a height of 100 with y at 30 asks
  // for 70.
  const Offset point = KeepOnScreen(onScreen, {.below = background.SizeOf().height - background.PositionOf().y});
  node.Place("", node.Parent().FromScreen("", point));
}

}  // namespace game
