/*
 * Asks how many more of an item to buy within what is left of a purchase limit, then hands the
 * count and its whole cost to the caller's callback. Each step of the picker redraws the window,
 * and UpdateUI draws the picker first, as that limits the count from which the price is worked
 * out. Total serves the label, the resource check and the callback, so all three agree.
 */
#include "shop/store/window_216_buy_special_item.h"
#include "core/localization.h"
#include "player/data_resource.h"
#include "shop/store/purchase_view.h"
#include "ui/window.h"

namespace game {
namespace {

/// Lets the player choose how many of his remaining purchases to make, each at its own price.
class WindowBuySpecialItem final : public Window<BuySpecialItemParams> {
 public:
  WindowBuySpecialItem() : Window("confirm_window_prop_buy.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    Text("reduce10_anim/btn_label", tr("loc_num_min"));
    Text("plus10_anim/btn_label", tr("loc_num_max"));
    ClosesOn("guanbi");
    OnButton("mai", [this] { Buy(); });
  }

 private:
  void OnOpen() override { count_.Set(1); }

  void UpdateUI() override {
    count_.Draw(params.maxBuyNum - params.hasBuyNum);
    TitleText(params.title);
    DrawGoodsOnSale(*this, {params.itemId, 1});
    Text("buy_lable",
         fmt::format("{}{}/{}", tr("loc_corps_war_battle_buy_act_tips"), params.hasBuyNum, params.maxBuyNum));
    Text("buy_anim/btn_label", GetPriceText(Total(), {.red = AmountColor::SoftRed}));
  }

  // With prices {10, 20, 30}, two purchases made and a count of 3, the loop takes 30 and leaves 2,
  // which cost the last price: 30 + 60 = 90.
  Amount Total() const {
    const std::vector<int64_t>& prices = params.buyCostRes;
    Amount total{.id = ResourceIcon::Diamond};
    if (prices.empty()) return total;
    int64_t left = count_.Count();
    for (int64_t purchase = std::max<int64_t>(params.hasBuyNum, 0); purchase < std::ssize(prices) && left > 0; --left) {
      total.count += prices[purchase++];
    }
    total.count += left * prices.back();  // the last price holds for all further ones
    return total;
  }

  void Buy() {
    // Draw leaves 0 here once hasBuyNum has reached maxBuyNum.
    if (count_.Count() == 0) {
      return Warn("loc_corps_war_battle_buy_max_tips");
    }
    if (!CheckResourceEnough({Total()})) return;
    // Copies the values now, so the callback needs nothing of the window.
    CloseAfter([callback = params.callback, count = count_.Count(), diamonds = Total().count] {
      if (callback) callback(count, diamonds);
    });
  }

  CountPicker count_{*this,
                     {.label = "amount",
                      .steps = {{"jian10", toLeast, "reduce10_anim"},
                                {"jian", -1, "reduce_anim"},
                                {"jia", +1, "plus_anim"},
                                {"jia10", toMost, "plus10_anim"}}}};
};

}  // namespace
REGISTER_WINDOW(BuySpecialItem, WindowBuySpecialItem);

}  // namespace game
