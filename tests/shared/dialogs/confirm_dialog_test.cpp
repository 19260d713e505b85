/*
 * Leaves the plain confirmations and the one with a tick by buttons, touches, the back key and an
 * event, and checks which callback ran. The callbacks append to `answers`, and the tests empty it
 * after a round with std::exchange, so a missing, a wrong and a double answer all differ from the
 * expected text. Later tests turn to what a callback may do to the dialog that runs it, and to the
 * setting that silences a question for a day.
 */
#include "core/timeutils.h"
#include "core/window_201_confirm_dialog.h"
#include "host/files.h"
#include "host/small/screen/display.h"
#include "host/small/screen/node_tree.h"
#include "host/small/world/scenes.h"
#include "shared/dialogs/window_207_confirm_today_not_prompt.h"
#include "tests/support/screens.h"

namespace game {
namespace {

constexpr WindowId dialog = WindowId::ConfirmDialog, dailyDialog = WindowId::ConfirmTodayNotPrompt;
constexpr EVENT_TYPE closeEvent = EVENT_TYPE::e_event_type_close_confirm_dialog;

struct Questions : Game {
  // The returned callback holds `this`, so it must not run after the fixture is gone.
  Action Notes(std::string answer) {
    return [this, answer] { answers += answer; };
  }
  /// A button's type, or one of the three ways that are none.
  static void Leave(WindowId window, std::string_view way) {
    if (way == "outside") return TouchOutside();
    if (way == "event") return PushEvent(closeEvent);
    if (way == "back key") return void(PressBackKey());
    Seen(window).Press(way);
  }
  std::string answers;
};

TEST_CASE_FIXTURE(Questions, "every way out of a confirmation but its confirm button cancels") {
  for (const WindowId window : {dialog, WindowId::ConfirmDialog2}) {
    for (const std::string way : {"confirm", "quxiao", "guanbi", "outside", "back key", "event"}) {
      CAPTURE(way);
      // Without isClosedByEvent the last way would do nothing, as the next test shows.
      OpenWindow(ConfirmDialogParams{.onOK = Notes("ok"), .onCancel = Notes("cancel"), .isClosedByEvent = true},
                 window);
      Leave(window, way);
      CHECK(std::exchange(answers, "") == (way == "confirm" ? "ok" : "cancel"));
      CHECK_FALSE(IsWindowShow(window));
    }
  }
}

TEST_CASE_FIXTURE(Questions, "another screen's event leaves a question alone that has not asked for it") {
  OpenWindow(ConfirmDialogParams{.onCancel = Notes("cancel")});
  PushEvent(closeEvent);
  CHECK(IsWindowShow(dialog));
  CHECK(answers.empty());
}

TEST_CASE_FIXTURE(Questions, "a confirmation keeps nothing of its last opening but the skins that it does not name") {
  const Seen seen = Open(ConfirmDialogParams{
      .onOK = Notes("old"), .title = "Sure?", .buttons = {"Yes", "No"}, .buttonSkins = {"blue_xc1", "red_xc1"}});
  CHECK(seen.Text("title/title_label") == "Sure?");
  CHECK(seen.Text("cancel_btn/btn_label") == "No");

  OpenWindow(ConfirmDialogParams{.content = "Done.", .buttons = {"Fine"}, .buttonSkins = {"blue_kc1"}});
  CHECK(seen.Skin() == "button1");
  CHECK(seen.Text("title/title_label") == "loc_title_tips");
  CHECK(seen.Text("replace_label") == "Done.");

  // Names no skins: the confirm button keeps that of the second opening, the cancel button that of
  // the first, as the second named just one.
  OpenWindow(ConfirmDialogParams{});
  CHECK(seen.Skin() == "button2");
  CHECK(seen.Text("confirm_btn/btn_label") == "loc_confirm");
  CHECK(seen.Skin("confirm_btn") == "blue_kc1");
  CHECK(seen.Skin("cancel_btn") == "red_xc1");
  // The callback of the first opening must be gone.
  seen.Press("confirm");
  CHECK(answers.empty());
}

TEST_CASE_FIXTURE(Questions, "an answer may ask the next question, which stays open") {
  // Forty letters do not fit into the string's own buffer but lie on the heap, so reading them
  // after OpenWindow has replaced the dialog's parameters can fail if the running callback was
  // destroyed along with them.
  const Action askAgain = [this, note = std::string(40, 'x')] {
    OpenWindow(ConfirmDialogParams{.content = "Really?", .onOK = Notes("second")});
    answers += note.substr(0, 1);  // what the first answer has captured is still there
  };
  for (const char* way : {"confirm", "outside"}) {
    OpenWindow(ConfirmDialogParams{.onOK = askAgain, .onCancel = askAgain});
    Leave(dialog, way);
    CHECK(Seen(dialog).Says("Really?"));
    Seen(dialog).Press("confirm");
    CHECK(std::exchange(answers, "") == "xsecond");
    CHECK_FALSE(IsWindowShow(dialog));
  }
}

TEST_CASE_FIXTURE(Questions, "a confirmation closes, and is answered once, whatever its answer does") {
  Action deed;
  size_t errors = 0;
  SUBCASE("changes the scene") {
    deed = [] { host::small::EnterScene(host::SCENE_TYPE::SCENE_LOGIN); };
  }
  SUBCASE("pushes the event that cancels it") {
    // Comes while the first answer is still running; a dialog that still listened would answer
    // again and give "answeredanswered".
    deed = [] { PushEvent(closeEvent); };
  }
  SUBCASE("raises") {
    deed = [] { throw std::runtime_error("no such row"); };
    errors = 1;
  }
  // Writes before the deed, so that the answer counts even if the deed raises.
  const Action answer = [&] {
    answers += "answered";
    deed();
  };
  for (const char* way : {"confirm", "back key"}) {
    OpenWindow(ConfirmDialogParams{.onOK = answer, .onCancel = answer, .isClosedByEvent = true});
    Leave(dialog, way);
    CHECK(std::exchange(answers, "") == "answered");
    CHECK_FALSE(IsWindowShow(dialog));
    CHECK(TakeErrors().size() == errors);
  }
}

TEST_CASE_FIXTURE(Questions, "a long question scrolls, and a short one after it does not bounce") {
  host::small::LayoutNode("confirm_window_common2_word.ani", "word_label").lineWidth = 100;
  // The long text goes first, so that the short one has to switch the bounce off again.
  for (const auto& [content, scrolls] : {std::pair(std::string(2000, 'w'), true), {"Short?", false}}) {
    const Seen seen = Open(ConfirmDialogParams{.content = content}, WindowId::ConfirmDialog2);
    const auto scrollViews = host::small::FindAll<host::engine::ScrollView>(seen.Node("slider"));
    REQUIRE(scrollViews.size() == 1);
    CHECK(scrollViews.front()->isBounceEnabled() == scrolls);
    CHECK(seen.Says(content));
  }
}

TEST_CASE_FIXTURE(Questions, "only the buttons of the question with a tick answer it") {
  // The ways that press no button close the dialog without a callback, unlike in the plain
  // confirmation, where they cancel.
  const std::pair<std::string, std::string> ways[] = {{"confirm", "ok"}, {"quxiao", "cancel"}, {"guanbi", "quit"},
                                                      {"outside", ""},   {"back key", ""},     {"event", ""}};
  for (const auto& [way, answer] : ways) {
    CAPTURE(way);
    OpenWindow(ConfirmTodayNotPromptParams{.onOK = [this](bool) { answers += "ok"; },
                                           .onCancel = Notes("cancel"),
                                           .onQuit = Notes("quit"),
                                           .isClosedByEvent = true});
    Leave(dailyDialog, way);
    CHECK(std::exchange(answers, "") == answer);
    CHECK_FALSE(IsWindowShow(dailyDialog));
  }
}

TEST_CASE_FIXTURE(Questions, "a question is silenced for the day by confirming it with the tick") {
  // Tells whether the question was put; a silenced one runs onOK at once instead.
  const auto asks = [&](const char* setting) {
    ConfirmOncePerDay({.setting = setting, .content = "Sell?", .onOK = Notes("sold ")});
    return IsWindowShow(dailyDialog);
  };
  REQUIRE(asks("Sell_1001"));
  const Seen seen(dailyDialog);
  seen.Press("xuanze");
  CHECK(seen.Skin("tick_anim") == "activation");
  seen.Press("quxiao");

  // Asked again since the tick was cancelled, not confirmed; nor is the tick itself kept.
  REQUIRE(asks("Sell_1001"));
  CHECK(seen.Skin("tick_anim") == "not_activation");
  seen.Press("confirm");

  REQUIRE(asks("Sell_1001"));
  seen.Press("xuanze");
  seen.Press("confirm");
  CHECK(host::engine::Settings::getString("Sell_1001") == std::to_string(timeutils::Now().count()));

  CHECK_FALSE(asks("Sell_1001"));
  // Once confirmed without the tick, once with it, and once without being asked.
  CHECK(answers == "sold sold sold ");
  CHECK(asks("Sell_1002"));
  // Closes the question of Sell_1002, which would otherwise make the last check true by itself.
  TouchOutside();
  Wait(24h);
  CHECK(asks("Sell_1001"));
}

}  // namespace
}  // namespace game
