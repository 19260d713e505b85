/*
 * Asks a question at most until the player ticks the box and confirms, then lets the action
 * through for the rest of that day. ConfirmOncePerDay reads the time stored under the question's
 * setting and either runs onOK directly or opens the window. The window keeps the tick for one
 * opening and passes it to onOK on confirming, where the new time is stored.
 */
#include "shared/dialogs/window_207_confirm_today_not_prompt.h"
#include "core/settings.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "ui/window.h"

namespace game {
namespace {

/// A question that the player may silence for the rest of the day.
class WindowConfirmTodayNotPrompt final : public Window<ConfirmTodayNotPromptParams> {
 public:
  WindowConfirmTodayNotPrompt() : Window("confirm_window_prompt_again.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    Text("tips_label", tr("loc_dont_warning_agian"));
    Text("cancel_btn/btn_label1", tr("loc_cancel"));
    OnButton("confirm", [this] { Confirm(); });
    OnButton("quxiao", [this] { CloseAfter(params.onCancel); });
    // The closing button has its own callback, so a caller can tell quitting from a refusal.
    OnButton("guanbi", [this] { CloseAfter(params.onQuit); });
    OnButton("xuanze", [this] {
      isSelectTodayNotPrompt_ = !isSelectTodayNotPrompt_;
      Redraw();
    });
    OnEvent(EVENT_TYPE::e_event_type_close_confirm_dialog, [this] {
      if (params.isClosedByEvent) GoBack();
    });
  }

 private:
  void OnOpen() override {
    // The tick must not carry over from the question before, which may belong to another setting.
    isSelectTodayNotPrompt_ = false;
    Play("", "Push");
  }

  void UpdateUI() override {
    TitleText(params.title.empty() ? tr("loc_title_tips") : params.title);
    Text("replace_label", params.content);
    Text("confirm_btn/btn_label1", params.okStr.empty() ? tr("loc_confirm") : params.okStr);
    Skin("tick_anim", isSelectTodayNotPrompt_ ? "activation" : "not_activation");
    if (isSelectTodayNotPrompt_) Hold("tick_anim", "Push");
  }

  void Confirm() {
    // Callback and tick are copied, so what runs after closing is the choice made at the click.
    CloseAfter([onOK = params.onOK, isSilenced = isSelectTodayNotPrompt_] {
      if (onOK) onOK(isSilenced);
    });
  }

  bool isSelectTodayNotPrompt_ = false;
};

}  // namespace
REGISTER_WINDOW(ConfirmTodayNotPrompt, WindowConfirmTodayNotPrompt);

void ConfirmOncePerDay(const DailyQuestion& question) {
  // The setting holds seconds as text. Without an entry the "0" stands for the start of 1970,
  // which is not today, so the question is asked.
  const seconds silencedAt{ToCount(Settings::getString(question.setting, "0"))};
  if (timeutils::isSameDay(silencedAt, timeutils::Now())) return question.onOK();

  // The closure outlives this call, so it holds a copy of the question and not the reference.
  const auto onOK = [question](bool isSilenced) {
    // The time is stored before onOK runs, and only on confirming; a tick followed by cancel
    // silences nothing.
    if (isSilenced) Settings::setString(question.setting, std::to_string(timeutils::Now().count()));
    question.onOK();
  };
  OpenWindow(ConfirmTodayNotPromptParams{.content = question.content, .onOK = onOK, .title = question.title});
}

}  // namespace game
