/*
 * Checks the window where camps, the elite troop, barracks and arena line-ups are arranged. The
 * tests of the city fill its buildings and the records, open the window and watch the slots change
 * with the clock and with server messages. The arena tests work differently: a tap or drag sends
 * the whole line-up as Protocol4004, and the record changes only with the answer, so a step that
 * saves is followed by Answer or Refuse. Within a test, later checks build on the state that
 * earlier ones left.
 */
#include "records/army/window_899_player_info_embattle.h"
#include "core/scenes.h"
#include "core/timeutils.h"
#include "host/small/world/city_work.h"
#include "protocol/module_40_wrestle.h"
#include "records/army/data_elite_army.h"
#include "records/city/window_301_item_speedup.h"
#include "records/modes/data_ore.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_player.h"
#include "screens/army/formation/window_897_hero_heal.h"
#include "screens/army/troops/window_510_assembly_area_change_army.h"
#include "screens/army/troops/window_520_elite_army_list.h"
#include "screens/heroes/roster/window_430_hero_garrison_list.h"
#include "tables/ct_function_unlock.h"
#include "tests/screens/army/army_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

using namespace host::BUILDING_STATE;
using host::small::EndTouch;

// The windows that the troop setting leads to are replaced here, so that a test can read the
// params they were opened with.
struct TroopSetting : ArmyGame {
  TroopSetting() {
    for (const WindowId window :
         {WindowId::HeroGarrisonList, WindowId::ItemSpeedup, WindowId::HeroHeal, WindowId::EliteArmyList,
          WindowId::AssemblyAreaChangeArmy, WindowId::AssemblyAreaArmyList})
      StandInFor(window);
  }
  static Seen Open(const PlayerInfoEmbattleParams& params = {}) {
    OpenEmbattleWindow(params);
    return Seen(WindowId::PlayerInfoEmbattle);
  }
};

TEST_CASE_FIXTURE(TroopSetting, "the kind of battle decides the tabs of the troop setting") {
  using enum EmBattleType;
  struct Case {
    PlayerInfoEmbattleParams params;
    int64_t tabs;
    const char* skin;
  };
  // Tabs are counted from the first: 2 means that tag_anim1 and tag_anim2 show while 3 and 4 stay
  // hidden. The boss battle keeps the first one alone.
  for (const auto& [params, tabs, skin] : std::vector<Case>{{{}, 4, "hud"},
                                                            {{.emBattleType = CorpsBattle}, 2, "hud"},
                                                            {{.emBattleType = Ore, .callback = [] {}}, 4, "attack"},
                                                            {{.isBossBattle = true}, 1, "attack"}}) {
    const Seen seen = Open(params);
    CHECK(seen.Skin() == skin);
    for (int64_t tab = 1; tab <= 4; ++tab) CHECK(seen.Shows(fmt::format("tag_anim{}", tab)) == (tab <= tabs));
  }
  host::small::player.level = 0;  // below the arena's
  CHECK_FALSE(Open().Shows("tag_anim3"));
}

TEST_CASE_FIXTURE(TroopSetting, "every camp shows its state and leads to what it lacks") {
  Build(10, camp);
  Build(20, camp);
  Build(30, camp, kBuildingState_Build, 25s);
  host::small::WatchBuilding(30);
  // One slot for each state: camp 10 has an attacker the player owns, camp 20 names hero 99, whom
  // he does not own, and camp 30 is still being built.
  UpdateCampRecords({{.bid = 10, .attackHeroId = 1, .defenseHeroId = 2}, {.bid = 20, .attackHeroId = 99}});
  const Seen seen = Open({.actId = 7});
  CHECK(seen.Skin("hero1") == "ordinary");
  CHECK(seen.Skin("hero2") == "activation");  // its hero is gone
  CHECK(seen.Text("hero_number_label") == "loc_troops_setting_hero_num1/2");
  // A full bar is 70 wide, so 52.5 stands for three quarters of the work.
  CHECK(seen.Node("hero3/speed_anim/exp_progress").getContentSize().width == doctest::Approx(70 * 0.75));

  seen.Press("hero", {.at = "hero_base_btn3"});
  CHECK(LastToast() == "loc_troops_setting_in_build_tips(loc_herobase)");
  seen.Press("hero", {.at = "hero_base_btn4"});
  CHECK(LastToast() == "loc_instance_warlord_mission_unlock(7)");
  seen.Press("jiasu");
  CHECK(ParamsOf<ItemSpeedupParams>().id == 30);

  // One second past the 25s that were left, the slot is free in the open window, and the event has
  // been pushed once in all that time.
  Wait(26s);
  CHECK(seen.Skin("hero3") == "activation");
  CHECK(CountEvents(EVENT_TYPE::e_event_type_embattle_red_point_refresh) == 1);

  seen.Press("tag", {.id = 2});
  // Camp 10 is defended by hero 2 and camp 20 by nobody, so his power is the whole sum.
  CHECK(seen.Text("fighting_label") == fmt::format("loc_troops_setting_ce_def{}", PowerOf(2)));
  seen.Press("hero", {.at = "hero_base_btn2"});
  // The choice of a hero has to learn the camp, the tab the player came from and the actId this
  // window was opened with.
  const auto choice = ParamsOf<HeroGarrisonListParams>();
  CHECK(choice.buildId == 20);
  CHECK(choice.selectTabIndex == FormationSide::Defend);
  CHECK(choice.actId == 7);
}

TEST_CASE_FIXTURE(TroopSetting, "going to build leads into the city") {
  SUBCASE("from the city at once") {
    Open().Press("hero", {.at = "hero_base_btn1"});
    CHECK(CountEvents(EVENT_TYPE::e_event_type_task_focus_building_list_button) == 1);
    CHECK_FALSE(IsWindowShow(WindowId::PlayerInfoEmbattle));
  }
  // The building's model id has to survive the change of scene; it comes back in the last
  // ShowEmbattleWindow event.
  SUBCASE("from a map with the building as its event") {
    ReplaceScene(host::SCENE_TYPE::SCENE_WORLD_MAP);
    Wait(1s);
    Open().Press("army", {.at = "army_base_btn1"});
    Wait(5s);
    CHECK(IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY));
    CHECK(LastEvent<ShowEmbattleWindow>().value().newBuildingModelId == barracks);
  }
}

TEST_CASE_FIXTURE(TroopSetting,
                  "a wounded attacker recovers before the player's eyes, and is asked about at the start") {
  Build(10, camp);
  UpdateCampRecords({{.bid = 10, .attackHeroId = 1}});
  UpdateWoundHeroList({Wound(1, 10s)});
  // Both subcases must end with exactly one start. The body runs anew for each of them, so the
  // count begins at zero every time.
  int64_t starts = 0;
  const Action start = [&] { ++starts; };

  SUBCASE("where wounds count") {
    const Seen seen = Open({.callback = start});
    CHECK(seen.Text("hero_number_label").ends_with("0/3"));
    CHECK(seen.Skin("hero1/hp_hero") == "red");
    seen.Press("huifu");
    CHECK(ParamsOf<HeroHealParams>().heroId == 1);
    seen.Press("chuzhan");
    // Declining the question must neither start the battle nor close the setting, which is used
    // further below.
    Seen(WindowId::ConfirmDialog).Press("quxiao");
    CHECK(starts == 0);

    // With half of the 10s gone the bar is green although the hero is still healing. After 11s in
    // all the marks of healing are gone, and the start no longer asks.
    Wait(5s);
    CHECK(seen.Skin("hero1/hp_hero") == "green");
    Wait(6s);
    CHECK_FALSE(seen.Shows("hero1/healing"));
    CHECK_FALSE(seen.Shows("hero_healing_anim"));
    seen.Press("chuzhan");
  }
  SUBCASE("where they don't") {
    // The same wounded hero now counts, 1/3 instead of 0/3, and the start goes through without the
    // dialog.
    const Seen seen = Open({.wounds = Wounds::Ignored, .callback = start});
    CHECK(seen.Text("hero_number_label").ends_with("1/3"));
    CHECK_FALSE(seen.Shows("hero1/healing"));
    seen.Press("chuzhan");
  }
  CHECK(starts == 1);
  CHECK_FALSE(IsWindowShow(WindowId::PlayerInfoEmbattle));
}

TEST_CASE_FIXTURE(TroopSetting, "the elite slot waits for its day, and stays usable while it is upgraded") {
  gPlayerData.zoneDay = 7;
  Open().Press("elite");
  CHECK(LastToast() == "loc_elite_unlock(3)");

  // The day is still 7 here: having the camp is what opens the slot.
  Build(40, eliteCamp, kBuildingState_Levelup, 1h);
  gEliteArmyData.eliteGarrison.atkEliteId = elite;
  UpdateWoundedEliteArmy({Wound(elite, 5s)});
  const Seen seen = Open();
  CHECK(seen.Shows("elite1/hp_elite/hp_bar_red"));
  seen.Press("elite");
  CHECK(ParamsOf<EliteArmyListParams>().buildId == 40);
  Wait(6s);
  CHECK_FALSE(seen.Shows("elite1/healing"));
  CHECK(seen.Shows("elite1/hp_elite/hp_bar_green"));
  // The window stays open, so it has to take a new wound for a troop it already shows as healed.
  UpdateWoundedEliteArmy({Wound(elite, 5s)});  // it has defended the city
  CHECK(seen.Shows("elite1/healing"));
}

TEST_CASE_FIXTURE(TroopSetting, "a barracks counts what a speed-up has cut as done") {
  // The training starts now and was to last 100s, but only 50s are left. Progress is measured
  // against the original end, so 50 of 100s count as done although no time has passed: half of the
  // 70 wide bar, 35.
  ZULBuilding& training = Build(50, barracks, kBuildingState_Build_Busy, 50s);
  training.armyModelId = infantry;
  training.trainingArmyCount = 10;
  training.startTime = timeutils::ServerTime();
  training.origCompleteTime = training.startTime + 100s;
  Build(51, barracks);
  Build(52, barracks, kBuildingState_Levelup, 100s);

  const Seen seen = Open();
  CHECK(seen.Node("army1/healing/exp_progress").getContentSize().width == doctest::Approx(35));
  CHECK(seen.Node("army3/healing/exp_progress").getContentSize().width == doctest::Approx(70 * 0.75));
  CHECK(seen.Text("army_number_label").ends_with("1/3"));
  CHECK(seen.Shows("speed_up_anim"));
  CHECK_FALSE(seen.Shows("supplement_anim"));
  // Now 39 of the 100s are left, so 61 percent of 10 troops are done: 6.1, shown as 6.
  Wait(11s);
  CHECK(seen.Text("army1/lv_label") == "Lv:1 (6/10)");

  // The state of a barracks decides where its slot leads: to its present troop while it trains, to
  // the list of troops when it has none, and to a mere toast during an upgrade.
  seen.Press("army", {.at = "army_base_btn1"});
  CHECK(ParamsOf<AssemblyAreaChangeArmyParams>().buildId == 50);
  seen.Press("army", {.at = "army_base_btn2"});
  CHECK(ParamsOf<AssemblyAreaChangeArmyParams>(WindowId::AssemblyAreaArmyList).buildId == 51);
  seen.Press("army", {.at = "army_base_btn3"});
  CHECK(LastToast() == "loc_troops_setting_in_levelup_tips(loc_staging_area)");
  CHECK(seen.Shows("army3/healing"));
  host::small::FinishBuilding(52);  // paid with diamonds
  Wait();
  CHECK_FALSE(seen.Shows("army3/healing"));
  ServerSends(21281,
              Message21281{{{.id = 51, .modelId = barracks, .level = 1, .armyModelId = infantry, .armyCount = 3}}});
  CHECK(seen.Text("army2/lv_label") == "loc_hero_level(1) (3/10)");
}

// Marks the arena line-ups as fetched, so that opening a tab sends no Protocol4000 and the first
// request to answer is a save. A line-up maps a slot to a hero id; tests write it into
// gEmbattleData before they open the window.
struct ArenaTabs : TroopSetting {
  ArenaTabs() { gEmbattleData.isRequestHeroArenaFormation = true; }
  LineupHand hand{WindowId::PlayerInfoEmbattle, "popup_899.ani", "battle", "xiazhen"};
  // A reference, so it shows the line-up as the latest answer has left it.
  ArenaLineup& attack = gEmbattleData.attackList;
};

TEST_CASE_FIXTURE(ArenaTabs, "taps fill and empty an arena line-up, which keeps its last defender") {
  attack = gEmbattleData.defendList = {{1, 1}};
  const Seen seen = Open({.curSelectTab = EmbattleTab::ArenaAttack});
  // Hero 1 is placed, and his twin is as strong as he is.
  CHECK(seen.Row(0).Text("item_hero2/into_battle_label") == "loc_troops_setting_cannot_set");
  seen.Press("hero", {.id = 2, .row = 0});
  CHECK(LastToast() == "loc_troops_setting_same_hero");

  // The id is the place within the row, not the hero: this tap puts hero 2 into the next free
  // slot, 2.
  seen.Press("hero", {.id = 1, .row = 1});
  CHECK(Answer<Protocol4004>() == Protocol4004{.heroes = {{1, 1}, {2, 2}}, .attack = true});
  CHECK(seen.Text("fighting_label") == fmt::format("loc_troops_setting_ce{}", PowerOf(1) + PowerOf(2)));
  // Each removal is saved and answered by itself. The attack may end up empty, while the defence
  // below refuses to give up its only hero and sends nothing.
  for (const int64_t slot : {1, 2}) {
    hand.Slot(slot).Press("xiazhen");
    Answer<Protocol4004>();
  }
  CHECK(attack.empty());

  seen.Press("tag", {.id = 4});
  hand.Slot(1).Press("xiazhen");
  CHECK(LastToast() == "loc_troops_setting_no_hero");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(ArenaTabs, "the arena's heroes stay where they are scrolled to while the mine is fetched") {
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::heroArena}, {.ID = FUNC_UNLOCK_TYPE::ore}});
  // Forty more heroes make the list long enough to be scrolled to row 5.
  for (int64_t id = 20; id < 60; ++id) UpdateOneHeroData({.heroId = id, .modelId = 101, .level = 1, .star = 1});
  const Seen seen = Open({.emBattleType = EmBattleType::Ore, .curSelectTab = EmbattleTab::ArenaAttack});
  host::GUIScrollSlider& list = ListAt(View(seen.Node("slider")));
  list.jumpToRow(5);
  // The answer concerns the mine and not the open arena tab, so the list must not jump back to its
  // top.
  RequestOreBattleFormation();
  Answer<Protocol4300>();
  CHECK(list.getRowsOnScreen().front().number == 5);
}

TEST_CASE_FIXTURE(ArenaTabs, "an arena line-up that was never fetched is not saved over the player's own") {
  gEmbattleData.isRequestHeroArenaFormation = false;
  const Seen seen = Open({.curSelectTab = EmbattleTab::ArenaDefense});
  // After the refusal the defenders are unknown. The tap therefore fetches them again instead of
  // placing a hero, since a save from here would replace the player's two defenders with one.
  Refuse<Protocol4000>();
  seen.Press("hero", {.id = 1, .row = 0});
  Answer<Protocol4000>({.defend = {{1, 1}, {2, 2}}});
  CHECK(WaitingRequests().empty());
  CHECK(seen.Text("battle_number_label").ends_with("2/5"));
  hand.Slot(2).Press("xiazhen");
  CHECK(Answer<Protocol4004>() == Protocol4004{.heroes = {{1, 1}}, .attack = false});
}

TEST_CASE_FIXTURE(ArenaTabs, "heroes who are gone leave their room in an arena line-up to others") {
  // Heroes 97, 98 and 99 do not exist, so only two of the five places count as taken. The tap
  // fills slot 1, the first that is free in this sense, and the save drops slots 3 and 5 too.
  attack = {{1, 97}, {2, 2}, {3, 98}, {4, 4}, {5, 99}};
  const Seen seen = Open({.curSelectTab = EmbattleTab::ArenaAttack});
  CHECK(seen.Text("battle_number_label").ends_with("2/5"));
  seen.Press("hero", {.id = 1, .row = 1});  // the strongest who is not placed
  CHECK(Answer<Protocol4004>() == Protocol4004{.heroes = {{1, 1}, {2, 2}, {4, 4}}, .attack = true});
  CHECK(attack == ArenaLineup{{1, 1}, {2, 2}, {4, 4}});
}

TEST_CASE_FIXTURE(ArenaTabs, "a drag changes an arena line-up only when the server has taken it") {
  // Five heroes are the limit but there are six slots, so slot 6 is empty and can be filled only
  // by moving a hero. The copy in full is what the live line-up is compared with after the
  // refusal.
  const ArenaLineup full = attack = {{1, 1}, {2, 2}, {3, 3}, {4, 4}, {5, 5}};
  const Seen seen = Open({.curSelectTab = EmbattleTab::ArenaAttack});

  SUBCASE("an exchange that is refused") {
    hand.PullFromSlot(1, hand.On(6));
    EndTouch();
    // The request had hero 1 in slot 6. Once refused, it must leave no trace in the record or on
    // the slot.
    CHECK(Refuse<Protocol4004>().heroes.get(6) == 1);
    CHECK(attack == full);
    CHECK(hand.Slot(6).Skin() == "activation");
  }
  SUBCASE("from the list, without room and in another's place") {
    const Seen sixth = seen.Row(3).At("item_hero1");
    hand.PullFromList(sixth, hand.On(6));
    CHECK(hand.Slot(6).Skin() == "prohibit");
    EndTouch();
    CHECK(LastToast() == "loc_troops_setting_no_space");
    CHECK(hand.Slot(6).Skin() == "activation");

    // Slot 2 is taken, so hero 6 replaces the hero there and the number stays at five.
    hand.PullFromList(seen.Row(3).At("item_hero1"), hand.On(2));
    EndTouch();
    Answer<Protocol4004>();
    CHECK(attack.at(2) == 6);
  }
  SUBCASE("into the list, and to nowhere") {
    // Dropped outside the slots or on his own slot, a hero stays where he is and nothing is sent.
    // Only the drop on the list further below takes him out.
    hand.PullFromSlot(3, hand.nowhere);
    EndTouch();
    hand.PullFromSlot(3, hand.On(3));
    EndTouch();
    // Another host may tell the button last.
    host::small::SendButtonEvent(hand.Slot(3).Node(), "xiazhen", 3, host::NEButtonEvent::NEButtonEventClick,
                                 hand.On(3));
    CHECK(WaitingRequests().empty());
    hand.PullFromSlot(3, hand.OnList());
    EndTouch();
    Answer<Protocol4004>();
    CHECK_FALSE(attack.contains(3));
  }
}

}  // namespace
}  // namespace game
