/*
 * Writes the terms and the button's text once, in the constructor, and overrides no hook for
 * drawing or fetching; of its buttons, "guanbi" closes it and "chongzhi" calls OpenPayShopView.
 */
#include "core/text/localization.h"
#include "screens/events/activity_openers.h"
#include "screens/shop/mall/pay_rebate_terms.h"
#include "ui/window.h"

namespace game {
namespace {

/// Advertises the rebate, and leads to the pay mall.
class WindowPayRebateLayer final : public WindowBase {
 public:
  WindowPayRebateLayer() : WindowBase("ui_recharge_welfare.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    WriteRebateTerms(*this);
    Text("recharge_anim/btn_label", tr("loc_first_recharge_button_else"));
    ClosesOn("guanbi");
    OnButton("chongzhi", [] { OpenPayShopView(); });
  }
};

}  // namespace
REGISTER_WINDOW(PayRebate, WindowPayRebateLayer);

}  // namespace game
