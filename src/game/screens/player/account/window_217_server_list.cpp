/*
 * Lists the zones by id in tabs of twenty and starts a new role in the one that is pressed. OnOpen
 * and the tab buttons go through Select, which stores the tab and redraws; UpdateUI then cuts that
 * tab's zones out of the sorted list. A zone's place in this order is what the player reads, while
 * its id is what the requests use.
 */
#include <numeric>
#include "core/text/localization.h"
#include "host/data_library.h"
#include "records/player/data_role.h"
#include "ui/controls/tabs.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t zonesInTab = 20;

struct ZoneCell {
  ZoneRecord zone;
  int64_t place;  // among all by id, from 1; the player knows the zone by it
};

// Refuses when the account has no room for another role or already has one in this zone; otherwise
// goes on to the new role.
void ChooseZone(int64_t zoneId) {
  if (HasMostRoles()) return Warn("loc_role_max_tips");
  if (CheckHaveRoleInZone(zoneId)) return Warn("loc_already_created_tips");
  SwitchToNewRole(zoneId);
}

void DrawZone(const ZoneCell& entry, const Row& cell) {
  const ZoneRecord& zone = entry.zone;
  cell.Text("name_label", tr("loc_commander_battle_server2", entry.place));
  // State 0 is the full zone of the legend, where red is labelled as full and green as low load.
  cell.Skin("state_anim", zone.state == 0 ? "red" : "green");
  cell.Show("role_mark", CheckHaveRoleInZone(zone.id));
  cell.Show("merge_mark", !zone.mergedId.empty());
  cell.Show("new_mark", zone.fresh);
  cell.Text("new_mark/name_label", tr("loc_server_new"));
  cell.OnButton("res", [zoneId = zone.id] { ChooseZone(zoneId); });
}

/// The zones in which a role can be created, twenty to a tab.
class WindowServerList final : public WindowBase {
 public:
  WindowServerList() : WindowBase("popup_217.ani") {
    SetCloseableMask(true);
    Title("loc_choose_server");
    Text("green_label", tr("loc_server_low load"));
    Text("red_label", tr("loc_server_full"));
    ClosesOn("guanbi");
    OnButton("qiehuan", host::DataLibrary::GameSwitchAccount);
  }

 private:
  void OnOpen() override {
    tabs_.ScrollToTop();
    Select(0);
  }

  void Select(int64_t tab) {
    tab_ = tab;
    zones_.ScrollToTop();
    Redraw();
  }

  void UpdateUI() override {
    // A copy, so that the sorting does not reorder the shared list.
    std::vector<ZoneRecord> zones = gRoleData.zoneList;
    std::ranges::stable_sort(zones, {}, &ZoneRecord::id);
    // Rounded up: 45 zones make three tabs, numbered 0 to 2.
    std::vector<int64_t> tabs(CeilDiv(std::ssize(zones), zonesInTab));
    std::iota(tabs.begin(), tabs.end(), 0);
    tabs_.Show(std::move(tabs));

    std::vector<ZoneCell> cells;
    // For tab 2 of 45 zones the end is 45 and not 60, so the indices 40 to 44 are shown as the
    // places 41 to 45.
    const int64_t end = std::min<int64_t>((tab_ + 1) * zonesInTab, std::ssize(zones));
    for (int64_t index = tab_ * zonesInTab; index < end; ++index) cells.push_back({zones[index], index + 1});
    zones_.Show(std::move(cells));
  }

  void DrawTabRow(const int64_t& tab, const Row& row) {
    DrawTab(row, tab == tab_);
    // Names the full span of the tab, so tab 2 reads 41 to 60 even if the zones end at 45.
    row.Text("name_label", tr("loc_server_label", tab * zonesInTab + 1, (tab + 1) * zonesInTab));
    row.OnButton("tag", [this, tab] {
      // Pressing the current tab changes nothing and so keeps the scroll position.
      if (tab != tab_) Select(tab);
    });
  }

  int64_t tab_ = 0;  // from 0
  List<int64_t> tabs_{*this, "slider_tag", "popup_217_tab.ani", &WindowServerList::DrawTabRow};
  List<ZoneCell> zones_{*this, "slider", {.row = "popup_217_row.ani", .cells = 2, .cell = "res_anim"}, DrawZone};
};

}  // namespace
REGISTER_WINDOW(ServerList, WindowServerList);

}  // namespace game
