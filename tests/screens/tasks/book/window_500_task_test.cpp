/*
 * Exercises the Task window, a book with tabs for the chapter, the day, the week and the
 * functions, from opening and claiming to the tutorial's lock and the end of a period. TaskBook
 * fills the lists with UpdateTaskLists, and Open shows a tab and returns a view of the window.
 * Presses then raise requests, and Answer or ServerSends changes the records behind the rows. The
 * view reads the live window, so one taken at the start of a test also shows what a later event or
 * opening has changed.
 */
#include "screens/tasks/book/window_500_task.h"
#include "core/jump_func.h"
#include "host/event_classes.h"
#include "host/small/runtime.h"
#include "host/small/screen/display.h"
#include "host/small/screen/node_tree.h"
#include "protocol/module_36_task.h"
#include "records/player/data_guide.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "screens/alliance/services/window_715_corps_donate_bubble.h"
#include "tables/ct_jump.h"
#include "tests/records/tasks/task_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum ServerTaskType;

// The values are used both as pageIndex and as the id of the xuanze button, and match the numbers
// of the nodes btn_anim1 to btn_anim4.
enum Tab { chapterTab = 1, dailyTab, weeklyTab, functionTab };

/// With something to claim on every tab.
struct TaskBook : TaskGame {
  TaskBook() {
    StandInFor(WindowId::ResourcesBar);
    StandInFor(WindowId::CustomReward);
    const milliseconds now = small::ServerTime();
    UpdateTaskLists({
        .chapterTasks = {{.chapterId = 3, .tasks = {{11, done, 12}, {12, running, 5}, {13, running}}}},
        .dailyTasks =
            {{{{21, done, 10}, {22, running, 5}, {23, claimed, 10}, {lockedTask, done}}, {31}, 40, now + 1min}},
        .weeklyTasks = {{.tasks = {{22, done}}, .refreshTime = now + 25h}},
        .funcTasks = {{openGroup, {{41, done, 12}, {42, running}}}, {lockedGroup, {{41, running}}}},
    });
  }

  static Seen Open(int64_t tab) {
    OpenWindow(TaskParams{.pageIndex = tab});
    return Seen(WindowId::Task);
  }
  static Texts TabsOf(const Seen& book) {
    Texts names;
    for (const char* tab : {"btn_anim1", "btn_anim2", "btn_anim3", "btn_anim4"}) {
      if (book.Shows(tab)) names.push_back(book.At(tab).Text("name_label"));
    }
    return names;
  }
  static double WidthOf(const Seen& seen, std::string_view bar) { return seen.Node(bar).getContentSize().width; }
  static host::GUIScrollSlider& ListOf(const Seen& book) {
    return *small::FindAll<host::GUIScrollSlider>(book.Node()).at(0);
  }
  // Places count from 1 and rows from 0, so place 2 is Row(1).
  static void PointAt(int64_t place) { PushEvent(host::event_trigger_action_focus_chapter_task_button{place}); }
  static host::GuideLayer& Guide() {
    auto& manager = host::WindowManager::GetCurrentWindowManager();
    return static_cast<host::GuideLayer&>(*manager.GetWindowByID(host::WINDOW_TYPE::LAYER_SCENE_TRIGGER));
  }
};

// The window

TEST_CASE_FIXTURE(TaskBook, "a chapter's task that the tables lack can be claimed, in the book and beside it") {
  constexpr int64_t unknown = 99;
  gTaskData.chapterTask.tasks = {{11, claimed, 12}, {unknown, done, 1}};
  const Seen row = Open(chapterTab).Row(0);
  CHECK_FALSE(row.Says("loc_task_name"));
  row.Press("confirm");
  CHECK(Answer<Protocol3601>({.award = Award{}}).taskId == unknown);

  // An unfinished task without a table row gets no button at all: there is nothing to claim yet,
  // and no row that could tell the way.
  gTaskData.chapterTask.tasks = {{unknown, running}};
  PushEvent(EVENT_TYPE::e_event_type_task_updated);
  CHECK_FALSE(row.Shows("btn_anim/btn"));
}

TEST_CASE_FIXTURE(TaskBook, "a link fetches the tasks and opens the book at its tab, under the resource bar") {
  GivenRows<ct_jump>(
      {{.id = 1, .function_id = -1, .activity_id = -1, .scene_id = -1, .ui_id = 500, .ui_para = "page,3"}});
  // The jump only sends the request for the lists, and the book stays shut until the answer is in.
  // The page of 3 then selects the weekly tab.
  JumpToManager(1);
  CHECK_FALSE(IsWindowShow(WindowId::Task));
  Answer<Protocol3600>();
  CHECK(Seen(WindowId::Task).Skin() == "weekly");
  CHECK(IsWindowShow(WindowId::ResourcesBar));
  Wait(1s);
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_enter_task_ui) == 1);
}

TEST_CASE_FIXTURE(TaskBook, "the book has a tab for each family that is open, and falls back on the first") {
  CHECK(TabsOf(Open(functionTab)) ==
        Texts{"loc_task_chapter", "loc_task_daily", "loc_task_weekly", "loc_function_task"});

  // At level 5 the daily and weekly tabs are gone, and page 2 shows the function tab, the second
  // of the two that remain. With the chapter alone left, page 2 ends there, as page 0 does.
  small::player.level = 5;
  CHECK(TabsOf(Open(2)) == Texts{"loc_task_chapter", "loc_function_task"});
  CHECK(Seen(WindowId::Task).Skin() == "function");

  gTaskData.functionTask.clear();
  CHECK(TabsOf(Open(2)) == Texts{"loc_task_chapter"});
  CHECK(Seen(WindowId::Task).Skin() == "chapter");
  CHECK(Open(0).Skin() == "chapter");
}

TEST_CASE_FIXTURE(TaskBook, "the end of a period fetches the tasks once, on whichever tab and however late") {
  // The day ends one minute after the fixture is set up. The first case passes that on another
  // tab, after 10 + 53 seconds; in the second the book is closed at the time, and has to notice
  // after it is opened again. Either way a single request may wait.
  const Seen book = Open(dailyTab);
  Wait(10s);
  CHECK(book.Text("time_label") == "loc_task_daily_countdown(00:00:50)");

  SUBCASE("while the book is open") {
    book.Press("xuanze", {.id = chapterTab});
    Wait(53s);
  }
  SUBCASE("when no frame has seen it") {
    book.Press("guanbi");
    Wait(1h);
    Open(chapterTab);
    Wait(3s);
  }
  CHECK(WaitingRequests() == Numbers{3600});
  Answer<Protocol3600>({.dailyTasks = {{.refreshTime = small::ServerTime() + 1h}}});
  CHECK_FALSE(book.Shows("btn_anim2/notify"));
  book.Press("xuanze", {.id = dailyTab});
  CHECK(book.Text("time_label") == "loc_task_daily_countdown(01:00:00)");
}

// Claims

/// Runs the check for each way to claim something, with the tap that does it.
void ForEachClaim(const std::function<void(const Seen& book, const Action& tap)>& check) {
  const std::tuple<Tab, const char*, demo::Which> claims[] = {
      {chapterTab, "confirm", {.row = 0}},  {chapterTab, "queren", {}},
      {dailyTab, "confirm", {.row = 0}},    {dailyTab, "prop", {.id = 2, .at = "anim2"}},
      {functionTab, "confirm", {.row = 0}}, {functionTab, "function", {}}};
  for (const auto& claim : claims) {
    const auto& [tab, button, which] = claim;
    INFO("claim ", &claim - claims);
    // A new fixture for each claim keeps one claim from changing the lists of the next. Task 41
    // stays done for its own button, and with 42 claimed the group's box can be claimed as well.
    const TaskBook game;
    gTaskData.functionTask[TaskBook::openGroup].tasks[1].state = TaskState::Claimed;
    // The chapter's reward needs a chapter with no task left to claim, while the other chapter
    // claim needs task 11 still done, so the list is replaced for this one alone.
    if (button == std::string_view("queren")) gTaskData.chapterTask.tasks = {{11, TaskState::Claimed}};
    const Seen book = TaskBook::Open(tab);
    check(book, [&] { book.Press(std::get<1>(claim), std::get<2>(claim)); });
  }
}

void AnswerClaim() {
  const Award award = TaskBook::Prize(2);
  switch (WaitingRequests().at(0)) {
    case 3601: Answer<Protocol3601>({.award = award}); break;
    case 3602: Answer<Protocol3602>({.award = award, .chapterTasks = {{.chapterId = 4}}}); break;
    default: Answer<Protocol3603>({.award = award});
  }
}

TEST_CASE("a double tap claims once, and a book that is closed meanwhile loses nothing") {
  ForEachClaim([](const Seen&, const Action& tap) {
    // The answer arrives when the book is gone, so the items, the red points and the reward window
    // must not depend on it. The count falls by exactly one, as one thing was claimed.
    const int64_t dots = GetTaskRedPointCount();
    tap();
    tap();
    CloseWindow(WindowId::Task);
    REQUIRE(WaitingRequests().size() == 1);
    AnswerClaim();
    CHECK(GetItemNum(TaskBook::prize) == 2);
    CHECK(GetTaskRedPointCount() == dots - 1);
    CHECK(IsWindowShow(WindowId::CustomReward));
    CHECK_FALSE(IsScreenBlocked());
  });
}

TEST_CASE("a refused claim leaves everything as it was, and can be tried again") {
  ForEachClaim([](const Seen& book, const Action& tap) {
    tap();
    // The tree is described after the tap, so what the tap itself changes is part of it. The event
    // then redraws the book from the records, which a refusal must leave untouched. The last tap
    // shows that the guard against double taps has been lifted.
    const std::string before = small::DescribeTree(book.Node());
    const int64_t dots = GetTaskRedPointCount();
    const int64_t request = WaitingRequests().at(0);
    TakeRequest(request);
    small::DeliverRefusal(request, 1);
    PushEvent(EVENT_TYPE::e_event_type_task_updated);
    CHECK(small::DescribeTree(book.Node()) == before);
    CHECK(GetTaskRedPointCount() == dots);
    CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
    CHECK_FALSE(IsScreenBlocked());
    tap();
    CHECK(WaitingRequests().size() == 1);
  });
}

// The chapter

TEST_CASE_FIXTURE(TaskBook, "a chapter's row shows the capped progress, the rewards and what can be done") {
  const Seen book = Open(chapterTab);
  CHECK(book.Text("aim_chapter_label") == "loc_task_chapter_goal(0,3)");
  CHECK(book.Animation("reward_chapter_anim") == "3");
  CHECK(book.Row(0).Text("number_label") == "10/10");
  CHECK(book.Row(0).Skin("reward_prop") == "2");
  CHECK(book.Row(1).HasButton("qianwang"));
  CHECK(WidthOf(book.Row(2), "progress_bar") == 120);
  CHECK_FALSE(book.Row(2).HasButton("qianwang"));  // it has no way

  // Two tasks are now done, which is the tab's number. The claimed task 11 has sunk from the first
  // row to the last, so rows are found by place here, not by task.
  ServerSends(13650, Message13650{CHAPTER, {{11, claimed}, {12, done}, {13, done}}});
  CHECK(book.Text("btn_anim1/notify/num") == "2");
  CHECK(book.Row(1).HasButton("confirm"));
  CHECK(book.Row(2).Says("loc_growth_fund_state_already_get"));
  CHECK_FALSE(book.Row(2).HasButton("confirm"));

  book.Press("tanchuang", {.id = 2, .row = 2});
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_player_exp_intro"));
}

TEST_CASE_FIXTURE(TaskBook,
                  "the chapter's reward waits for all its tasks, and closes the opening that has claimed it") {
  const Seen book = Open(chapterTab);
  book.Press("queren");
  CHECK(book.Skin("chapter_reward_btn") == "grey0");
  CHECK(WaitingRequests().empty());

  // A chapter without tasks has nothing left to wait for, so its reward can be claimed.
  gTaskData.chapterTask.tasks.clear();
  Open(chapterTab).Press("queren");
  CHECK(book.Skin("chapter_reward_btn") == "green0");
  Answer<Protocol3602>();
  CHECK_FALSE(IsWindowShow(WindowId::Task));

  // The second opening comes between the tap and the answer. The answer may close only the opening
  // that sent the claim, so the book stays, and shows that the chapter is passed and the next is
  // awaited.
  Open(chapterTab).Press("queren");
  Open(chapterTab);
  Answer<Protocol3602>({.chapterTasks = {{.chapterId = 3, .isPass = true}}});
  CHECK(Seen(WindowId::Task).Skin() == "wait");
}

TEST_CASE_FIXTURE(TaskBook, "a task's way closes the book, unless it fails") {
  AddRows<ct_chapter_task>({{.id = 14, .task_type = 1, .para1 = 1020, .para2 = "1", .task_order = 1, .jump_type = 2},
                            {.id = 15, .task_order = 2, .jump_type = 1, .jump_para = "404"}});
  gTaskData.chapterTask.tasks = {{14}, {15}};
  const Seen book = Open(chapterTab);
  // The way that fails is tried first, since the one that works closes the book. Its jump, 404, is
  // not in the tables.
  book.Press("qianwang", {.row = 1});
  CHECK(TakeErrors().size() == 1);
  REQUIRE(IsWindowShow(WindowId::Task));

  book.Press("qianwang", {.row = 0});
  CHECK(gUnforcedGuideData.unforcedGuideBuildingModelId == 1020);
  CHECK_FALSE(IsWindowShow(WindowId::Task));
}

TEST_CASE_FIXTURE(TaskBook, "while the tutorial points at a task's button, nothing else acts") {
  const Seen book = Open(chapterTab);
  PointAt(2);
  CHECK(Guide().getFocusButtonNode().get() == &book.Row(1).Node("btn_anim/btn"));
  book.Press("confirm", {.row = 0});
  book.Press("xuanze", {.id = dailyTab});
  book.Press("guanbi");
  TouchOutside();
  CHECK(WaitingRequests().empty());
  CHECK(Seen(WindowId::Task).Skin() == "chapter");
  CHECK_FALSE(ListOf(book).isEnabled());

  // Here the screen stays locked with no button to press, as the next step belongs to the
  // tutorial. The other two cases release the lock, by the answer to a claim and by a new opening.
  SUBCASE("the button hands over to the tutorial") {
    book.Press("qianwang", {.row = 1});
    CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_task_click_goto) == 1);
    CHECK(Guide().isLockScreen());
    CHECK_FALSE(Guide().getFocusButtonNode());
  }
  SUBCASE("a claim frees the other buttons") {
    PointAt(1);
    book.Press("confirm", {.row = 0});
    Answer<Protocol3601>();
    CHECK_FALSE(Guide().isLockScreen());
    book.Press("guanbi");
  }
  SUBCASE("a new opening frees the window") {
    Open(chapterTab).Press("xuanze", {.id = dailyTab});
    CHECK(book.Skin() == "daily");
    TouchOutside();
  }
  CHECK_FALSE(IsWindowShow(WindowId::Task));
}

TEST_CASE_FIXTURE(TaskBook, "the tutorial cannot hold the player to a button that is not there") {
  const Seen book = Open(chapterTab);
  // The chapter has three tasks. Places 0 and 4 lie outside them, and the task at place 3 has no
  // way and so no button. A lock on any of these would leave the player with nothing to press.
  for (const int64_t place : {0, 3, 4}) PointAt(place);
  CHECK_FALSE(Guide().getFocusButtonNode());
  book.Press("guanbi");
  CHECK_FALSE(IsWindowShow(WindowId::Task));
}

// Daily and weekly tasks

TEST_CASE_FIXTURE(TaskBook, "a locked task shows its condition in place of progress and button") {
  const Seen book = Open(dailyTab);
  CHECK(book.Row(0).Text("rersname_label") == "loc_task_activity(loc_task_name_type_921,20)");
  CHECK(WidthOf(book.Row(1), "progress_bar") == 153);
  const Seen row = book.Row(2);
  CHECK(row.Says("loc_task_button_unlock_2(6)"));
  CHECK(row.Text("number_label") == "");
  CHECK_FALSE(row.Shows("progress_bar"));
  CHECK_FALSE(row.HasButton("confirm"));

  // Level 6 meets the condition. The unlocked task is already done and moves up among those to
  // claim, so this third row now holds task 22, the one still running, with its button to go
  // there.
  small::city.Building(1)->level = 6;
  PushEvent(EVENT_TYPE::e_event_type_task_updated);
  CHECK(row.Shows("progress_bar"));
  CHECK(row.HasButton("qianwang"));
  CHECK_FALSE(row.Says("loc_task_button_unlock_2"));
}

TEST_CASE_FIXTURE(TaskBook, "only a box that the points have reached is claimed; the others show what is in them") {
  const Seen book = Open(dailyTab);
  const Seen boxes = book.At("activation_daily");
  CHECK(boxes.Animation("reward_activation_anim1") == "complete");
  CHECK(boxes.Animation("reward_activation_anim2") == "effects");
  CHECK(boxes.Animation("reward_activation_anim3") == "idle");
  CHECK(WidthOf(boxes, "progress_bar") == 150);
  // Box 1 is claimed and box 3 is not reached, so even id 2 shows their contents. Box 2 could be
  // claimed, but id 1 on it shows them too. The layer is closed each time, so that one box cannot
  // pass for the next.
  for (const auto& [box, id] : {std::pair{1, 2}, {2, 1}, {3, 2}}) {
    host::small::PressButton(boxes.Node(fmt::format("reward_activation_anim{}", box)), "prop", id);
    CHECK(Seen(WindowId::FloatingLayer).Says("loc_item_name_5001"));
    PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
  }
  CHECK(WaitingRequests().empty());

  boxes.Press("prop", {.id = 2, .at = "anim2"});
  CHECK(Answer<Protocol3603>().id == 32);
  CHECK(boxes.Skin("reward_activation_anim2/prop_anim") == "reward_complete");
  // Two things could be claimed for the day, task 21 and box 32. The locked task is done but not
  // counted, so one is left.
  CHECK(book.Text("btn_anim2/notify/num") == "1");
}

TEST_CASE_FIXTURE(TaskBook, "a week with fewer boxes than the day shows none of the day's") {
  const Seen book = Open(dailyTab);
  const Seen boxes = book.At("activation_daily");
  // Both tabs use the same box nodes. The week fills just the first, and the day's others have to
  // be hidden and brought back later.
  book.Press("xuanze", {.id = weeklyTab});
  CHECK(boxes.Text("number_label1") == "40");
  CHECK_FALSE(boxes.Shows("number_label2"));
  CHECK_FALSE(boxes.Shows("reward_activation_anim2"));
  book.Press("xuanze", {.id = dailyTab});
  CHECK(boxes.Text("number_label2") == "40");
  CHECK(boxes.Shows("reward_activation_anim2"));
}

TEST_CASE_FIXTURE(TaskBook, "the weekly tab claims for the week, and the list starts over after a task but not a box") {
  // The 29 added copies make the list long enough to scroll. The finished task 22 stays in front
  // and is the one to claim.
  gTaskData.weeklyTask.tasks.resize(30, {23, running});
  const Seen book = Open(dailyTab);
  book.Press("xuanze", {.id = weeklyTab});
  book.Press("confirm", {.row = 0});
  ListOf(book).setScrollOffset(100);
  CHECK(Answer<Protocol3601>({.totalScore = 40}).taskType == WEEKLY);
  CHECK(book.Text("number_label") == "40");
  CHECK(ListOf(book).getScrollOffset() == 0);

  // The answer above has set the score to 40, which reaches the week's first box. Claiming a box
  // moves no row, so the list keeps its place.
  ListOf(book).setScrollOffset(100);
  book.Press("prop", {.id = 2, .at = "anim1"});
  const auto sent = Answer<Protocol3603>();
  CHECK(sent.taskType == WEEKLY);
  CHECK(sent.id == 34);
  CHECK(ListOf(book).getScrollOffset() == 100);
}

// Functions

TEST_CASE_FIXTURE(TaskBook,
                  "a group's box shows its rewards until all is done, and the finished group stays in the book") {
  StandInFor(WindowId::CorpsDonateBubble);
  const Seen book = Open(functionTab);
  // Unlike in a chapter's row, the progress is not capped here: the text reads 12/10.
  CHECK(book.Row(0).Text("number_label") == "12/10");
  CHECK(WidthOf(book.Row(0), "progress_bar") == 336);
  CHECK(book.Row(1).HasButton("qianwang"));  // also without a way
  CHECK(book.Text("function_box/exp_label") == "1/2");
  book.Press("function");
  CHECK(ParamsOf<CorpsDonateBubbleParams>().rewards.at(0).rewardCount == 9);

  book.Press("confirm", {.row = 0});
  CHECK(Answer<Protocol3601>().funcId == openGroup);
  ServerSends(13650, Message13650{FUNC_UNLOCK, {{42, claimed}}, openGroup});
  CHECK(book.Animation("function_box") == "effect");
  book.Press("function");
  CHECK(Answer<Protocol3603>().id == openGroup);
  book.Press("function");
  CHECK(WaitingRequests().empty());

  // The finished group keeps its place through a change of tabs, so there are still two icons. A
  // new opening builds the groups again and leaves it out.
  book.Press("xuanze", {.id = chapterTab});
  book.Press("xuanze", {.id = functionTab});
  CHECK(book.Animation("function_box") == "receive");
  CHECK(book.Skin("function_icon") == "icon2");
  CHECK(Open(functionTab).Skin("function_icon") == "icon1");
}

TEST_CASE_FIXTURE(TaskBook, "the group of a locked function shows its condition, and stays selected for this opening") {
  // This group opens by day and not by level: day 30 with today at 26 leaves 4 to wait, the number
  // in the text below.
  ct_function_unlock byDay = Group(103, 30);
  byDay.unlock = 2;
  byDay.open = 0;
  AddRows<ct_function_unlock>({byDay});
  gTaskData.functionTask[103] = {.funcId = 103};
  gPlayerData.zoneDay = 26;

  const Seen book = Open(functionTab);
  book.Press("gongneng", {.id = 2});
  CHECK(book.Skin() == "function_empty");
  CHECK(book.Text("function_empty") == "loc_function_unlock_player_level(11)");
  book.Press("gongneng", {.id = 3});
  // There are three groups, so id 4 matches none and the selection has to stay on the third.
  host::small::PressButton(book.Node(), "gongneng", 4);
  CHECK(book.Text("function_empty") == "loc_elite_unlock(4)");

  book.Press("xuanze", {.id = chapterTab});
  book.Press("xuanze", {.id = functionTab});
  CHECK(book.Skin("function_icon/icon_anim3") == "select");
  CHECK(Open(functionTab).Skin("function_icon/icon_anim1") == "select");
}

TEST_CASE_FIXTURE(TaskBook, "a function that is over leaves the book when a lost connection is back") {
  const Seen book = Open(functionTab);
  book.Press("gongneng", {.id = 2});
  // The selection follows the group, not its place: the chosen group was second and is now the
  // only one, and its condition is still shown.
  gTaskData.functionTask.erase(openGroup);
  PushEvent(loadingQueueFinished);
  CHECK(book.Skin("function_icon") == "icon1");
  CHECK(book.Text("function_empty") == "loc_function_unlock_player_level(11)");  // the chosen one

  gTaskData.functionTask.clear();
  PushEvent(loadingQueueFinished);
  CHECK(TabsOf(book) == Texts{"loc_task_chapter", "loc_task_daily", "loc_task_weekly"});
  CHECK(book.Skin() == "chapter");
}

TEST_CASE_FIXTURE(TaskBook, "the list of a function stays where it was while another tab is shown") {
  // The list is made this low before the book opens, so that a few tasks already leave something
  // to scroll.
  host::small::LayoutNode("ui_task_chapter.ani", "slider_function").size = host::Size{400, 60};
  const Seen book = Open(functionTab);
  ListOf(book).setScrollOffset(10);
  book.Press("xuanze", {.id = chapterTab});
  book.Press("xuanze", {.id = functionTab});
  CHECK(ListOf(book).getScrollOffset() == 10);
  PushEvent(loadingQueueFinished);
  CHECK(ListOf(book).getScrollOffset() == 10);
}

}  // namespace
}  // namespace game
