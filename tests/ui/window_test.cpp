/*
 * Exercises windows, their pages, parts and lists against the small host. The Probes fixture
 * replaces the host's window factory, so that a window opened in its tests is a Probe, which
 * writes what happens to it into the fixture's story. Tests drive it through events, presses and
 * passing time, then compare the story, the recorded errors or the visible nodes. The story
 * gathers lines until it is taken or cleared, so a test clears it just before the step that it
 * wants to judge.
 */
#include "ui/window.h"
#include "core/guard.h"
#include "core/scenes.h"
#include "host/event_classes.h"
#include "host/small/platform.h"
#include "host/small/world/scenes.h"
#include "tests/support/screens.h"
#include "ui/full_screen.h"
#include "ui/host_window.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

using enum EVENT_TYPE;
using Lines = Texts;

// The constant is the window that opens when a test names no other, and count is how many items
// the grid shows.
struct ProbeParams {
  static constexpr WindowId window = WindowId::ShopBuy;
  int64_t count = 0;
};

/// Says what happens to it, and does what the test tells it to.
struct ProbePage final : Screen {
  ProbePage(WindowBase& window, Lines& story) : Screen(window, "page", "page.ani"), story(story) {
    OnButton("leave", [this] {
      // GoBack takes the page out of the window while the page's own handler is still running. The
      // next statement reads a member, so the page has to live until the handler returns.
      OwnWindow().GoBack();
      this->story.push_back("left");
    });
    OnEvent<OrePointRefresh>(
        [this](const auto& point) { this->story.push_back(fmt::format("point {}", point.pointId)); });
    OnAnimationEnd("in", [this] { this->story.push_back("moved in"); });
    // The timer starts with the page and not with its first drawing, so a page that is replaced
    // within the second must take its timer along.
    RunLater(1s, [this] { this->story.push_back("later"); });
  }
  void UpdateUI() override { story.push_back("page drawn"); }
  Lines& story;
};

struct Probe final : Window<ProbeParams> {
  explicit Probe(Lines& story) : Window("probe.ani"), story(story) {
    SetCloseableMask(true);
    RedrawOn({e_event_type_items_updated});
    // Fails on purpose for negative points, to show that an error in the window's handler does not
    // keep the same event from the page.
    OnEvent<OrePointRefresh>([](const auto& point) {
      if (point.pointId < 0) throw std::runtime_error("no such point");
    });
    OnButton("tab", [this] {
      // The new page is built before the assignment lets go of the old one, so for a moment both
      // exist.
      page = std::make_shared<ProbePage>(*this, this->story);
      Redraw();
    });
  }
  void UpdateUI() override {
    story.push_back("drawn");
    Numbers items;
    for (int64_t item = 0; item < params.count; ++item) items.push_back(item);
    grid.Show(items);
    // The count is read before it is lowered: with 1, the first drawing asks for another and the
    // second finds 0 and stops, two drawings in all. It goes on falling below zero, which asks for
    // nothing.
    if (redrawsWanted-- > 0) Redraw();
  }
  void OnSecond() override { ++secondsSeen; }
  void OnClose() override {
    // The action is taken out before it runs, so it runs once even if it opens the window again
    // and that closes later.
    if (const Action run = std::exchange(onClose, {})) run();
  }
  void DrawItem(int64_t item, const Row& cell) {
    if (item == brokenItem) throw std::runtime_error("no such row");
    cell.Text("label", item);
    // Only even items get a button. A cell that is reused for an odd item must therefore lose the
    // one it had.
    if (item % 2 == 0) cell.OnButton("pick", [this, item] { story.push_back(fmt::format("picked {}", item)); });
  }

  using WindowBase::HidesWithHud, WindowBase::LetTouchesThrough, WindowBase::page, WindowBase::parts;
  Action onClose;
  Lines& story;
  // Items count from 0, so a brokenItem of -1 matches none.
  int64_t secondsSeen = 0, redrawsWanted = 0, brokenItem = -1;
  // Two items share a row, in the nodes cell1 and cell2: items 0 and 1 in row 0, items 2 and 3 in
  // row 1.
  List<int64_t> grid{*this, "grid", {.row = "row.ani", .cells = 2, .cell = "cell"}, &Probe::DrawItem};
};

/// Stands at a node of the window's own layout.
struct ProbePart final : Screen {
  // The handler belongs to the part, so a test may pass one that destroys the part while it runs.
  ProbePart(WindowBase& window, Action onEvent) : Screen(window, "part") {
    OnEvent(e_event_type_task_updated, std::move(onEvent));
  }
};

/// Every window is a probe.
struct Probes : Game {
  Probes() {
    host::WindowFactory::callbackOnCreateWindow = [this](int64_t number) {
      const auto made = std::make_shared<Probe>(story);
      // Kept as a weak pointer, so that the fixture does not hold the window alive and a test can
      // see it released. It follows the window that was made last.
      probe = made;
      // A test has to fill fullScreen before it opens the window, as the set is read only here.
      if (fullScreen.contains(static_cast<WindowId>(number))) TakeWholeScreen(*made);
      return HostWindow::Adopt(made, static_cast<WindowId>(number), false);
    };
  }
  // Leaves the story empty, so the next check sees only what came after this one.
  Lines TakeStory() { return std::exchange(story, {}); }
  Lines story;
  std::weak_ptr<Probe> probe;
  std::set<WindowId> fullScreen;
};

TEST_CASE_FIXTURE(Probes, "a window is drawn once for each callback of the host, and its page after it") {
  OpenWindow(ProbeParams{});
  CHECK(TakeStory() == Lines{"drawn"});
  Seen(ProbeParams::window).Press("tab");
  CHECK(TakeStory() == Lines{"drawn", "page drawn"});
  // Inside the guarded call the three events only ask for a drawing. It happens once, when the
  // call ends.
  RunGuarded("test", [&] {
    for (int time = 0; time < 3; ++time) PushEvent(e_event_type_items_updated);
    CHECK(story.empty());
  });
  CHECK(TakeStory() == Lines{"drawn", "page drawn"});
  host::small::AdvanceFrames(150);
  CHECK(probe.lock()->secondsSeen == 2);
}

TEST_CASE_FIXTURE(Probes, "a page is redrawn without its window") {
  OpenWindow(ProbeParams{});
  Seen(ProbeParams::window).Press("tab");
  story.clear();
  // The page's Redraw must not reach the window, which would add "drawn" before the page's line.
  probe.lock()->page->Redraw();
  CHECK(story == Lines{"page drawn"});
}

TEST_CASE_FIXTURE(Probes, "a drawing may ask for another, but not for ever") {
  OpenWindow(ProbeParams{});
  const auto window = probe.lock();
  story.clear();
  window->redrawsWanted = 1;
  window->Redraw();
  CHECK(TakeStory() == Lines{"drawn", "drawn"});

  // Asks for far more drawings than are allowed in a row. That must end with a single error, after
  // which the window still draws as usual.
  window->redrawsWanted = 1000;
  window->Redraw();
  CHECK(TakeErrors().size() == 1);
  window->redrawsWanted = 0;
  story.clear();
  window->Redraw();
  CHECK(story == Lines{"drawn"});
}

TEST_CASE_FIXTURE(Probes, "a HUD leaves touches and the back key to what lies below it, and keeps its buttons") {
  OpenWindow(ProbeParams{});
  // From here on, a touch outside and the back key must leave the window open, while a press on
  // its own button still works.
  probe.lock()->LetTouchesThrough();
  TouchOutside();
  PressBackKey();
  REQUIRE(IsWindowShow(ProbeParams::window));
  Seen(ProbeParams::window).Press("tab");
  CHECK(story.back() == "page drawn");
}

TEST_CASE_FIXTURE(Probes, "a window hides with the HUD, but not between two full-screen windows") {
  OpenWindow(ProbeParams{});
  const auto hud = probe.lock();
  bool isGuided = false;
  hud->HidesWithHud([&] { return isGuided; });
  // The events are pushed together and visibility is read a second later. A hide that is followed
  // at once by a show, as between two full-screen windows, therefore must leave the HUD visible.
  const auto showsAfter = [&](std::initializer_list<EVENT_TYPE> events) {
    for (const EVENT_TYPE event : events) PushEvent(event);
    Wait(1s);
    return hud->Node().isVisible();
  };
  CHECK(showsAfter({e_event_type_hide_hud_ui, e_event_type_show_hud_ui}));
  CHECK_FALSE(showsAfter({e_event_type_hide_hud_ui}));
  CHECK(showsAfter({e_event_type_show_hud_ui}));
  // The condition is captured by reference and asked anew, so while it is true a hide event has no
  // effect.
  isGuided = true;
  CHECK(showsAfter({e_event_type_hide_hud_ui}));
}

TEST_CASE_FIXTURE(Probes, "what belongs to an opening ends with it") {
  OpenWindow(ProbeParams{});
  const Action ofOpening = probe.lock()->WhileOpen([&] { story.push_back("ran"); });
  const Action redraw = probe.lock()->ThenRedraw();
  // doctest runs the whole test again for each subcase. Where a subcase sets nothing, neither
  // action may do anything.
  Lines expected;
  SUBCASE("still open") { expected = {"ran", "drawn"}; }
  SUBCASE("opened anew") {
    OpenWindow(ProbeParams{});
    // The first action belonged to the earlier opening and stays silent, while the redraw still
    // reaches the window that is open now.
    expected = {"drawn"};
  }
  SUBCASE("closed") { CloseWindow(ProbeParams::window); }
  SUBCASE("released") {
    // Both actions now outlive the Probe that they came from, so they must do nothing instead of
    // touching it.
    host::small::EnterScene(host::SCENE_TYPE::SCENE_LOGIN);
    CHECK(probe.expired());
  }
  story.clear();
  ofOpening();
  redraw();
  CHECK(story == expected);
}

TEST_CASE_FIXTURE(Probes, "a page has events, animations and timers until it goes, which its own button may cause") {
  const Seen window = Open(ProbeParams{});
  window.Press("tab");
  // The second press replaces the first page, whose events and timer must go with it.
  window.Press("tab");
  static_cast<host::NEAnimNode&>(*window.Node("page").getChildren().at(0)).playAnimation("in");
  story.clear();
  PushEvent(OrePointRefresh{-1});
  CHECK_MESSAGE(TakeErrors().size() == 1, "the window's error does not cost the page its event");
  Wait(2s);
  window.Press("leave");
  PushEvent(OrePointRefresh{5});
  // Each line stands here once although two pages were made, and point 5 is missing because the
  // page had left by then.
  CHECK(story == Lines{"point -1", "moved in", "later", "left"});
  CHECK(window.Node("page").getChildren().empty());
}

TEST_CASE_FIXTURE(Probes, "a call of every second ends when it says so, and when its node is given another") {
  OpenWindow(ProbeParams{});
  const auto window = probe.lock();
  int64_t calls = 0;
  const auto pass = [](int seconds) {
    while (seconds-- > 0) Wait(1s);
  };
  // The calls return true at 1 and 2 and false at 3, so the other three seconds add nothing.
  window->EverySecond(window->At("time"), [&](const View&) { return ++calls < 3; });
  pass(6);
  CHECK(std::exchange(calls, 0) == 3);

  window->EverySecond(window->At("time"), [&](const View&) { return ++calls > 0; });
  pass(2);
  // The new call takes the node over from the counting one and ends at its first tick, so the
  // count stays at 2.
  window->EverySecond(window->At("time"), [](const View&) { return false; });
  pass(2);
  CHECK(std::exchange(calls, 0) == 2);

  // While they tick, one gives its own node another, and that of the next one.
  const auto count = [&](const View&) { return ++calls > 0; };
  // This call replaces itself while it runs. Its own false must end only the old call, not the
  // count that has just been put in its place.
  window->EverySecond(window->At("own"), [&](const View& own) {
    window->EverySecond(own, count);
    window->EverySecond(window->At("next"), [](const View&) { return false; });
    return false;
  });
  window->EverySecond(window->At("next"), count);
  pass(1);
  // In the first second neither replacement has run yet, and the old count of the next node must
  // not run either.
  CHECK(calls == 0);
  pass(2);
  // Both calls come from the node "own"; what "next" was given returns false and counts nothing.
  CHECK(calls == 2);
}

TEST_CASE_FIXTURE(Probes, "a part that removes itself does not cost the next one its event") {
  OpenWindow(ProbeParams{});
  const auto window = probe.lock();
  // Erasing the first part destroys it in the middle of its own handler and moves the second to
  // index 0, where a plain walk by index would miss it.
  window->parts = {std::make_shared<ProbePart>(*window, [&] { window->parts.erase(window->parts.begin()); }),
                   std::make_shared<ProbePart>(*window, [&] { story.push_back("heard"); })};
  story.clear();
  PushEvent(e_event_type_task_updated);
  CHECK(story == Lines{"heard"});
  CHECK(window->parts.size() == 1);
}

TEST_CASE_FIXTURE(Probes, "a list at a node draws nothing more once its screen has gone") {
  OpenWindow(ProbeParams{});
  auto part = std::make_shared<ProbePart>(*probe.lock(), [] {});
  int64_t drawn = 0;
  Row(*part, *part).ShowList("", {.row = "row.ani"}, std::vector<int>(100), [&](int, const Row&) { ++drawn; });
  // Only the rows near the top are drawn at first. The counter is set back to 0, so that later
  // drawings stand out.
  REQUIRE(std::exchange(drawn, 0) > 0);
  part.reset();
  // Scrolls to a row far down, which would call the drawing function if the list still held it
  // after its screen was destroyed.
  Seen(ProbeParams::window).Row(99, "part");
  CHECK(drawn == 0);
}

TEST_CASE_FIXTURE(Probes, "a full-screen window that opens anew as it closes keeps the HUD hidden") {
  fullScreen = {WindowId::HeroList};
  OpenWindow(ProbeParams{}, WindowId::HeroList);
  // The window opens again while it is still closing, so there is no moment at which the HUD
  // should show.
  probe.lock()->onClose = [] { OpenWindow(ProbeParams{}, WindowId::HeroList); };
  PressBackKey();
  CHECK(IsWindowShow(WindowId::HeroList));
  CHECK(CountEvents(e_event_type_show_hud_ui) == 0);
}

TEST_CASE_FIXTURE(Probes, "a window does not open without its parameters or with those of another") {
  OpenWindow(ProbeParams::window);
  // An int is not a ProbeParams. Both this call and the one before it must report an error and
  // draw nothing.
  OpenWindowWith(ProbeParams::window, 42, /*showsGain=*/false);
  CHECK_FALSE(IsWindowShow(ProbeParams::window));
  CHECK(TakeErrors().size() == 2);
  CHECK(story.empty());
}

TEST_CASE_FIXTURE(Probes, "a grid reuses its rows, without the buttons of what they showed before") {
  const Seen window = Open(ProbeParams{.count = 201});
  // Set before scrolling down, so that item 198 fails when its row is first drawn.
  probe.lock()->brokenItem = 198;
  const Seen last = window.Row(100);
  // 201 items at two to a row make 101 rows. Row 100 holds item 200 alone, and row 99 holds 198
  // and 199.
  CHECK(window.RowCount() == 101);
  CHECK(last.Text("cell1/label") == "200");
  CHECK_FALSE(last.Shows("cell2"));
  CHECK(window.Row(99).Text("cell2/label") == "199");
  CHECK_FALSE(window.Row(99).HasButton("pick"));
  // Item 198 failed in a reused cell, which has to be hidden because its old contents are still in
  // it.
  CHECK_FALSE_MESSAGE(window.Row(99).Shows("cell1"), "it would show the item that it has shown before");
  CHECK(TakeErrors().size() == 1);
  last.Press("pick");
  CHECK(story.back() == "picked 200");
}

TEST_CASE_FIXTURE(Probes, "a list that keeps its place loses it in a row that is used for another item") {
  OpenWindow(ProbeParams{});
  const Row root(*probe.lock());
  const auto show = [&] {
    root.ShowList("outer", {.row = "row.ani", .keepsPlace = true}, std::vector<int>(100), [](int, const Row& row) {
      row.ShowList("inner", {.row = "cell.ani", .keepsPlace = true}, std::vector<int>(100), [](int, const Row&) {});
    });
  };
  const auto place = [](int64_t row) {
    return GetScrollOffset(View(Seen(ProbeParams::window).Row(row, "outer").Node("inner")));
  };
  show();
  // Scrolls the inner list of the first outer row, the only one that is moved by hand.
  Seen(ProbeParams::window).Row(0, "outer").Row(50, "inner");
  const double scrolled = place(0);
  REQUIRE(scrolled > 0);
  show();
  CHECK(place(0) == scrolled);
  // Scrolling to the end reuses row nodes, one of which may have held the scrolled inner list. For
  // its new item it must begin at 0.
  for (int64_t row = 99; row > 80; --row) CHECK(place(row) == 0);
}

TEST_CASE_FIXTURE(Probes, "a list begins at its first row when its window opens or shows something else") {
  const auto place = [] { return GetScrollOffset(View(Seen(ProbeParams::window).Node("grid"))); };
  OpenWindow(ProbeParams{.count = 200});
  Seen(ProbeParams::window).Row(50);
  const double scrolled = place();
  REQUIRE(scrolled > 0);
  // A plain redraw shows the same items and so keeps the place, unlike BeginListsAnew below.
  probe.lock()->Redraw();
  Wait();
  CHECK(place() == scrolled);

  BeginListsAnew(*probe.lock());
  probe.lock()->Redraw();
  Wait();
  CHECK(place() == 0);

  Seen(ProbeParams::window).Row(50);
  CloseWindow(ProbeParams::window);
  OpenWindow(ProbeParams{.count = 200});
  CHECK(place() == 0);

  BeginListsAnew(*probe.lock());
  // The call is remembered until the next drawing brings the items. Item 100 lies in row 100 / 2 =
  // 50, so the place equals the one that scrolling to row 50 gave.
  probe.lock()->grid.ScrollTo(100);
  CHECK_MESSAGE(place() == 0, "the next items are not there yet");
  probe.lock()->Redraw();
  Wait();
  CHECK(place() == scrolled);
}

TEST_CASE_FIXTURE(Probes, "only a touch that begins outside the click box closes a popup") {
  const Offset center = GetScreenCenter();
  // Start and end are distances from the screen's centre. The box reaches at least 238 to the left
  // but less than 232 to the right, so it is not centred. The last two drags cross its edge and
  // show that the start decides.
  for (const auto& [start, end, staysOpen] :
       {std::tuple(-238, -238, true), {232, 232, false}, {0, 400, true}, {400, 0, false}}) {
    OpenWindow(ProbeParams{});
    host::small::DragScreen({center.x + start, center.y}, {center.x + end, center.y});
    CHECK(IsWindowShow(ProbeParams::window) == staysOpen);
  }
}

TEST_CASE_FIXTURE(Probes, "the HUD comes back when the last full-screen window has closed") {
  const Events hide{e_event_type_hide_hud_ui, host::EVENT_TYPE::e_event_type_hide_city_map};
  const Events show{e_event_type_show_hud_ui, host::EVENT_TYPE::e_event_type_show_city_map};
  fullScreen = {WindowId::HeroList, WindowId::HeroDetail};
  OpenWindow(ProbeParams{}, WindowId::HeroList);
  CHECK(EventsAmong(hide) == hide);
  CHECK_FALSE(IsSceneView());
  // One window above is full-screen and one is not. Closing either must leave the HUD hidden, as
  // HeroList still covers the screen below.
  for (const WindowId above : {WindowId::HeroDetail, WindowId::ShopBuy}) {
    OpenWindow(ProbeParams{}, above);
    PressBackKey();
    CHECK_FALSE(IsWindowShow(above));
  }
  CHECK(EventsAmong(show).empty());
  PressBackKey();
  CHECK(EventsAmong(show) == show);
  CHECK(IsSceneView());
}

TEST_CASE_FIXTURE(Probes, "the guide is given the node that it asks a window for") {
  OpenWindow(ProbeParams{});
  PushEvent(host::event_trigger_action_focus_ui_node{.m_windowId = 410, .m_nodePathName = "a/b"});
  PushEvent(host::event_trigger_action_focus_ui_node{.m_windowId = 213, .m_nodePathName = "a/b"});
  // Two windows are asked for the node and one answer comes, from the probe.
  REQUIRE(CountEvents(host::event_trigger_layer_focus_button::event) == 1);
  CHECK(LastEvent<host::event_trigger_layer_focus_button>()->m_pButtonNode.get() ==
        &Seen(ProbeParams::window).Node("a/b"));
}

TEST_CASE("no two windows and no two events have the same number") {
  // ShopBuy already has its entry, so adding it a second time has to throw.
  CHECK_THROWS(AddWindow(WindowId::ShopBuy, "Another", nullptr, false));
  CHECK_FALSE(NewEvent() == NewEvent());
}

TEST_CASE_FIXTURE(Game, "the factory leaves the host its own windows, and its debug layer only in development") {
  InstallWindowFactory();
  const auto& create = host::WindowFactory::callbackOnCreateWindow;
  // A null result leaves the making of the window to the host.
  for (const int64_t own : {2, 38, 199, 99}) CHECK(create(own) == nullptr);
  host::small::build.publishVersion = 2;
  CHECK(create(host::WINDOW_TYPE::LAYER_DEBUG_UI) != nullptr);
}

}  // namespace
}  // namespace game
