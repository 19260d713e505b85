#include "screens/shop/mall/window_930_pay_mall.h"
#include <utility>
#include "host/data_library.h"
#include "shared/events/activity_hub.h"
#include "shared/hud/window_204_resources_bar.h"
#include "ui/full_screen.h"

namespace game {
namespace {

/// The hub of diamonds, tokens and packs. Its pages leave the resource bar as the opener has dressed it.
class WindowPayMall final : public HubWindow<PayMallParams> {
 public:
  WindowPayMall()
      : HubWindow({.functionType = FUNC_UNLOCK_TYPE::payRoom,
                   .container = "ui_activity_anim_mall.ani",
                   .bar = HubBar::Opens}) {
    TakeWholeScreen(*this);
  }

 private:
  void OnOpen() override {
    if (!barBefore_) barBefore_ = ResourcesBar::GetLook();  // when it is opened anew, the counters are its own already
    HubWindow::OnOpen();
  }

  /// The screen below gets its own counters back. One that has changed them meanwhile, or closed, has them already.
  void OnClose() override {
    const ResourcesBarLook before = std::exchange(barBefore_, {}).value_or(ResourcesBarLook());
    if (host::DataLibrary::GetIsAuditVersion()) return ResourcesBar::UpdateViewSkin("diamond");
    if (ResourcesBar::GetLook().skin == "mall") ResourcesBar::SetLook(before);
  }

  std::optional<ResourcesBarLook> barBefore_;
};

}  // namespace
REGISTER_WINDOW(PayMall, WindowPayMall);

}  // namespace game
