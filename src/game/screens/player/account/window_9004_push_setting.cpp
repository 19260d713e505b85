/*
 * Shows the notification switches by team and saves them on leaving. GetPushLines flattens the
 * teams into one list of titles and switches, and DrawLine tells them apart by switchId. Presses
 * change gPushSwitches.states at once, and GoBack passes that map to SavePushSwitches.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/player/data_account.h"
#include "tables/ct_push.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {
namespace {

struct PushLine {
  std::string text;
  const char* animation;
  std::optional<int64_t> switchId = {};  // absent for the title of a team
};

std::vector<PushLine> GetPushLines() {
  constexpr int64_t teamCount = 7;
  std::vector<PushLine> lines;
  for (int64_t team = 1; team <= teamCount; ++team) {
    lines.push_back({tr(fmt::format("loc_push_team_{}", team)), "title"});
    const RowList<ct_push> rows = Table<ct_push>().rows(&ct_push::type_team, team);
    for (const ct_push* row : rows)
      lines.push_back({tr(row->type_key), row == rows.back() ? "convey2" : "convey1", row->id});
  }
  return lines;
}

/// A switch that the server has not named is on.
bool IsSwitchSet(int64_t switchId) {
  const bool* isSet = FindOrNull(gPushSwitches.states, switchId);
  return !isSet || *isSet;
}

/// The switches of the notifications, which the server is told when the player leaves.
class WindowPushSetting final : public WindowBase {
 public:
  WindowPushSetting() : WindowBase("popup_9004.ani") {
    SetCloseableMask(true);
    Title("loc_push_title");
    ClosesOn("guanbi");
  }

  // Saving hangs on this override, so a way of closing that passes it by would leave the changes
  // unsaved.
  void GoBack() override {
    CloseAfter([] { SavePushSwitches(gPushSwitches.states); });
  }

 private:
  void UpdateUI() override { list_.Show(GetPushLines()); }

  void DrawLine(const PushLine& line, const Row& row) {
    row.Play("", line.animation);
    row.Text(line.switchId ? "name_label" : "title_label", line.text);
    if (!line.switchId) return;
    // The skin called no is the one for a switch that is on.
    row.Skin("switch_anim", IsSwitchSet(*line.switchId) ? "no" : "off");
    row.OnButton("kaiguan", [this, switchId = *line.switchId] {
      // A switch missing from the map counts as on, so its first press stores false.
      gPushSwitches.states.insert_or_assign(switchId, !IsSwitchSet(switchId));
      Redraw();
    });
  }

  List<PushLine> list_{*this, "slider", "popup_9004_row.ani", &WindowPushSetting::DrawLine};
};

}  // namespace
REGISTER_WINDOW(PushSetting, WindowPushSetting);

}  // namespace game
