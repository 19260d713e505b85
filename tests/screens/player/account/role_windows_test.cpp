/*
 * Checks the windows through which a player manages the account and its roles: which menu entries
 * a build shows, the popup about a bound account, and switching to a role or creating one. Both
 * role tests follow the same path: a press sends Protocol1161, its end leads to a reload of the
 * game, and the reload is seen as a GameReload command. Time has to be moved on by Wait before
 * that command can be counted.
 */
#include "core/settings.h"
#include "host/small/platform.h"
#include "records/player/data_player.h"
#include "records/player/data_role.h"
#include "tests/screens/hud/hud_game.h"

namespace game {
namespace {

namespace small = host::small;

TEST_CASE_FIXTURE(Game, "the account's menu has what the publisher and the store allow") {
  struct Case {
    const char *publisher, *channel, *system;
    Numbers entries;
  };
  for (const Case& each :
       {Case{"dulm", "", "android", {1, 2, 3, 4, 5}}, Case{"morvak", "vivo", "android", {3, 4, 5, 7}},
        Case{"dulm_overseas", "oppo", "ios", {2, 3, 4, 6, 7}}}) {
    small::build.publisherName = each.publisher;
    small::build.operatingSystem = each.system;
    Settings::setString("userChannelKey", each.channel);
    small::EnterScene(host::SCENE_TYPE::SCENE_MAIN_CITY);  // for a new window
    OpenWindow(WindowId::Account);
    Numbers shown;
    // Asks for entry 8 as well, which no case expects, so that an entry shown by mistake makes the
    // lists differ.
    for (int64_t entry = 1; entry <= 8; ++entry) {
      if (Seen(WindowId::Account).Shows(fmt::format("entry_anim{}", entry))) shown.push_back(entry);
    }
    CHECK(shown == each.entries);
  }
}

TEST_CASE_FIXTURE(Game, "the popup about a bound account closes by its button") {
  gPlayerData.bindAccount = true;
  OpenWindow(WindowId::Account);
  // Drops what opening the menu has raised, so that the count below is the popup's alone.
  ForgetEvents();
  Seen(WindowId::Account).Node("entry_anim8").setVisible(true);  // no build does yet
  Seen(WindowId::Account).Press("xinxi", {.id = 8});
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_account_bind_succ_content"));
  Seen(WindowId::FloatingLayer).Press("guanbi");
  CHECK_FALSE(IsWindowShow(WindowId::FloatingLayer));
  CHECK_MESSAGE(CountEvents(EVENT_TYPE::e_event_type_show_hud_ui) == 0, "a tip has not hidden the HUD");
}

// A player with two roles: the one being played, on server 100, and role 2002 on server 102.
struct RoleGame : HudGame {
  RoleGame() { gRoleData.roleList = {{.playerId = playerId, .serverId = 100}, {.playerId = 2002, .serverId = 102}}; }
  static size_t CountReloads() { return small::commands.Named("GameReload").size(); }
};

TEST_CASE_FIXTURE(RoleGame, "a switch of the role ends in a reload, whatever the server says") {
  // The three ways a request can end: a reply, a refusal, and no answer until the time runs out.
  const Action endings[] = {[] { CHECK(Answer<Protocol1161>().roleId == 2002); }, [] { Refuse<Protocol1161>(); },
                            [] { Wait(requestTimeout); }};
  for (const Action& end : endings) {
    const size_t before = CountReloads();
    OpenWindow(WindowId::RoleManage);
    // Button 1 is the role in use, which gives a toast and leaves the window open for the next
    // press.
    Seen(WindowId::RoleManage).Press("juese", {.id = 1, .row = 0});
    CHECK(LastToast() == "loc_use_now_tips");
    Seen(WindowId::RoleManage).Press("juese", {.id = 2, .row = 0});
    CHECK_FALSE(IsWindowShow(WindowId::RoleManage));
    // Time alone must not bring the reload while the request is still waiting.
    Wait(1s);
    CHECK(CountReloads() == before);
    end();
    Wait(1s);
    CHECK(CountReloads() == before + 1);
  }
}

TEST_CASE_FIXTURE(RoleGame, "a role can be created while there is room, in a zone that has none") {
  // Two roles fill both places, so the list has one row; with five places a second row appears,
  // whose button leads to the zones.
  gRoleData.maxRoles = 2;
  OpenWindow(WindowId::RoleManage);
  CHECK(Seen(WindowId::RoleManage).RowCount() == 1);

  gRoleData.maxRoles = 5;
  // 41 zones, given from the highest id down. Zone 140 is the 41st counted from 100, which is the
  // number its row shows below.
  for (int64_t id = 140; id >= 100; --id) gRoleData.zoneList.push_back({.id = id});
  OpenWindow(WindowId::RoleManage);
  Seen(WindowId::RoleManage).Row(1).Press("juese");
  const Seen zones(WindowId::ServerList);
  zones.Row(0, "slider").Press("res", {.id = 1});
  CHECK(LastToast() == "loc_already_created_tips");
  CHECK(WaitingRequests().empty());

  REQUIRE(zones.RowCount("slider_tag") == 3);
  zones.Row(2, "slider_tag").Press("tag");
  CHECK(zones.Row(0, "slider").Says("loc_commander_battle_server2(41)"));
  zones.Row(0, "slider").Press("res");
  CHECK(Answer<Protocol1161>().zoneId == 140);
  Wait(1s);
  CHECK(CountReloads() == 1);
}

}  // namespace
}  // namespace game
