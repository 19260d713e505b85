#include "shared/dialogs/window_218_input_code.h"
#include "core/text/localization.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

/// Asks for a code or an order number.
class WindowInputCode final : public Window<InputCodeParams> {
 public:
  WindowInputCode() : Window("confirm_window_redeem_code2.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(290, 200);
    OnButton("confirm", [this] { Confirm(); });
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override {
    code_.SetText("");
    code_.SetPlaceHolder(params.placeHolder);
    Play("", "Animation");
    // Not in UpdateUI, where every keystroke would scroll it back to its top.
    ShowScrollText(At("slider"), "confirm_window_redeem_code2_word.ani", "desc_label", params.content);
  }

  void UpdateUI() override {
    TitleText(params.title.empty() ? tr("loc_intro") : params.title);
    Text("confirm_btn/btn_label", params.btnName.empty() ? tr("loc_confirm") : params.btnName);
  }

  void Confirm() {
    if (code_.IsEmpty()) return;
    CloseAfter([callback = params.callback, code = code_.Text()] {
      if (callback) callback(code);
    });
  }

  TextInput code_{*this, {.area = "input_bg", .font = "input_label", .maxLength = 20}};
};

}  // namespace
REGISTER_WINDOW(InputCode, WindowInputCode);

}  // namespace game
