/*
 * Lets the player pay for one recharge with money or with tokens, and hands the answer to the
 * caller's callback as a bool. The price is read once on opening, while the balance is read again
 * on a fetch; drawing and choosing use these stored values. A choice and GoBack both end in Leave,
 * but only a choice carries the callback along.
 */
#include "records/events/window_975_activity_token_pay.h"
#include "core/text/localization.h"
#include "records/events/config_activity_model.h"
#include "records/player/data_resource.h"
#include "ui/window.h"

namespace game {
namespace {

/// Asks whether an offer is to be paid with money or with tokens.
class WindowActivityTokenPay final : public Window<ActivityTokenPayParams> {
 public:
  WindowActivityTokenPay() : Window("confirm_window_consume_common1.ani") {
    constexpr int64_t moneyButton = 1;
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_token_pay_title");
    ClosesOn("guanbi");
    // Button 1 is money, so the other of the two means tokens.
    OnButton("btn", {.count = 2, .node = "btn_anim"},
             [this](const Button& button) { Choose(/*useToken=*/button.id != moneyButton); });
  }

  void GoBack() override { Leave({}); }

 private:
  void OnOpen() override {
    score_ = Table<ct_recharge_goods>().at(params.rechargeId).score;
    balance_ = gResourceData.tokenCoin;
  }

  void UpdateUI() override {
    Text("desc_label", tr("loc_token_pay_desc", score_));
    Text("number_label", tr("loc_token_pay_residue", balance_));
    Text("btn_anim1/btn_label", GetRechargeCfgPriceTxt(params.rechargeId));
    Text("btn_anim2/btn_label", "{T=rich/btn_consume_20_warticket.png}" + TextOf(score_));
  }

  void Fetch() override { balance_ = gResourceData.tokenCoin; }

  void Choose(bool useToken) {
    // A balance equal to the price is enough: at a price of 20, a balance of 20 goes on, while 19
    // warns and leaves the window open.
    if (useToken && score_ > static_cast<double>(balance_)) return Warn("loc_token_pay_not_enough_tips");
    // The closure holds its own copy of the callback, so it does not need the window's params when
    // it runs.
    Leave([choose = params.callbackFun, useToken] {
      if (choose) choose(useToken);
    });
  }

  void Leave(Action last) {
    CloseAfter(std::move(last));
    PushEvent(EVENT_TYPE::e_event_type_lua_view_goback);
  }

  double score_ = 0;  // the price in tokens
  int64_t balance_ = 0;
};

}  // namespace
REGISTER_WINDOW(ActivityTokenPay, WindowActivityTokenPay);

}  // namespace game
