/// What the screens that sell something have in common.
#pragma once
#include "shared/icons/cost_text.h"
#include "ui/controls/count_picker.h"

namespace game {

struct ShopGoods;

/// For GetPriceText. The shops have icons of their own for the items that they take.
PriceLook GetGoodsPriceLook(const ShopGoods& goods);
/// Writes how many of the limit were bought. The label is hidden where there is no limit: at 0 and below.
void DrawPurchaseLimit(const View& label, int64_t bought, int64_t limit);

// Parts of the dialogs that ask how many to buy

/// Its icon, name and description, and how many the player owns.
void DrawGoodsOnSale(const View& dialog, const Amount& goods);
/// The item that is given in exchange. Without one, 0, none of it is there, however the layout groups it.
void DrawExchangeCost(const View& dialog, int64_t itemId, std::string_view amountText);
/// The five buttons of "confirm_window_store_buy.ani".
CountPickerLayout GetStoreCountLayout();

}  // namespace game
