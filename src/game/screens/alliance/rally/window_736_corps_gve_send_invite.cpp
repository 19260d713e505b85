/*
 * Lets the player write an invitation of up to 100 characters and hands it to the callback in the
 * window's params. An input left empty stands for the usual words, which are shown in its place,
 * counted and sent like typed ones. Opening clears what was typed before.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/globle_func.h"
#include "screens/alliance/rally/windows_rally.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t longestInvitation = 100;

/// Asks for the words that call the alliance to a rally.
class WindowCorpsGVESendInvite final : public Window<CorpsGVESendInviteParams> {
 public:
  WindowCorpsGVESendInvite() : Window("confirm_window_common_restrictions_inputbox.ani") {
    SetNeedMask(false);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    Title("loc_h3o_make_team");
    Text("cancel_btn/btn_label", tr("loc_cancel"));
    Text("confirm_btn/btn_label", tr("loc_confirm"));
    Text("desc_label", GetUsualWords());
    ClosesOn("guanbi");
    ClosesOn("quxiao");
    OnButton("confirm", [this] { Send(); });
  }

 private:
  static std::string GetUsualWords() { return tr("loc_h3o_team_words_default"); }
  std::string GetInvitation() const { return input_.IsEmpty() ? GetUsualWords() : input_.Text(); }

  void OnOpen() override {
    input_.SetText("");
    Play("", "Push");
  }

  void UpdateUI() override {
    // The usual words make way as soon as editing starts, and return if it ends with nothing
    // typed.
    Show("desc_label", input_.IsEmpty() && !input_.IsEditing());
    Text("number_label", fmt::format("{}/{}", GetStringCharCount(GetInvitation()), longestInvitation));
  }

  void Send() {
    const std::string invitation = GetInvitation();
    // Counts characters, not bytes: 100 pass, while 101 bring a warning and leave the window open
    // with the text.
    if (GetStringCharCount(invitation) > longestInvitation)
      return host::GlobleFunc::ShowWarningMessageOnMessageLayer(tr("loc_h3o_team_words_too_long"), /*isVariant=*/true);
    // The closure takes copies of the callback and the text, so it needs nothing from the window
    // once that closes. A caller may leave the callback empty.
    CloseAfter([send = params.callback, invitation] {
      if (send) send(invitation);
    });
  }

  TextInput input_{*this,
                   {.area = "board_node", .font = "number_label", .maxLength = longestInvitation, .keepsLabel = true}};
};

}  // namespace
REGISTER_WINDOW(CorpsGVESendInvite, WindowCorpsGVESendInvite);

}  // namespace game
