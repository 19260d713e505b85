#include "demo/app/examples.h"
#include "ui/tip.h"
#include "ui/window_201_confirm_dialog.h"
#include "ui/window_207_confirm_today_not_prompt.h"

namespace demo {
namespace {

using namespace game;

// Questions

void AskToLeave() {
  OpenWindow(ConfirmDialogParams{.content = "Leave the alliance?", .onOK = Says("left"), .onCancel = Says("stayed")});
}

void AskTwice() { OpenWindow(ConfirmDialogParams{.content = "Give up your title?", .onOK = AskToLeave}); }

void AskAtLength() {
  OpenWindow(ConfirmDialogParams{.content = "Your alliance has beaten stronger enemies than this one.{N}"
                                            "Attack three times to catch up with it, or only once?",
                                 .onOK = Says("three attacks"),
                                 .onCancel = Says("one attack"),
                                 .buttons = {"Three times", "Once"},
                                 .buttonSkins = {"blue_xc1", "red_xc1"}},
             WindowId::ConfirmDialog2);
}

void AskOncePerDay() {
  ConfirmOncePerDay({.setting = "Demo_Confirm", .content = "Take this piece apart?", .onOK = Says("taken apart")});
}

// Tips

void ShowTips(int count) {
  for (int level = 1; level <= count; ++level) {
    const Tip tip("tips_item_specifics_popup.ani");
    tip.Text("desc_label", fmt::format("Tip {} of {}", level, count));
    tip.ShowCentred({.levels = count});
  }
}

const Examples examples = {
    {WindowId::ConfirmDialog, AskToLeave},
    {WindowId::ConfirmDialog, "twice", AskTwice},
    {WindowId::ConfirmDialog2, AskAtLength},
    {WindowId::ConfirmTodayNotPrompt, AskOncePerDay},
    {WindowId::FloatingLayer, [] { ShowTips(1); }},
    {WindowId::SecondFloatingLayer, [] { ShowTips(2); }},
    {WindowId::ThirdFloatingLayer, [] { ShowTips(3); }},
};

}  // namespace
}  // namespace demo
