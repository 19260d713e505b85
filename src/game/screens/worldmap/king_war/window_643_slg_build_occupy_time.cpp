/*
 * Lists how long alliances have held one building, under that building's name. The rows are made
 * anew from the window's parameters at each update, in the order given there, and DrawLine fills
 * them without needing the window.
 */
#include "screens/worldmap/king_war/window_643_slg_build_occupy_time.h"
#include <utility>
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_slg_map_building.h"
#include "ui/window.h"

namespace game {
namespace {

struct Line {
  int64_t place;
  SLGOccupyTime time;
};

void DrawLine(const Line& line, const Row& row) {
  const SLGOccupyTime& time = line.time;
  // The skin sets the present holder apart from the others.
  row.Skin("", time.occupyNow ? "occupy" : "ordinary");
  row.Text("number_label2", line.place);
  row.Text("corps_name_label2", GetNameAddServerID(time.alliance->zoneId, time.alliance->name));
  row.Text("time_label2", timeutils::FormatDaysAndTime(time.duration));
}

class WindowSLGBuildOccupyTime final : public Window<SLGBuildOccupyTimeParams> {
 public:
  WindowSLGBuildOccupyTime() : Window("event_building_fortrees_popup_time.ani") {
    Text("corps_name_label", tr("loc_activity_slg_occupation_details_1"));
    Text("time_label", tr("loc_activity_slg_occupation_details_2"));
    Text("desc_label", tr("loc_activity_slg_occupation_details_3"));
    Show("slider", true);
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    const ct_slg_map_building* front = GetSLGBuildingCfgById(params.cfgId);
    // A building without a configuration row leaves the title empty instead of dereferencing null.
    TitleText(front ? tr(front->name) : "");
    std::vector<Line> lines;
    // Places are positions in the given order, not a ranking worked out here: the first entry gets
    // 0 + 1.
    for (const SLGOccupyTime& time : params.occupyTime) lines.push_back({std::ssize(lines) + 1, time});
    lines_.Show(std::move(lines));
  }

  List<Line> lines_{*this, "slider", {.row = "event_building_fortrees_popup_time_res.ani", .rowHeight = 26}, DrawLine};
};

}  // namespace
REGISTER_WINDOW(SLGBuildOccupyTime, WindowSLGBuildOccupyTime);

}  // namespace game
