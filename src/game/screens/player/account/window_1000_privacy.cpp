#include "core/text/localization.h"
#include "ui/web_page.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t documentCount = 5;

/// Lists the legal documents of the service, each of which opens in the browser.
class WindowPrivacy final : public WindowBase {
 public:
  WindowPrivacy() : WindowBase("popup_privacy_agreement_player.ani") {
    SetCloseableMask(true);
    Title("loc_title_privacy");
    ClosesOn("guanbi");
    for (int64_t number = 1; number <= documentCount; ++number) {
      const Row entry(At("privacy_anim", number), *this);
      entry.Text("res_anim/name_label", tr(fmt::format("loc_content_privacy_{}", number)));
      entry.OnButton("chakan", [number] { OpenServicePage(static_cast<ServicePage>(number)); });
    }
  }
};

}  // namespace
REGISTER_WINDOW(Privacy, WindowPrivacy);

}  // namespace game
