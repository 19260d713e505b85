/*
 * Lists the goods of a battle pass and lets the player buy them. ListGoods joins each configured
 * article with the player's purchases and pass level into a PassGoods, and DrawGoods fills one
 * cell from it. A tap hands a copy of that entry to Buy, which refuses, orders a free article
 * directly or opens the dialog for the number. The dialog's callback sends the order.
 */
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"
#include "records/player/data_resource.h"
#include "screens/events/offers/battle_pass_page.h"
#include "screens/shop/store/window_962_buy_many.h"
#include "shared/icons/reward_icons.h"
#include "shared/shopping/purchase_view.h"
#include "tables/ct_item.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

// Holds its own copy of the configuration, so that button handlers and the dialog can keep it
// after the list is gone. The other two fields are as they were when the list was made.
struct PassGoods {
  ct_activity_battle_pass_shop cfg;
  int64_t bought;
  bool isLocked;

  // Only a limit above 0 can be used up: 3 bought of 3 is sold out, while a limit of -1 never is.
  bool IsSoldOut() const { return cfg.limit > 0 && bought >= cfg.limit; }
  bool IsFree() const { return cfg.sell_price <= 0; }
  Amount Contents() const { return ToAmount(cfg.goods); }
  Amount Price(int64_t count) const { return {cfg.cost, cfg.sell_price * count}; }
  std::string LockText() const { return tr("loc_battle_pass_locked_tips", cfg.unlock_level); }
};

std::vector<PassGoods> ListGoods(int64_t activityId) {
  // The pass must have been fetched, as it is dereferenced without a test.
  const BattlePassDetail& pass = *ReadActivity(activityId).battlePass;
  std::vector<PassGoods> shop;
  for (const auto* cfg : GetBattlePassGoodsCfgList(activityId))
    shop.push_back({*cfg, pass.shopGoods.get(cfg->id), pass.level < cfg->unlock_level});
  // Goods with the same order number keep the sequence of the configuration.
  std::ranges::stable_sort(shop, {}, [](const PassGoods& goods) { return goods.cfg.shop_item_order; });
  return shop;
}

// Divides by the price, so free goods must not get here; Buy has sent them off before. Holding 250
// at a price of 60 gives 4. A currency that is not recognised as countable gives 0, which
// GetMostAtOnce raises to 1.
int64_t CountAffordable(const PassGoods& goods) {
  using namespace ResourceIcon;
  const int64_t id = goods.cfg.cost;
  const bool isMoney = IsItemId(id) || IsBaseResource(id) || id == Contribution || id == Diamond || id == Munition;
  return isMoney ? FloorDiv(GetHeldNum(id), goods.cfg.sell_price) : 0;
}

/// At least 1: whoever cannot pay for that is told so by the dialog.
int64_t GetMostAtOnce(const PassGoods& goods) {
  constexpr int64_t withoutLimit = 99;
  // With a limit of 5, 2 bought and money for 4, 3 are left and 3 is the result. A negative limit
  // stands for no limit.
  const int64_t left = goods.cfg.limit < 0 ? withoutLimit : goods.cfg.limit - goods.bought;
  return std::max<int64_t>(std::min(left, CountAffordable(goods)), 1);
}

void Buy(const PassGoods& goods) {
  if (goods.isLocked) return WarnText(goods.LockText());
  if (goods.IsSoldOut()) return Warn("loc_corps_war_button_soldout");
  // Captures the goods by value, because the dialog runs this after Buy has returned.
  const auto order = [goods](int64_t count) {
    RequestActivityShopBuy({.actId = goods.cfg.activity_id, .goodsId = goods.cfg.id, .buyCount = count},
                           goods.Price(count));
  };
  if (goods.IsFree()) return order(1);
  OpenWindow(BuyManyParams{.goods = goods.Contents(),
                           .price = goods.Price(1),
                           .maxCount = GetMostAtOnce(goods),
                           .residueTimes = goods.cfg.limit - goods.bought,
                           .limitTimes = goods.cfg.limit,
                           .hasBuyTimes = goods.bought,
                           .callback = order});
}

void DrawPrice(const View& button, const PassGoods& goods) {
  button.Skin("", goods.IsFree() ? "ordinary" : "discount");
  if (goods.IsFree()) return button.Text("confirm_btn/btn_label", tr("loc_free"));
  button.Text("diamond_btn/cost_label", goods.cfg.origin_price);
  button.Text("diamond_btn/number_label", goods.cfg.sell_price);
  const std::string icon = GetResourcesIconPathByIdx(goods.cfg.cost);
  // An empty path means that the currency has no resource icon, so the picture comes from its row
  // as an item.
  if (!icon.empty()) return button.Picture("diamond_btn/icon", icon);
  button.Picture("diamond_btn/icon", RowOrBlank<ct_item>(goods.cfg.cost).item_icon, CommanderBGTexPool);
}

void DrawGoods(const PassGoods& goods, const Row& slot) {
  const ct_activity_battle_pass_shop& cfg = goods.cfg;
  // The skin named "unlocked" is the one for goods that are still locked. The lock goes before
  // sold out, as in Buy.
  slot.Skin("", goods.isLocked ? "unlocked" : goods.IsSoldOut() ? "purchased" : "ordinary");
  slot.Text("unlocked_label", goods.LockText());
  slot.Text("purchased_label", tr("loc_corps_war_button_soldout"));
  const Amount contents = goods.Contents();
  slot.Text("name_label", ShowRewardIcon(slot, {contents.id, contents.count}, {.icon = "prop_anim/item1"}));
  // A sell price of 60 against 200 is 30 percent paid and shows "-70%". The share is rounded down,
  // so 1 against 3 shows "-67%". The test keeps an original price of 0 out of the division.
  const int64_t percentPaid = cfg.origin_price > 0 ? FloorDiv(cfg.sell_price * 100, cfg.origin_price) : 0;
  slot.Text("discount_label", fmt::format("-{}%", 100 - percentPaid));
  DrawPrice(slot.At("btn_anim"), goods);
  DrawPurchaseLimit(slot.At("number_label"), goods.bought, cfg.limit);
  // Both button names lead to the same purchase.
  for (const char* button : {"queren", "zhekou"}) slot.OnButton(button, [goods] { Buy(goods); });
}

}  // namespace

void ShowBattlePassShop(Screen& page, int64_t activityId) {
  constexpr ListLayout layout{.row = "battle_pass_diamond_store_res_line.ani",
                              .rowHeight = 150,
                              .cells = 4,
                              .cell = "res_anim",
                              .keepsPlace = true};
  Row(page).ShowList("slider_store", layout, ListGoods(activityId), DrawGoods);
}

}  // namespace game
