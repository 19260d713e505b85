/*
 * Drives the rating question, the web page window and the notice of the playing time as a player
 * would: a test opens a window, presses its buttons, answers the requests they send, and checks
 * what is shown. The addresses handed to the device and the commands run gather over a whole test,
 * so checks after a loop speak for its passes together.
 */
#include "core/settings.h"
#include "host/event_classes.h"
#include "host/small/platform.h"
#include "host/small/screen/display.h"
#include "host/widgets.h"
#include "records/player/window_1002_addiction.h"
#include "screens/player/account/window_998_web_view.h"
#include "tables/ct_item.h"
#include "tests/screens/hud/hud_game.h"

namespace game {
namespace {

namespace small = host::small;

constexpr WindowId Question = WindowId::PlayerComment, Feedback = WindowId::PlayerComment2,
                   Thanks = WindowId::PlayerComment3;

TEST_CASE_FIXTURE(Game, "a rating leads to the store, and its reward is promised only on the desktop") {
  GivenRows<ct_item>({{.ID = 5001}});
  GivenRows<ct_battle_config>({{278, "5001,2"}});
  Settings::setString("reviewUrlPlohet", "https://store.example.org/game");
  small::build.publisherName = "morvak";
  small::build.channelName = "plohet";
  for (const std::string system : {"android", "ios", "win32"}) {
    small::build.operatingSystem = system;
    OpenWindow(Question);
    CHECK(Seen(Question).Shows("reward_anim") == (system == "win32"));
    Seen(Question).Press("queren");
    CHECK(Answer<Protocol1162>().type == 2);
    CHECK(Seen(Thanks).HasButton("item"));
    TouchOutside();
    Answer<Protocol1132>();
  }
  // Totals of the three passes: one page and one review, so no system may take another's way as
  // well.
  CHECK(small::device.openedUrls == Texts{"https://store.example.org/game"});
  CHECK(small::device.reviewsShown == 1);
  CHECK(small::commands.Contains("GameRatingReview()"));
}

TEST_CASE_FIXTURE(Game, "a complaint is thanked for as well, and a closed question is only reported") {
  OpenWindow(Question);
  Seen(Question).Press("guanbi");
  CHECK(Answer<Protocol1162>().type == 2);
  CHECK_FALSE(IsWindowShow(Thanks));

  OpenWindow(Question);
  Seen(Question).Press("tucao");
  CHECK(Answer<Protocol1162>().type == 2);
  CHECK(Seen(Feedback).Says("loc_ios_score_suggestion_tips"));
  Seen(Feedback).Type("Too slow");
  CHECK_FALSE(Seen(Feedback).Says("loc_ios_score_suggestion_tips"));
  Seen(Feedback).Press("quxiao");
  // The choice to complain has already sent type 2; leaving the feedback sends a second report, of
  // type 1, and the thanks follow it.
  CHECK(Answer<Protocol1162>().type == 1);
  CHECK(IsWindowShow(Thanks));
}

TEST_CASE_FIXTURE(Game, "a web page lives as long as its opening, or goes to the browser where there is no web view") {
  const auto open = [](const host::event_web_page& page) {
    host::WindowManager::GetCurrentWindowManager().OpenWindow(998, host::Event::Make(page));
  };
  const host::event_web_page page{.url = "https://example.org/", .title = "News"};
  open(page);
  const Seen window(WindowId::WebView);
  open(page);
  // The second opening came without a close, so the view of the first must not stay beside the new
  // one.
  const auto& views = window.Node("page").getChildren();
  REQUIRE(views.size() == 1);
  CHECK(dynamic_cast<host::engine::WebView&>(*views.front()).getUrl() == page.url);
  TouchOutside();
  CHECK(window.Node("page").getChildren().empty());

  small::display.hasWebView = false;
  OpenWindow(WindowId::WebView);
  open(page);
  // This address must not be added to the browser's list, which is compared as a whole below.
  open({.url = "file:///etc/passwd"});
  CHECK(small::device.openedUrls == Texts{page.url});
}

TEST_CASE_FIXTURE(Game,
                  "the notice of the playing time is left only by its button, and the last one by ending the game") {
  // The warning has to come first: the commands pile up over both passes, so the DoExit() of the
  // last notice would be found in the warning's check too.
  for (const bool isWarning : {true, false}) {
    OpenWindow(AddictionParams{.warning = isWarning});
    TouchOutside();
    PressBackKey();
    Seen(WindowId::Addiction).Press("queren");
    CHECK(IsWindowShow(WindowId::Addiction) == !isWarning);
    CHECK(small::commands.Contains("DoExit()") == !isWarning);
  }
}

}  // namespace
}  // namespace game
