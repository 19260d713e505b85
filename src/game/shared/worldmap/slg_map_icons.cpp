/*
 * Helpers for the world map that turn its records into texts and pictures: the price of a
 * relocation, a hero's head, names and coordinates. They keep no state and write to the views they
 * are given. PlaceBoardAtPoint is the odd one out, as it moves a board to a point of the screen
 * and keeps it from running over the edge.
 */
#include "shared/worldmap/slg_map_icons.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/worldmap/data_slg_server.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"

namespace game {

// An owned relocation item goes before diamonds, whose price is shown only when there is none.
std::string GetRelocationButtonText() {
  if (GetItemNum(SLGItem::Relocation) > 0) {
    return tr("loc_slg_map_button_relocation") + "{N}{T= rich/btn_consume_12_relocation_alliance.png} 1";
  }
  return GetPriceText({ResourceIcon::Diamond, Table<ct_item>().at(SLGItem::Relocation).item_price},
                      {.red = AmountColor::Red});
}

// Without a row for the model the head's pictures are hidden and the rest is left as it was. The
// troop number is hidden in either case, so a caller who wants it has to show it afterwards.
void UpdateHeroHead(const View& head, const SLGMarchHero& hero) {
  const ct_hero* model = Table<ct_hero>().row(hero.modelId);
  for (const char* node : {"head_card_icon", "frame_bottom", "quality_frame_anim"}) head.Show(node, model != nullptr);
  if (head.Has("troops_number_label")) head.Show("troops_number_label", false);
  if (!model) return;
  head.Picture("head_card_icon", fmt::format("hero_head_icon_square/{}.png", hero.modelId));
  const std::string frame = GetHeroCardFrameSkinName(model->quality, hero.star, GetHeroIsAwake(hero.heroId));
  head.Skin("frame_bottom", frame);
  head.Skin("quality_frame_anim", frame);
}

void PlaceBoardAtPoint(const View& board, Offset position) {
  constexpr double gap = 35, spareHeight = 60;
  const Size size = board.SizeOf(), screen = GetScreenSize();
  // On a screen 720 high, a board of 200 at y = 500 reaches 500 + 200 + 60 = 760 and is near the
  // top. It then hangs from its upper edge, 35 below the point.
  const bool isNearTop = position.y + size.height + spareHeight > screen.height;
  const bool isNearBottom = position.y - size.height - spareHeight < 0;

  Offset place = board.Parent().FromScreen("", position), anchor{0.5, 0.5};
  place.x += gap;
  // With no room above or below, the board goes to the right of the point.
  if (isNearTop && isNearBottom) {
    anchor.x = 0;
  } else if (isNearTop || isNearBottom) {
    place.y += isNearTop ? -gap : gap;
    anchor.y = isNearTop ? 1 : 0;
  }
  if (position.x + size.width / 2 > screen.width)
    anchor = {1, 0.5};
  else if (position.x - size.width / 2 < 0)
    anchor = {0, 0.5};
  board.Anchor("", anchor);
  board.Place("", place);
}

std::string GetSLGPlayerName(int64_t playerId) {
  const PlayerSummary* player = GetSLGPlayerById(playerId);
  return player ? TextOf(player->name) : "";
}

std::string GetSLGNameWithServer(const PlayerSummary* player) {
  return player ? GetNameAddServerID(player->serverId, player->name) : "";
}

std::string GetSLGTileText(const MapTile& tile) { return fmt::format("x:{} y:{}", tile.x, tile.y); }

}  // namespace game
