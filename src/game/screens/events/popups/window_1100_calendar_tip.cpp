/*
 * Tells about one event of the calendar: its name, text, days and a preview of its rewards. The
 * opener supplies the event's times and the place for the board, while the texts and rewards come
 * from the activity table. The button closes the board and then hands the event's id to the
 * opener.
 */
#include "screens/events/popups/window_1100_calendar_tip.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/events/data_activity.h"
#include "shared/icons/reward_icons.h"
#include "ui/board.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawPreview(const int64_t& rewardId, const Row& cell) { ShowRewardIcon(cell, {.rewardId = rewardId}); }

/// A board beside a bar of the calendar. A touch anywhere closes it.
class WindowCalendarTip final : public Window<CalendarTipParams> {
 public:
  WindowCalendarTip() : Window("event_calendar_tips_activity.ani") {
    SetZOrderLayer(2);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("reward_label", tr("loc_actv_reward_title"));
    Text("confirm_anim/btn_label", tr("loc_button_goto_check"));
    OnButton("queren", [this] { GoToEvent(); });
  }

 private:
  void OnOpen() override {
    OpenBoardAt(*this, params.position);
    Play("", "Animation");
  }

  void UpdateUI() override {
    const ct_activity& cfg = Table<ct_activity>().at(params.data.activityId);
    // A second is taken off so that the last day is one on which the event still runs. Three days
    // from midnight on the 1st end at midnight on the 4th, and this gives the 3rd.
    const seconds start = std::chrono::floor<seconds>(params.data.startAt), last = start + params.data.duration - 1s;
    // Only an event that has begun gets the "btn" skin. At the very moment of its start it is
    // still "empty".
    Skin("", timeutils::ServerTime() > params.data.startAt ? "btn" : "empty");
    Text("name_label", tr(cfg.calendar_name));
    Text("desc_label", tr(cfg.calendar_intro));
    Text("time_label", tr("loc_actv_during_time", FormatActivityDay(start), FormatActivityDay(last)));
    rewards_.Show(ParseNumbers(cfg.preview_reward));
  }

  void GoToEvent() {
    // The callback and the id are copied, so the action needs nothing from the window when it
    // runs. An opener may leave the callback out.
    CloseAfter([show = params.callBack, activityId = params.data.activityId] {
      if (show) show(activityId);
    });
  }

  List<int64_t> rewards_{
      *this, "slider", {.row = "btn_package_prop_scaling8.ani", .rowHeight = 50, .isSideways = true}, DrawPreview};
};

}  // namespace
REGISTER_WINDOW(CalendarTip, WindowCalendarTip);

}  // namespace game
