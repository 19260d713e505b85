/*
 * Tests the hub that shows the competition modes as cards, with their locks, red dots, countdowns
 * and scrolling. CompetitionHub fills the tables and the global records so that the modes except
 * the mine meet their level or day. A test adjusts the records, opens the window and reads the
 * cards through Seen; later changes reach the open hub by a pushed event, an answered request or
 * the passing of time. A press on a card ends in a toast or in a request. Records that decide what
 * the opening itself does must be set before Open.
 */
#include "screens/arena/window_460_arena.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "host/small/runtime.h"
#include "host/small/screen/display.h"
#include "host/widgets.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/battle/data_battle.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_ore.h"
#include "records/player/data_login.h"
#include "records/player/data_player.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_seasons_active_reward.h"
#include "tests/support/screens.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

namespace small = host::small;
using namespace FUNC_UNLOCK_TYPE;

/// The season, the expedition and the arena open at level 10, the others on the server's day 5.
struct CompetitionHub : Game {
  // Row numbers from 0 in the order of zb_order. They hold while all six modes are listed; without
  // the mine the cards behind it move up, so HeroArena would be row 3 and not 4.
  enum Card { Season, Maze, War, Mine, HeroArena, Expedition };

  CompetitionHub() {
    GivenModes(/*isMineOn=*/true);
    GivenRows<ct_new_rank>({{.id = 1, .pvp_times = 3}});
    gBattleData.pvpSeasonInfo = PvpSeason{};
    // With the season known the hub has no need to ask for it, so WaitingRequests holds what the
    // presses cause.
    gConnectionData.isSeasonKnown = true;
    small::player.level = 10;
    gPlayerData.zoneDay = 5;
    SetTime("2026-01-07 12:00:00");  // a Wednesday
  }
  // An unlock of 1 compares unlock_para with the player's level and 2 with the server's day. The
  // mine's 99 keeps it locked on day 5 even when it is listed.
  static void GivenModes(bool isMineOn) {
    GivenRows<ct_function_unlock>({{.ID = pvp, .unlock = 1, .unlock_para = 10, .open = 1, .zb_order = 1},
                                   {.ID = maze, .unlock = 2, .unlock_para = 5, .open = 1, .zb_order = 2},
                                   {.ID = CorpsBattle, .unlock = 2, .unlock_para = 5, .open = 1, .zb_order = 3},
                                   {.ID = ore, .unlock = 2, .unlock_para = 99, .open = isMineOn, .zb_order = 4},
                                   {.ID = heroArena, .unlock = 1, .unlock_para = 10, .open = 1, .zb_order = 5},
                                   {.ID = expedition, .unlock = 1, .unlock_para = 10, .open = 1, .zb_order = 6}});
  }
  static void SetTime(const char* date) { small::SetServerTime(timeutils::ToUnixTimeStamp(date)); }
  static Seen Open(int64_t jumpIndex = 0) {
    OpenWindow(ArenaParams{jumpIndex});
    return Seen(WindowId::Arena);
  }
  static double Scrolled() { return GetScrollOffset(View(Seen(WindowId::Arena).Node("slider"))); }
  static const host::engine::Node* Focused() {
    return LastEvent<host::event_trigger_layer_focus_button>().value().m_pButtonNode.get();
  }
};

TEST_CASE_FIXTURE(CompetitionHub, "the hub lists the modes that are switched on, in the table's order") {
  GivenModes(/*isMineOn=*/false);
  const Seen hub = Open();
  Texts skins;
  for (int64_t row = 0; row < hub.RowCount(); ++row) skins.push_back(hub.Row(row).Skin());
  CHECK(skins == Texts{"arena6", "arena3", "arena1", "arena2", "arena5"});
  CHECK(hub.Row(Season).Shows("goto_anim/reddot"));
  CHECK_FALSE(hub.Row(Maze).Shows("goto_anim/reddot"));
  // This leaves time for a late or repeated event to arrive before the count.
  Wait(20ms);
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_enter_contend_for_hegemony_ui) == 1);
}

TEST_CASE_FIXTURE(CompetitionHub, "a locked mode says what it takes, and refuses once") {
  small::player.level = 9;
  gPlayerData.zoneDay = 4;
  const Seen hub = Open();
  CHECK(hub.Row(HeroArena).Animation() == "unlocked");
  CHECK(hub.Row(HeroArena).Text("unlocked_label") == "loc_function_unlock_player_level(10)");
  const Seen war = hub.Row(War);
  Wait(2s);
  // The label shows 36 hours from noon less the 2 seconds waited, which ends at the midnight after
  // January 8.
  CHECK(war.Text("unlocked_label") == "loc_maze_unlock_countdown(1loc_day 11:59:58)");
  for (int64_t row = Season; row <= Expedition; ++row) hub.Row(row).Press("qianwang");
  CHECK(small::toasts.size() == 6);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(CompetitionHub, "the war takes an alliance, and then shows its stage") {
  const Seen hub = Open();
  CHECK(hub.Row(War).Text("unlocked_label") == "loc_corps_war_open_tips");
  hub.Row(War).Press("qianwang");
  CHECK(LastToast() == "loc_corps_war_open_tips");

  gCorpsData.corpsId = 501;
  gCorpsBattleData.stage = CorpsBattleStage::Crazy;
  PushEvent(EVENT_TYPE::e_event_type_corps_battle_red_point_refresh);
  CHECK(hub.Row(War).Animation() == "truce");
  CHECK(hub.Row(War).Text("truce_label") == "loc_corps_war_stage_battle");
  for (const Card card : {War, HeroArena, Expedition, Season}) hub.Row(card).Press("qianwang");
  // Nothing is answered, so the requests pile up in the order of the presses.
  CHECK(WaitingRequests() == Numbers{4201, 4001, 4501, 1505});
}

TEST_CASE_FIXTURE(CompetitionHub, "the maze goes into the settlement of its week and out of it by itself") {
  gPlayerData.zoneDay = 1;  // locked, which changes nothing of that
  // This is a Sunday, and the maze's week ends at 23:00. At 23:00:00 itself the countdown still
  // stands, and the settlement shows a second later. The next week begins at midnight, 6 days and
  // 23 hours before the following Sunday's 23:00.
  SetTime("2026-01-11 22:59:58");
  const Seen hub = Open();
  CHECK(hub.Row(Maze).Text("time_label") == "loc_maze_label_countdown(00:00:02)");
  hub.Row(Expedition);
  Wait(2s);
  CHECK(Scrolled() == 0);
  CHECK(hub.Row(Maze).Shows("time_label"));
  Wait(1s);
  CHECK(hub.Row(Maze).Text("truce_label") == "loc_seasons_settlement_button");
  CHECK_FALSE(hub.Row(Maze).Shows("time_label"));
  SetTime("2026-01-11 23:59:59");
  Wait(1s);
  CHECK(hub.Row(Maze).Text("time_label") == "loc_maze_label_countdown(6loc_day 23:00:00)");
}

TEST_CASE_FIXTURE(CompetitionHub, "the season is fetched for its dot when an entry changes by itself") {
  SetTime("2026-01-11 23:59:59");
  Open();
  // Cleared after the opening, so that the request comes from the tick at which the maze's new
  // week changes its card.
  gConnectionData.isSeasonKnown = false;  // as midnight makes it
  Wait(1s);
  CHECK(WaitingRequests() == Numbers{1505});
}

TEST_CASE_FIXTURE(CompetitionHub,
                  "the season's dot goes out when the player has seen the reward for which it was lit") {
  GivenRows<ct_seasons_active_reward>({{.season_id = 1, .star = 10, .id = 1, .type = 1, .item_id = 500}});
  GivenTable("ct_item", "ID\n500\n");
  // All 3 attacks of pvp_times are spent, so the reward at 10 stars is what lights the dot. It
  // stays unclaimed to the end: seeing it is enough.
  const PvpSeason season{.active = 10, .attacked = 3};
  gBattleData.pvpSeasonInfo = season;
  const Seen hub = Open();
  CHECK(hub.Row(Season).Shows("goto_anim/reddot"));
  hub.Row(Season).Press("qianwang");
  Answer<Protocol1505>({.season = season});
  CloseWindow(WindowId::PvpSeason);
  CHECK_FALSE(hub.Row(Season).Shows("goto_anim/reddot"));
}

TEST_CASE_FIXTURE(CompetitionHub,
                  "the dot of an expedition that has just been unlocked goes out with the first visit") {
  gExpeditionData.isFirstUnlock = true;
  const Seen hub = Open();
  CHECK(hub.Row(Expedition).Shows("goto_anim/reddot"));
  hub.Row(Expedition).Press("qianwang");
  Answer<Protocol4501>();
  CloseWindow(WindowId::ExpeditionMain);
  CHECK_FALSE(hub.Row(Expedition).Shows("goto_anim/reddot"));
}

TEST_CASE_FIXTURE(CompetitionHub, "a link's card stays in front until a mode is entered") {
  // The index counts from 1, with 0 for no link: 5 is the hero arena in row 4, and its card starts
  // at 4 * 200 = 800.
  const Seen hub = Open(/*jumpIndex=*/5);
  CHECK(Scrolled() == 800);
  CHECK(Focused() == &hub.Row(HeroArena).Node("goto_anim"));
  hub.Row(War).Press("qianwang");  // refused
  // The refresh after a refusal must keep the linked card in front. The same refresh after a mode
  // has been entered goes back to the start.
  PushEvent(EVENT_TYPE::e_event_type_pvp_red_point_update);
  CHECK(Scrolled() == 800);
  hub.Row(HeroArena).Press("qianwang");
  PushEvent(EVENT_TYPE::e_event_type_pvp_red_point_update);
  CHECK(Scrolled() == 0);
}

TEST_CASE_FIXTURE(CompetitionHub, "who comes back from the mine finds the cards where he has scrolled them") {
  gPlayerData.zoneDay = 99;
  ListAt(View(Open().Node("slider"))).setScrollOffset(400);
  RequestOreBattleFormation();  // as the mine does when it opens
  Answer<Protocol4300>();
  RequestOreTaskList();
  Answer<Protocol4309>();
  CHECK(Scrolled() == 400);
}

TEST_CASE_FIXTURE(CompetitionHub, "the tutorial's card becomes the third one in sight") {
  // Wide enough for three cards of 200. Row 4 comes third at (4 - 2) * 200 = 400, while the season
  // in row 0 has nothing before it and stays at 0.
  small::LayoutNode("popup_460.ani", "slider").size = host::Size{600, 300};
  const Seen hub = Open();
  PushEvent(host::event_trigger_action_focus_ui_node{460, "pvp"});
  CHECK(Scrolled() == 0);
  CHECK(Focused() == &hub.Row(Season).Node("goto_anim"));
  PushEvent(host::event_trigger_action_focus_ui_node{460, "node"});
  CHECK(Scrolled() == 400);
  CHECK(Focused() == &hub.Row(HeroArena).Node("goto_anim"));
}

}  // namespace
}  // namespace game
