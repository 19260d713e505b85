/*
 * Checks the windows for the legal documents and for deleting an account, by pressing their
 * buttons and reading the opened address or the text of the page. Settings and build values are
 * changed in the test itself, to see which page a channel or publisher gets. The deletion window
 * is followed press by press through its countdowns.
 */
#include "core/settings.h"
#include "host/small/platform.h"
#include "tests/support/screens.h"
#include "ui/web_page.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "each legal document opens its page, and one channel has a privacy policy of its own") {
  Settings::setString(servicePageSetting, "https://example.org/");
  OpenWindow(WindowId::Privacy);
  const auto read = [](int64_t number) {
    const Seen entry = Seen(WindowId::Privacy).At(fmt::format("privacy_anim{}", number));
    CHECK(entry.Text("res_anim/name_label") == fmt::format("loc_content_privacy_{}", number));
    entry.Press("chakan");
    return host::small::device.openedUrls.back();
  };
  int64_t number = 0;
  for (const char* page : {"service", "privacy", "personalInfoChildren", "thirdPartyService", "personalInfo"}) {
    CHECK(read(++number) == fmt::format("https://example.org/m/{}.html", page));
  }
  // The window is already open, so the channel is looked up at the press and not when the window
  // opens.
  Settings::setString("userChannelKey", "quick_morvak");
  CHECK(read(2) == "https://example.org/m/morvak_privacy.html");
}

/// The page, and the look of the confirm button.
std::string Deletion() {
  // Asked first, because a closed window has no row or button to describe.
  if (!IsWindowShow(WindowId::Logout)) return "closed";
  const Seen seen(WindowId::Logout);
  return fmt::format("{} {} {}", seen.Row(0).Skin(), seen.Skin("confirm_btn"), seen.Text("confirm_btn/btn_label"));
}

TEST_CASE_FIXTURE(Game, "the warning of a deletion makes the player wait on its first two pages, and sends nothing") {
  // Each entry waits, presses once and names what is shown afterwards. On the first page the
  // presses after 0 and 8 seconds come too early, and the one after 9 turns the page. The second
  // page starts at 10 and lets go after 9 + 1 seconds. The third has no countdown.
  const std::pair<seconds, std::string> presses[] = {{0s, "cancellation grey_xc1 loc_confirm(9loc_second)"},
                                                     {8s, "cancellation grey_xc1 loc_confirm(1loc_second)"},
                                                     {1s, "confirm grey_xc1 loc_confirm(10loc_second)"},
                                                     {9s, "confirm grey_xc1 loc_confirm(1loc_second)"},
                                                     {1s, "service blue_xc1 loc_confirm"},
                                                     {0s, "closed"}};
  // The second round shows that a new opening starts at the first page with a full countdown.
  for (int opening = 0; opening < 2; ++opening) {
    OpenWindow(WindowId::Logout);
    for (const auto& [wait, shown] : presses) {
      Wait(wait);
      Seen(WindowId::Logout).Press("confirm");
      CHECK(Deletion() == shown);
    }
  }
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Game, "overseas the warning of a deletion only names the customer service") {
  // Set before the window opens. It then has a single page whose button works at once and closes
  // it.
  host::small::build.publisherName = "dulm_overseas";
  OpenWindow(WindowId::Logout);
  CHECK(Deletion() == "overseas blue_xc1 loc_confirm");
  CHECK(Seen(WindowId::Logout).Says("loc_service_contact"));
  Seen(WindowId::Logout).Press("confirm");
  CHECK(Deletion() == "closed");
}

}  // namespace
}  // namespace game
