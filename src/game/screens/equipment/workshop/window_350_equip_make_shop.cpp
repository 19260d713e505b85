#include "core/text/localization.h"
#include "screens/equipment/workshop/window_350_equip_make.h"
#include "shared/shopping/goods_cell.h"
#include "ui/controls/countdown.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t shopId = ShopType::EquipmentShop;
constexpr ListLayout gridLayout{
    .row = "commander_equip_store_res_line.ani", .rowHeight = 150, .cells = 4, .cell = "res_anim"};

/// The goods of the equipment shop and the time to its reset. It is empty until the server has listed the shop.
class EquipShopPage final : public Screen {
 public:
  explicit EquipShopPage(WindowBase& window) : Screen(window) {
    OnEvent(EVENT_TYPE::e_event_type_shop_update, [this] { LookAtShop(); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // the player may be able to pay now
  }

  void Fetch() override { RequestShopList(ThenListGoods(/*fromTop=*/!isLoaded_)); }

 private:
  void OnSecond() override {
    if (isLoaded_) RefetchShopIfDue(shopId, ThenListGoods(/*fromTop=*/true));
  }

  Action ThenListGoods(bool fromTop) {
    return WhileOpen([this, fromTop] {
      isLoaded_ = true;
      goods_ = GetShopById(shopId) ? GetGoodsListByShopId(shopId) : std::vector<ShopGoods>();
      if (fromTop) grid_.ScrollToTop();
      LookAtShop();
    });
  }

  void LookAtShop() {
    if (!goods_.empty()) PutOutShopDotIfTaken(shopId);
    Redraw();
  }

  void UpdateUI() override {
    Skin("", "store");
    grid_.Show(goods_);
    const Shop* shop = isLoaded_ ? GetShopById(shopId) : nullptr;
    if (!shop) return Text("store_time_label", "");
    ShowTimeLeft(*this, At("store_time_label"), {.end = shop->resetTime, .prefix = tr("loc_shop_reset_countdown")});
  }

  bool isLoaded_ = false;
  std::vector<ShopGoods> goods_;  // as they stood when the shop was fetched: a purchase moves nothing
  List<ShopGoods> grid_{*this, "slider_store", gridLayout, DrawGoodsCell};
};

}  // namespace

std::shared_ptr<Screen> MakeEquipShopPage(WindowBase& window) {
  const auto page = std::make_shared<EquipShopPage>(window);
  page->Fetch();
  return page;
}

}  // namespace game
