/*
 * Runs the real TaskPreview window, the strip of task rows in the HUD, and checks its rows,
 * badges, claims and hints. A test fills gTaskData, then calls Enter, which changes the scene and
 * returns a view of the strip. Later changes to the records reach the rows through the
 * task-updated event or when the strip unfolds. A claim waits as a request until the test answers
 * it, so the time between tap and answer can be checked too.
 */
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "host/small/screen/display.h"
#include "host/small/screen/input.h"
#include "host/small/world/scenes.h"
#include "protocol/module_36_task.h"
#include "records/tasks/data_task.h"
#include "records/worldmap/data_slg_report.h"
#include "tables/ct_battle_config.h"
#include "tests/records/tasks/task_game.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using HostEvent = host::EVENT_TYPE;

struct StripGame : TaskGame {
  StripGame() {
    GivenRows<ct_battle_config>({{270, "30"}});
    AddRows<ct_chapter_list>({{.id = 0, .name = "own"}});  // the chapter that the fixture's tasks name
    AddRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::SLGMap}});
    gTaskData.chapterTask = {.chapterId = 3, .tasks = {{11, running, 12}, {12, running, 4}, {13, running, 0}}};
    UseRealWindows({WindowId::TaskPreview});
  }

  static Seen Enter(host::SCENE_TYPE scene = host::SCENE_TYPE::SCENE_MAIN_CITY) {
    small::EnterScene(scene);
    return Seen(WindowId::TaskPreview);
  }

  static Texts Titles(const Seen& strip) {
    Texts titles;
    for (int64_t row = 0; row < strip.RowCount(); ++row) titles.push_back(strip.Row(row).Text("frame_task/name_label"));
    return titles;
  }

  // The last focus event stays on record, so null means that none has been raised, not that a hint
  // has ended.
  static const host::engine::Node* PointedAt() {
    const auto focus = LastEvent<host::event_trigger_layer_focus_button>();
    return focus ? focus->m_pButtonNode.get() : nullptr;
  }
};

TEST_CASE_FIXTURE(StripGame, "the strip lists what can be claimed, and then the next tasks of each family") {
  gTaskData.dailyTask.tasks = {{21, running, 0}, {22, running, 0}, {23, done, 10}, {lockedTask, done, 10}};
  // Daily task 23 leads because it can be claimed; the locked one is done as well but gets no such
  // row. Then come the chapter tasks at 0 and 4 of 10, and one daily task.
  const Seen strip = Enter();
  const std::string cut = "loc_task_daily_hud...";
  CHECK(Titles(strip) == Texts{cut, "own （0/10）", "own （4/10）", cut});
  CHECK(strip.Row(0).Shows("frame_task/lihe_anim"));
  CHECK(strip.Row(3).Says("loc_task_content_type_922"));

  strip.Row(0).Press("task");
  strip.Row(0).Press("task");
  CHECK(Answer<Protocol3601>() == Protocol3601{.taskType = ServerTaskType::DAILY, .taskId = 23});
  CHECK(WaitingRequests().empty());
  CHECK(strip.RowCount() == 3);

  gTaskData.dailyTask = {};
  // The task left over has a progress of 12, shown as 10/10. Once it is claimed too, the row
  // stands for the chapter, and its tap sends 3602 where a task's tap sends 3601.
  gTaskData.chapterTask.tasks[1].state = gTaskData.chapterTask.tasks[2].state = claimed;
  PushEvent(EVENT_TYPE::e_event_type_task_updated);
  CHECK(Titles(strip) == Texts{"own （10/10）"});
  gTaskData.chapterTask.tasks[0].state = claimed;
  PushEvent(EVENT_TYPE::e_event_type_task_updated);
  CHECK(Titles(strip) == Texts{"third 3/3"});
  strip.Row(0).Press("task");
  CHECK(WaitingRequests() == Numbers{3602});
}

TEST_CASE_FIXTURE(StripGame, "what the tables lack can be claimed, too: a task, and the reward of a chapter") {
  gTaskData.chapterTask = {.chapterId = 99, .tasks = {{98, done, 1}}};
  const Seen strip = Enter();
  strip.Row(0).Press("task");
  CHECK(Answer<Protocol3601>({.award = Award{}}).taskId == 98);
  CHECK(Titles(strip) == Texts{" 1/1"});
  strip.Row(0).Press("task");
  CHECK(WaitingRequests() == Numbers{3602});
}

TEST_CASE_FIXTURE(StripGame, "the tasks of a day that is over give way to those of the next") {
  gTaskData.chapterTask = {};
  gTaskData.dailyTask = {.tasks = {{23, done, 10}}, .refreshTime = timeutils::ServerTime() + 5s};
  const Seen strip = Enter();
  CHECK(strip.RowCount() == 1);
  CHECK(strip.Text("btn_task/btn_task/amount") == "1");
  // The day ends after 5 seconds. The old rows go without waiting for the server, and the fetch
  // that the strip sends by itself does not block the screen.
  Wait(7s);
  CHECK(strip.RowCount() == 0);
  CHECK_FALSE(strip.Shows("btn_task/btn_task/reddot"));
  CHECK_FALSE(IsScreenBlocked());
  Answer<Protocol3600>({.dailyTasks = {{.tasks = {{22, running}}, .refreshTime = timeutils::ServerTime() + 24h}}});
  CHECK(strip.RowCount() == 1);
}

TEST_CASE_FIXTURE(StripGame, "the mail's number follows the map's reports, too") {
  const Seen strip = Enter();
  CHECK_FALSE(strip.Shows("quick_entry1/reddot"));
  RequestSLGMonsterReport();
  Answer<Protocol6030>({.pvpReport = {{.reportId = 1}}});
  CHECK(strip.Text("quick_entry1/amount") == "1");
}

TEST_CASE_FIXTURE(StripGame, "the rows go at once, and come back as they are when the strip has unfolded") {
  const Seen strip = Enter();
  strip.Press("zhankai");
  CHECK_FALSE(strip.Shows("btn_task/slider"));
  // The records change while the strip is folded, and no event tells it. Unfolding has to read
  // them anew, and shows the rows only when its movement is over.
  gTaskData.chapterTask.tasks.resize(1);
  strip.Press("zhankai");
  CHECK_FALSE(strip.Shows("btn_task/slider"));
  Wait(1s);
  CHECK(strip.RowCount() == 1);
}

TEST_CASE_FIXTURE(StripGame, "an idle player is pointed at the first row, or at the book while that is folded") {
  const Seen strip = Enter();
  // The touch after 20 seconds starts the count again: 30 seconds later there is still no hint,
  // although 50 have passed in all.
  Wait(20s);
  PushEvent(HostEvent::e_event_scene_touch_begin);
  Wait(30s);
  CHECK(PointedAt() == nullptr);
  Wait(1s);
  CHECK(PointedAt() == &strip.Row(0).Node());
  strip.Press("zhankai");
  Wait(31s);
  CHECK(PointedAt() == &strip.Node("btn_task"));
}

TEST_CASE_FIXTURE(StripGame, "in the tutorial only the book's button acts, while it is pointed at") {
  const Seen strip = Enter();
  const auto pressBook = [&] { small::PressButton(strip.Node("btn_task/btn_task"), "task"); };
  small::player.isInGuide = true;
  // This first press comes before the button is pointed at and must send nothing. Of the last two
  // presses, one sends the request.
  pressBook();
  PushEvent(HostEvent::e_event_trigger_action_focus_hud_task_button);
  strip.Press("kuaijie", {.id = 1});
  CHECK_FALSE(IsWindowShow(WindowId::Mail));
  CHECK(WaitingRequests().empty());
  pressBook();
  pressBook();
  CHECK(WaitingRequests() == Numbers{3600});
}

TEST_CASE_FIXTURE(StripGame,
                  "outside the city the queues take the place of the layouts, and nobody is pointed anywhere") {
  // The x of 30 belongs to entry 3, so finding entry 4 there shows that it has moved into the
  // hidden entry's place.
  small::LayoutNode("popup_215.ani", "quick_entry3").position = host::Point{30, 0};
  const Seen strip = Enter(host::SCENE_TYPE::SCENE_SLG_UNION);
  CHECK_FALSE(strip.Shows("quick_entry3"));
  CHECK(strip.Node("quick_entry4").getPosition().x == 30);
  Wait(1min);
  CHECK(PointedAt() == nullptr);
}

}  // namespace
}  // namespace game
