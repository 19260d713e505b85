/*
 * Sends a typed code for exchange and goes back once the request's callback runs.
 */
#include "core/text/localization.h"
#include "records/player/data_account.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

/// Redeems a gift code. After a wrong one it stays, with what was typed.
class WindowActivityExchange final : public WindowBase {
 public:
  WindowActivityExchange() : WindowBase("confirm_window_redeem_code.ani") {
    SetCloseableMask(true);
    Title("loc_giftcard_title");
    Text("disband_specifics_label", tr("loc_giftcard_info"));
    Text("confirm_btn/btn_label", tr("loc_giftcard_button"));
    ClosesOn("guanbi");
    OnButton("confirm", [this] { Redeem(); });
  }

 private:
  void OnOpen() override { code_.SetText(""); }

  void Redeem() {
    // An empty field only brings up the text that the window already shows, and no request is
    // sent.
    if (code_.IsEmpty()) return Warn("loc_giftcard_info");
    // The answer can come after the player has left, so WhileOpen ties the GoBack() to a window
    // that is still open.
    RequestExchangeReward(code_.Text(), WhileOpen([this] { GoBack(); }));
  }

  TextInput code_{*this, {.area = "input_bg", .font = "disband_label", .maxLength = 20}};
};

}  // namespace
REGISTER_WINDOW(ActivityExchange, WindowActivityExchange);

}  // namespace game
