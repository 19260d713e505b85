/*
 * Shows the rewards for a pre-registration and sends the order for it after the player has
 * confirmed. The path runs from the button through AskToOrder and the dialog to Order, whose
 * callback sets a flag outside the page and redraws. UpdateUI reads that flag to grey out and
 * disable the button.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/window_201_confirm_dialog.h"
#include "records/events/payment.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

struct Remembered {
  // Set only by the callback of the order, so an order without an answer leaves the button usable.
  bool hasOrdered = false;
};
Remembered& remembered = NewRecord<Remembered>();

/// The reward for having pre-registered in the store, which the store itself grants.
class PageBindGoogle final : public ActivityPage {
 public:
  explicit PageBindGoogle(const ActivityPageContext& page) : ActivityPage(page) {
    Text("btn_anim1/btn_label", tr("loc_report_button_2"));
    OnButton("xinxi", ShowsRules("loc_activity_google_register_info"));
    OnButton("go", [this] { AskToOrder(); });
  }

 private:
  void UpdateUI() override {
    const ct_activity& cfg = GetCfg();
    const bool isOrdered = remembered.hasOrdered;
    Text("name_label", tr(cfg.title));
    Text("reward_label", tr(cfg.content_sub));
    Skin("btn_anim1", isOrdered ? "gray_xc1" : "green_xc1");
    Enable("btn_anim1/btn1", !isOrdered);
    ShowRewardStrip(*this, "reward_slider", ParseRewardList(cfg.param1), {.iconWidth = 55});
  }

  void AskToOrder() {
    // Checked here as well as in UpdateUI, so that no second dialog opens once the order has gone
    // through.
    if (remembered.hasOrdered) return;
    // The dialog is a window of its own, and its action needs this page, so WhileOpen ties it to
    // the page being open.
    OpenWindow(ConfirmDialogParams{.content = tr("loc_activity_google_register_rewards_confirm"),
                                   .onOK = WhileOpen([this] { Order(); }),
                                   .title = tr("loc_title_tips"),
                                   .buttons = {tr("loc_confirm"), tr("loc_cancel")}});
  }

  void Order() {
    const Protocol3901 order{.activityId = activityId,
                             .rechargeType = RECHARGE_TYPE::RECHARGE_GOOGLE_RESERVATION,
                             .goodsId = ToNumber(GetCfg().param2)};
    // The callback does not capture the page: the flag lies in the record.
    RequestSDKDulmGoogleWelfare(order, [redraw = ThenRedraw()] {
      remembered.hasOrdered = true;
      redraw();
    });
  }
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageBindGoogle>(
    {.hub = WindowId::PayMall, .key = "bind_google", .layout = "bind_google_activity_ui.ani"});

}  // namespace
}  // namespace game
