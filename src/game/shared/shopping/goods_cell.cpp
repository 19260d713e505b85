#include "shared/shopping/goods_cell.h"
#include "core/text/localization.h"
#include "core/windows.h"
#include "host/globle_func.h"
#include "records/player/data_player.h"
#include "records/player/data_resource.h"
#include "shared/icons/reward_icons.h"
#include "shared/shopping/purchase_view.h"
#include "shared/shopping/window_213_shop_buy.h"

namespace game {
namespace {

bool IsDiscounted(const ct_shop_goods& row) { return row.sell_price < row.origin_price; }

void DrawDiscountBadge(const ct_shop_goods& row, const View& cell) {
  cell.Show("discount", IsDiscounted(row));
  if (!IsDiscounted(row) || row.origin_price == 0) return;
  cell.Text("discount/discount_label",
            fmt::format("-{}%", FloorDiv((row.origin_price - row.sell_price) * 100, row.origin_price)));
}

/// A day that is still to come is told by the days until then. The workshop counts from the day that came with the
/// shops.
std::string GetUnlockText(const ct_shop_goods& row) {
  const int64_t today = row.shop_id == ShopType::EquipmentShop ? gShopData.zoneDay : gPlayerData.zoneDay;
  const bool isDayAhead = row.unlock == ShopUnlock::ZoneDay && today < row.unlock_para;
  return tr(fmt::format("loc_shop_unlock_type_{}", row.unlock), isDayAhead ? row.unlock_para - today : row.unlock_para);
}

// The three looks of the button

void DrawFreeButton(const View& button, bool canBuy) {
  button.Skin("", "ordinary");
  button.Skin("confirm_btn", canBuy ? "green0" : "grey0");
  button.Text("confirm_btn/btn_label", tr("loc_free"));
}

void DrawPriceButton(const View& button, const ShopGoods& goods) {
  PriceLook look = GetGoodsPriceLook(goods);
  look.hasSeparators = true;
  button.Skin("", "ordinary");
  button.Skin("confirm_btn", "yellow0");
  button.Text("confirm_btn/btn_label", GetPriceText(goods.Price(), look));
}

void DrawDiscountButton(const View& button, const ShopGoods& goods) {
  constexpr uint32_t white = 0xFFFFFFFF, softRed = 0xEC5555FF;
  button.Skin("", "discount");
  button.Skin("diamond_btn", "yellow");
  const int64_t before = goods.cfg().origin_price;
  const bool hasSeparators = goods.cfg().shop_id == ShopType::EquipmentShop;
  button.Text("diamond_btn/cost_label", hasSeparators ? host::GlobleFunc::FormatThousand(before) : TextOf(before));
  button.Text("diamond_btn/number_label", host::GlobleFunc::FormatThousand(goods.Price().count));
  button.Color("diamond_btn/number_label", HasEnough(goods.Price()) ? white : softRed);
}

void Buy(const ShopGoods& goods) {
  if (goods.IsFree()) return RequestShopBuy({.goods = goods});
  OpenWindow(ShopBuyParams{.data = goods});
}

void DrawBuyButton(const ShopGoods& goods, const Row& cell) {
  const View button = cell.At("btn_anim");
  const bool canBuy = goods.unlockState && !IsGoodsSoldOut(goods);
  const bool showsDiscount = !goods.IsFree() && IsDiscounted(goods.cfg());
  if (showsDiscount)
    DrawDiscountButton(button, goods);
  else if (goods.IsFree())
    DrawFreeButton(button, canBuy);
  else
    DrawPriceButton(button, goods);
  button.Enable(showsDiscount ? "diamond" : "common", canBuy);
  if (!canBuy) return;
  for (const char* type : {"queren", "zhekou"}) cell.OnButton(type, [goods] { Buy(goods); });
}

}  // namespace

void DrawGoodsCell(const ShopGoods& goods, const Row& cell) {
  const ct_shop_goods& row = goods.cfg();
  const Amount item = goods.Item();
  const bool isSoldOut = IsGoodsSoldOut(goods);
  cell.Skin("", isSoldOut ? "purchased" : goods.unlockState ? "ordinary" : "unlocked");  // the last is the locked look
  cell.Text("name_label", ShowRewardIcon(cell.At("prop_anim"), {item.id, item.count}, {.tipHasCount = false}));
  cell.Text("unlocked_label", GetUnlockText(row));
  cell.Text("purchased_label", tr("loc_growth_fund_button_already_buy"));
  DrawPurchaseLimit(cell.At("number_label"), GetGoodsBuyCount(goods), row.limit);
  DrawDiscountBadge(row, cell);
  DrawBuyButton(goods, cell);
}

}  // namespace game
