/*
 * Fills the host's debug menu and carries out what its buttons do. The host asks EntriesOf which
 * cells a group has, then has DrawCell fill each cell, which also binds the click handler.
 * ButtonsOf is the list both sides rely on: its length gives the number of cells for three of the
 * groups, and its order decides which button an index means. Buttons that send a debug protocol
 * write the reply into the client's records and refresh the menu; others go through chat commands,
 * ordinary game requests or local settings.
 */
#include "developer_menu.h"
#include "core/events.h"
#include "core/guard.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/settings.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/data_building.h"
#include "host/game_queries.h"
#include "host/game_script_handler.h"
#include "host/platform.h"
#include "protocol/module_99_debug.h"
#include "records/heroes/data_hero.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_item.h"
#include "records/player/data_recruit.h"
#include "records/social/data_chat.h"
#include "records/tasks/data_task.h"
#include "screens/worldmap/view/window_620_tiles.h"
#include "tables/ct_item.h"

namespace game {
namespace {

using host::DebugItem;
using host::DebugMenu;

// What the buttons do

void AddItem(const DebugMenu& menu, int64_t itemId, int64_t count) {
  // Nothing is added locally at the click: the records change only from the items in the reply.
  // The menu is captured by copy, so the handler does not depend on the caller's reference when
  // the reply comes.
  SendQuietly(Protocol9954{.itemId = itemId, .addCount = count}, [menu](const Protocol9954Reply& reply) {
    UpdatePlayerItems(reply.items, reply.corpsItems);
    PushEvent(EVENT_TYPE::e_event_type_items_updated);
    menu.refresh();
  });
}

void ResetFreeRecruitment(const DebugMenu& menu) {
  SendQuietly(Protocol9955{}, [menu](const Protocol9955Reply& reply) {
    UpdatePlayerHeroesRecruitInfo(reply.recruitInfo);
    menu.refresh();
  });
}

/// The server reads its developer commands from the world's chat.
void SendCommand(std::string_view command) {
  RequestSendChatMsg({CHAT_TYPE::world}, command,
                     [] { gChatData.lastSendTime = milliseconds(host::GameNetRequest::getServerTime()); });
}

void CompleteHandbook() {
  for (const Hero& hero : gHeroData.heroes) {
    // One upgrade is requested for each star, counted from zero: a hero of 3 stars sends three
    // requests for its model. Stars above the maximum are cut off, and a hero without stars sends
    // nothing.
    const int64_t stars = std::min(hero.star, GetHeroMaxStar());
    for (int64_t star = 0; star < stars; ++star) RequestUpgradeCollection(hero.modelId);
  }
}

/// Each step waits for the one before it, whose level decides its price.
void RaiseChips(std::vector<int64_t> positions) {
  if (positions.empty()) return;
  // The callback holds its own copy of the list and passes on all but the front, so the chain gets
  // shorter by one with each step and ends at the empty list.
  RequestEquipChipUp(positions.front(), [positions] { RaiseChips({positions.begin() + 1, positions.end()}); });
}

void CompleteChips() {
  constexpr int64_t positionCount = 6, highestLevel = 80;
  std::vector<int64_t> steps;
  for (int64_t position = 1; position <= positionCount; ++position) {
    // The clamp keeps the difference below from turning negative, which as a count would become a
    // huge number.
    const int64_t level = std::clamp<int64_t>(GetTechEquipLevelByPos(position), 0, highestLevel);
    // Adds one step for each missing level: a position at level 77 is entered 3 times, one at 80
    // not at all. All steps of a position stand together, so it is finished before the next
    // begins.
    steps.insert(steps.end(), highestLevel - level, position);
  }
  RaiseChips(std::move(steps));
}

void FinishTasks(const DebugMenu& menu, ServerTaskType family) {
  SendQuietly(Protocol9956{.taskType = family}, [menu](const Protocol9956Reply& reply) {
    // The lists come either bundled in `resp` or as four separate fields; both forms end up as one
    // TaskLists.
    UpdateTaskLists(reply.resp ? *reply.resp
                               : TaskLists{reply.chapterTasks, reply.dailyTasks, reply.weeklyTasks, reply.funcTasks});
    menu.refresh();
    PushEvent(EVENT_TYPE::e_event_type_task_updated);
  });
}

void GmPlayerLvUP(const DebugMenu& menu, int64_t levels) {
  const auto onReply = [menu](const Protocol9958Reply& reply) {
    if (reply.player) {
      host::GameScriptDataCenter::UpdatePlayer(host::pb::encode(*reply.player));
      PushEvent(host::EVENT_TYPE::e_event_ctype_refresh_maincity_ui);
    }
    menu.refresh();
  };
  // Each request stands for one level, so 50 levels send 50 requests, and each reply updates the
  // player and refreshes the menu.
  for (int64_t level = 0; level < levels; ++level) SendQuietly(Protocol9958{}, onReply);
}

/// Unused textures are the only garbage that waits to be collected.
void CollectGarbage() {
  host::platform::delay(0, Guarded("collecting garbage", host::NEAnimManager::removeUnusedTextures));
}

void Toggle(const DebugMenu& menu, std::string_view setting) {
  // DrawButton reads the same key, so the value must be stored before the refresh for the cell to
  // show the new state.
  Settings::setBool(PlayerKey(setting), !Settings::getBool(PlayerKey(setting)));
  menu.refresh();
  // Only the tile grid announces its change by an event; the switch for blocked tiles just stores
  // its value.
  if (setting == showTilesSetting) PushEvent(EVENT_TYPE::e_event_type_slg_update_tile_layer_visible);
}

// The menu

enum Group : int64_t { Root = -1, Items = -2, ServerTests = -3, Tasks = -4, Player = -5, WorldMap = -6 };
// The kind of a listed entry. A GroupEntry carries the id of the group it leads to, while the two
// kinds of cells carry the code of the group they belong to.
enum ItemType : int64_t { GroupEntry = 0, InfoCell = 1, ButtonCell = 2 };

struct MenuButton {
  const char* label;
  Action run;
  std::string_view setting = {};  // of a switch
};

// EntriesOf calls this without a menu merely to count the buttons and discards the actions unrun.
// DrawCell passes the real menu, which the actions copy. The order of a list is the order of the
// cells on screen.
std::vector<MenuButton> ButtonsOf(int64_t group, const DebugMenu& menu = {}) {
  switch (group) {
    case ServerTests:
      return {{"9955-重置抽卡免费时间", [=] { ResetFreeRecruitment(menu); }},
              {"获得所有英雄", [] { SendCommand("gm createAllHeroes"); }},
              {"背包中所有英雄满星", [] { SendCommand("gm allHeroMax"); }},
              {"连续发送广播", [] { SendCommand("gm guangbo"); }},
              {"增加全部道具10个", [] { SendCommand("gm addAllItems 10"); }},
              {"激活所有英雄图鉴", CompleteHandbook},
              {"激活所有士兵装备", CompleteChips}};
    case Tasks:
      return {{"9956-一键完成章节子任务", [=] { FinishTasks(menu, ServerTaskType::CHAPTER); }},
              {"9956-一键完成日常任务", [=] { FinishTasks(menu, ServerTaskType::DAILY); }},
              {"9956-一键完成周常任务", [=] { FinishTasks(menu, ServerTaskType::WEEKLY); }},
              {"9956-一键完成功能任务", [=] { FinishTasks(menu, ServerTaskType::FUNC_UNLOCK); }}};
    case Player:
      return {{"9958-玩家升级", [=] { GmPlayerLvUP(menu, 1); }},
              {"C++gc", CollectGarbage},
              {"玩家升50级", [=] { GmPlayerLvUP(menu, 50); }},
              {"复制测试", [] { host::platform::copyToClipboard("clipboard test"); }}};
    case WorldMap:
      return {{"显示Tile格子", [=] { Toggle(menu, showTilesSetting); }, showTilesSetting},
              {"显示装饰阻挡格子", [=] { Toggle(menu, showBlockedTilesSetting); }, showBlockedTilesSetting}};
    default: return {};
  }
}

std::vector<DebugItem> EntriesOf(int64_t group) {
  const int64_t code = group * 100;  // the host knows the cells of group -2 by -200
  const auto buttons = [&](const char* text) {
    // All cells of a group get the same text here, since DrawButton sets the real label later.
    // Only the number matters: seven buttons give seven equal entries.
    return std::vector(ButtonsOf(group).size(), DebugItem{ButtonCell, code, text});
  };
  switch (group) {
    case Root:
      return {{GroupEntry, Items, "金手指-道具"},
              {GroupEntry, ServerTests, "服务器测试功能"},
              {GroupEntry, Tasks, "金手指-任务"},
              {GroupEntry, Player, "玩家相关"},
              {GroupEntry, WorldMap, "SLG"}};
    // One cell for each row of the item table; DrawCell turns the cell's index back into the row
    // with rowAt.
    case Items: return std::vector(Table<ct_item>().size(), DebugItem{InfoCell, code, "item"});
    case ServerTests: return buttons("9955-重置抽卡免费时间");
    case Tasks: return buttons("一键完成任务");
    case Player: return buttons("玩家升级");
    // These two are written out by hand, so a switch added to ButtonsOf needs an entry here as
    // well to get a cell.
    case WorldMap: return {{ButtonCell, code, "显示Tile格子"}, {ButtonCell, code, "显示装饰阻挡格子"}};
    default: return {};
  }
}

/// The cells are the host's, and their buttons have no types to tell them apart by.
void OnClick(const View& cell, std::function<void(const host::NEAnimNode& button)> run) {
  // A single handler on the cell serves all buttons inside it and receives the one that was
  // touched.
  cell.Node().callbackButton =
      Guarded("the developer menu", [run = std::move(run)](host::NEAnimNode& button, host::NEButtonEvent event) {
        const auto held = run;  // a refresh fills the cell anew, which replaces this handler
        if (event == host::NEButtonEvent::NEButtonEventClick) held(button);
      });
}

void DrawItem(const DebugMenu& menu, const View& cell, int64_t itemId) {
  constexpr int64_t fewTag = 1, manyTag = 2, few = 10, many = 1000;
  cell.Play("", "Info");
  cell.Text("title", Local::GetItemName(itemId));
  cell.Text("info", GetItemNum(itemId));
  // The tags are put on the outer nodes, while the click reports the inner `button`. That is why
  // the handler asks the parent for its tag: 2 adds 1000 items, anything else 10.
  cell.Node("button1").setTag(fewTag);
  cell.Node("button2").setTag(manyTag);
  cell.Text("button1/button/label", "+10");
  cell.Text("button2/button/label", "+1K");
  OnClick(cell, [=](const host::NEAnimNode& button) {
    AddItem(menu, itemId, button.getParent()->getTag() == manyTag ? many : few);
  });
}

void DrawButton(const View& cell, const MenuButton& button) {
  cell.Play("", "Button");
  cell.Text("button1/button/label", button.label);
  OnClick(cell, [run = button.run](const host::NEAnimNode&) { run(); });
  // A plain button is done here. A switch goes on to the animation with an info text, which shows
  // whether it is on or off.
  if (button.setting.empty()) return;
  cell.Play("", "ButtonWithInfo");
  cell.Text("button1/button/info", Settings::getBool(PlayerKey(button.setting)) ? "开" : "关");
}

void DrawCell(const DebugMenu& menu, host::NEAnimNode& cell, int64_t group, int64_t index) {
  logger::debug("update state: {}, index: {}", group, index);
  if (group == Items) {
    // An index without a row leaves the cell untouched.
    if (const ct_item* item = Table<ct_item>().rowAt(index)) DrawItem(menu, View(cell), item->ID);
    return;
  }
  const std::vector<MenuButton> buttons = ButtonsOf(group, menu);
  // The index comes from the host, so it is checked against the list before use; a group without
  // buttons draws nothing.
  if (index >= 0 && index < std::ssize(buttons)) DrawButton(View(cell), buttons[static_cast<size_t>(index)]);
}

}  // namespace

void InstallDeveloperMenu() {
  INSTALL_CALLBACK(callbackDebugGroups, EntriesOf);
  INSTALL_CALLBACK(callbackDebugMenuUpdate, DrawCell);
  // Only logs the tap. The actions run from the handlers that OnClick puts on the cells.
  INSTALL_CALLBACK(callbackDebugMenuClick, [](int64_t index) { logger::debug("tapped {}", index); });
}

}  // namespace game
