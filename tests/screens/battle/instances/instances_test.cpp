/*
 * Drives the windows of the special battles and the box of a world map level the way a player
 * would: tables are filled, a window is opened, buttons are pressed, and the checks read labels,
 * skins, toasts and requests. Instances supplies the unlock rules, the level table and a base of
 * level 4, on which many expected values depend; Levels adds two map levels on top. Replies of the
 * server are scripted with Answer, which also hands back the request that was waiting, so a test
 * can check what was asked for.
 */
#include "host/game_script_handler.h"
#include "host/small/world/city.h"
#include "host/small/world/world_map.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/player/data_hero_camp.h"
#include "screens/battle/instances/instance_openers.h"
#include "screens/battle/instances/window_912_instance_list.h"
#include "screens/battle/instances/window_914_wooden_stake.h"
#include "tables/ct_instance_boss_score.h"
#include "tables/ct_instance_config.h"
#include "tables/ct_instance_list.h"
#include "tables/ct_instance_warlord.h"
#include "tables/ct_item.h"
#include "tables/ct_map_entity.h"
#include "tables/ct_worldmap_area.h"
#include "tables/ct_worldmap_point.h"
#include "tests/screens/battle/hud/battle_hud_game.h"

namespace game {
namespace {

namespace small = host::small;

struct Instances : BattleHudGame {
  Instances() {
    using namespace FUNC_UNLOCK_TYPE;
    // The real troop window is kept out, so that ConfirmTroops can take the callback from its
    // parameters and run it by hand.
    StandInFor(WindowId::PlayerInfoEmbattle);
    GivenRows<ct_function_unlock>({{.ID = warlordEasy, .unlock = 1, .unlock_para = 1, .open = 1},
                                   {.ID = warlordHard, .unlock = 1, .unlock_para = 20, .open = 1},
                                   {.ID = woodenStake, .unlock = 1, .unlock_para = 9, .open = 1}});
    GivenRows<ct_item>(
        {{.ID = 1001, .item_quality = 2, .item_icon = "plain"}, {.ID = 1002, .item_quality = 5, .item_icon = "rare"}});
    // The para of id 1 is the number of rewarded attempts: with 2 used, the list shows
    // loc_instance_reward_times(3,5).
    GivenRows<ct_instance_config>({{.id = 1, .para = 5}, {.id = 2, .para = -1}});
    // With the base at level 4, levels 1 to 3 meet their unlock_base_level, and level 4, which
    // needs 9, does not.
    GivenRows<ct_instance_warlord>({{.level = 1, .unlock_base_level = 1, .ID = 1},
                                    {.level = 2, .unlock_base_level = 1, .ID = 2},
                                    {.level = 3, .unlock_base_level = 4, .ID = 3},
                                    {.level = 4, .unlock_base_level = 9, .ID = 4}});
    small::city.buildings = {{.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, .level = 4}};
  }

  // Opening leaves a 3800 request waiting, and the window can be read once the reply is in. The
  // passId {1} marks level 1 as beaten, so level 2 is the one to play.
  static Seen OpenIsland(int64_t attemptsUsed, milliseconds untilReset = 1h) {
    OpenWarLordUI();
    Answer<Protocol3800>({.count = attemptsUsed, .endTime = untilReset, .passId = {1}});
    return Seen(WindowId::WarLordList);
  }
  // Without this entry a confirmed challenge ends in the toast loc_no_army.
  static void GivenAttacker() { gHeroCampData.garrisonListCache[4].attackHeroId = 11; }
  static void ConfirmTroops() {
    small::RunTurn("the troops", ParamsOf<PlayerInfoEmbattleParams>().callback);
    CloseWindow(WindowId::PlayerInfoEmbattle);
  }
};

TEST_CASE_FIXTURE(Instances, "the list shows what is locked, and opens only what is not") {
  // Rows are listed by order, not by id: Row(0) is id 2, Row(1) is id 1, and Row(2) is id 3, which
  // is not open.
  GivenRows<ct_instance_list>({{.id = 1, .order = 2, .open = 1, .reward_preview = "1001|1002"},
                               {.id = 2, .order = 1, .open = 1},
                               {.id = 3, .order = 3}});
  gBattleData.warLordData = {.attackTimes = 2};
  // The jumpIndex counts from one, so 2 means Row(1), whose button gets the focus event.
  const Seen list = Open(InstanceListParams{.cfgId = 2, .jumpIndex = 2});
  CHECK(small::toasts.empty());
  CHECK(LastEvent<host::event_trigger_layer_focus_button>()->m_pButtonNode.get() == &list.Row(1).Node("res_anim"));
  CHECK(list.Row(1).Says("loc_instance_reward_times(3,5)"));
  // The preview names item 1001 first, but 1002 has quality 5 against 2 and is drawn ahead of it.
  CHECK(list.Row(1).Row(0).Picture("item1/resIcon") == "rare");
  CHECK(list.Row(0).Says("loc_function_unlock_player_level(9)"));
  CHECK_FALSE(list.Row(0).Shows("res_anim/number_label"));
  RequestWarlordData();  // as the city does after a battle, when the list may be open already
  Answer<Protocol3800>({.count = 4});
  CHECK(list.Row(1).Says("loc_instance_reward_times(1,5)"));

  list.Row(2).Press("queren");
  CHECK(small::toasts.Texts() == Texts{"loc_instance_locked_tips"});
  // This single press adds two toasts to the one above, hence three.
  list.Row(0).Press("queren");
  CHECK(small::toasts.size() == 3);
  // An unlocked row fetches its data first, so a 3800 request must be waiting.
  list.Row(1).Press("queren");
  CHECK(WaitingRequests() == Numbers{3800});
}

TEST_CASE_FIXTURE(Instances, "the island opens at the level to play, and a sweep leaves the selection") {
  GivenVipBuff(ENUM_BUFFER_TYPE::BUFFER_TYPE_INSTANCE_QUICK);
  const Seen island = OpenIsland(3);
  Texts states;
  for (int row = 0; row < 4; ++row) states.push_back(island.Row(row, "slider_player").Skin("res_anim/state_anim"));
  // Level 1 is beaten, and level 2 is the first that is not. The two levels after it share a skin,
  // although the base is high enough for one and too low for the other.
  CHECK(states == Texts{"complete", "now", "unlocked", "unlocked"});
  CHECK(island.Text("name_label") == "loc_hero_level(2) loc_instance_warlord");
  CHECK_FALSE(island.Shows("tag_anim2"));

  // Level 3 can be selected while level 2 is unbeaten, and the window then names level 2 as what
  // stands in the way.
  island.Row(2, "slider_player").Press("queren");
  CHECK(island.Says("loc_pve_tips_cant_atk(loc_hero_level(2) loc_instance_warlord)"));
  // On this button id 2 is the sweep, while id 1 is the battle. Three attempts were used, so the
  // sweep makes four and leaves 1 of 5, and the selection must stay on level 3 instead of
  // returning to level 2.
  island.Press("queren", {.id = 2});
  CHECK(Answer<Protocol1516>().passId == 3);
  CHECK(island.Text("time_label") == "loc_instance_reward_times(1,5)");
  CHECK(island.Text("name_label") == "loc_hero_level(3) loc_instance_warlord");

  // The second reply arrives after the window is gone. The count must still go from 4 to 5,
  // because gBattleData outlives the window.
  island.Press("queren", {.id = 2});
  CloseWindow(WindowId::WarLordList);
  Answer<Protocol1516>();
  CHECK(gBattleData.warLordData->attackTimes == 5);
}

TEST_CASE_FIXTURE(Instances, "without attempts the island counts down, and is fetched again once") {
  GivenVipBuff(ENUM_BUFFER_TYPE::BUFFER_TYPE_INSTANCE_QUICK);
  const Seen island = OpenIsland(5, 10s);
  CHECK(island.Text("time_label") == "loc_instance_reward_reset_countdown00:00:10");
  island.Press("queren", {.id = 2});
  CHECK(LastToast() == "loc_swap_no_times_tips");
  // Twelve seconds reach past the reset, at which the window closes until new data has come.
  Wait(12s);
  CHECK_FALSE(IsWindowShow(WindowId::WarLordList));
  // This reply still reports five used attempts and sets no reset time. The island must come back
  // without asking again, or a server that lags behind would be asked over and over.
  Answer<Protocol3800>({.count = 5});
  Wait(2s);
  CHECK(IsWindowShow(WindowId::WarLordList));
  CHECK(WaitingRequests().empty());

  RequestWarlordData();  // as at midnight, whoever has the island open
  Answer<Protocol3800>({.count = 0});
  CHECK(island.Text("time_label") == "loc_instance_reward_times(5,5)");
}

TEST_CASE_FIXTURE(Instances,
                  "a challenge needs troops and a level that is not locked, and asks when it brings nothing") {
  // All five rewarded attempts are used, which is why a challenge that passes the other checks
  // ends at the confirmation dialog.
  const Seen island = OpenIsland(5);
  // Takes the player's three steps and tells whether they led to the dialog. Rows count from zero,
  // so row 2 is level 3.
  const auto challenge = [&](int64_t row) {
    island.Row(row, "slider_player").Press("queren");
    island.Press("queren", {.id = 1});
    ConfirmTroops();
    return IsWindowShow(WindowId::ConfirmDialog);
  };
  CHECK_FALSE(challenge(1));
  CHECK(LastToast() == "loc_no_army");
  GivenAttacker();
  // Troops are present now, but level 4 needs base level 9 and the city has 4. Level 3 needs just
  // 4 and gets as far as the dialog, even with level 2 unbeaten.
  CHECK_FALSE(challenge(3));
  REQUIRE(challenge(2));
  GivenBattle();
  Seen(WindowId::ConfirmDialog).Press("confirm");
  Wait(100ms);
  CHECK(Refuse<Protocol1500>().passId == 3);
}

TEST_CASE_FIXTURE(Instances, "nobody goes elsewhere while the stake is fetched") {
  GivenRows<ct_instance_boss_score>({{1, 32, "1001,1"}});
  OpenWoodenStake();
  // The block has to last from the request to the reply, or the player could open something else
  // that the stake's window would then cover.
  CHECK(IsScreenBlocked());
  Answer<Protocol3801>();
  CHECK(IsWindowShow(WindowId::WoodenStake));
}

TEST_CASE_FIXTURE(Instances,
                  "the stake's reward glows no more when the reply to its claim was lost with the connection") {
  GivenRows<ct_instance_boss_score>({{1, 32, "1001,1"}});
  // Score 40 is past the threshold of 32 and nothing is claimed yet, so the reward plays
  // "effects".
  OpenWindow(WoodenStakeParams{{.score = 40}});
  const auto look = [] { return Seen(WindowId::WoodenStake).Row(1).Animation("prpo_anim"); };
  CHECK(look() == "effects");
  // The event makes the open window fetch 3801 again. The rewardId in the reply shows that the
  // server had booked the claim.
  PushEvent(loadingQueueFinished);
  Answer<Protocol3801>({.score = 40, .rewardId = {1}});
  CHECK(look() == "complete");
}

TEST_CASE_FIXTURE(Instances, "the stake's strip fills from threshold to threshold") {
  GivenRows<ct_instance_boss_score>({{1, 32, "1001,1"}, {2, 132, "1001,2"}, {3, 332, "1002,1"}});
  // The pieces join into one strip where the first threshold stands at width 32 and the following
  // ones 44 further on each time. Score 107 is three quarters of the way from 32 to 132, so the
  // strip is 32 + 33 = 65 wide: 10 in the start, 44 in the first middle piece, 11 in the second.
  // Score 432 is past the last threshold and stops at 120, which leaves 22 for the end piece.
  const struct {
    int64_t score;
    std::vector<double> fills;
  } cases[] = {{0, {0, 0, 0, 0}},      {10, {10, 0, 0, 0}},    {32, {10, 22, 0, 0}},   {82, {10, 44, 0, 0}},
               {107, {10, 44, 11, 0}}, {182, {10, 44, 33, 0}}, {432, {10, 44, 44, 22}}};
  for (const auto& [score, fills] : cases) {
    OpenWindow(WoodenStakeParams{{.score = score}});
    int64_t piece = 0;
    for (const char* bar : {"progress_bar_start", "progress_bar_middle", "progress_bar_middle", "progress_bar_end"}) {
      CAPTURE(score);
      CHECK(Seen(WindowId::WoodenStake).Row(piece).Node(bar).getContentSize().width == doctest::Approx(fills[piece]));
      ++piece;
    }
  }

  // A score equal to a threshold counts as reached: 132 earns the second reward, while the third
  // needs 332.
  const Seen stake = Open(WoodenStakeParams{{.score = 132}});
  const auto looks = [&] {
    return Texts{stake.Row(1).Animation("prpo_anim"), stake.Row(2).Animation("prpo_anim"),
                 stake.Row(3).Animation("prpo_anim")};
  };
  stake.Row(2).Press("prop");
  CHECK(Answer<Protocol3802>().id == 2);
  CHECK(looks() == Texts{"effects", "complete", "idle"});
  // An id of 0 claims whatever is still due, here reward 1; the third was not reached and stays
  // idle.
  stake.Press("lingqu");
  CHECK(Answer<Protocol3802>().id == 0);
  CHECK(looks() == Texts{"complete", "complete", "idle"});
  stake.Row(1).Press("prop");
  CHECK(WaitingRequests().empty());
}

// Both levels lie in area 1, and unlockedAreas is left empty, so they start out of reach until a
// test unlocks the area.
struct Levels : Instances {
  Levels() {
    GivenRows<ct_map_entity>(
        {{.id = 1, .level_name = "outpost", .level_hero = "-1", .res_reward = "1,100", .item_reward = "1001,3"},
         {.id = 2, .level_name = "river"}});
    GivenRows<ct_worldmap_point>({{.map_entity_id = 1, .id = 4}});
    GivenRows<ct_worldmap_area>({{.id = 1, .map_entity_id = 2, .order = 1}});
    small::worldMap.levels = {
        {.ctCloudId = 4, .type = 1, .areaId = 1, .ownerId = 4, .perOutputType = 4, .perOutputNum = 7},
        {.ctCloudId = 9, .type = 12, .areaId = 1}};
  }
  // The level is a ctCloudId, not an index into levels.
  static Seen Tap(int64_t level, host::Point point = {}) {
    small::TapLevel(level, point);
    return Seen(WindowId::WorldMapBox);
  }
};

TEST_CASE_FIXTURE(Levels, "a point's box stays on the screen, and attacks only what is in reach") {
  const Size screen = GetSafeAreaSize();
  // The tap is next to a corner of the screen, where the box would stick out. It is expected 127
  // and 234 inside the edges, measured from the centre.
  const Seen box = Tap(4, {GetScreenSize().width - 1, screen.height - 1});
  CHECK(box.Node("name_label").getParent()->getPosition() ==
        host::Point{screen.width / 2 - 127, screen.height / 2 - 234});
  CHECK(box.Says("loc_production_perhour8(7)"));
  CHECK(box.Says("loc_pve_no_hero"));
  // One entry comes from res_reward and one from item_reward.
  CHECK(box.RowCount("slider_prop") == 2);
  box.Press("zhandou");
  CHECK_FALSE(IsWindowShow(WindowId::PlayerInfoEmbattle));
  small::worldMap.levels.at(0).perOutputType = 0;
  CHECK_FALSE(Tap(4).Shows("res_anim"));

  small::worldMap.unlockedAreas = {1};
  GivenAttacker();
  // Clearing the callback keeps this test from building a battle; it looks for the command sent to
  // the host instead.
  host::GameScriptHandler::callbackOnPVEBattle = nullptr;
  Tap(4).Press("zhandou");
  CHECK_FALSE(IsWindowShow(WindowId::WorldMapBox));
  ConfirmTroops();
  CHECK(small::commands.Contains("enterBattle(1)"));
}

TEST_CASE_FIXTURE(Levels, "a historic battle names what comes before it, and tells its story") {
  CHECK(Tap(9).Text("tips") == "loc_pve_tips_cant_atk(outpost)");
  small::worldMap.unlockedAreas = {1};
  const Seen box = Tap(9);
  // The button switches back and forth: one press hides the rewards, and after the second its
  // label offers the description again.
  box.Press("chankan");
  CHECK_FALSE(box.Shows("slider_prop"));
  box.Press("chankan");
  CHECK(box.Text("btn_anim1/btn_label") == "loc_hisbattle_desc");
  // A failed fetch of the enemy's data closes the box.
  PushEvent(host::event_fetch_enemy_data_done{.m_bFailed = true});
  CHECK_FALSE(IsWindowShow(WindowId::WorldMapBox));

  small::PressButton(Tap(9).Node("tips"), "zhandou");  // wherever the layout holds it
  CHECK(IsWindowShow(WindowId::PlayerInfoEmbattle));
}

}  // namespace
}  // namespace game
