/*
 * Asks a question with the texts, buttons and callbacks of its params. The base class wires the
 * buttons once, fills in missing texts at each opening and draws what the two layouts share.
 * DrawContent is the one step left to the derived windows, which put the text in a plain label or
 * in a scrolling one.
 */
#include "core/window_201_confirm_dialog.h"
#include "core/text/localization.h"
#include "ui/window.h"

namespace game {
namespace {

/// A question with one or two buttons. The two windows below differ in where its text stands.
class ConfirmDialog : public Window<ConfirmDialogParams> {
 public:
  explicit ConfirmDialog(const char* layout) : Window(layout) {
    SetZOrderLayer(11);
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    OnButton("confirm", [this] { CloseAfter(params.onOK); });
    ClosesOn("quxiao");
    ClosesOn("guanbi");
    OnEvent(EVENT_TYPE::e_event_type_close_confirm_dialog, [this] {
      // The event reaches the window whatever its params are, so a question that must be answered
      // stays unless its caller opted in.
      if (params.isClosedByEvent) GoBack();
    });
  }
  // Leaving by this way counts as a refusal and runs onCancel.
  void GoBack() override { CloseAfter(params.onCancel); }

 private:
  void OnOpen() override {
    if (params.title.empty()) params.title = tr("loc_title_tips");
    // The order is fixed: index 0 confirms and index 1 cancels, as UpdateUI draws them.
    if (params.buttons.empty()) params.buttons = {tr("loc_confirm"), tr("loc_cancel")};
  }

  void UpdateUI() override {
    DrawButton("confirm_btn", 0);
    DrawButton("cancel_btn", 1);
    Skin("", params.buttons.size() == 1 ? "button1" : "button2");
    TitleText(params.title);
    DrawContent();
  }

  void DrawButton(std::string_view path, size_t index) {
    // A caller that gives one text gets no cancel label; the skin "button1" goes with that case.
    if (index >= params.buttons.size()) return;
    At(path).Text("btn_label", params.buttons[index]);
    // Skins are optional for each button: with one skin given, the second button keeps the look it
    // has.
    if (index < params.buttonSkins.size()) Skin(path, params.buttonSkins[index]);
  }

  virtual void DrawContent() = 0;
};

class WindowConfirmDialog final : public ConfirmDialog {
 public:
  WindowConfirmDialog() : ConfirmDialog("confirm_window_common.ani") {}

 private:
  void DrawContent() override { Text("replace_label", params.content); }
};

class WindowConfirmDialog2 final : public ConfirmDialog {
 public:
  WindowConfirmDialog2() : ConfirmDialog("confirm_window_common2.ani") {}

 private:
  void DrawContent() override {
    ShowScrollText(At("slider"), "confirm_window_common2_word.ani", "word_label", params.content);
  }
};

}  // namespace
REGISTER_WINDOW(ConfirmDialog, WindowConfirmDialog);
REGISTER_WINDOW(ConfirmDialog2, WindowConfirmDialog2);

}  // namespace game
