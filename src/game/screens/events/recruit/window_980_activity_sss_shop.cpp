/*
 * Lists the goods of the SSS event's shop, three to a line, and sells them through the window that
 * asks for a count. The goods are read from the records on each redraw, so the bought count and
 * the sold-out state come from there. A tap leads from Buy to that window, whose callback sends
 * the request with the total price and then refreshes.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/events/activity_setting.h"
#include "records/events/data_activity_recruit.h"
#include "screens/events/recruit/recruit_event_window.h"
#include "screens/shop/store/window_962_buy_many.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

using ScoreGoods = ActivityOffer<ct_shop_goods>;

Amount ItemOf(const ct_shop_goods& cfg) { return ToAmount(cfg.goods); }

// Draws one of three looks: free, for sale, or sold out. Sold-out goods keep their price on a grey
// button, even at a price of 0.
void DrawPriceButton(const View& button, const ScoreGoods& goods) {
  constexpr int64_t resourceCost = 1;
  const ct_shop_goods& cfg = *goods.cfg;
  if (cfg.sell_price == 0 && !goods.isSoldOut) {
    button.Skin("", "green0_effect");
    return button.Text("btn_label", tr("loc_free"));
  }
  // Cost type 1 takes the icon of the resource that cost names; other types show the icon of the
  // score.
  const std::string icon =
      cfg.cost_type == resourceCost ? GetResourcesIconPathByIdx(cfg.cost) : "rich/btn_consume_12_integral_sss.png";
  button.Hold("", "Push", 0);
  button.Skin("", goods.isSoldOut ? "grey0" : "yellow0");
  // Doubled braces print as single ones, so a price of 50 becomes {T=icon}50, with the path in
  // place of icon.
  button.Text("btn_label", fmt::format("{{T={}}}{}", icon, cfg.sell_price));
}

/// Sells goods, most of them for the score of the draws.
class PageSSSShop final : public RecruitEventPage {
 public:
  explicit PageSSSShop(RecruitEventWindow& window) : RecruitEventPage(window) {
    constexpr int64_t hintConfig = 19;
    Text("integral_label", tr("loc_activity_sss_shop_tips", GetActivitySetting(hintConfig, 1)));
  }

 private:
  void UpdateUI() override { goods_.Show(GetActivitySSSGoods(activityId)); }

  void DrawGoods(const ScoreGoods& goods, const Row& cell) {
    const Amount item = ItemOf(*goods.cfg);
    const int64_t limit = goods.cfg->limit;
    cell.Skin("", goods.isSoldOut ? "purchased" : "ordinary");
    cell.Text("name_label", ShowRewardIcon(cell, {item.id, item.count}));
    cell.Text("purchased_label", tr("loc_growth_fund_button_already_buy"));
    // The text counts what was bought against the limit, not what is left. Goods without a limit
    // clear the label.
    cell.Text("limit_label", limit > 0 ? tr("loc_shop_limited", goods.buyCount, limit) : "");
    DrawPriceButton(cell.At("btn_anim"), goods);
    // Bound for sold-out goods too, which is why Buy has to turn them away itself.
    cell.OnButton("queren", [this, goods] { Buy(goods); });
  }

  void Buy(const ScoreGoods& goods) {
    constexpr int64_t noLimit = -1, mostAtOnce = 99;
    if (goods.isSoldOut) return;
    const ct_shop_goods& cfg = *goods.cfg;
    const Amount price{cfg.cost, cfg.sell_price};
    // With a limit of 10 and 4 bought, maxCount is 6; a limit of -1 allows 99 at once. Free goods
    // take this way too, with a price of 0.
    OpenWindow(BuyManyParams{.goods = ItemOf(cfg),
                             .price = price,
                             .maxCount = cfg.limit == noLimit ? mostAtOnce : cfg.limit - goods.buyCount,
                             .limitTimes = cfg.limit,
                             .hasBuyTimes = goods.buyCount,
                             .callback = WhileOpen([this, id = cfg.id, price](int64_t count) {
                               // The second argument is the whole cost: 3 pieces at 30 pass 90 of
                               // the same currency.
                               RequestActivitySSSGoods({.actId = activityId, .goodsId = id, .buyCount = count},
                                                       {price.id, price.count * count}, ThenRefresh());
                             })});
  }

  // Each row of the list holds three cells, so DrawGoods is handed a cell and not the whole line.
  List<ScoreGoods> goods_{*this,
                          "slider_integral",
                          {.row = "sss_integral_res_line.ani", .rowHeight = 146, .cells = 3, .cell = "res_anim"},
                          &PageSSSShop::DrawGoods};
};

}  // namespace

std::shared_ptr<Screen> MakeActivitySSSShopPage(RecruitEventWindow& window) {
  return std::make_shared<PageSSSShop>(window);
}

}  // namespace game
