/*
 * Hands addresses to the system's browser, always by way of OpenWebPage(), which checks them
 * first. The other two functions only put the address together.
 */
#include "ui/web_page.h"
#include "core/logger.h"
#include "core/settings.h"
#include "host/platform.h"

namespace game {
namespace {

bool IsWebAddress(std::string_view address) {
  constexpr std::string_view separator = "://";
  const size_t end = address.find(separator);
  if (end == address.npos || end + separator.size() == address.size()) return false;
  std::string scheme(address.substr(0, end));
  // Lower case for the comparison only, so "HTTPS" passes too. The letter is unsigned because
  // std::tolower is undefined for negative values.
  std::ranges::transform(scheme, scheme.begin(), [](unsigned char letter) { return std::tolower(letter); });
  const bool hasControls = std::ranges::any_of(address, [](unsigned char letter) { return std::iscntrl(letter); });
  return (scheme == "http" || scheme == "https") && !hasControls;
}

std::string_view PathOf(ServicePage page) {
  switch (page) {
    case ServicePage::Terms: return "m/service.html";
    case ServicePage::Privacy:
      return Settings::getString("userChannelKey") == "quick_morvak" ? "m/morvak_privacy.html" : "m/privacy.html";
    case ServicePage::ChildrensPrivacy: return "m/personalInfoChildren.html";
    case ServicePage::OutsideServices: return "m/thirdPartyService.html";
    case ServicePage::CollectedInformation: return "m/personalInfo.html";
  }
  logger::error("there is no service page {}", static_cast<int>(page));
}

}  // namespace

bool OpenWebPage(std::string_view address) {
  if (!IsWebAddress(address)) {
    logger::warn("a link was not opened: it is no http or https address");
    return false;
  }
  host::platform::openUrl(address);
  return true;
}

bool OpenWebPageOfSetting(std::string_view setting) {
  const std::string address = Settings::getString(setting);
  if (address.empty()) logger::warn("the setting {} holds no address", setting);
  // An empty setting stops here, so it leaves one warning in the log and not two.
  return !address.empty() && OpenWebPage(address);
}

void OpenServicePage(ServicePage page) {
  const std::string base = Settings::getString(servicePageSetting, "https://service.example.com/");
  // The slash is added only where the base lacks it, so a setting works with or without one at its
  // end.
  OpenWebPage(fmt::format("{}{}{}", base, base.ends_with('/') ? "" : "/", PathOf(page)));
}

}  // namespace game
