/*
 * Tests the calendar page, which draws a week of events as bars. The clock is set to ten in the
 * morning on a Sunday, and the week starts at midnight of that day. The tests send the list of
 * events as the server's reply and then check the bars, their order and the way from a bar to its
 * event.
 */
#include "core/timeutils.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

struct CalendarGame : PageGame {
  static constexpr int64_t earlyKind = 2, lateKind = 3;
  const milliseconds sunday = timeutils::ToUnixTimeStamp("2030-03-31 00:00:00");

  CalendarGame() : PageGame(WindowId::ActivityMain, std::string(calendarPageKey), {.module_id = 1}, -1s) {
    host::small::SetServerTime(sunday + 10h);
    GivenRows<ct_activity_module>(
        {{.id = 1, .ui_type = "other"}, {.order = 1, .id = earlyKind}, {.order = 2, .id = lateKind}});
  }
  Seen Open(const std::vector<ActivityCalendarEntry>& events) const {
    OpenHub(hub);
    Answer<Protocol2130>({.actCalendar = events});
    Wait(1s);
    return Page();
  }
};

}  // namespace

TEST_CASE_FIXTURE(CalendarGame, "a bar of the calendar spans the days of its event, and its name fits into it") {
  AddRows<ct_activity>(
      {{.activity_id = 20, .module_id = earlyKind, .calendar_name = "{C=#ffffff}The longest winter}x"}});
  struct Case {
    seconds start, duration;
    double left, width;
    std::string name;
  };
  // A day is 70 wide, and a bar is 10 narrower than its days: 72h to 120h starts at 3 * 70 = 210
  // and is 2 * 70 - 10 = 130 wide. Bars are cut to the week, start at 6 at the earliest, and are
  // at least 60 wide, as the last case shows with only 16 hours left.
  for (const Case& bar : {Case{-48h, 120h, 6, 200, "The longest winter"}, Case{72h, 48h, 210, 130, "The longest wi..."},
                          Case{0h, 400h, 6, 480, "The longest winter"}, Case{144h, 100h, 420, 60, "The ..."},
                          Case{24h, 36h, 70, 95, "The longest wi..."}, Case{-24h, 40h, 6, 60, "The ..."}}) {
    CAPTURE(bar.duration.count());
    const Seen row = Open({{20, sunday + bar.start, bar.duration}}).Row(0, "slider");
    CHECK(row.Node("time_bar").getPosition().x == bar.left);
    CHECK(row.Node("time_bar").getContentSize().width == bar.width);
    CHECK(row.Node("name_label").getPosition().x == bar.left + bar.width / 2);
    // The colour code stays in front and the text from the second closing brace on is dropped.
    // Widths of 95 and 130 both keep 14 characters.
    CHECK(row.Text("name_label") == "{C=#ffffff}" + bar.name);
  }
}

TEST_CASE_FIXTURE(CalendarGame,
                  "the calendar lists the known events by start, kind and order, under a week from today") {
  AddRows<ct_activity>({{.activity_id = 20, .order = 1, .module_id = lateKind, .calendar_name = "a"},
                        {.activity_id = 21, .order = 2, .module_id = earlyKind, .calendar_name = "b"},
                        {.activity_id = 22, .order = 1, .module_id = earlyKind, .calendar_name = "c"},
                        {.activity_id = 23, .order = 9, .module_id = lateKind, .calendar_name = "d"},
                        {.activity_id = 24, .module_id = 99}});
  // Event 23 starts first. Event 22 starts half a second after 21 but precedes it by order, so
  // starts are compared without the fraction; 20 follows as the later kind. Event 24 has an
  // unknown kind and 25 no row, so both are left out.
  const Seen page = Open({{20, sunday, 48h},
                          {21, sunday, 48h},
                          {22, sunday + 500ms, 48h},
                          {23, sunday - 1h, 48h},
                          {24, sunday, 48h},
                          {25, sunday, 48h}});
  std::string names;
  for (int64_t row = 0; row < page.RowCount("slider"); ++row) names += page.Row(row, "slider").Text("name_label");
  CHECK(names == "dcba");
  CHECK(page.Text("date_label1") == "loc_weekday_7\nloc_actv_calendar_time(3,31)");
  CHECK(page.Text("date_label2") == "loc_weekday_1\nloc_actv_calendar_time(4,1)");
}

TEST_CASE_FIXTURE(CalendarGame, "a bar of the calendar leads through its tip to the tab of its event") {
  Open({{eventId, sunday, 48h}}).Row(0, "slider").Press("bar");
  Seen(WindowId::CalendarTip).Press("queren");
  // Confirming the tip asks for the event's details, the first step to its tab.
  CHECK(Answer<Protocol2101>().activityId == eventId);
}

}  // namespace game
