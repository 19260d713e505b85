/*
 * Hosts two tabs, technologies and chips, as pages that are built when their tab is shown. Both
 * pages hold a reference to this window's params, so a building or position changed there is seen
 * by whichever page is open. Opening first brings the params into range and then shows a tab;
 * later choices come through the tab control.
 */
#include "screens/army/troops/window_800_soldier_upgrade_list.h"
#include "core/text/localization.h"
#include "host/event_classes.h"
#include "screens/army/troops/equip_board.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

using enum SoldierUpgradeTab;

class WindowSoldierUpgradeList final : public Window<SoldierUpgradeListParams> {
 public:
  WindowSoldierUpgradeList() : Window("popup_800.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_armory");
    Text("consume_label", tr("loc_army_equip_cost"));
    ClosesOn("guanbi");
    ClosesOn(EVENT_TYPE::e_event_type_resource_not_enough_close);
    RedrawOn({EVENT_TYPE::e_event_gm_upgrade_success, EVENT_TYPE::e_event_type_lua_view_goback});
    OnEvent<host::event_building_id_change>([this](const auto& change) { params.buildId = change.buildId; });
  }

 private:
  void OnOpen() override {
    // Done before the page is made, because the chip page uses this very field as its selection: 0
    // becomes 1.
    params.equipPos = std::clamp<int64_t>(params.equipPos, 1, equipBoardPositions);
    ShowTab(params.tabIndex == EquipChip ? EquipChip : Technology);  // a link may name any number
  }

  void ChooseTab(int64_t tab) {
    // The technology page puts the focus on the tile with this id, so a tab chosen by hand must
    // not bring back the focus asked for at opening.
    params.sliderId = 0;
    ShowTab(static_cast<SoldierUpgradeTab>(tab));
  }

  void ShowTab(SoldierUpgradeTab tab) {
    // Replaces the page even if the same tab is chosen again, so state kept in a page itself
    // starts over.
    page = tab == EquipChip ? MakeEquipChipPage(*this, params) : MakeSoldierTechnologyPage(*this, params);
    tabs_.Select(static_cast<int64_t>(tab));
    if (tab == EquipChip) PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_soldier_equip_ui);
  }

  void UpdateUI() override { tabs_.Draw({tr("loc_army_armory_tab"), tr("loc_army_equip_tab")}); }

  Tabs tabs_{
      *this, {.node = "tag_anim", .button = "tag", .label = "log_label"}, [this](int64_t tab) { ChooseTab(tab); }};
};

}  // namespace

REGISTER_WINDOW(SoldierUpgradeList, WindowSoldierUpgradeList);

SoldierUpgradeListParams SoldierUpgradeListParams::From(const host::Event& event) {
  return {.buildId = ReadEvent<host::event_soldier_info>(event).buildId};
}

}  // namespace game
