/*
 * Lists goods that are exchanged for an item, and lets the player buy several at once. UpdateUI
 * fills the list, DrawGoods draws a row, and its button leads through AskHowMany to a window whose
 * callback sends the purchase. The reply adds the bought count to exchangeGoods in the activity's
 * record, from which GetTimesLeft works out the remaining limit, and then redraws.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/globle_func.h"
#include "records/events/data_activity_festival.h"
#include "records/player/data_item.h"
#include "screens/shop/store/window_962_buy_many.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

/// Goods for the currency of a festival, and a switch for the dot that reminds of them.
class PageConvertShop final : public ActivityPage {
 public:
  explicit PageConvertShop(const ActivityPageContext& page) : ActivityPage(page) {
    Text("skip_label", tr("loc_exchange_shop_exchange_remind"));
    ShowCountdown("exchange_time");
    OnButton("exchange", ShowsRules("loc_exchange_shop_desc"));
    OnButton("skip", [this] { ToggleExchangeReminder(activityId, ThenRedraw()); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // a shop may sell the currency
  }

 private:
  /// Below 0 for goods without a limit.
  int64_t GetTimesLeft(const ct_exchange_shop& goods) const {
    // With a limit of 5 and 2 already exchanged, 3 are left.
    return goods.limit - GetActivity().exchangeShop->exchangeGoods.get(goods.id);
  }

  void OnFetched() override { Play("skip_anim", "push"); }

  void UpdateUI() override {
    Text("exchange_label", tr(GetCfg().title));
    Skin("skip_anim", GetActivity().exchangeShop->redPoint ? "activation" : "not_activation");
    goods_.Show(ListExchangeGoods(activityId, ParseNumbers(GetCfg().param2)));
  }

  void DrawGoods(const ExchangeGoods& entry, const Row& row) {
    constexpr RewardIconLook look{.icon = "", .button = "daoju", .skin = ""};
    const ct_exchange_shop& cfg = *entry.cfg;
    // Only the first reward of the goods is shown and offered; at(0) throws if the list is empty.
    const Amount goods = SplitItemRewards(cfg.goods).at(0);
    ShowRewardIcon(row.Cell("res_anim/prop_anim", 1), {cfg.cost, cfg.origin_price, "reward"}, look);
    ShowRewardIcon(row.Cell("res_anim/prop_anim", 2), {goods.id, goods.count}, look);
    // Owning exactly the price is enough: at a price of 30, 30 owned gives white and 29 gives soft
    // red.
    const std::string_view colour =
        cfg.origin_price <= GetItemNum(cfg.cost) ? AmountColor::White : AmountColor::SoftRed;
    row.Text("res_anim/prop_anim1/amount",
             fmt::format("{}{}", colour, host::GlobleFunc::FormatThousand(cfg.origin_price)));
    row.Text("res_anim/number_label",
             cfg.limit > 0 ? tr("loc_exchange_shop_times", GetTimesLeft(cfg)) : tr("loc_exchange_shop_no_limit_times"));
    row.Text("res_anim/btn_anim/btn_label", tr("loc_exchange_shop_exchange_button"));
    row.Skin("res_anim/btn_anim", entry.canExchange ? "green0_effect" : "grey0");
    // Copies the row's data, so a tap uses the values from the last drawing, canExchange included.
    row.OnButton("duihuan", [this, cfg, goods, canExchange = entry.canExchange] {
      if (canExchange) AskHowMany(cfg, goods);
    });
  }

  void AskHowMany(const ct_exchange_shop& cfg, const Amount& goods) {
    const Amount price{cfg.cost, cfg.origin_price};
    const int64_t left = GetTimesLeft(cfg);
    // Owning 50 at a price of 20 affords 2. A price of 0 can't be divided by, so the count left is
    // used instead, but at least 1 for goods without a limit.
    const int64_t affordable =
        price.count > 0 ? FloorDiv(GetItemNum(price.id), price.count) : std::max<int64_t>(left, 1);
    // Holds ids and the price by value, because the window calls it after AskHowMany has returned.
    const auto exchange = [id = activityId, goodsId = cfg.id, price, redraw = ThenRedraw()](int64_t count) {
      // The total is the price times the chosen count: 3 at 20 each cost 60.
      RequestActivityShopBuy({.actId = id, .goodsId = goodsId, .buyCount = count}, {price.id, price.count * count},
                             [=] {
                               if (auto* shop = EditActivity(id, &Activity::exchangeShop))
                                 shop->exchangeGoods[goodsId] += count;
                               redraw();
                             });
    };
    // The limit caps the count only while it is above 0: affording 7 with 3 left allows 3, and
    // with -1 left allows 7.
    OpenWindow(BuyManyParams{.goods = goods,
                             .price = price,
                             .maxCount = left > 0 ? std::min(affordable, left) : affordable,
                             .residueTimes = left,
                             .callback = exchange});
  }

  List<ExchangeGoods> goods_{
      *this, "slider_exchange", {.row = rowLayout.c_str(), .rowHeight = 75}, &PageConvertShop::DrawGoods};
};

[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageConvertShop>({.hub = WindowId::ActivityMain2, .key = "exchange_festival"});

}  // namespace
}  // namespace game
