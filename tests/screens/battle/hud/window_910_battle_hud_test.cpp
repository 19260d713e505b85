/*
 * Plays battles under the main battle HUD and checks what the player sees and what is sent to the
 * server. A test sets scripts and tables first, starts a battle with Fight, and then taps, presses
 * buttons or emits world events. The first deployment matters to the HUD: before it one press on
 * queren leaves the battle, after it the press must be repeated. Requests stay waiting until a
 * test answers them, so their counts cover what is still open.
 */
#include "host/small/platform.h"
#include "protocol/module_42_alliancewar.h"
#include "protocol/module_43_mine.h"
#include "protocol/module_46_table_war.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/modes/data_expedition.h"
#include "tables/ct_expedition_information.h"
#include "tables/ct_instance_warlord.h"
#include "tests/screens/battle/hud/battle_hud_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum BattleMode;
using enum small::BattleList;

constexpr BattleKind match{PVP, BattlePvpType::Match}, warlord{PVE, BattlePveType::WarLord};

Seen Hud() { return Seen(WindowId::BattleHud); }
Seen HeroCard(int card) { return Hud().At(fmt::format("army/hero_card_anim{}", card)); }
Seen SquadCard(int card) { return Hud().At(fmt::format("army_card/army_card_anim{}", card)); }
Seen Weapon() { return Hud().At("super_weapon/super_weapon_anim1"); }
Texts Looks() { return {HeroCard(1).Skin(), HeroCard(2).Skin(), SquadCard(1).Skin(), SquadCard(2).Skin()}; }
double WidthOf(const Seen& seen, std::string_view path) { return seen.Node(path).getContentSize().width; }

// Cards

TEST_CASE_FIXTURE(BattleHudGame, "the selection moves on to the first card that is not deployed") {
  small::battleScript.deployArea = host::Rect{0, 0, 60, 60};
  Fight(match);
  CHECK(Looks() == Texts{"select", "ordinary", "ordinary", "ordinary"});
  CHECK(Hud().Skin("army") == "hero2");
  CHECK(SquadCard(1).Skin("emblem_anim") == "deu");
  CHECK_FALSE(Hud().Shows("army_card/army_card_anim3"));

  TapMap({70, 70});
  CHECK(LastToast() == "loc_battle_set_army_error");
  CHECK(HeroCard(1).Skin() == "select");

  Hud().Press("budui", {.id = 2});
  CHECK(LastEvent<host::event_trigger_event_army_icon_pressed>()->m_armyIconIndex == 2);
  TapMap();
  CHECK(Looks() == Texts{"select", "ordinary", "ordinary", "not_have"});
  CHECK(Answer<Protocol1504>().recordId == 7001);
  Hud().Press("budui", {.id = 2});
  CHECK(HeroCard(1).Skin() == "select");

  ForgetEvents();
  for (int tap = 0; tap < 4; ++tap) TapMap();
  CHECK(Looks() == Texts(4, "not_have"));
  CHECK(CountEvents(host::event_show_area_grid::event) == 3);
}

TEST_CASE_FIXTURE(BattleHudGame, "a weapon gets dearer with each cast, and is aimed inside the map") {
  // With the 6 supply of the city, the first cast leaves 4 and the second 1, too little for a
  // third. The last cost in the list stays in force, so the label keeps showing 3.
  small::battleScript.weaponCosts = {2, 3};
  small::battleScript.worldOffset = {.x = 10, .z = 20};
  Fight(match);
  Hud().Press("chaojiwuqi", {.id = 1});
  CHECK(Weapon().Skin() == "select");
  CHECK(LastEvent<host::event_show_area_grid>()->m_nGridType == host::ENUM_GRID_TYPE::GRID_TYPE_WEAPON_DEPLOY);

  TapMap({101, 50});
  CHECK(LastToast() == "loc_battle_set_support_error");
  CHECK(Weapon().Text("number_label") == "2");
  // The edge at 100 still belongs to the map. The world offset is added before the order goes out:
  // 100 + 10 and 0 + 20 give 110 and 20.
  TapMap({100, 0});
  CHECK(small::commands.Named("triggerWeaponSlot") == Texts{"triggerWeaponSlot(0, 110, 20)"});
  CHECK(Weapon().Text("number_label") == "3");

  Hud().Press("hero", {.id = 2});
  CHECK(Weapon().Skin() == "ordinary");
  Hud().Press("chaojiwuqi", {.id = 1});
  TapMap();
  CHECK(Hud().Text("energy/number_label") == "1");
  CHECK(Weapon().Skin() == "not_have");
  TapMap();
  CHECK(LastToast() == "loc_battle_require_more_energy");

  // Supply from a building reaches the display after a delay: 1 + 3.2 shows as 4 two seconds
  // later, the fraction dropped. The weapon is still chosen and becomes usable without another
  // press.
  Report("on_supply_add", {{"supply", 3.2}, {"building", &Entity(Buildings, 0)}});
  CHECK(Hud().Text("energy/number_label") == "1");
  Wait(2s);
  CHECK(Hud().Text("energy/number_label") == "4");
  CHECK(Weapon().Skin() == "select");
  CHECK(Weapon().Text("number_label") == "3");
}

TEST_CASE_FIXTURE(BattleHudGame, "one skill is ordered at a time, until its animation ends or its hero falls") {
  // At 30 ticks a second three ticks are 100ms, so the energy is full within the wait below.
  small::battleScript.ticksToFullEnergy = 3;
  Fight(match);
  TapMap();
  TapMap();
  Wait(200ms);
  CHECK(HeroCard(2).Skin() == "anger");
  // Placing a hero uses the same command as ordering his skill, so the two deployments are taken
  // off.
  const auto orders = [] { return small::commands.Named("triggerHeroSlot").size() - 2; };

  PushEvent(host::event_trigger_action_set_battle_ui_skill_can_use{false});
  Hud().Press("hero", {.id = 1});
  CHECK(orders() == 0);
  PushEvent(host::event_trigger_action_set_battle_ui_skill_can_use{true});
  Hud().Press("hero", {.id = 1});
  Hud().Press("hero", {.id = 2});
  CHECK(orders() == 1);
  CHECK(Hud().Says("loc_hero_skill_name_41"));

  SUBCASE("it ends, and was his last") {
    Wait(1s);
    // The first hero may cast once, so energy that fills again must not light his card up.
    small::Emit(Entity(AttackerHeroes, 0), "on_energy_full");
    CHECK(HeroCard(1).Skin() == "not_have");
    CHECK(WidthOf(HeroCard(1), "anger_progress_bar/anger_progress") == 0);
  }
  SUBCASE("he falls") {
    Hit(AttackerHeroes, 0);
    CHECK(HeroCard(1).Skin() == "die");
    CHECK(HeroCard(1).Text("lv_label") == "loc_troop_dead");
  }
  Hud().Press("hero", {.id = 2});
  CHECK(orders() == 2);
  CHECK_FALSE(Hud().Says("loc_hero_skill_name_41"));
}

TEST_CASE_FIXTURE(BattleHudGame, "a card takes taps again also when another hero's skill has ended before its own") {
  small::battleScript.ticksToFullEnergy = 3;
  Fight(match);
  TapMap();
  TapMap();
  Wait(200ms);
  Hud().Press("hero", {.id = 1});
  const host::NEAnimNode& button = Hud().Node("army/hero_card_btn1");
  REQUIRE_FALSE(button.isEnabled());
  // Starts the second hero's skill from the world, since a press on his card would be refused now.
  small::Emit(Entity(AttackerHeroes, 1), "on_use_primary_skill");
  HeroCard(1).Node().playAnimation("Push", 0, /*hold=*/true);  // so that the other's ends first
  Wait(1s);
  // His fall must release his own button, though another hero's skill has begun and ended in the
  // meantime.
  Hit(AttackerHeroes, 0);
  CHECK(button.isEnabled());
}

TEST_CASE_FIXTURE(BattleHudGame, "for a recording the panels go and the cards shrink") {
  Fight(match);
  // The flags are set before the event because it carries no values of its own. In the modes tried
  // here left_bottom stays, while center_top and right_center come and go together; the pair tells
  // whether they show and how large the cards are.
  const auto switchTo = [](bool isForRecorder, bool isShown) {
    small::build.isForRecorder = isForRecorder;
    small::build.isShowRecorderUI = isShown;
    PushEvent(host::EVENT_TYPE::e_event_switch_recorder_mode);
    CHECK(Hud().Shows("left_bottom"));
    CHECK(Hud().Shows("center_top") == Hud().Shows("right_center"));
    return std::pair(Hud().Shows("right_center"), Hud().Node("center_bottom").getScale());
  };
  CHECK(switchTo(false, false) == std::pair(true, 1.0));
  CHECK(switchTo(true, false) == std::pair(false, 0.5));
  CHECK(switchTo(true, true) == std::pair(true, 1.0));
}

TEST_CASE_FIXTURE(BattleHudGame, "while the guide points at a card, no other button acts") {
  Fight(match);
  // The index counts from 0, so 1 means the card whose button is hero_card_btn2. Pressing it ends
  // the restriction, and queren then works; as nothing is deployed, it needs no second press.
  PushEvent(host::event_trigger_action_focus_army_head{.m_armyIndex = 1});
  Hud().Press("queren");
  CHECK(CountWaiting(1507) == 0);
  small::PressButton(Hud().Node("army/hero_card_btn2"), "hero", 2);
  CHECK(HeroCard(2).Skin() == "select");
  Hud().Press("queren");
  CHECK(CountWaiting(1507) == 1);
}

TEST_CASE_FIXTURE(BattleHudGame, "a card at which the guide has pointed in vain holds up no later battle") {
  Fight(match);
  PushEvent(host::event_trigger_action_focus_army_head{.m_armyIndex = 1});
  OpenWindow(WindowId::BattleHud);  // a host may keep it
  // Starting anew drops the pointing that was never followed, so queren acts without the card
  // having been pressed.
  PushEvent(host::EVENT_TYPE::e_event_game_init);
  Hud().Press("queren");
  CHECK(CountWaiting(1507) == 1);
}

// The course of the battle

TEST_CASE_FIXTURE(BattleHudGame, "the countdown follows the phase, and the sync stops with it") {
  // At 30 ticks a second this is 66 seconds of preparation, shown as 1:06, and 12 of battle.
  small::battleScript.preparationTicks = 66 * 30;
  small::battleScript.battleTicks = 12 * 30;
  Fight(match);
  CHECK(Hud().Text("countdow/time_label") == "1:06");
  CHECK(Answer<Protocol1502>().enemyBuildings.size() == 3);
  // Deploying starts the battle's own countdown: 9 seconds of 60 frames later, 3 of the 12 are
  // left. Those 540 frames bring no new sync; the 65 after them go past ten seconds and one is
  // sent, now with the deployed hero.
  TapMap();
  small::AdvanceFrames(9 * 60);
  CHECK(Hud().Text("countdow/time_label") == "0:03");
  CHECK(CountWaiting(1502) == 0);
  small::AdvanceFrames(65);
  CHECK(Answer<Protocol1502>().mineHeroes.size() == 1);

  // 20 ticks are less than a second and show as 0:00. The pause holds the time there, and fifteen
  // seconds, longer than the span between two syncs, bring none.
  World().battleLeft = 20;
  World().isGamePaused = true;
  small::AdvanceFrames(15 * 60);
  CHECK(Hud().Text("countdow/time_label") == "0:00");
  CHECK(CountWaiting(1502) == 0);
}

TEST_CASE_FIXTURE(BattleHudGame, "the speed is a privilege, and goes round") {
  GivenVipBuff(ENUM_BUFFER_TYPE::BUFFER_TYPE_BATTLE_SPEED);
  // Set after GivenVipBuff, which raises the level to 1: without the privilege the first press
  // changes nothing.
  gPlayerData.vipLv = 0;
  Fight(match);
  Hud().Press("jiasu");
  CHECK(World().speed == 1);
  gPlayerData.vipLv = 1;
  for (const int64_t speed : {2, 3, 1}) {
    Hud().Press("jiasu");
    CHECK(World().speed == speed);
    CHECK(Hud().Text("speed_anim/desc_label") == fmt::format("X{}", speed));
  }
}

TEST_CASE_FIXTURE(BattleHudGame, "stars that come together are sent once") {
  Fight(match);
  // The numbers are totals, so the second 1 and the 0 add nothing. The step from 1 to 3 makes one
  // request but two sounds, three sounds in all.
  for (const int64_t stars : {1, 1, 0, 3}) Report("on_add_star_destroy_half_done", {{"stars", stars}});
  CHECK(Answer<Protocol1503>().battleStar == 1);
  CHECK(Answer<Protocol1503>().battleStar == 3);
  CHECK(CountWaiting(1503) == 0);
  CHECK(std::ranges::count(small::sounds.effects, ENUM_SOUND_INDEX::sound_battle_get_star) == 3);
}

TEST_CASE_FIXTURE(BattleHudGame, "the stars of an expedition are its level's goals") {
  GivenRows<ct_expedition_information>({{.star = "2,1|3,57|3,100", .id = 204}});
  gExpeditionData.curAttackLevelId = 204;
  Fight({PVP, BattlePvpType::Expedition_Soldier});
  TapMap();
  CHECK(Hud().Text("countdow/star2_label") == "loc_expedition_star_goal(2)loc_expedition_star_destroy_per(57%)");
  // A star counted by the world sends nothing here; an expedition goes by its own goals.
  Report("on_add_star_destroy_half_done", {{"stars", 1}});
  // 56.9 percent is not rounded up to the goal of 57. In doubles 0.57 times 100 comes out just
  // under 57, so merely cutting off the fraction would miss the goal that the next report must
  // reach.
  Report("on_update_team_status_done", {{"destroy_rate", 0.569}});
  CHECK(CountWaiting(1503) == 0);
  Report("on_update_team_status_done", {{"destroy_rate", 0.57}});
  CHECK(Answer<Protocol1503>().battleStar == 1);
  Report("on_add_star_destroy_hq_done", {{"destroy_rate", 0.6}});
  CHECK(Answer<Protocol1503>().battleStar == 2);
}

TEST_CASE_FIXTURE(BattleHudGame, "a retreat takes two taps, and nothing ends the battle again") {
  Fight(match);
  TapMap();
  // The stars decide the outcome of a retreat: with two the finish calls it a win, with none a
  // defeat.
  int64_t stars = 0;
  SUBCASE("without a star") {}
  SUBCASE("with two") { stars = 2; }
  Report("on_add_star_destroy_half_done", {{"stars", stars}});
  Hud().Press("queren");
  CHECK(Hud().Text("btn_anim/btn_label1") == "loc_confirm_question");
  CHECK(CountWaiting(1507) == 0);
  Hud().Press("queren");
  CHECK(World().isWorldPaused);
  CHECK(small::crashReport.userValues["last_trigger_data"].starts_with("retreat"));

  const auto finish = Answer<Protocol1507>();
  CHECK(finish.battleResult == (stars > 0));
  CHECK(finish.battleStar == stars);
  Report("on_battle_win");
  Hud().Press("queren");
  CHECK(CountWaiting(1507) == 0);
}

TEST_CASE_FIXTURE(BattleHudGame, "a HUD that the host keeps begins the next battle afresh") {
  Fight(match);
  TapMap();
  // Leaves the first of the two retreat taps pending, on top of guide mode and hidden panels, to
  // see that the next battle starts without them.
  Hud().Press("queren");
  PushEvent(host::EVENT_TYPE::e_event_trigger_action_set_battle_to_guide_mode);
  PushEvent(host::EVENT_TYPE::e_event_trigger_action_hide_battle_ui);
  OpenWindow(WindowId::BattleHud);
  CHECK(Hud().Shows("right_top"));
  PushEvent(host::EVENT_TYPE::e_event_game_init);
  Report("on_battle_start");
  // Once the battle has started, one press only asks; a tap remembered from before would make it
  // the second and retreat.
  Hud().Press("queren");
  CHECK_FALSE(World().isRetreating);
  Report("on_add_star_destroy_hq_done", {{"stars", 1}});
  CHECK(CountWaiting(1503) == 1);
}

TEST_CASE_FIXTURE(BattleHudGame, "a battle against the computer is left before the fight without a finish") {
  Fight(warlord);
  Hud().Press("queren");
  Wait(1s);
  CHECK(CountWaiting(1501) == 0);
  CHECK_FALSE(IsInScene(host::SCENE_TYPE::SCENE_BATTLE));
}

// The finish

TEST_CASE_FIXTURE(BattleHudGame, "the finish tells what has become of each hero, troop and building") {
  Fight({PVP, BattlePvpType::Corps4Battle});
  TapMap();
  Hud().Press("budui", {.id = 1});
  TapMap();
  // Fractions of hit points are rounded up in the record: 100.5 becomes 101 and the 50.25 left
  // become 51. The 19999.5 of the headquarters likewise read as 20000.
  Hit(AttackerHeroes, 0, 50.25);
  Hit(DefenderHeroes, 0, 20);
  small::Damage(Battle(), *Entity(AttackerSquads, 0).units[0], 10);
  small::Damage(Battle(), *Entity(DefenderElites, 0).units[0], 10);
  // This comes from the enemy's elites but bears the id of the player's squad, and must leave that
  // squad's count at 3.
  small::Emit(Entity(DefenderElites, 0), "on_alive_units_changed", {{"alive_units", 0}, {"build_id", 7}});
  Hit(Buildings, 0, 0.5);
  Hit(Buildings, 1);
  CHECK(WidthOf(HeroCard(1), "hp_progress_bar/hp_progress") == 23);
  CHECK(SquadCard(1).Text("number_label") == "x3");

  int64_t lostGuards = 1;
  SUBCASE("the guarded tower stands") {}
  SUBCASE("it has fallen") {
    // The tower's guards fall with it: all 3 count as lost, though only one was hit.
    Hit(Buildings, 2);
    lostGuards = 3;
  }
  // The destroyed share is cut, not rounded: 37.9 percent becomes 37. The second hero was never
  // deployed and is left out of the heroes, whereas the elite troop, just as idle, is still listed
  // with its 2.
  Report("on_lose_battle", {{"destroy_rate", 0.379}});
  const BattleFinishRecord record = *Answer<Protocol4703>().request;
  CHECK(record.report);
  CHECK(record.destroy == 37);
  CHECK(record.mineHeroes == std::vector<FinishHeroEntry>{{.buildingId = 1, .heroId = 11, .hp = 101, .currHp = 51}});
  CHECK(record.enemyHeroes == std::vector<FinishHeroEntry>{{.buildingId = 1, .heroId = 91, .hp = 50, .currHp = 30}});
  CHECK(record.mineTroops ==
        std::vector<FinishTroopEntry>{{.buildingId = 7, .ctId = 101, .level = 3, .fightCount = 4, .deadCount = 1}});
  CHECK(*record.mineElite == FinishEliteEntry{.modelId = 510, .level = 2, .fightCount = 2});
  CHECK(*record.enemyElite == FinishEliteEntry{.modelId = 511, .level = 5, .fightCount = 3, .lostCount = lostGuards});
  CHECK(record.enemyBuildings.at(0).currentHp == 20'000);
  CHECK(record.enemyBuildings.at(1) == FinishBuildingEntry{.buildingId = 7, .modelId = 1101, .isCalcable = true});
}

TEST_CASE_FIXTURE(BattleHudGame, "each kind of battle has its own finish and its own result") {
  using namespace BattlePvpType;
  const struct {
    BattleKind kind;
    Action answer;
    WindowId result;
  } cases[] = {
      {warlord, [] { CHECK(Answer<Protocol1501>().damage == 0); }, WindowId::BattleResult},
      {{PVE, BattlePveType::InstanceBoss},
       [] { CHECK(Answer<Protocol1501>().damage == 9); },
       WindowId::BossBattleResult},
      {{PVE, BattlePveType::corps4Battle},
       [] { CHECK(Answer<Protocol4703>().request->isAlerReport); },
       WindowId::CorpsCard4BattleResult},
      {match, [] { Answer<Protocol1507>(); }, WindowId::BattleResult},
      {{PVP, BeatSelf}, [] { Answer<Protocol1515>(); }, WindowId::BattleResult},
      {{PVP, CorpsWar}, [] { Answer<Protocol4211>(); }, WindowId::CorpsBattleResult},
      {{PVP, Ore}, [] { Answer<Protocol4305>({.response = MineFinishResult{}}); }, WindowId::BattleResult},
      {{PVP, Expedition_Defend},
       [] { Answer<Protocol4503>({.resp = ExpeditionFinishResult{}}); },
       WindowId::BattleResult},
      {{PVP, CorpsCard}, [] { Answer<Protocol4611>(); }, WindowId::CorpsCardBattleResult},
  };
  // Each answer also checks which request the battle has sent, since it settles a request of that
  // type; the result window is looked for after it. The same 99 damage is dealt in each case, and
  // the boss's finish reports 9 where the warlord's reports 0.
  for (const auto& [kind, answer, result] : cases) {
    CAPTURE(kind.battleType);
    Fight(kind);
    Hit(Buildings, 0, 99);
    Report("on_battle_win");
    answer();
    CHECK(IsWindowShow(result));
  }
}

// Panels

TEST_CASE_FIXTURE(BattleHudGame, "against a player the panels show him and what is at stake") {
  const BattleStart start{.enemyPlayer = PlayerSummary{.name = "Ingrid", .level = 7},
                          .winResources = {{.type = 21, .value = 1200}},
                          .loseResources = {{.type = 21, .value = 25}, {.type = 1, .value = 9}}};
  Fight(match, city, start);
  CHECK(Hud().Text("player_head/name") == "loc_level_num(7) Ingrid");
  CHECK(Hud().Text("player_head/fighting_capacity/number_label") == "loc_player_ce(10,000)");
  CHECK(Hud().Skin("res_derive/res1") == "cup");
  CHECK(Hud().Text("res_derive/res1/number_label") == "1,200");
  CHECK(Hud().Text("res_my/cup/number_label") == "{C=#ee4d4d}-25");
  // The badge changes in the player's data first; the panel picks it up with the event.
  small::player.badge = 33;
  PushEvent(host::EVENT_TYPE::e_event_player_data_modify);
  CHECK(Hud().Text("military_ranking/number_label") == "33");

  Fight({PVP, BattlePvpType::CorpsWar}, city, start);
  for (const char* panel : {"military_ranking", "res_derive", "res_my"}) CHECK_FALSE(Hud().Shows(panel));
  Fight({PVE, BattlePveType::InstanceBoss}, city, start);
  for (const char* panel : {"res_derive", "res_my"}) CHECK_FALSE(Hud().Shows(panel));
}

TEST_CASE_FIXTURE(BattleHudGame, "against the computer they show the level's rewards and the player's stores") {
  // Fight names the level field, by which this row is found. The reward 2,1500 gives 1,500 in the
  // panel, and -1 for items leaves prop1 hidden.
  GivenRows<ct_instance_warlord>({{.name = "field", .level = 3, .res_reward = "2,1500", .item_reward = "-1"}});
  // With wood and iron locked, the panel takes its res2 form for gold and oil. Gold is at its
  // limit and shows the yellow bar; oil is at a third, 100 of 300, for a bar of 25.
  small::player.lockedResources = {ResourceType::Wood, ResourceType::Iron};
  small::player.gold = small::player.oil = small::player.maxGold = 100;
  small::player.maxOil = 300;
  Fight(warlord);
  CHECK(Hud().Text("pve_head/name") == "loc_hero_level(3)loc_instance_warlord");
  CHECK(Hud().Text("res_derive/res1/number_label") == "1,500");
  CHECK_FALSE(Hud().Shows("res_derive/prop1"));
  CHECK(Hud().Skin("res_my") == "res2");
  CHECK(Hud().Shows("res_my/res1/respipe_yellow"));
  CHECK(Hud().Skin("res_my/res2") == "oil");
  CHECK(WidthOf(Hud(), "res_my/res2/respipe") == 25);
  PushEvent(host::EVENT_TYPE::e_event_player_data_modify);
  CHECK_MESSAGE(Hud().Text("military_ranking/number_label").empty(), "medals are at stake between players alone");
}

}  // namespace
}  // namespace game
