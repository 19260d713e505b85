#include "core/text/localization.h"
#include "screens/events/activity_openers.h"
#include "ui/window.h"

namespace game {
namespace {

/// Tells the player that he lacks diamonds, and leads to the pay mall. It stays open below that.
class WindowDiamondNotEnoughLayer final : public WindowBase {
 public:
  WindowDiamondNotEnoughLayer() : WindowBase("popup_insufficient_diamonds.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Text("desc_label", tr("loc_buy_diamond_desc"));
    Text("confirm_btn/btn_label", tr("loc_shop_ui_title"));
    ClosesOn("guanbi");
    OnButton("queren", [] { OpenPayShopView(); });
  }
};

}  // namespace
REGISTER_WINDOW(DiamondNotEnough, WindowDiamondNotEnoughLayer);

}  // namespace game
