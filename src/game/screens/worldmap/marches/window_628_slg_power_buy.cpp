/*
 * Shows the player's march energy with the time until it is full, and offers items that refill it.
 * A slot number, counted from 1, ties together an item id, its icon and its button. Each press
 * uses an owned item or, if there is none, pays diamonds for one. Energy is read from gSLGData on
 * each update, while the slots are redrawn when the items change or a request is answered.
 */
#include <array>
#include "core/enums.h"
#include "core/share.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/worldmap/data_slg_server.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_item.h"
#include "ui/window.h"

namespace game {
namespace {

// The order here is the order on screen: slot 1 offers the first entry. Adding an id raises the
// slot count with it, and the layout must then have the nodes for it.
constexpr std::array<int64_t, 3> energyItems = {180150001, 180150002, 180150003};
constexpr int64_t slots = energyItems.size();

/// The player's march energy, and the items that add to it.
class WindowSLGPowerBuy final : public WindowBase {
 public:
  WindowSLGPowerBuy() : WindowBase("slg_popup_buy_brawn.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(288, 200);
    Title("loc_slg_energy_desc_3");
    ClosesOn("guanbi");
    OnButton("daoju", {.count = slots, .node = "prop_anim"}, [this](const Button& slot) {
      const int64_t itemId = energyItems[slot.id - 1];
      ShowItemTips(At("prop_anim", slot.id), itemId, GetItemNum(itemId));
    });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // a button takes what it offers
    // Too few diamonds are the server's to refuse.
    OnButton("buy", {.count = slots, .node = "buy_anim"}, [this](const Button& slot) {
      const int64_t itemId = energyItems[slot.id - 1];
      // The same test on the owned count chooses the button's label in DrawSlot, so the two must
      // change together.
      RequestSLGBuyEnergy({.itemId = itemId, .useDiamond = GetItemNum(itemId) <= 0}, 1, ThenRedraw());
    });
  }

 private:
  void UpdateUI() override {
    DrawEnergy();
    for (int64_t slot = 1; slot <= slots; ++slot) DrawSlot(slot, Table<ct_item>().at(energyItems[slot - 1]));
  }
  void OnUpdate(double /*elapsed*/) override { DrawEnergy(); }

  void DrawEnergy() {
    constexpr double barWidth = 232;
    const SLGEnergyRecord& energy = gSLGData.energyData;
    // Energy may stand above its maximum: 120 of 100 counts as full here and is still printed as
    // 120/100.
    Text("desc_label", energy.value >= energy.maxValue
                           ? tr("loc_slg_energy_desc_5")
                           : tr("loc_slg_energy_desc_4", timeutils::FormatDaysAndTime(GetTimeToFullSLGEnergy())));
    Width("exp_progress", ShareOf(energy.value, energy.maxValue) * barWidth);  // no maximum before a visit to the map
    Text("exp_label", fmt::format("{}/{}", energy.value, energy.maxValue));
  }

  void DrawSlot(int64_t slot, const ct_item& item) {
    const int64_t owned = GetItemNum(item.ID);
    UpdateItemIcon(At("prop_anim", slot), {.itemId = item.ID, .count = owned, .skin = "reward"});
    const View button = At("buy_anim", slot);
    // Green stands for using an owned item, yellow for buying one at the diamond price that the
    // label then shows.
    button.Skin("", owned > 0 ? "green0" : "yellow0");
    button.Text("btn_label", owned > 0 ? tr("loc_bag_use")
                                       : GetPriceText({ResourceIcon::Diamond, item.item_price}, {.prefix = " "}));
  }
};

}  // namespace
REGISTER_WINDOW(SLGPowerBuy, WindowSLGPowerBuy);

}  // namespace game
