/*
 * Asks for confirmation in one of three looks: a dismissal that wants a word typed, a takeover
 * that shows its price, and a plain question for the rest. OnOpen picks the look from confirmType
 * and makes the text box for a dismissal; after that, whether word_ exists steers drawing and
 * confirming. Both confirming buttons lead to Confirm, which hands on the callback from the
 * params.
 */
#include "screens/alliance/members/window_711_corps_confirm.h"
#include "host/anim_node.h"
#include "host/widgets.h"
#include "records/alliance/data_corps_manage.h"
#include "shared/icons/cost_text.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

/// Asks before a step that changes an alliance.
class WindowCorpsConfirm final : public Window<CorpsConfirmParams> {
 public:
  WindowCorpsConfirm() : Window("confirm_window_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(370, 250);
    Text("cancel_btn/btn_label", tr("loc_cancel"));
    ClosesOn("guanbi");
    ClosesOn("quxiao");
    OnButton("confirm", [this] { Confirm(); });
    OnButton("shiyong", [this] { Confirm(); });
  }

 private:
  void OnOpen() override {
    // A box left from an earlier dismissal would make the next question demand the word as well.
    word_.reset();
    Play("", GetLook());
    if (params.confirmType != CORPS_CONFIRM_TYPE::dismissCorps) return;
    word_.emplace(*this, TextInputLayout{.area = "input_bg", .font = "disband_label", .keyboard = Keyboard::Line});
    word_->Box().setFontColor(Node("disband_specifics_label").getTextColor());
  }

  const char* GetLook() const {
    if (params.confirmType == CORPS_CONFIRM_TYPE::dismissCorps) return "disband_crops";
    return params.confirmType == CORPS_CONFIRM_TYPE::replaceLeader ? "replace_leader" : "promotion_demote_kick";
  }

  void UpdateUI() override {
    const bool isTakeover = params.confirmType == CORPS_CONFIRM_TYPE::replaceLeader;
    TitleText(params.titleText);
    if (word_)
      DrawDismissal();
    else if (isTakeover)
      DrawTakeover();
    else
      DrawPlain();
    // A dismissal has a label of its own for the question; the other two looks share one.
    Text(word_ ? "disband_specifics_label" : "replace_label", params.confirmText);
    Skin("cancel_btn", isTakeover ? "red_kc1" : "red_xc1");
  }

  void DrawDismissal() const {
    Show("disband_label", false);  // it only lends the box its font, whatever the animation shows
    Skin("confirm_btn", LacksWord() ? "grey_xc1" : "blue_xc1");
    Text("confirm_btn/btn_label", tr("loc_guild_dismiss"));
  }

  void DrawTakeover() const {
    // For display alone: the callback of a takeover reads the price again and checks it against
    // what the player has.
    const Amount price = GetCorpsDiamondPrice(CORPS_CONST_KEY::leader_replace_cost_diamond);
    Skin("consume_btn", "blue_kc1");
    Text("consume_btn/btn_label", tr("loc_guild_manage_change") + "{N}" + GetPriceText(price));
  }

  void DrawPlain() const {
    Skin("confirm_btn", "blue_xc1");  // a dismissal may have left it grey
    Text("confirm_btn/btn_label", tr("loc_confirm"));
  }

  // False when there is no box, so other questions pass at once. The match is exact and in the
  // player's language: if the label reads "Dismiss", then "dismiss" is not enough.
  bool LacksWord() const { return word_ && word_->Text() != tr("loc_guild_dismiss"); }

  void Confirm() {
    // The grey button still takes taps, and this tells the player what is missing.
    if (LacksWord()) return Warn("loc_guild_dismiss_tips");
    CloseAfter(params.callback);
  }

  std::optional<TextInput> word_;  // that a dismissal wants typed
};

}  // namespace

REGISTER_WINDOW(CorpsConfirm, WindowCorpsConfirm);

}  // namespace game
