/*
 * These tests drive the windows that show running events as a column of tabs with a page for the
 * selected one. Selecting a tab sends a request, and the page is built or redrawn when the reply
 * comes, so most tests alternate between an action and a reply and look at the page in between. A
 * probe page writes what it was given into its own texts, which shows which event it was made for
 * and how often it was drawn. Shared rules are tried in a loop over all hubs, and the rest in the
 * hub they belong to.
 */
#include "protocol/module_11_player.h"
#include "records/player/data_player.h"
#include "screens/events/activity_openers.h"
#include "shared/hud/window_204_resources_bar.h"
#include "tables/ct_activity_config.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;
using enum WindowId;

constexpr WindowId allHubs[] = {WelfareMain, ActivityMain2, PayMall, ActivityMain};

// Stands in for a real page in every hub. Its count of drawings starts at zero with each new
// object, which tells a redrawn page from a fresh one.
struct PageProbe final : ActivityPage {
  explicit PageProbe(const ActivityPageContext& page) : ActivityPage(page) {
    Text("event", activityId);
    Text("row_layout", rowLayout);
    ShowCountdown("time");
    OnButton("leave", [this] { CloseHub(); });
    // Passes the number of the pressed button to the hub, which takes it as the row of a tab.
    OnButton("show", {.count = 9}, [this](const Button& event) { widgetCallBack(event.id); });
  }
  void UpdateUI() override { Text("drawings", ++drawings); }
  int64_t drawings = 0;
};

/// Events 1 and 2 have the page "fixed", 3 has "own" and 4 one that no hub knows. Event n ends after n hours.
struct HubGame : EventGame {
  HubGame() {
    GivenRows<ct_activity_module>({{.order = 1, .id = 10, .ui_type = "fixed"},
                                   {.order = 2, .id = 20, .ui_type = "own"},
                                   {.order = 3, .id = 30, .ui_type = "unknown"}});
    for (const WindowId each : allHubs) {
      RegisterActivityPage<PageProbe>({.hub = each, .key = "fixed", .layout = "fixed.ani"});
      // Registered without a layout, so this page takes its file from the event's own parameter,
      // the first name in "festive.ani,row.ani". The second name reaches the page as its row
      // layout.
      RegisterActivityPage<PageProbe>({.hub = each, .key = "own", .barSkin = "rice_noodles"});
    }
  }
  // The registered pages outlive a test, and registering a key twice throws, so the next fixture
  // could not be built without this.
  ~HubGame() {
    for (const WindowId each : allHubs) {
      for (const char* key : {"fixed", "own"}) RemoveActivityPage(each, key);
    }
  }

  void GivenEvents(WindowId of) {
    hub = of;
    for (const auto& [id, moduleId] : {std::pair(1, 10), {2, 10}, {3, 20}, {4, 30}}) {
      Announce({.activity_id = id,
                .type = FunctionOfHub(hub),
                .order = id,
                .module_id = moduleId,
                .name = fmt::format("name{}", id),
                .skin = fmt::format("icon{}", id),
                .param3 = "festive.ani,row.ani"},
               id * 1h);
    }
  }
  // Waits after the reply until the page has finished moving in.
  void Open(const ActivityTab& tab = {}) const {
    OpenHub(hub, tab);
    Reply();
    Wait(1s);
  }
  /// Answers the oldest request of the hub, and says for which event it was: 0 is the calendar.
  static int64_t Reply() {
    if (WaitingRequests().at(0) == Protocol2101::protocolNumber) return Answer<Protocol2101>().activityId;
    Answer<Protocol2130>();
    return 0;
  }
  // Moves the start back by the whole length of the event, so that event n, which lasts n hours,
  // is over now. The record itself stays.
  static void End(int64_t id) { gActivityData.activities.at(id).startAt -= id * 1h; }

  Seen Tab(int64_t row) const { return Seen(hub).Row(row, "slider_tag").At("res_anim"); }
  /// Their labels, the selected one in brackets.
  std::string Tabs() const {
    std::string text;
    for (int64_t row = 0; row < Seen(hub).RowCount("slider_tag"); ++row) {
      const std::string label = Tab(row).Text("attribute_label");
      text += (row ? " " : "") + (Tab(row).Skin() == "select" ? "[" + label + "]" : label);
    }
    return text;
  }
  void Tap(int64_t row) const { Seen(hub).Row(row, "slider_tag").Press("yeqian"); }
  Seen Page(const std::string& key = "fixed") const { return Seen(hub).At("activity_res_anim/" + key); }
  static std::string BarSkin() { return Seen(ResourcesBar).Skin(); }

  WindowId hub = WelfareMain;
};

TEST_CASE_FIXTURE(HubGame, "a hub opens at a kind of event, else at an event, else at its first tab") {
  for (const WindowId each : allHubs) {
    CAPTURE(static_cast<int>(each));
    // Removes the events of the hub tried before, which would otherwise mix with the new ones.
    GivenRows<ct_activity>(std::vector<ct_activity>{});
    GivenEvents(each);
    // The event hub has the calendar as its first tab, and its request counts as 0.
    const int64_t first = each == ActivityMain ? 0 : 1;
    // The kind wins over the id: kind 10 leads to event 1 although event 3 is named. Kind 99 does
    // not exist, so there the id decides. An id of -1 finds nothing and leads to the first tab.
    for (const auto& [tab, expected] : {std::pair<ActivityTab, int64_t>({}, first),
                                        {{.activityType = 10, .activityId = 3}, 1},
                                        {{.activityType = 99, .activityId = 3}, 3},
                                        {{.activityId = -1}, first}}) {
      OpenHub(hub, tab);
      CHECK(Reply() == expected);
    }
    Seen(hub).Press(each == ActivityMain2 ? "jifu" : "jingxi");
    CHECK(Seen(CustomRule).Says("loc_double_surprise_intro"));
    CloseAllWindows();
  }
}

TEST_CASE_FIXTURE(HubGame, "a tab brings a fresh page, which moves in only when it is of another kind") {
  OpenWindow(ResourcesBar);  // of the scene
  GivenEvents(WelfareMain);
  OpenHub(hub);
  // Before the reply there is no page to move in.
  CHECK(Seen(hub).Animation() == "empty");
  Reply();
  CHECK(Seen(hub).Animation() == "Animation");
  CHECK(Tabs() == "[name1] name2 name3 name4");
  CHECK(Tab(1).Skin("icon_anim") == "icon2");
  CHECK(Page().Node().getFile() == "fixed.ani");
  Wait(1s);
  // The page that moved in has been drawn twice by now. The next one, which replaces a page of its
  // own kind without moving, is drawn once.
  CHECK(Page().Text("drawings") == "2");
  Tap(0);
  // The page of this tab is already there, so the tap asks for nothing.
  CHECK(WaitingRequests().empty());

  // A mark on the old page's nodes. If the hub reused them for the next event, the mark would
  // still be there.
  Page().Node("leftover").setString("of the first");
  Tap(1);
  // The old page stays in place until the reply for the new tab has come.
  CHECK(Page().Text("event") == "1");
  Reply();
  Wait(1s);
  CHECK(Page().Text("event") == "2");
  CHECK(Page().Text("drawings") == "1");
  CHECK(Page().Text("leftover") == "");

  Tap(2);
  Reply();
  CHECK(Seen(hub).Animation("activity_res_anim") == "own");
  CHECK(Seen(hub).Skin("activity_res_anim") == "cut");
  CHECK(Page("own").Node().getFile() == "festive.ani");
  CHECK(Page("own").Text("row_layout") == "row.ani");
  CHECK(BarSkin() == "rice_noodles");

  Tap(3);
  Reply();
  CHECK(Tabs() == "name1 name2 name3 [name4]");
  // The tab can be selected although no page is registered for it, but the page before it must be
  // gone, its buttons included.
  CHECK_FALSE(Seen(hub).HasButton("leave"));
  Tap(2);
  Reply();
  Page("own").Press("leave");
  CHECK_FALSE(IsWindowShow(hub));
  Wait(20ms);
  // The bar goes back to the scene's own skin shortly after the hub has closed, not in the same
  // moment.
  CHECK(BarSkin() == "hud");
}

TEST_CASE_FIXTURE(HubGame, "a dot draws only the tabs, and other news the same page once it is fetched") {
  GivenEvents(WelfareMain);
  Open();
  ServerSends(12180, Message12180{.activityId = 2});
  CHECK(Tab(1).Shows("notice"));
  CHECK_FALSE(Tab(0).Shows("notice"));
  // The count is unchanged, so the dot was drawn without touching the page.
  CHECK(Page().Text("drawings") == "2");
  CHECK(WaitingRequests().empty());

  // The count goes on from 2 through all the news. A page built anew would start again at 1.
  int64_t drawings = 2;
  for (const EventId news :
       {e_event_activity_reward_update, e_event_type_activity_change_hero_update, e_event_type_lua_view_goback,
        e_event_type_pay_success, e_event_type_rice_noddles_update}) {
    PushEvent(news);
    CHECK(Reply() == 1);
    Wait(1s);
    CHECK(Page().Text("drawings") == std::to_string(++drawings));
  }
}

TEST_CASE_FIXTURE(HubGame, "of two taps the last decides, but in the festival hub each reply shows its own event") {
  std::string afterFirstReply;
  // Both replies belong to event 2, but the welfare hub uses any reply to show the selected tab,
  // which is event 1 by then.
  SUBCASE("welfare") { GivenEvents(WelfareMain), afterFirstReply = "1"; }
  SUBCASE("festival") { GivenEvents(ActivityMain2), afterFirstReply = "2"; }
  Open({.activityId = 3});
  Tap(1);
  // The request for event 2 is held back and left to time out, so that its reply can be delivered
  // after the second tap.
  const auto first = TakeRequest(2101);
  Wait(requestTimeout);
  Tap(0);
  host::small::DeliverReply(first, host::pb::encodeAny(Protocol2101Reply{}));
  CHECK(Page().Text("event") == afterFirstReply);
  CHECK(Tabs() == "[name1] name2 name3 name4");
  Reply();
  CHECK(Page().Text("event") == "1");
}

TEST_CASE_FIXTURE(HubGame, "a tap on the selected tab asks again for a page that has not come") {
  GivenEvents(WelfareMain);
  OpenHub(hub);
  // Either way the page never came. The selected tab must then ask again, while a tap on it does
  // nothing once its page is there.
  SUBCASE("lost") {
    TakeRequest(2101);
    Wait(requestTimeout);
  }
  SUBCASE("refused") { Refuse<Protocol2101>(); }
  Tap(0);
  CHECK(Reply() == 1);
  CHECK(Page().Text("event") == "1");
}

TEST_CASE_FIXTURE(HubGame, "an event that ends keeps its page, and a new day or a lost record leads to the first tab") {
  GivenEvents(PayMall);
  Open({.activityId = 2});
  CHECK(Page().Text("time").starts_with("loc_7days_countdown01:59:5"));
  End(2);
  Wait(1s);
  // The countdown stops at zero, and the page is not taken away while the player looks at it.
  CHECK(Page().Text("time") == "loc_7days_countdown00:00:00");
  PushEvent(e_event_type_pay_success);
  CHECK(Reply() == 2);
  // The ended event loses its tab with the reply, but its page stays because it was the one
  // fetched.
  CHECK(Tabs() == "name1 name3 name4");
  CHECK(Page().Text("event") == "2");

  // A negative duration means no end: the event is still offered, and its countdown stays empty.
  gActivityData.activities.at(1).duration = -1s;
  PushEvent(e_event_type_span_day_activity);
  CHECK(Reply() == 1);
  CHECK(Page().Text("time") == "");
  // The hub finds within a second that the record of its page is missing. Event 2 has ended and
  // event 1 is gone, so the first tab is event 3, and it is asked for only once.
  gActivityData.activities.erase(1);
  Wait(1s);
  CHECK(WaitingRequests().size() == 1);
  CHECK(Reply() == 3);
  gActivityData = {};
  Wait(1s);
  CHECK_FALSE(IsWindowShow(hub));
}

TEST_CASE_FIXTURE(HubGame, "without events only the event hub stays open") {
  for (const WindowId each : allHubs) {
    OpenHub(each);
    CHECK(IsWindowShow(each) == (each == ActivityMain));
  }
  // The one request is the calendar's, so the hubs that closed had asked for nothing.
  CHECK(WaitingRequests() == Numbers{2130});
  OpenPayShopView();
  CHECK(BarSkin() == "hud");
}

TEST_CASE_FIXTURE(HubGame, "the event hub keeps the place of its selection, and falls back on the calendar") {
  GivenEvents(ActivityMain);
  Open({.activityId = 2});
  CHECK_FALSE(IsWindowShow(ResourcesBar));
  CHECK(Tabs() == "loc_actv_calendar name1 [name2] name3 name4");
  // This hub does not fetch on this event.
  PushEvent(e_event_type_corps_card_update_state);
  CHECK(WaitingRequests().empty());
  // Row 9 does not exist, so the selection stays and event 2 is fetched again. Row 1 below is
  // event 1, as the calendar takes row 0.
  Page().Press("show", {.id = 9});
  CHECK(Reply() == 2);
  Page().Press("show", {.id = 1});
  CHECK(Reply() == 1);

  // The reply drops the tab. The event that moves up is fetched before it is shown.
  End(1);
  PushEvent(e_event_type_pay_success);
  CHECK(Reply() == 1);
  CHECK(Tabs() == "loc_actv_calendar [name2] name3 name4");
  CHECK(Page().Text("event") == "1");
  CHECK(Reply() == 2);
  CHECK(Page().Text("event") == "2");

  // A tap means the event that the player has seen there.
  End(2);
  // The player still sees the calendar, 2, 3 and 4, so row 3 is event 4. If the ended event were
  // dropped first, that row would not exist.
  Tap(3);
  CHECK(Reply() == 4);
  PushEvent(e_event_type_span_day_activity);
  CHECK(Reply() == 4);
  End(3);
  PushEvent(e_event_type_span_day_activity);
  // Without event 3 only two tabs are left, and the place of the selection lies past them. The
  // calendar is taken, although event 4 is still running.
  CHECK(Reply() == 0);
  CHECK(Tabs() == "[loc_actv_calendar] name4");
}

TEST_CASE_FIXTURE(HubGame, "the welfare hub names the login's stage, masks a draw and reports a binding") {
  // Row 5 holds the names and row 4 the icons, one for each stage. Stage 2 takes the second of
  // both, "second" and "silver".
  GivenRows<ct_activity_config>({{.para = "bronze,silver", .id = 4}, {.para = "first,second", .id = 5}});
  Announce({.activity_id = eventId, .type = FUNC_UNLOCK_TYPE::welfare, .module_id = ActivityType::sevenSign});
  Fetch({.login = LoginDetail{.stage = 2}});
  Open();
  CHECK(Tabs() == "[second]");
  CHECK(Tab(0).Skin("icon_anim") == "silver");

  PushEvent(host::EVENT_TYPE::e_event_type_sdk_bind_success);
  // The binding is noted at once, before the server has answered. The page is fetched again only
  // after that answer.
  CHECK(gPlayerData.bindAccount);
  CHECK(WaitingRequests() == Numbers{1131});
  Answer<Protocol1131>();
  CHECK(Reply() == eventId);

  PushEvent(e_event_type_welfare_show_mask_btn);
  CHECK(Seen(hub).Shows("mask_btn"));
  PushEvent(e_event_type_close_welfare_main);
  CHECK_FALSE(IsWindowShow(hub));
  Open();
  // The mask belongs to one opening and must not carry over to the next.
  CHECK_FALSE(Seen(hub).Shows("mask_btn"));
}

TEST_CASE_FIXTURE(HubGame, "the mall leaves the resource bar to its opener until it closes") {
  GivenEvents(PayMall);
  OpenWindow(ResourcesBar);  // of the scene
  OpenPayShopView({.activityId = 3});
  Reply();
  // The page of event 3 names a skin of its own, but in the mall the skin set by the opener holds.
  CHECK(BarSkin() == "mall");
  Seen(hub).Press("fanhui");
  Wait(20ms);
  CHECK(BarSkin() == "hud");
}

TEST_CASE_FIXTURE(HubGame, "a hub that fetches below the mall leaves the mall its counters") {
  OpenWindow(ResourcesBar);  // of the scene
  GivenEvents(WelfareMain);
  Open({.activityId = 3});
  StandInFor(PayMall);
  OpenWindow(PayMall);
  OpenWindow(ResourcesBarParams{.skinName = "mall", .opener = PayMall});
  // Makes the hub underneath fetch its page again. The reply must not put that page's skin on the
  // bar while the mall owns it.
  PushEvent(loadingQueueFinished);
  Reply();
  CHECK(BarSkin() == "mall");
  CloseWindow(PayMall);
  Wait(20ms);
  // With the mall closed, the bar returns to the hub below it and not to the scene.
  CHECK(BarSkin() == "rice_noodles");
}

TEST_CASE_FIXTURE(HubGame, "a hub takes each key once") {
  // The fixture has registered this key already, so a second registration has to throw and not
  // replace the page.
  CHECK_THROWS(RegisterActivityPage<PageProbe>({.hub = WelfareMain, .key = "fixed"}));
}

}  // namespace
}  // namespace game
