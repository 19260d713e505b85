#include "developer_menu.h"
#include "core/settings.h"
#include "host/game_queries.h"
#include "host/small/platform.h"
#include "host/small/screen/display.h"
#include "protocol/module_13_technology.h"
#include "protocol/module_29_chat.h"
#include "protocol/module_99_debug.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_recruit.h"
#include "records/social/data_chat.h"
#include "records/tasks/data_task.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "tables/ct_hero_config.h"
#include "tables/ct_item.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using namespace host::GameScriptHandler;
constexpr int64_t root = -1, items = -2, serverTests = -3, tasks = -4, player = -5, worldMap = -6;

/// The host's menu, with one cell in sight.
struct Menu : Game {
  Menu() { GivenRows<ct_item>({{.ID = 101}, {.ID = 102}}); }
  void Show(int64_t group, int64_t index) {
    menu.refresh = [=, this] { callbackDebugMenuUpdate(menu, *cell, group, index); };
    menu.refresh();
  }
  void Click(std::string_view button = "button1") { host::small::PressButton(seen.Node(button), ""); }
  void Click(int64_t group, int64_t index) {
    Show(group, index);
    Click();
  }
  host::DebugMenu menu;
  const std::shared_ptr<host::NEAnimNode> cell = host::NEAnimNode::createNodeFromFile("cell.ani");
  const Seen seen{View(*cell)};
};

TEST_CASE_FIXTURE(Menu, "every group of the developer menu lists its cells") {
  std::string listed;
  for (const host::DebugItem& group : callbackDebugGroups(root)) {
    const auto cells = callbackDebugGroups(group.data);
    listed += fmt::format("{}x({} {}) ", cells.size(), cells.at(0).itemType, cells.at(0).data);
  }
  CHECK(listed == "2x(1 -200) 7x(2 -300) 4x(2 -400) 4x(2 -500) 2x(2 -600) ");
  CHECK(callbackDebugGroups(-7).empty());
  for (const int64_t group : {root, items, worldMap}) Show(group, 2);
  CHECK_FALSE(cell->callbackButton);
}

TEST_CASE_FIXTURE(Menu, "an item's cell adds 10 or 1000, and shows what the server then counts") {
  Show(items, 1);
  int64_t owned = 0;
  for (const auto& [button, count] : {std::pair("button1", 10), {"button2", 1000}}) {
    Click(button);
    const auto request = Answer<Protocol9954>({.items = {{.itemId = 102, .count = owned += count}}});
    CHECK(request.itemId == 102);
    CHECK(request.addCount == count);
    CHECK(seen.Text("info") == std::to_string(owned));
  }
  CHECK(CountEvents(EVENT_TYPE::e_event_type_items_updated) == 2);
}

TEST_CASE_FIXTURE(Menu, "fifty levels are asked for at once, and each reply reaches the host's player") {
  Click(player, 2);
  CHECK(WaitingRequests() == Numbers(50, 9958));
  Answer<Protocol9958>();
  Answer<Protocol9958>({.player = ZULGamePlayer{.level = 7}});
  CHECK(host::small::player.level == 7);
}

TEST_CASE_FIXTURE(Menu, "the server's commands go into the world's chat") {
  int64_t index = 1;
  for (const std::string command : {"gm createAllHeroes", "gm allHeroMax", "gm guangbo", "gm addAllItems 10"}) {
    Click(serverTests, index++);
    CHECK(Answer<Protocol2901>() == Protocol2901{.channel = 0, .content = command});
  }
  CHECK(gChatData.lastSendTime == host::small::ServerTime());
}

TEST_CASE_FIXTURE(Menu, "free draws, one level, the garbage and the clipboard each have their button") {
  Click(serverTests, 0);
  Answer<Protocol9955>({.recruitInfo = {{.id = 2}}});
  CHECK(gRecruitData.recruitInfo.contains(2));

  Click(player, 0);
  CHECK(WaitingRequests() == Numbers{9958});

  const int64_t removals = host::small::textures.unusedRemovals;
  Click(player, 1);
  CHECK(host::small::textures.unusedRemovals == removals);  // not inside the callback
  Wait(1s);
  CHECK(host::small::textures.unusedRemovals == removals + 1);

  Click(player, 3);
  CHECK(host::small::device.clipboard == "clipboard test");
}

TEST_CASE_FIXTURE(Menu, "each task button finishes its family") {
  using enum ServerTaskType;
  int64_t index = 0;
  for (const ServerTaskType family : {CHAPTER, DAILY, WEEKLY, FUNC_UNLOCK}) {
    Click(tasks, index++);
    CHECK(Answer<Protocol9956>().taskType == family);
  }
}

TEST_CASE_FIXTURE(Menu, "finished tasks are read from the reply's wrapper or, without one, from the reply itself") {
  Click(tasks, 0);
  Answer<Protocol9956>(
      {.resp = TaskLists{.chapterTasks = ChapterTasks{.chapterId = 4}}, .chapterTasks = ChapterTasks{.chapterId = 9}});
  Click(tasks, 1);
  Answer<Protocol9956>({.dailyTasks = PeriodicTasks{.totalScore = 100}});
  CHECK(gTaskData.chapterTask.chapterId == 4);
  CHECK(gTaskData.dailyTask.totalScore == 100);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_task_updated) == 2);
}

TEST_CASE_FIXTURE(Menu, "completing the handbook claims every star, and completing the chips every missing level") {
  GivenRows<ct_hero_config>({{.id = 14, .value = "5"}});  // the most stars
  gHeroData.heroes.Put({{.heroId = 1, .modelId = 10, .star = 3}});
  Click(serverTests, 5);
  for (int star = 0; star < 3; ++star) CHECK(Refuse<Protocol3413>().modelId == 10);
  CHECK(WaitingRequests().empty());

  gAttributeBuff.techEquipList = {{1, 80}, {2, 78}, {3, 80}, {4, 81}, {5, 80}, {6, 79}};
  Click(serverTests, 6);
  for (const int64_t position : {2, 2, 6}) CHECK(Answer<Protocol1302>().pos == position);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Menu, "the map's switches are the player's own, and only that of the cells tells the map") {
  Click(worldMap, 1);
  CHECK(Settings::getBool("SLG_Show_Block_Tile1001"));
  for (const char* state : {"开", "关"}) {
    Click(worldMap, 0);
    CHECK(seen.Text("button1/button/info") == std::string(state));
  }
  CHECK(CountEvents(EVENT_TYPE::e_event_type_slg_update_tile_layer_visible) == 2);
}

TEST_CASE_FIXTURE(Game, "in a published build the debug layer is an empty window that takes no touch") {
  host::small::build.publishVersion = 2;
  OpenWindow(CustomRuleParams{});
  OpenWindow(WindowId::TempReplace);
  TouchOutside();
  CHECK_FALSE(IsWindowShow(WindowId::CustomRule));
  CHECK(IsWindowShow(WindowId::TempReplace));
  PressBackKey();
  CHECK_FALSE(IsWindowShow(WindowId::TempReplace));
}

}  // namespace
}  // namespace game
