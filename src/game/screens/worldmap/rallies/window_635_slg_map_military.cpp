/*
 * Shows the alliance's rallies on one tab and the marches towards the player's city on the other,
 * both in the same list control. Opening requests the entries and selects the first tab. Each
 * redraw, also the one after an update event, gets the entries of the selected tab afresh, so the
 * window keeps no copy that could grow old. ShowSLGMilitaryRow draws the single rows.
 */
#include <utility>
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/worldmap/data_slg_server.h"
#include "records/worldmap/slg_map_events.h"
#include "screens/worldmap/rallies/window_635_rows.h"
#include "ui/buttons.h"
#include "ui/controls/countdown.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t warfareTab = 1;
constexpr const char* warfareKey = "loc_intelligence_warfare";
constexpr const char* alertKey = "loc_intelligence_alert";

std::string FormatAutoJoin(seconds left) {
  // With no time left the button bears the name of the automatic joining window; otherwise it
  // counts down.
  if (left == 0s) return tr("loc_slg_monster_assemble_Auto_1");
  return tr("loc_slg_monster_assemble_Auto_2") + timeutils::FormatTimePeriod(left);
}

/// The war intelligence: the alliance's rallies, and what marches towards the player's city.
/// OpenMilitaryView opens it with the state of automatic joining fetched.
class WindowSLGMapMilitary final : public WindowBase {
 public:
  WindowSLGMapMilitary() : WindowBase("slg_popup_corps_muster.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Text("no_apply_label", tr("loc_expedition_record_null"));
    Show("slider", true);
    ClosesOn("guanbi");
    OnButtonShownBy(*this, "muster_anim", "jijie", [] { OpenWindow(WindowId::SLGAutoAssemble); });
    RedrawOn({EVENT_TYPE::e_event_type_slg_update_military, slgAutoJoinTold});
  }

 private:
  void OnOpen() override {
    // This only sends the request. The first drawing uses what is already recorded, and the update
    // event brings the next one.
    RequestSLGMilitary();
    tabs_.Select(warfareTab);
  }

  void Fetch() override { RequestSLGAutoJoinInfo(); }

  void UpdateUI() override {
    tabs_.Draw({tr(warfareKey), tr(alertKey)});
    tabs_.Selected() == warfareTab ? DrawWarfare() : DrawAlerts();
    ShowTimeLeft(*this, At("muster_anim/btn_label"),
                 {.end = timeutils::GetEndTime(*gSLGData.autoJoin.timing), .format = FormatAutoJoin});
  }

  void DrawWarfare() {
    std::vector<SLGMilitaryRow> entries = GetSLGRallies();
    Title(warfareKey);
    // The skin has to be chosen before the entries are moved into the list below, since a moved
    // vector no longer tells whether there were any.
    Skin("", entries.empty() ? "empty" : "ordinary");
    Text("remainder_label", tr("loc_slg_monster_assemble_info_1") + TextOf(gSLGData.remainJoinReward));
    entries_.Show(std::move(entries));
  }

  void DrawAlerts() {
    std::vector<SLGMilitaryRow> entries = GetSLGMarchesToOwnCity();
    Title(alertKey);
    // The alert tab has skins of its own, so the shared list control can stand in a different
    // setting when it is empty or filled.
    Skin("", entries.empty() ? "empty_alarm" : "alarm");
    entries_.Show(std::move(entries));
  }

  void DrawRow(const SLGMilitaryRow& entry, const Row& row) { ShowSLGMilitaryRow(*this, row, entry); }

  Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "log_label", .places = 3}};
  List<SLGMilitaryRow> entries_{*this, "slider", slgMilitaryRows, &WindowSLGMapMilitary::DrawRow};
};

}  // namespace
REGISTER_WINDOW(SLGMapMilitary, WindowSLGMapMilitary);

}  // namespace game
