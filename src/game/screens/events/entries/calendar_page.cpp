/*
 * Draws the events of seven days, today included, as bars under their dates. ListBars joins each
 * event with its table rows, lets Measure compute the bar's place and width, and sorts the result;
 * DrawBar then only applies these numbers to a row. A tap opens a tip beside the bar's name, whose
 * answer goes back through widgetCallBack.
 */
#include <algorithm>
#include <cstdlib>
#include <tuple>
#include <utility>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/events/config_activity_model.h"
#include "screens/events/popups/window_1100_calendar_tip.h"
#include "shared/events/activity_page.h"

namespace game {
namespace {

constexpr int64_t columns = 7;
constexpr seconds day = 24h;

struct CalendarBar {
  ActivityCalendarEntry event;
  const ct_activity* cfg;
  int64_t moduleOrder;
  double left = 0, width = 0;
};

/// The bar runs from today or from the day on which the event begins, to its end or to that of the week.
void Measure(CalendarBar& bar) {
  // A running event with 3 days to go gets 3 * 70 - 10 = 200 from the left edge at 6. One that
  // starts in 2 days and lasts 10 is cut to the 5 columns left: 5 * 70 - 10 = 340, placed at 140.
  constexpr double column = 70, gap = 10, firstLeft = 6;
  const seconds now = timeutils::Now(), start = std::chrono::floor<seconds>(bar.event.startAt);
  const bool hasBegun = now >= start;
  const auto daysAhead = static_cast<double>(hasBegun ? 0 : timeutils::diffDayNum(now, start));
  // A running event counts calendar days to its end, a coming one its full duration, which may be
  // a fraction: 36 hours are 1.5 days and give a width of 95.
  const double days = hasBegun ? static_cast<double>(std::abs(timeutils::diffDayNum(now, start + bar.event.duration)))
                               : std::chrono::duration<double>(bar.event.duration) / day;
  const double width = std::min(days, columns - daysAhead) * column - gap;
  bar.left = daysAhead == 0 ? firstLeft : daysAhead * column;
  bar.width = width > 0 ? width : column - gap;  // one that ends today still has today
}

/// An event that the tables lack is left out.
std::vector<CalendarBar> ListBars() {
  std::vector<CalendarBar> bars;
  for (const ActivityCalendarEntry& event : gActivityData.actCalendar) {
    const ct_activity* cfg = GetActivityCfgById(event.activityId);
    const ct_activity_module* module = cfg ? GetActivityModuleCfg(cfg->module_id) : nullptr;
    // Measures the element inside the vector, through the reference that emplace_back returns,
    // before the next one can move it.
    if (module) Measure(bars.emplace_back(CalendarBar{event, cfg, module->order}));
  }
  // The earliest start comes first. For events that start in the same second, the module's order
  // decides, then the event's own.
  std::ranges::stable_sort(bars, {}, [](const CalendarBar& bar) {
    return std::tuple(std::chrono::floor<seconds>(bar.event.startAt), bar.moduleOrder, bar.cfg->order);
  });
  return bars;
}

/// The name begins with its colour, which takes no room.
std::string GetBarText(const CalendarBar& bar) {
  // A bar of one day is 60 wide and gets the limit 4, one of two days is 130 and gets 14, and one
  // of three is 200 and gets 36.
  const int64_t limit = bar.width < 70 ? 4 : bar.width < 140 ? 14 : 36;
  const std::vector<std::string> pieces = split(tr(bar.cfg->calendar_name), "}");
  // Two pieces mean a colour before the brace. Splitting removed that brace, so it is put back,
  // and only the name behind it is shortened.
  return pieces.size() == 1 ? Shorten(pieces[0], limit) : pieces[0] + "}" + Shorten(pieces[1], limit);
}

/// The events of the coming week, as bars over its days in UTC.
class PageCalendar final : public ActivityPage {
 public:
  explicit PageCalendar(const ActivityPageContext& page) : ActivityPage(page) {}

 private:
  void UpdateUI() override {
    for (int64_t ahead = 0; ahead < columns; ++ahead) {
      const timeutils::Date date = timeutils::TimeStampToUTCDate(timeutils::Now() + ahead * day);
      // Turns 2 into 1, 7 into 6 and 1 into 7: a week counted from Sunday as 1 becomes one counted
      // from Monday as 1.
      const int64_t fromMonday = (date.wday + 5) % 7 + 1;
      At("date_label", ahead + 1)
          .Text("", tr(fmt::format("loc_weekday_{}", fromMonday)) + "\n" +
                        tr("loc_actv_calendar_time", date.month, date.day));
    }
    bars_.Show(ListBars());
  }

  void DrawBar(const CalendarBar& bar, const Row& row) {
    const View name = row.At("name_label");
    row.Skin("", bar.cfg->preview_color);
    row.Place("time_bar", {bar.left, row.PositionOf("time_bar").y});
    row.Width("time_bar", bar.width);
    name.Text("", GetBarText(bar));
    // Puts the name at the middle of the bar: 140 + 340 / 2 = 310. Its height stays that of the
    // layout.
    name.Place("", {bar.left + bar.width / 2, name.PositionOf().y});
    // Copies the event, as `bar` is a reference that need not last until the tap.
    row.OnButton("bar", [this, name, event = bar.event] {
      OpenWindow(CalendarTipParams{event, name.OnScreen(), WhileOpen([this](int64_t id) { widgetCallBack(id); })});
    });
  }

  List<CalendarBar> bars_{
      *this, "slider", {.row = "event_calendar_time_bar_activity.ani", .rowHeight = 38}, &PageCalendar::DrawBar};
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageCalendar>(
    {.hub = WindowId::ActivityMain, .key = calendarPageKey, .layout = "event_calendar_activity_ui.ani"});

}  // namespace
}  // namespace game
