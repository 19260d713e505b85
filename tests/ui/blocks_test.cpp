// The building blocks of windows, each in a small window of its own.
#include "core/text/localization.h"
#include "host/small/screen/display.h"
#include "host/small/screen/node_tree.h"
#include "tests/support/screens.h"
#include "ui/controls/count_picker.h"
#include "ui/controls/countdown.h"
#include "ui/controls/drop_down.h"
#include "ui/controls/tabs.h"
#include "ui/host_window.h"
#include "ui/lists/scroll_page.h"

namespace game {
namespace {

using host::engine::EditBox;
using host::small::FindAll;
using host::small::LayoutNode;
using host::small::PressReturn;
using host::small::StartTyping;

constexpr WindowId sample = WindowId::ShopBuy;
constexpr const char* sampleLayout = "sample.ani";

struct Sample : WindowBase {
  Sample() : WindowBase(sampleLayout) { SetCloseableMask(true); }
};

// The factory is swapped only for this one opening, because the lambda refers to the local
// `window`. A test that opens the sample again does so through the usual factory.
template <class Class> Class& OpenSample() {
  const auto window = std::make_shared<Class>();
  auto& factory = host::WindowFactory::callbackOnCreateWindow;
  const auto real = std::exchange(factory, [&](int64_t) { return HostWindow::Adopt(window, sample, false); });
  OpenWindow(sample);
  factory = real;
  return *window;  // the host holds it
}

// Not a mere question: when it answers true, the window is closed afterwards.
bool ClosesByTouchOutside() {
  TouchOutside();
  return !IsWindowShow(sample);
}

TEST_CASE_FIXTURE(Game, "the error for a missing node names the layout's file and the whole path there") {
  // Has to come before the window is opened, which builds its nodes from the layout. The lookup
  // starts at "panel", yet the error must give the path from the top.
  LayoutNode(sampleLayout, "panel/gone").isMissing = true;
  const View panel = OpenSample<Sample>().At("panel");
  CHECK_THROWS_WITH(panel.At("gone"), R"(the layout "sample.ani" has no node "panel/gone")");
}

// Buttons with ids

struct Grid : Sample {
  // In rows of three cells this makes 10, 20, 0 and then 40, 50 with an empty third cell.
  void UpdateUI() override { list.Show({10, 20, 0, 40, 50}); }
  void DrawCell(const int64_t& item, const Row& cell) {
    if (item == 0) return;  // sold out
    cell.At("icon").OnButton("item", [this, item] { taps.push_back(item); });
    // A negative number marks that the finger slipped off, so one list can record both gestures.
    cell.OnButton("item", Gesture::SlipOff, [this, item] { taps.push_back(-item); });
  }
  Numbers taps;
  List<int64_t> list{*this, "slider", {.row = "row.ani", .rowHeight = 10, .cells = 3, .cell = "cell"}, &Grid::DrawCell};
};

TEST_CASE_FIXTURE(Game, "a button of a row reaches the cell that its id names, one inside a cell only that cell") {
  using host::small::PressButton;
  const Grid& window = OpenSample<Grid>();
  const Seen first = Seen(sample).Row(0), second = Seen(sample).Row(1);
  // Ids count the cells from 1. In the first row 2 gives 20, 3 meets the item 0, which has no
  // handler, and 4 lies beyond the cells. In the second row 1 gives 40, and 3 has no item.
  for (const int64_t id : {2, 3, 4}) PressButton(first.Node(), "item", id);
  for (const int64_t id : {1, 3}) PressButton(second.Node(), "item", id);
  // Inside a cell the id doesn't matter: the icon of cell1 gives 10 in spite of the 2, and cell3
  // gives nothing instead of passing the tap on to cell1. Slipping off the second cell of the
  // second row then gives -50.
  PressButton(first.Node("cell1/icon"), "item", 2);
  PressButton(first.Node("cell3"), "item", 1);
  host::small::SendButtonEvent(second.Node(), "item", 2, host::NEButtonEvent::NEButtonEventTouchUpOutside);
  CHECK(window.taps == Numbers{20, 40, 10, -50});

  // The search has to agree with the taps: a button for a cell is pressed at the row's node with
  // the cell's id, and a cell without a handler has none.
  CHECK(demo::FindButtons(first.Node(), "item", {.id = 2}).at(0).node == &first.Node());
  CHECK(demo::FindButtons(first.Node(), "item", {.id = 3}).empty());
}

TEST_CASE_FIXTURE(Game, "a handler that knows the button's id comes before one that takes any") {
  Sample& window = OpenSample<Sample>();
  Texts taps;
  // `taps` is shared by all handlers, while each keeps a copy of its own `line`, which would
  // otherwise be gone when the button is pressed.
  const auto note = [&](std::string line) { return [&taps, line](const Button&) { taps.push_back(line); }; };
  // The two rows get the same handlers in opposite order, so the outcome can't depend on which was
  // added first. With a count of 2, the id 1 is known, and 3 is left to the handler for any.
  const Row older(window.At("older"), window), newer(window.At("newer"), window);
  older.OnButton("item", {.count = 2}, note("older, known"));
  older.OnButton("item", note("older, any"));
  newer.OnButton("item", note("newer, any"));
  newer.OnButton("item", {.count = 2}, note("newer, known"));
  for (const Row& row : {older, newer}) {
    for (const int64_t id : {1, 3}) host::small::PressButton(row.Node(), "item", id);
  }
  CHECK(taps == Texts{"older, known", "older, any", "newer, known", "newer, any"});
}

TEST_CASE_FIXTURE(Game, "the log names a button that nobody answers") {
  Sample& window = OpenSample<Sample>();
  Row(window.At("shelf"), window).OnButton("buy", Gesture::Hold, [] {});
  const auto isNamed = [](std::string_view type) {
    // The 213 has to agree with the number of `sample`, under which the window is open.
    return host::small::log.Contains(fmt::format(R"(the button "{}" with the id "7" in window 213)", type));
  };
  // The shelf has a handler for "buy", though only for holding it, and that is enough to keep a
  // plain tap out of the log. "sell" has none on the same node, and "leave" is pressed on a node
  // without any handlers.
  for (const char* type : {"buy", "sell"}) host::small::PressButton(window.Node("shelf"), type, 7);
  host::small::PressButton(window.Node("elsewhere"), "leave", 7);
  CHECK_FALSE(isNamed("buy"));
  CHECK(isNamed("sell"));
  CHECK(isNamed("leave"));
}

// Tabs

struct Tabbed : Sample {
  void UpdateUI() override {
    tabs.Draw(names);
    DrawBadge(tabs.At(1), unread);
  }
  void Choose(int64_t tab) {
    asked.push_back(tab);
    // A window refuses a choice by not calling Select(). It is noted in `asked` before that, so
    // the test can tell a refused tap from one that never arrived.
    if (tab != lockedTab) tabs.Select(tab);
  }
  Texts names = {"mail", "reports", "war"};
  Numbers asked;
  int64_t unread = 2, lockedTab = 3;
  Tabs tabs{
      *this, {.node = "tab", .button = "tag", .label = "name", .places = 4}, [this](int64_t tab) { Choose(tab); }};
};

TEST_CASE_FIXTURE(Game, "only a tap on another shown tab is a choice, and the window may refuse it") {
  Tabbed& window = OpenSample<Tabbed>();
  const Seen seen(sample);
  CHECK(seen.Text("tab2/name") == "reports");
  CHECK_FALSE(seen.Shows("tab4"));
  CHECK(seen.Text("tab1/notify/num") == "2");

  // Set without a Redraw(), so the badge shows whether a tap has drawn the window anew.
  window.unread = 0;
  seen.Press("tag", {.id = 1});
  CHECK_MESSAGE(seen.Shows("tab1/notify"), "a tap on the selected tab draws nothing anew");
  // In turn: 1 is already selected, 4 is hidden as there are three names, 0 is no tab, 2 is
  // chosen, the second 2 is selected by then, and 3 is asked for but refused. That leaves 2 and 3
  // in `asked`, and tab 2 selected.
  for (const int64_t tab : {1, 4, 0, 2, 2, 3}) host::small::PressButton(seen.Node(), "tag", tab);
  CHECK(window.asked == Numbers{2, 3});
  CHECK(seen.Skin("tab1") == "ordinary");
  CHECK(seen.Skin("tab2") == "select");
  // Selecting tab 2 has drawn the window, so the 0 from above now counts.
  CHECK_FALSE(seen.Shows("tab1/notify"));

  // The fourth name fills the last of the four places.
  window.names.push_back("unlocked since");
  window.Redraw();
  CHECK(seen.Shows("tab4"));
}

TEST_CASE_FIXTURE(Game, "a tab holds the frame of its look") {
  // Each line has the frame setting, then the animation and frame that a selected tab holds, then
  // those of an ordinary one.
  const std::tuple<TabFrame, std::string, std::string> looks[] = {{TabFrame::EndOfPush, "Push -1", "Push 0"},
                                                                  {TabFrame::Push, "Push 0", "Release 0"},
                                                                  {TabFrame::Release, "Release 0", "Push 0"}};
  const auto tab = host::NEAnimNode::createNodeFromFile("tab.ani");
  // All looks are drawn on the same node, so each has to replace the one before it completely.
  for (const auto& [frame, selected, ordinary] : looks) {
    for (const bool isSelected : {true, false}) {
      DrawTab(View(*tab), isSelected, {.frame = frame, .hasSkins = false});
      const auto& held = tab->getAnimation();
      CHECK(fmt::format("{} {}", held.name, held.frame) == (isSelected ? selected : ordinary));
      CHECK(held.isHeld);
    }
  }
  // With hasSkins off, none of the six drawings may have set a skin.
  CHECK(tab->getCurrentSkinName().empty());
}

// Countdowns

struct Offers : Sample {
  void UpdateUI() override { offers.Show(ends); }
  void DrawOffer(seconds end, const Row& row) {
    // The row may be one that has shown a countdown before; this text has to end it.
    if (end == 0s) return row.Text("time", "for ever");
    ShowTimeLeft(*this, row.At("time"), {.end = end, .key = "loc_left"});
  }
  std::vector<seconds> ends = {timeutils::Now() + 3s, timeutils::Now() + 90s};
  List<seconds> offers{*this, "slider", "offer.ani", &Offers::DrawOffer};
};

TEST_CASE_FIXTURE(Game, "each row counts down to 0, until it is given another time or another text") {
  Offers& window = OpenSample<Offers>();
  const auto shown = [](int64_t row) { return Seen(sample).Row(row).Text("time"); };
  CHECK(shown(0) == "loc_left(00:00:03)");
  // The first offer ended after 3 seconds and stays at 0 instead of going below. The second has 90
  // - 5 = 85 seconds left, which is 00:01:25.
  Wait(5s);
  CHECK(shown(0) == "loc_left(00:00:00)");
  CHECK(shown(1) == "loc_left(00:01:25)");

  window.ends = {timeutils::Now() + 10s, 0s};
  window.Redraw();
  // Long enough for a leftover countdown to show itself: the old one of row 0 would still read 0
  // instead of 9, and the old one of row 1 would write over "for ever".
  Wait(1s);
  CHECK(shown(0) == "loc_left(00:00:09)");
  CHECK(shown(1) == "for ever");
}

TEST_CASE_FIXTURE(Game, "a countdown ends with its opening and with its label") {
  Sample& window = OpenSample<Sample>();
  const TimeLeft minute{.end = timeutils::Now() + 60s, .prefix = "in ", .format = timeutils::FormatTimePeriod};
  ShowTimeLeft(window, window.At("time"), minute);
  ShowTimeLeft(window, window.At("gone"), minute);
  // Removed while its countdown runs, so the waits below would fail if that still reached for the
  // label.
  window.At("gone").Remove();
  Wait(1s);
  // The new opening stops the countdown. One second had passed before it, so the label stays at
  // 59; had it gone on, the next 5 seconds would have brought it to 54.
  OpenWindow(sample);
  Wait(5s);
  CHECK(Seen(sample).Text("time") == "in 00:00:59");
}

// Edit boxes

struct Form : Sample {
  void UpdateUI() override { Text("counter", name.Counter()); }
  TextInput name{*this, {.area = "form/name_bg", .font = "name_label", .maxLength = 4, .keyboard = Keyboard::Line}};
  TextInput notice{*this, {.area = "notice_bg", .font = "notice_label"}};
};

TEST_CASE_FIXTURE(Game, "an edit box covers its area in the font of its label, and counts wide characters twice") {
  // The layout is changed first, because the window and its edit boxes are built from it. The
  // anchor in the middle checks that the box follows more than the position.
  auto& area = LayoutNode(sampleLayout, "form/name_bg");
  area.size = host::Size{120, 20}, area.position = host::Point{30, 40}, area.anchor = host::Point{0.5, 0.5};
  LayoutNode(sampleLayout, "name_label").fontSize = 17;
  Form& form = OpenSample<Form>();
  // The box must be a sibling of its area, or the two bounding boxes would be in different
  // coordinates.
  CHECK(form.name.Box().getParent() == &form.Node("form"));
  CHECK(form.name.Box().boundingBox() == form.Node("form/name_bg").boundingBox());
  CHECK(form.name.Box().getFontSize() == 17);
  // The label only lends its font; left visible, it would lie beside the typed text.
  CHECK_FALSE(Seen(sample).Shows("name_label"));

  // The box takes 4 characters, but a wide one counts as 2. "abcdef" is cut to four, so 4. In the
  // second text the line break doesn't count, so 1 + 2 + 1 = 4. In the third the c is cut, and 1 +
  // 2 + 1 + 2 = 6 is too long although the box accepted it.
  const std::tuple<const char*, std::string, bool> texts[] = {
      {"abcdef", "4/4", false}, {"a\n指b", "4/4", false}, {"a指b한c", "6/4", true}, {"", "0/4", false}};
  for (const auto& [typed, counter, isTooLong] : texts) {
    StartTyping(form.name.Box(), typed);
    CHECK(Seen(sample).Text("counter") == counter);
    CHECK(form.name.IsTooLong() == isTooLong);
  }
}

TEST_CASE_FIXTURE(Game, "a touch outside closes no window whose keyboard is up") {
  Form& form = OpenSample<Form>();
  StartTyping(form.name.Box(), "a");
  CHECK_FALSE(ClosesByTouchOutside());
  // doctest runs the case once for each subcase, from the start, so each begins with the keyboard
  // up and this at true.
  bool closes = true;
  SUBCASE("a moment after the return key") {
    PressReturn(form.name.Box());
    // Just short of the 100 ms for which the window stays protected after the return key; the wait
    // further down goes beyond them.
    Wait(99ms);
    CHECK_FALSE(ClosesByTouchOutside());
  }
  SUBCASE("the player goes on to the next box") {
    PressReturn(form.name.Box());
    StartTyping(form.notice.Box(), "b");
    // The first box is done, but the second still holds the keyboard, so the window must stay
    // however long the test waits.
    closes = false;
  }
  SUBCASE("it was closed with the keyboard up") {
    // The back key does close the window. The box must not count as being edited in the next
    // opening, or that could not be closed by a touch.
    PressBackKey();
    OpenWindow(sample);
  }
  Wait(100ms);
  CHECK_FALSE(form.name.IsEditing());
  CHECK(ClosesByTouchOutside() == closes);
}

// Count pickers

template <bool canType> struct Purchase : Sample {
  // `most` is read at each drawing, so a test changes it and calls Redraw().
  void UpdateUI() override { count.Draw(most); }
  int64_t most = 12;
  // A step has its button, its change and, if it can turn grey, the node whose skin shows that.
  // canType decides whether the count stands in a label or in an edit box.
  CountPicker count{*this,
                    {.label = "amount",
                     .steps = {{"least", toLeast},
                               {"-10", -10},
                               {"-1", -1, "reduce"},
                               {"+1", +1, "plus"},
                               {"+10", +10},
                               {"most", toMost, "max"}},
                     .canType = canType}};
};

TEST_CASE_FIXTURE(Game, "a count stays between 1 and the most, and the steps that lead nowhere are grey") {
  auto& window = OpenSample<Purchase<false>>();
  const Seen seen(sample);
  const auto shown = [&] {
    return fmt::format("{} {} {} {}", seen.Skin("reduce"), seen.Text("amount"), seen.Skin("plus"), seen.Skin("max"));
  };
  // Each step goes on from the one before, beginning at 1: -1 stays at 1, +10 gives 11, the next
  // +10 stops at 12 instead of 21, -10 gives 2, then 1 and 12. At 1 only "reduce" is grey; at 12
  // "plus" and "max" are.
  const std::pair<const char*, std::string> steps[] = {
      {"-1", "reduce_grey1 1 plus_blue1 blue1"},    {"+10", "reduce_blue1 11 plus_blue1 blue1"},
      {"+10", "reduce_blue1 12 plus_grey1 grey1"},  {"-10", "reduce_blue1 2 plus_blue1 blue1"},
      {"least", "reduce_grey1 1 plus_blue1 blue1"}, {"most", "reduce_blue1 12 plus_grey1 grey1"}};
  for (const auto& [button, expected] : steps) {
    seen.Press(button);
    CHECK(shown() == expected);
  }
  // The count is 12 at first. A most of 5 lowers it to 5, and 9 doesn't raise it again. With -2
  // nothing can be picked, so it is 0, and with 3 it returns to the least, 1.
  for (const auto& [most, count] : {std::pair(5, 5), {9, 5}, {-2, 0}, {3, 1}}) {
    window.most = most;
    window.Redraw();
    CHECK(window.count.Count() == count);
  }
}

TEST_CASE_FIXTURE(Game, "a typed count holds at once, and the box is put right at the return key") {
  auto& window = OpenSample<Purchase<true>>();
  EditBox& box = *FindAll<EditBox>(window.Node()).front();
  // The fraction of 7.9 is dropped, an empty box and 0 count as 1, and 300 is held at the most,
  // 12. Until the return key the box keeps what was typed, so that the player isn't interrupted.
  for (const auto& [typed, count] : {std::pair<std::string, int>("7.9", 7), {"", 1}, {"0", 1}, {"300", 12}}) {
    StartTyping(box, typed);
    CHECK(window.count.Count() == count);
    CHECK(box.getText() == typed);
    PressReturn(box);
    CHECK(box.getText() == std::to_string(count));
  }
  // The last round left the count at 12. A step has to change the text in the box as well.
  Seen(sample).Press("-1");
  CHECK(box.getText() == "11");
}

// Drop-downs

struct Filtered : Sample {
  void UpdateUI() override { Text("sort_label", filter.Name()); }
  DropDown filter{*this, {.list = "pulldown.ani", .keys = {"loc_all", "loc_attack"}}};
};

TEST_CASE_FIXTURE(Game, "every tap folds the drop-down, and selects while its window is open") {
  LayoutNode(sampleLayout, "align").position = host::Point{30, 40};
  Filtered& window = OpenSample<Filtered>();
  Seen(sample).Press("dropdown");
  const Seen list(WindowId::FloatingLayer);
  CHECK(list.Text("label2/sort_label") == "loc_attack");
  // The list is placed so that its second entry lies at the height of "align", which was moved
  // above to give that height.
  CHECK(View(list.Node("label2")).OnScreen().y == window.OnScreen("align").y);

  std::string name = "loc_all";
  SUBCASE("a choice") { name = "loc_attack"; }
  // The list on screen now belongs to an opening that is over. A tap on it still folds it, but the
  // name stays "loc_all".
  SUBCASE("the window was opened anew") { OpenWindow(sample); }
  list.Press("sort", {.id = 2});
  CHECK(Seen(sample).Text("sort_label") == name);
  CHECK_FALSE(IsWindowShow(WindowId::FloatingLayer));
}

// Opening animations

struct Celebration : Sample {
  void OnOpen() override { PlayOpening("show"); }
  // The function given to CloseAfter runs only when the window really closes, so `closings`
  // doesn't count refused attempts.
  void GoBack() override {
    CloseAfter([this] { ++closings; });
  }
  int closings = 0;
};

TEST_CASE_FIXTURE(Game, "a celebration cannot be left before the animation of this opening has ended") {
  Celebration& window = OpenSample<Celebration>();
  // The second round shows that each opening is protected by its own animation: the one that ended
  // in the first round must not let the window close early, so the count stays at 1 until the
  // wait.
  for (const int closings : {0, 1}) {
    PressBackKey();
    CHECK_FALSE(ClosesByTouchOutside());
    CHECK(window.closings == closings);
    Wait(1s);
    CHECK(ClosesByTouchOutside());
    OpenWindow(sample);
  }
}

TEST_CASE_FIXTURE(Game, "an opening animation that cannot end does not trap the player") {
  SUBCASE("the layout lacks it") {
    // Set before the opening, which would otherwise find the animation and play it.
    LayoutNode(sampleLayout).missingAnimations = {"show"};
    OpenSample<Celebration>();
  }
  // Holding "idle" on the same node means that "show" never reaches its end. In both subcases the
  // touch must work at once, without a wait.
  SUBCASE("another has replaced it") { OpenSample<Celebration>().Hold("", "idle"); }
  CHECK(ClosesByTouchOutside());
}

// Scrolling pages

TEST_CASE_FIXTURE(Game, "the texts of a page hang below each other, and its footer stays at the lower end") {
  // A narrow line makes the 2000 letters wrap into a text higher than the area, while "short"
  // fits.
  LayoutNode("word.ani", "label").lineWidth = 100;
  const auto layout = host::NEAnimNode::createNodeFromFile(sampleLayout);
  const View area = View(*layout).At("slider");
  const Size size = area.SizeOf();
  for (const auto& [text, scrolls] : {std::pair(std::string(2000, 'w'), true), {"short", false}}) {
    ScrollPage page(area);
    page.AddSpace(6);
    const View first = page.AddText("word.ani", "label", text);
    page.AddSpace(12);
    const View second = page.AddText("word.ani", "label", "more");
    const View footer = page.AddFooter("button.ani", 40);

    const auto views = FindAll<host::engine::ScrollView>(*layout);
    // Both rounds build their page in the same area, so a second view here would be left over from
    // the first.
    REQUIRE(views.size() == 1);
    const double firstHeight = first.TextSize("label").height;
    // The spaces, the two texts and the footer's 40. A page lower than its area is stretched to
    // the area's height, and then doesn't bounce.
    const double height = 6 + firstHeight + 12 + second.TextSize("label").height + 40;
    CHECK(views.front()->getInnerHeight() == (scrolls ? height : size.height));
    CHECK(views.front()->isBounceEnabled() == scrolls);
    // y grows upwards, so the top of a label is at its full height, and blocks further down have
    // smaller values.
    const auto topOf = [](const View& block) { return block.OnScreen("label", {0, block.SizeOf("label").height}).y; };
    CHECK(topOf(first) == size.height - 6);
    // Counted from the upper end: the first space, the first text and the second space lie above
    // it.
    CHECK(topOf(second) == size.height - 6 - firstHeight - 12);
    // The footer is placed by its middle: half the width, and half of its height of 40 above the
    // lower end.
    CHECK(footer.Node().getPosition() == host::Point{size.width / 2, 20});
  }
}

}  // namespace
}  // namespace game
