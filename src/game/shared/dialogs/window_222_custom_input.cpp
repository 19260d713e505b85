/*
 * Takes a text from the player and hands it to the caller's onOK. OnOpen empties the field and
 * sets its limit, and UpdateUI draws labels, hint and counter from the params and the state of the
 * field. Confirming does not close the window: that is left to the caller, who can push the close
 * event once the text is accepted.
 */
#include "shared/dialogs/window_222_custom_input.h"
#include "core/text/localization.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

/// Asks for a longer text, and counts its length meanwhile.
class WindowCustomInput final : public Window<CustomInputParams> {
 public:
  WindowCustomInput() : Window("confirm_window_common_restrictions_inputbox.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    OnButton("confirm", [this] { Confirm(); });
    OnButton("quxiao", [this] { CloseAfter(params.onCancel); });
    ClosesOn("guanbi");
    ClosesOn(EVENT_TYPE::e_event_type_close_input_window);
  }

 private:
  void OnOpen() override {
    input_.SetText("");
    // The limit comes with the params, so it is set at each opening and not in the constructor.
    input_.SetMaxLength(params.maxLength);
    Play("", "Push");
  }

  void UpdateUI() override {
    Skin("", params.skin);
    TitleText(params.title);
    Text("confirm_btn/btn_label", params.confirmText.empty() ? tr("loc_confirm") : params.confirmText);
    Text("cancel_btn/btn_label", params.cancelText.empty() ? tr("loc_cancel") : params.cancelText);
    Text("desc_label", params.defaultText.empty() ? "请点击输入" : params.defaultText);
    // The hint lies where the text goes, so it shows only while the field is empty and nobody is
    // typing.
    Show("desc_label", input_.IsEmpty() && !input_.IsEditing());
    Text("number_label", input_.Counter());
  }

  void Confirm() {
    const auto onOK = params.onOK;  // a copy, as it may open the window anew
    if (onOK) onOK(input_.Text());
  }

  TextInput input_{*this, {.area = "board_node", .font = "number_label", .keepsLabel = true}};
};

}  // namespace
REGISTER_WINDOW(CustomInput, WindowCustomInput);

}  // namespace game
