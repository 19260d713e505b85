#include "shared/shopping/purchase_view.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/player/data_resource.h"
#include "records/shop/data_shop.h"
#include "shared/icons/icons.h"
#include "tables/ct_item.h"
#include "ui/texture_pool.h"

namespace game {

PriceLook GetGoodsPriceLook(const ShopGoods& goods) {
  PriceLook look{.red = AmountColor::SoftRed};
  if (goods.IsPaidWithItems()) look.icon = GetShopCoinIcon(goods.Price().id);
  return look;
}

void DrawPurchaseLimit(const View& label, int64_t bought, int64_t limit) {
  label.Show("", limit > 0);
  label.Text("", tr("loc_shop_limited", bought, limit));
}

void DrawGoodsOnSale(const View& dialog, const Amount& goods) {
  dialog.Text("name_label", UpdateRewardIcon(dialog.At("popup_anim"), {goods.id, goods.count, "reward"}));
  dialog.Text("desc_label", Local::GetItemDesc(goods.id));
  dialog.Text("number_label", tr("loc_bag_owned", GetHeldNum(goods.id)));
}

void DrawExchangeCost(const View& dialog, int64_t itemId, std::string_view amountText) {
  for (const char* part : {"exchange", "exchange_icon", "exchange_res_label"}) dialog.Show(part, itemId != 0);
  const ct_item* item = Table<ct_item>().row(itemId);
  dialog.Picture("exchange_icon", item ? item->item_icon : "", CommanderBGTexPool);
  dialog.Text("exchange_res_label", amountText);
}

CountPickerLayout GetStoreCountLayout() {
  return {.label = "amount", .steps = {{"jian10", -10}, {"jian", -1}, {"jia", +1}, {"jia10", +10}, {"zuida", toMost}}};
}

}  // namespace game
