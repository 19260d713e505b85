/*
 * Tests how pages are registered for a hub, get their layouts and count down to the end of an
 * event. A probe page turns what it was given into texts, and ShowProbe puts it on a blank hub
 * window, where the tests read and press it.
 */
#include "events/hubs/activity_page.h"
#include "tests/support/blank_window.h"

namespace game {
namespace {

constexpr int64_t eventId = 5;

struct PageProbe final : ActivityPage {
  explicit PageProbe(const ActivityPageContext& page) : ActivityPage(page) {
    Text("layouts", page.layout + " " + rowLayout);
    ShowCountdown("time");
    OnButton("leave", [this] { CloseHub(); });
  }
};
// The same key may be used once in each hub. The second entry names no layout and so has to take
// that of the event.
[[maybe_unused]] const bool areRegistered =
    RegisterActivityPage<PageProbe>({.hub = WindowId::WelfareMain, .key = "probe", .layout = "fixed.ani"}) &&
    RegisterActivityPage<PageProbe>({.hub = WindowId::ActivityMain2, .key = "probe"});

Seen ShowProbe(WindowId id) {
  BlankWindow& hub = OpenBlankWindow(id);
  hub.page = FindActivityPage(id, "probe")->Create(hub, "area", eventId);
  return Seen(*hub.page);
}

// Of "festive.ani,row.ani" the first name is the page's layout, unless the registration has its
// own, and the second is that of the rows.
TEST_CASE_FIXTURE(Game, "each hub has its own pages, with their own layout or that of the event") {
  GivenRows<ct_activity>({{.activity_id = eventId, .param3 = "festive.ani,row.ani"}});
  CHECK(ShowProbe(WindowId::WelfareMain).Text("layouts") == "fixed.ani row.ani");
  CHECK(ShowProbe(WindowId::ActivityMain2).Text("layouts") == "festive.ani row.ani");
  CHECK_FALSE(FindActivityPage(WindowId::ActivityMain, "probe"));
  CHECK_THROWS(RegisterActivityPage<PageProbe>({.hub = WindowId::WelfareMain, .key = "probe"}));
}

// After 31 of 90 seconds 59 are left. An end in the past blanks the text, whereas a missing record
// shows zeros.
TEST_CASE_FIXTURE(Game, "a page counts down to the end of its event, and outlives the record") {
  gActivityData.activities[eventId] = {{.activityId = eventId, .startAt = host::small::ServerTime(), .duration = 90s}};
  const Seen page = ShowProbe(WindowId::WelfareMain);
  CHECK(page.Text("time") == "loc_7days_countdown00:01:30");
  Wait(31s);
  CHECK(page.Text("time") == "loc_7days_countdown00:00:59");
  gActivityData.activities[eventId].duration = -1s;
  Wait(1s);
  CHECK(page.Text("time") == "");
  gActivityData = {};
  Wait(1s);
  CHECK(page.Text("time") == "loc_7days_countdown00:00:00");

  page.Press("leave");
  CHECK_FALSE(IsWindowShow(WindowId::WelfareMain));
}

}  // namespace
}  // namespace game
