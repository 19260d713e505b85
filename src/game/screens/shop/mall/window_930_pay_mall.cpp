#include "screens/shop/mall/window_930_pay_mall.h"
#include "shared/events/activity_hub.h"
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
};

}  // namespace
REGISTER_WINDOW(PayMall, WindowPayMall);

}  // namespace game
