/*
 * Adds to AllowanceWindow only the drawing of the offer, a single piece of params.itemId, and the
 * redraws when items are updated or heroArenaFetched arrives.
 */
#include "screens/shop/store/window_216_buy_special_item.h"
#include "records/arena/data_hero_arena.h"
#include "shared/shopping/allowance_window.h"
#include "shared/shopping/purchase_view.h"

namespace game {
namespace {

class WindowBuySpecialItem final : public AllowanceWindow<BuySpecialItemParams> {
 public:
  WindowBuySpecialItem() : AllowanceWindow("confirm_window_prop_buy.ani") {
    RedrawOn({EVENT_TYPE::e_event_type_items_updated, heroArenaFetched});
  }

 private:
  void DrawOffer() override { DrawGoodsOnSale(*this, {params.itemId, 1}); }
};

}  // namespace
REGISTER_WINDOW(BuySpecialItem, WindowBuySpecialItem);

}  // namespace game
