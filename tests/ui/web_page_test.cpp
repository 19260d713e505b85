/*
 * Checks which addresses OpenWebPage hands to the host and how the addresses of pages come from
 * settings, with the device's list of opened URLs as the witness.
 */
#include "ui/web_page.h"
#include "host/files.h"
#include "host/small/platform.h"
#include "tests/support/game.h"

namespace game {
namespace {

using namespace std::string_literals;

TEST_CASE_FIXTURE(Game, "only http and https addresses reach the browser") {
  const Texts pages = {"http://example.com", "https://example.com/a?b=c://d", "HTTPS://example.com"};
  // The s suffix on the last address keeps the zero byte and what follows it. Without it the
  // string would end at that byte and equal an address that is accepted.
  const Texts others = {"",
                        "example.com",
                        "https://",
                        "file:///etc/passwd",
                        "javascript:go('http://example.com')",
                        "httpx://example.com",
                        " http://example.com",
                        "http://example.com\nfile:///a",
                        "http://example.com\0.exe"s};
  for (const std::string& address : pages) CHECK(OpenWebPage(address));
  for (const std::string& address : others) CHECK_FALSE(OpenWebPage(address));
  // Equality covers both loops: the accepted addresses arrive unchanged and in order, and none of
  // the others has slipped in.
  CHECK(host::small::device.openedUrls == pages);
}

TEST_CASE_FIXTURE(Game, "the addresses of pages are settings") {
  CHECK_FALSE(OpenWebPageOfSetting("shopUrl"));
  host::engine::Settings::setString("shopUrl", "https://shop.example.org/");
  CHECK(OpenWebPageOfSetting("shopUrl"));
  host::engine::Settings::setString(servicePageSetting, "https://example.org/legal");
  OpenServicePage(ServicePage::Terms);
  // The service page is the stored address with /m/service.html behind it.
  CHECK(host::small::device.openedUrls ==
        Texts{"https://shop.example.org/", "https://example.org/legal/m/service.html"});
}

}  // namespace
}  // namespace game
