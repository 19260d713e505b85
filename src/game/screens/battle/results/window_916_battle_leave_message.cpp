/*
 * Lets the player write a short message and sends it with the report it belongs to. The counter is
 * drawn in UpdateUI, and the confirm button leads to LeaveMessage, which checks the length before
 * it sends a request. The window stays open until the reply arrives, so a refused text can still
 * be corrected.
 */
#include "shared/battles/window_916_battle_leave_message.h"
#include "records/battle/data_battle_report.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t messageMaxLength = 20;

/// A few words of the attacker for the defender, who reads them with the report.
class WindowBattleLeaveMessage final : public Window<BattleLeaveMessageParams> {
 public:
  WindowBattleLeaveMessage() : Window("popup_leave_word_common.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(230, 154);
    Text("confirm_anim/btn_label", tr("loc_confirm"));
    Text("tips_label", tr("loc_massage_tips"));
    input_.SetPlaceHolder(tr("loc_massage_initial_words"));
    ClosesOn("guanbi");
    OnButton("queren", [this] { LeaveMessage(); });
  }

 private:
  void OnOpen() override {
    input_.SetText(params.leaveMessage);
    Play("", "Animation");
  }

  void UpdateUI() override { Text("number_label", input_.Counter()); }

  void LeaveMessage() {
    if (input_.IsEmpty()) return Warn("loc_massage_too_short");
    if (input_.IsTooLong()) return Warn("loc_massage_too_long");
    // Copied once, so that the request and the callback get the same words even if the input
    // changes before the reply.
    const std::string text = input_.Text();
    // Holds its own copies of the text and the callback and reaches the window only through close,
    // which WhileOpen ties to the window being open. The callback is optional and runs before the
    // window closes.
    const auto onSent = [text, callback = params.callback, close = WhileOpen([this] { GoBack(); })] {
      if (callback) callback(text);
      close();
    };
    RequestBattleLeaveMessage(params.pvpType, params.reportId, text, onSent);
  }

  TextInput input_{*this, {.area = "message_bg", .font = "desc_label", .maxLength = messageMaxLength}};
};

}  // namespace
REGISTER_WINDOW(BattleLeaveMessage, WindowBattleLeaveMessage);

}  // namespace game
