/*
 * Shows what a refill of all barracks costs and which troops it brings, both asked from the host
 * at each draw. The two buttons end in Order, which pushes the chosen operation as an event and
 * closes the window; nothing is trained here. The gold button first goes through the check for
 * enough resources, which can bring diamonds into the deal.
 */
#include "core/text/localization.h"
#include "host/data_army.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "records/player/data_resource.h"
#include "screens/army/troops/troop_popup.h"
#include "shared/icons/cost_text.h"
#include "ui/placed.h"

namespace game {
namespace {

using enum host::EVENT_TYPE;

// Asked anew at each use, so the check in RefillForGold takes the price of that moment and not the
// one drawn earlier.
Amount GoldPrice() { return {ResourceIcon::Gold, host::DataBuilding::GetAttackBarracksSupplementGoldCost()}; }

std::string PriceText(Amount price, const char* enoughKey, const char* lackingKey) {
  return tr(HasEnough(price) ? enoughKey : lackingKey, GetResourcesIconPathByIdx(price.id), price.count);
}

/// Refills every barracks, for gold or at once for diamonds. The host takes the price.
class WindowAssemblyAreaArmySupply final : public TroopPopup<WindowBase> {
 public:
  WindowAssemblyAreaArmySupply() : TroopPopup("confirm_window_quickly_replenish_soldier.ani", {290, 200}) {
    Title("loc_train_all_title");
    ClosesOn("guanbi");
    OnButton("zuanshi", [this] { Order(e_event_soldier_message_back_direct_to_apeedup_all); });
    OnButton("jinbi", [this] { RefillForGold(); });
  }

 private:
  void OnOpen() override { Play("", "Animation"); }

  void UpdateUI() override {
    const Amount diamonds{ResourceIcon::Diamond, host::DataBuilding::getTrainSpeedupDirectCostDiamond()};
    const Amount gold = GoldPrice();
    Text("consume_label", tr("loc_train_all_info", gold.count));
    Text("diamond_btn/btn_label",
         PriceText(diamonds, "loc_train_all_diamond_enough", "loc_train_all_diamond_not_enough"));
    Text("confirm_btn/btn_label", PriceText(gold, "loc_train_all_res_enough", "loc_train_all_res_not_enough"));
    DrawTroops();
  }

  void DrawTroops() {
    constexpr double step = 36;
    const std::vector<host::ArmyCount> troops = host::DataBuilding::GetBuildingArmySupplyCount();
    const Size area = SizeOf("slider");
    // Centres the entries: in a slider 200 wide, three troops span 72, so they stand at 64, 100
    // and 136. The signed count keeps the subtraction from wrapping when the list is empty.
    Offset position{(area.width - static_cast<double>(std::ssize(troops) - 1) * step) / 2, area.height / 2};
    // Without this, each redraw would put another set of entries on top of the old one.
    entries_.clear();
    for (const host::ArmyCount& troop : troops) {
      const auto look = host::DataNation::GetConuntryDataByGroupId(troop.id, host::DataPlayer::GetNationType());
      // Skipped before the step is added, so a troop without data for this nation leaves no gap.
      if (!look) continue;
      const View entry =
          entries_.emplace_back(At("slider"), "ui_soldier_yijianneirong.ani", Placement{.position = position});
      entry.Text("numberLabel", troop.count);
      ShowModelIcon(entry.At("iconAnim/tex"), troop.id, look->strValue("icon"));
      position.x += step;
    }
  }

  void RefillForGold() {
    CheckResourceEnough({GoldPrice()}, WhileOpen([this](int64_t diamonds) {
                          // Diamonds above 0 pay for the gold that is missing, which is an
                          // operation of its own for the host.
                          Order(diamonds > 0 ? e_event_soldier_message_back_buy_resource_to_train_all
                                             : e_event_soldier_message_back_train_all);
                        }));
  }

  void Order(host::EVENT_TYPE operation) {
    PushEvent(host::event_soldier_message_back{.operationId = static_cast<int64_t>(operation)});
    GoBack();
  }

  std::vector<Placed> entries_;
};

}  // namespace

REGISTER_WINDOW(AssemblyAreaArmySupply, WindowAssemblyAreaArmySupply);

}  // namespace game
