/*
 * These tests open three text windows with their parameters, work them through touches, key
 * presses and typed text, and compare what a player would see and what the callbacks receive.
 * Callbacks append to a list, so one comparison at the end covers both the content and the number
 * of calls. The tests of the third window share a fixture that opens it beforehand and collects
 * its answers.
 */
#include "host/small/screen/display.h"
#include "host/small/screen/node_tree.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/dialogs/window_218_input_code.h"
#include "shared/dialogs/window_222_custom_input.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using host::small::FindAll;

host::engine::EditBox& BoxOf(WindowId window) { return *FindAll<host::engine::EditBox>(Seen(window).Node()).at(0); }

TEST_CASE_FIXTURE(Game, "the rules show the last text alone, with a margin above and below one that scrolls") {
  // The narrow line makes the 2000 letters wrap into a text tall enough to scroll.
  host::small::LayoutNode("popup_common_rule_explain_small_word_anim.ani", "infoLabel").lineWidth = 100;
  OpenWindow(CustomRuleParams{.content = "earlier", .title = "Rules"});
  const Seen seen = Open(CustomRuleParams{.content = std::string(2000, 'w')});
  // The second opening gives no title, so the heading is the default one and not the "Rules" of
  // the first.
  CHECK(seen.Text("title/title_label") == "loc_intro");
  CHECK_FALSE(seen.Says("earlier"));
  const auto& scroll = *FindAll<host::engine::ScrollView>(seen.Node()).at(0);
  const View text(*FindAll<host::NEAnimNode>(scroll).at(0));
  CHECK(scroll.getInnerHeight() == text.TextSize("infoLabel").height + 20);
  // The text hangs from 10 below the top of the scrolled area. Of the 20 added to its height, 10
  // are thus left beneath it.
  CHECK(text.Node().getPosition().y == scroll.getInnerHeight() - 10);
  TouchOutside();
  CHECK_FALSE(IsWindowShow(WindowId::CustomRule));
}

TEST_CASE_FIXTURE(Game, "a code is handed on once it is not empty, cut to 20 characters of any width") {
  Texts codes;
  const InputCodeParams params{.callback = [&](const std::string& code) { codes.push_back(code); }};
  OpenWindow(params);
  Seen(params.window).Type("abandoned");
  Seen(params.window).Press("guanbi");

  OpenWindow(params);
  // The box is empty again here, so this press must neither call back nor close the window.
  Seen(params.window).Press("confirm");
  Seen(params.window).Type("订单订单订单订单订单0123456789abc");
  Seen(params.window).Press("confirm");
  // The text has 10 Chinese characters and 13 others. The cut at 20 keeps the ten digits and drops
  // "abc", so characters are counted and not bytes.
  CHECK(codes == Texts{"订单订单订单订单订单0123456789"});
  CHECK_FALSE(IsWindowShow(params.window));
}

struct Writing : Game {
  Writing() { Open(); }
  void Open() {
    OpenWindow(CustomInputParams{.onOK = [this](const std::string& text) { answers.push_back(text); },
                                 .onCancel = [this] { answers.push_back("cancelled"); },
                                 .maxLength = 5});
  }
  static constexpr WindowId window = WindowId::CustomInput;
  Texts answers;
};

TEST_CASE_FIXTURE(Writing, "the counter of a text may pass the limit, and the hint shows only in an idle, empty box") {
  const Seen seen(window);
  CHECK(seen.Shows("desc_label"));
  // Starting to type is enough to hide the hint, even with no text.
  host::small::StartTyping(BoxOf(window), "");
  CHECK_FALSE(seen.Shows("desc_label"));
  host::small::PressReturn(BoxOf(window));
  Wait(100ms);
  CHECK(seen.Shows("desc_label"));

  seen.Type("a指ひ한éb");
  Wait(100ms);
  // Six characters count as 8, so the counter weighs some of them more than one. The cut on
  // confirming goes by characters instead: five stay and the "b" goes.
  CHECK(seen.Text("number_label") == "8/5");
  CHECK(seen.Shows("number_label"));
  CHECK_FALSE(seen.Shows("desc_label"));
  seen.Press("confirm");
  CHECK(answers == Texts{"a指ひ한é"});
  CHECK(IsWindowShow(window));

  // Confirming left the window open, so this opens it a second time and must clear the text.
  Open();
  CHECK(seen.Text("number_label") == "0/5");
  CHECK(seen.Shows("desc_label"));
}

TEST_CASE_FIXTURE(Writing, "of the ways out of a text only the cancel button tells the opener") {
  // This stays empty for the subcases that expect no answer at all.
  Texts expected;
  SUBCASE("cancel") {
    Seen(window).Press("quxiao");
    expected = {"cancelled"};
  }
  SUBCASE("close") { Seen(window).Press("guanbi"); }
  SUBCASE("a touch outside") { TouchOutside(); }
  SUBCASE("the event") { PushEvent(EVENT_TYPE::e_event_type_close_input_window); }
  CHECK(answers == expected);
  CHECK_FALSE(IsWindowShow(window));
}

}  // namespace
}  // namespace game
