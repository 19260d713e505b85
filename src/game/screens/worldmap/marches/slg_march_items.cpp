/*
 * Turns the number of an item that the player owns into an icon entry and into a button text that
 * offers use or purchase.
 */
#include "screens/worldmap/marches/slg_march_items.h"
#include "core/enums.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_item.h"

namespace game {

RewardEntry GetOwnedItemEntry(int64_t itemId) {
  return {.rewardId = itemId, .rewardCount = GetItemNum(itemId), .skin = "reward"};
}

std::string GetUseOrBuyText(int64_t itemId) {
  // One owned item is enough; the price in diamonds appears at 0.
  if (GetItemNum(itemId) > 0) return tr("loc_bag_use");
  return GetPriceText({ResourceIcon::Diamond, Table<ct_item>().at(itemId).item_price}, {.red = AmountColor::Red});
}

}  // namespace game
