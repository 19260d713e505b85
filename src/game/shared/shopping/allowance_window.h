/// The base of the dialogs that sell what is left of an allowance, each unit for its own number of diamonds.
#pragma once
#include <algorithm>
#include "core/text/localization.h"
#include "records/player/data_resource.h"
#include "shared/icons/cost_text.h"
#include "ui/controls/count_picker.h"
#include "ui/window.h"

namespace game {

/// The parameters have a `title`, `maxBuyNum`, the prices `buyCostRes`, and a `callback` that buys. `hasBuyNum` asks
/// the record how many were bought, as a late reply or new data may change that: the window is redrawn on their events.
template <class Params> class AllowanceWindow : public Window<Params> {
 protected:
  using Window<Params>::params;

  explicit AllowanceWindow(const char* layout) : Window<Params>(layout) {
    this->SetCloseableMask(true);
    this->SetClickBoundBoxSizeCenter(366, 248);
    this->Text("reduce10_anim/btn_label", tr("loc_num_min"));
    this->Text("plus10_anim/btn_label", tr("loc_num_max"));
    this->ClosesOn("guanbi");
    this->OnButton("mai", [this] { Buy(); });
  }

  /// What is sold. It comes after the count and the price.
  virtual void DrawOffer() = 0;

 private:
  void OnOpen() final { count_.Set(1); }

  void UpdateUI() final {
    const int64_t bought = params.hasBuyNum();
    count_.Draw(params.maxBuyNum - bought);
    this->TitleText(params.title);
    this->Text("buy_lable", fmt::format("{}{}/{}", tr("loc_corps_war_battle_buy_act_tips"), bought, params.maxBuyNum));
    this->Text("buy_anim/btn_label", GetPriceText(Total(), {.red = AmountColor::SoftRed}));
    DrawOffer();
  }

  Amount Total() const {
    const std::vector<int64_t>& prices = params.buyCostRes;
    Amount total{.id = ResourceIcon::Diamond};
    if (prices.empty()) return total;
    int64_t purchase = std::max<int64_t>(params.hasBuyNum(), 0), left = count_.Count();
    for (; purchase < std::ssize(prices) && left > 0; --left) total.count += prices[purchase++];
    total.count += left * prices.back();  // the last price holds for all further ones
    return total;
  }

  void Buy() {
    if (count_.Count() == 0) return Warn("loc_corps_war_battle_buy_max_tips");
    if (!CheckResourceEnough({Total()})) return;
    this->CloseAfter([callback = params.callback, count = count_.Count(), diamonds = Total().count] {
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

}  // namespace game
