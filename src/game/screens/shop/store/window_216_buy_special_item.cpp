#include "screens/shop/store/window_216_buy_special_item.h"
#include "shared/shopping/allowance_window.h"
#include "shared/shopping/purchase_view.h"

namespace game {
namespace {

class WindowBuySpecialItem final : public AllowanceWindow<BuySpecialItemParams> {
 public:
  WindowBuySpecialItem() : AllowanceWindow("confirm_window_prop_buy.ani") {}

 private:
  void DrawOffer() override { DrawGoodsOnSale(*this, {params.itemId, 1}); }
};

}  // namespace
REGISTER_WINDOW(BuySpecialItem, WindowBuySpecialItem);

}  // namespace game
