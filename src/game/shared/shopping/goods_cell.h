/// Goods of a shop as a cell of a grid, in the shop list and in the equipment workshop.
#pragma once
#include "records/shop/data_shop.h"
#include "ui/lists/list.h"

namespace game {

/// Also answers its buttons: free goods are taken at once, others lead to the purchase dialog. The screen draws the
/// cell again on e_event_type_shop_update.
void DrawGoodsCell(const ShopGoods& goods, const Row& cell);

}  // namespace game
