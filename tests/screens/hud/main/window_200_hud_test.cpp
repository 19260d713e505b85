/*
 * Plays the HUD in a simulated game: a test prepares tables and records, enters the city or the
 * shared map, and lets events, server messages or time reach the window. It then reads the badges,
 * dots, icons and waiting requests that result. Records set directly show after the matching event
 * or the next periodic refresh, so many tests send an event or wait a second before they look.
 * Server time is set before the scene is entered where midnight matters, and requests made on
 * entry have to be answered or cleared before later ones are counted.
 */
#include "screens/hud/main/window_200_hud.h"
#include "core/scenes.h"
#include "core/timeutils.h"
#include "core/window_970_switch_scene_cloud.h"
#include "host/event_classes.h"
#include "host/small/platform.h"
#include "host/small/world/world_map.h"
#include "protocol/module_12_building.h"
#include "protocol/module_29_chat.h"
#include "protocol/module_40_wrestle.h"
#include "protocol/module_42_alliancewar.h"
#include "protocol/module_45_expendition.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_rally.h"
#include "records/battle/data_battle.h"
#include "records/events/data_offers.h"
#include "records/heroes/data_hero.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/modes/data_ore.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_item.h"
#include "records/player/data_login.h"
#include "records/player/data_player.h"
#include "records/player/data_prompt.h"
#include "records/player/data_recruit.h"
#include "records/worldmap/data_slg.h"
#include "screens/battle/instances/window_912_instance_list.h"
#include "screens/events/hubs/window_990_activity_main.h"
#include "shared/hud/window_204_resources_bar.h"
#include "tables/ct_activity.h"
#include "tables/ct_broadcast.h"
#include "tables/ct_corps_config.h"
#include "tables/ct_country_model.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_collection.h"
#include "tables/ct_hero_friendship.h"
#include "tables/ct_hero_recruit.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_seasons_active_reward.h"
#include "tables/ct_slg_map_union.h"
#include "tests/records/events/event_game.h"
#include "tests/screens/hud/hud_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;
using HostEvent = host::EVENT_TYPE;
using host::SCENE_TYPE;

constexpr WindowId HUD = WindowId::HUD;

/// "" while it is hidden.
std::string CountOn(const char* button) {
  // A hidden label can keep its last number, so its visibility is asked before its text.
  const Seen seen = Seen(HUD).At(button);
  return seen.Shows("amount") ? seen.Text("amount") : "";
}

// Tests may fill the alliance's records before this call: without a corps id the HUD shows neither
// help nor gifts from them.
void JoinAlliance() {
  GivenRows<ct_corps_config>({{CORPS_CONST_KEY::receive_gift_num_everyday, "5"}});
  gCorpsData.corpsId = 7;
}

TEST_CASE_FIXTURE(HudGame, "in the tutorial only the button that it points at acts, once, and records the step") {
  StandInForAll({WindowId::BuildingList, WindowId::PlayerBag});
  const Seen hud = Enter({HUD});
  small::player.isInGuide = true;
  // The tutorial runs but points at nothing yet, so even this button is dead.
  hud.Press("jianzao");
  CHECK_FALSE(IsWindowShow(WindowId::BuildingList));

  PushEvent(HostEvent::e_event_trigger_action_focus_building_list_button);
  hud.Press("cangku");
  CHECK_FALSE(IsWindowShow(WindowId::PlayerBag));
  // Pointing at the button is not enough, it has to be enabled as well.
  PushEvent(host::event_trigger_action_set_building_button_enable{false});
  hud.Press("jianzao");
  CHECK_FALSE(IsWindowShow(WindowId::BuildingList));
  OpenWindow(HUD);  // which enables the button, and leaves the tutorial pointing at it
  hud.Press("jianzao");
  CHECK(IsWindowShow(WindowId::BuildingList));
  // The step was recorded by the press before, and this one must not record it again.
  hud.Press("jianzao");
  CHECK(small::commands.Named("saveGuideStepValue") == Texts{"saveGuideStepValue(1)"});

  PushEvent(host::event_trigger_action_hide_show_main_city_ui_by_part{.m_iUIPartId = 1, .m_bHide = true});
  PushEvent(host::event_trigger_action_hide_show_main_city_ui_by_part{.m_iUIPartId = 113, .m_bHide = true});
  CHECK_FALSE(hud.HasButton("cangku"));
  CHECK(hud.HasButton("jianzao"));
}

TEST_CASE_FIXTURE(HudGame, "the way to the computer opponents is taken when the clouds have closed") {
  // The real clouds would close and call back by themselves. Here the test makes the call, which
  // shows that the scene waits for it.
  StandInFor(WindowId::SwitchSceneCloud);
  Enter({HUD}).Press("ditu");
  Wait();
  REQUIRE(IsInScene(SCENE_TYPE::SCENE_MAIN_CITY));
  ParamsOf<SwitchSceneCloudParams>().callBack();
  Wait();
  CHECK(IsInScene(SCENE_TYPE::SCENE_WORLD_MAP));
}

TEST_CASE_FIXTURE(HudGame, "the badges count marked items, news of the map and what can still be built") {
  small::city.buildings = {{.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, .level = 5},
                           {.id = 2, .modelId = 1, .level = 1}};
  for (const int64_t id : {1, 2, 3}) AddRows<ct_country_model>({{.id = id, .type = 2, .usa_data_id = id * 10}});
  // Row 10 allows one building at each of the levels 1, 5 and 6. The base has level 5, so two are
  // allowed, one stands, and one is left. Row 20 needs zone day 8 and adds one from then on. Row
  // 30 is of a type that does not count, although its level is reached.
  GivenTable("ct_new_buildings", "id,type,unlock_level,unlock,unlock_para\n10,1,1|5|6,0,0\n20,3,1,2,8\n30,4,1,0,0\n");
  small::worldMap.newAreas = 2;
  small::worldMap.newHistoryEntries = 1;
  gPlayerData.zoneDay = 7;
  Enter({HUD});
  // Two new areas and one new entry of the history make three.
  CHECK(CountOn(HudButton::Stages) == "3");
  CHECK(CountOn(HudButton::Bag) == "");
  CHECK(CountOn(HudButton::Build) == "1");
  CHECK_FALSE(Seen(HUD).At(HudButton::Build).Shows("reddot"));

  gPlayerData.zoneDay = 8;
  // New and RedPoint count as marked, Seen does not, which gives two of the three items.
  UpdatePlayerItems({{101, 1, ItemStatus::New}, {102, 1, ItemStatus::Seen}, {103, 1, ItemStatus::RedPoint}}, {});
  PushEvent(e_event_type_items_updated);
  CHECK(CountOn(HudButton::Bag) == "2");
  // Day 8 already allows the second building, but the event about items refreshes just the part
  // with the bag.
  CHECK(CountOn(HudButton::Build) == "1");  // another part
  PushEvent(e_event_type_on_hud_update);
  CHECK(CountOn(HudButton::Build) == "2");
  small::player.isInGuide = true;
  PushEvent(e_event_type_on_hud_update);
  CHECK(CountOn(HudButton::Build) == "");
  small::player.isInGuide = false;
  // No event is sent after the tutorial has ended: the periodic refresh has to bring the badge
  // back.
  Wait(1s);
  CHECK(CountOn(HudButton::Build) == "2");
}

TEST_CASE_FIXTURE(HudGame, "what time brings shows by itself: a building of the new day, a free recruitment") {
  // Five seconds before midnight, so that the free recruitment, two seconds from now, comes on the
  // old day and the building on the new one.
  small::SetServerTime(20'000 * 24h - 5s);
  AddRows<ct_country_model>({{.id = 1, .type = 2, .usa_data_id = 10}});
  GivenTable("ct_new_buildings", "id,type,unlock_level,unlock,unlock_para\n10,3,0,2,8\n");
  gPlayerData.zoneDay = 7;
  GivenRows<ct_hero_recruit>({{.id = RecruitPool::Common, .required_item = 101, .multi_cost = 10}});
  UpdateRecruitInfo({.id = RecruitPool::Common, .refreshTime = small::ServerTime() + 2s});
  const Seen hud = Enter({HUD});
  CHECK_FALSE(hud.At(HudButton::Recruit).Shows("reddot"));
  Wait(3s);
  CHECK(hud.At(HudButton::Recruit).Shows("reddot"));

  CHECK(CountOn(HudButton::Build) == "");
  // Eight seconds have passed in all, three of them after midnight. The zone day goes from 7 to 8,
  // which is what the building needs.
  Wait(5s);
  Answer<Protocol2100>();
  CHECK(CountOn(HudButton::Build) == "1");
}

TEST_CASE_FIXTURE(HudGame, "the heroes' dot follows the camps, the resources, and what the handbook has to give") {
  GivenRows<ct_battle_config>({{.id = 235, .value = "1"}});
  GivenRows<ct_hero>({{.hero_id = 10, .friendship1_id = 7}});
  GivenRows<ct_hero_collection>({{.star = 5, .hero_id = 10}});
  GivenRows<ct_hero_friendship>({{.id = 7, .level = 1, .res = "1,100"}});
  small::player.gold = 100;
  UpdateHeroesData({.heroes = {{.heroId = 1, .modelId = 10}}});
  const Seen heroes = Enter({HUD}).At(HudButton::Heroes);
  // Hero 0 empties the camp. The record changes with the reply, so each placing is answered before
  // the dot is read.
  const auto place = [](int64_t heroId) {
    RequestSaveCampFormation(50, FormationSide::Attack, heroId);
    Answer<Protocol1210>();
  };
  CHECK_FALSE(heroes.Shows("reddot"));
  place(1);
  CHECK(heroes.Shows("reddot"));
  // The friendship costs 100 gold, so 99 must put the dot out and 100 light it again. The gold is
  // set without an event, and the dot follows within a second.
  for (const int64_t gold : {99, 100}) {
    small::player.gold = gold;
    Wait(1s);
    CHECK(heroes.Shows("reddot") == (gold == 100));
  }
  place(0);
  CHECK_FALSE(heroes.Shows("reddot"));

  // Nobody is on a camp now, so the handbook's claimable star is what lights the dot here.
  RequestHeroCollection();
  Answer<Protocol3412>({.books = {{.modelId = 10, .states = {{5, HandbookStarState::Claimable}}}}});
  CHECK(heroes.Shows("reddot"));
}

TEST_CASE_FIXTURE(HudGame, "each player has his own switch for the heroes on the camps") {
  Enter({HUD}).Press("buzhen");
  CHECK(Seen(HUD).Skin("right_center/garrison_anim") == "close");
  CHECK_FALSE(small::player.showsGarrisonHero);
  // Another player has made no choice yet: the switch stands open for him, and the host's flag has
  // to follow although the first player had turned it off.
  small::player.id = playerId + 1;
  CHECK(Enter({HUD}).Skin("right_center/garrison_anim") == "open");
  CHECK(small::player.showsGarrisonHero);
}

TEST_CASE_FIXTURE(HudGame, "a level that opens the warlord and the season fetches each once") {
  GivenFunctions(
      {{.ID = FUNC_UNLOCK_TYPE::warlordEasy, .unlock_para = 13}, {.ID = FUNC_UNLOCK_TYPE::pvp, .unlock_para = 13}});
  Enter({HUD});
  // Level 12 is one short of what both functions need.
  CHECK(WaitingRequests().empty());
  small::player.level = 13;
  PushEvent(e_event_type_player_level_up);
  // Two more events make the HUD look again while both requests are still waiting, and neither may
  // be sent twice.
  PushEvent(e_event_type_ore_red_point_refresh);
  PushEvent(e_event_type_items_updated);
  CHECK(WaitingRequests() == Numbers{3800, 1505});
}

TEST_CASE_FIXTURE(HudGame, "the event that comes along with the scene opens the window that the player has left") {
  StandInForAll({WindowId::Mail, WindowId::CityLayoutChange, WindowId::PvpSeason});
  GivenFunctions({{.ID = FUNC_UNLOCK_TYPE::pvp}});
  Enter({HUD});
  // The season is open from the start, so entering has asked for it. This answer clears the way
  // for the request that the return from a replay makes below.
  Answer<Protocol1505>({.season = PvpSeason{}});
  // An event that names no window must open none and do no harm.
  PushEvent(VisitBackOpenWindow{});
  PushEvent(VisitBackOpenWindow{WindowId::Mail});
  CHECK(IsWindowShow(WindowId::Mail));
  PushEvent(e_event_type_city_layout_window);
  CHECK(IsWindowShow(WindowId::CityLayoutChange));
  // With a new building to place, the way back leads to the build button, to which the guide
  // points, instead of a window.
  PushEvent(ShowEmbattleWindow{.newBuildingModelId = 1040});
  CHECK(LastEvent<host::event_trigger_layer_focus_button>()->m_pButtonNode.get() == &Seen(HUD).Node(HudButton::Build));

  PushEvent(ShowSeasonWindow{.isReplayBack = true});
  // The log of the finished replay has to wait until the season has arrived and its window is
  // open.
  CHECK(CountEvents(e_event_type_replay_finish_openlog) == 0);
  Answer<Protocol1505>({.season = PvpSeason{}});
  CHECK(IsWindowShow(WindowId::PvpSeason));
  CHECK(CountEvents(e_event_type_replay_finish_openlog) == 1);
}

TEST_CASE_FIXTURE(HudGame, "each of the other ways back leads to its own window or fetches what that shows") {
  using namespace FUNC_UNLOCK_TYPE;
  GivenFunctions({{.ID = ore}, {.ID = expedition}, {.ID = instanceBuild}});
  gOreData.announcedTasks = {1};  // lights the mine's dot, which then asks for no camps
  StandInForAll({WindowId::ActivityMain, WindowId::InstanceList, WindowId::PlayerInfoEmbattle, WindowId::HeroArena,
                 WindowId::HeroArenaSelectRival, WindowId::ExpeditionMain});
  Enter({HUD});

  for (const auto& [event, type] : {std::pair{e_event_type_activity_boss_window, ActivityType::bossChallenge},
                                    {e_event_type_corps_card_window, ActivityType::rockoverBattle},
                                    {e_event_type_corps_battle4_window, ActivityType::corpsBattle4}}) {
    PushEvent(event);
    CHECK(ParamsOf<ActivityMainParams>().activityType == type);
  }
  PushEvent(e_event_type_instance_boss_window);
  CHECK(ParamsOf<InstanceListParams>().cfgId == 2);
  // Without a new building the same event opens the line-up.
  PushEvent(ShowEmbattleWindow{});
  CHECK(IsWindowShow(WindowId::PlayerInfoEmbattle));
  int64_t calls = 0;
  // Calling an empty std::function throws, so the event without a callback has to be passed over.
  PushEvent(JumpSceneBack{});
  PushEvent(JumpSceneBack{[&] { ++calls; }});
  CHECK(calls == 1);

  PushEvent(VisitBackOpenWindow{WindowId::HeroArena});
  CHECK(ParamsOf<ResourcesBarParams>().skinName == "arena");
  // Coming back to the arena alone offers no rivals. That takes the wish to continue, which the
  // next event carries.
  CHECK_FALSE(IsWindowShow(WindowId::HeroArenaSelectRival));
  PushEvent(HeroArenaBattleBack{.isContinueChallenge = true});
  CHECK(IsWindowShow(WindowId::HeroArenaSelectRival));

  // Entering has made requests of its own, which would mix with the five that the events below are
  // expected to make, one each and in their order.
  small::network.waiting.clear();
  PushEvent(e_event_type_show_warlord_detail_window);
  PushEvent(e_event_type_show_corps_battle_main_window);
  PushEvent(OreMainWindow{});
  PushEvent(HeroArenaBattleBack{.isReplayBack = true});
  PushEvent(e_event_type_expedition_main_window);
  CHECK(WaitingRequests() == Numbers{3800, 4201, 4310, 4001, 4501});
  // Both events belong to windows that need fetched data, so they must not come before replies
  // 4001 and 4501.
  CHECK(CountEvents(e_event_type_replay_finish_openlog) + CountEvents(e_event_type_expedition_chapter_window) == 0);
  Answer<Protocol4001>();
  CHECK(CountEvents(e_event_type_replay_finish_openlog) == 1);
  Answer<Protocol4501>();
  CHECK(CountEvents(e_event_type_expedition_chapter_window) == 1);
}

TEST_CASE_FIXTURE(HudGame, "the competitions' dot goes out when the player has seen the season's reward") {
  GivenFunctions({{.ID = FUNC_UNLOCK_TYPE::pvp}});
  GivenTable("ct_item", "ID\n500\n");
  // The reward needs 10, exactly what the season's activity has reached, so it is ready from the
  // start.
  GivenRows<ct_seasons_active_reward>({{.season_id = 1, .star = 10, .id = 1, .type = 1, .item_id = 500}});
  gBattleData.pvpSeasonInfo = PvpSeason{.active = 10};
  gConnectionData.isSeasonKnown = true;
  const Seen hud = Enter({HUD});
  CHECK(hud.Shows("right_bottom/battle_anim/reddot"));
  // Nothing is claimed here: opening and closing the season's window is enough to put the dot out.
  OpenWindow(WindowId::PvpSeason);
  CloseWindow(WindowId::PvpSeason);
  CHECK_FALSE(hud.Shows("right_bottom/battle_anim/reddot"));
}

TEST_CASE_FIXTURE(HudGame, "when the barracks have trained, only the season's attacks keep the competitions' dot lit") {
  using namespace host::ENUM_BUILDING_MODEL_ID;
  GivenFunctions({{.ID = FUNC_UNLOCK_TYPE::ore}, {.ID = FUNC_UNLOCK_TYPE::pvp}});
  GivenRows<ct_new_rank>({{.id = 1, .pvp_times = 3}});
  GivenRows<ct_country_model>({{.id = BUILDING_MODEL_ID_AttackArmy, .type = 2, .usa_data_id = 20}});
  GivenTable("ct_new_buildings", "id,unlock_level\n20,0\n");
  small::city.buildings = {
      {.id = 2, .modelId = BUILDING_MODEL_ID_AttackArmy, .armyModelId = 101, .trainingArmyCount = 5}};
  const Seen hud = Enter({HUD});
  CHECK(hud.Shows("right_bottom/battle_anim/reddot"));
  small::city.buildings.front().trainingArmyCount = 0;
  Wait(1s);
  CHECK_FALSE(hud.Shows("right_bottom/battle_anim/reddot"));
  // The rank allows three attacks and the new season has none used, so the dot lights again, now
  // for the season alone.
  Answer<Protocol1505>({.season = PvpSeason{}});
  CHECK(hud.Shows("right_bottom/battle_anim/reddot"));
}

TEST_CASE_FIXTURE(HudGame, "a rally's map opens again after a battle, unless the rally is over") {
  StandInForAll({WindowId::CorpsGVEMap, WindowId::BattleHeroArmy});
  // The rally ends in one second, and each round of the loop waits one: it runs in the first round
  // and is over in the second.
  gGVEData.rallyList = {{.rallyId = 4, .gve = RallyTarget{.endAt = timeutils::Now() + 1s}}};
  // One assignment makes the rally both the one on the map and one that the player has joined.
  gGVEData.myJoinRallyIds = {gGVEData.rallyMapData.rallyId = 4};
  Enter({HUD});
  for (const bool isRunning : {true, false}) {
    PushEvent(e_event_type_gve_rally_battle_end_open_rally_map);
    CHECK(IsWindowShow(WindowId::CorpsGVEMap) == isRunning);
    CloseWindow(WindowId::CorpsGVEMap);
    Wait(1s);
  }
}

// The activity bar

Texts ShownSkins(const char* slots, int64_t count) {
  Texts skins;
  for (int64_t number = 1; number <= count; ++number) {
    const std::string slot = fmt::format("{}{}", slots, number);
    if (Seen(HUD).Shows(slot)) skins.push_back(Seen(HUD).Skin(slot));
  }
  return skins;
}

Texts Icons() { return ShownSkins("right_top/activity_bar/activity_anim", 20); }

TEST_CASE_FIXTURE(HudGame, "the bar has an icon for each open function with something on offer, in their order") {
  using namespace FUNC_UNLOCK_TYPE;
  // The list is out of order on purpose, as the icons have to follow `order`. The locked one needs
  // level 13, and Alice has 12.
  GivenFunctions({{.ID = welfare, .order = 4, .skin = "welfare"},
                  {.ID = payRebateReceive, .order = 3, .skin = "rebate"},
                  {.ID = iosSub, .order = 2, .skin = "card"},
                  {.ID = payRebate, .order = 5, .skin = "always"},
                  {.ID = pvp, .unlock_para = 13, .order = 1, .skin = "locked"}});
  Enter({HUD});
  CHECK(Icons() == Texts{"always"});
  // Each of the next three lines gives one function a reason to show: an announced event, the
  // operating system, and the message of the rebate. The last of them also makes the bar look
  // again.
  EventGame::Announce({.activity_id = 7, .type = welfare});
  small::build.operatingSystem = "ios";
  ServerSends(21140, Message21140{});  // the rebate
  CHECK(Icons() == Texts{"card", "rebate", "welfare", "always"});
  // The claimed rebate leaves the bar, and the icons behind it move up.
  gPromptData.commonClaimed = true;
  PushEvent(e_event_type_activity_red_point_update);
  CHECK(Icons() == Texts{"card", "welfare", "always"});
}

TEST_CASE_FIXTURE(HudGame, "the icon of a recruit event fetches it and shows its keys, or tells that it is over") {
  StandInFor(WindowId::ActivitySSS);
  GivenFunctions({{.ID = 50, .order = 1}});
  EventGame::Announce({.activity_id = 7, .type = 50, .module_id = ActivityType::sssActivity});
  const Seen hud = Enter({HUD});
  hud.Press("huodong", {.id = 1});
  // The press itself only asks for the event. Its window opens with the reply.
  CHECK(Answer<Protocol2101>().activityId == 7);
  CHECK(IsWindowShow(WindowId::ActivitySSS));
  CHECK(ParamsOf<ResourcesBarParams>().skinName == "sss_unbox");

  // An event that is over must not be asked for again, so the press ends in a toast.
  EventGame::EndEvent();
  hud.Press("huodong", {.id = 1});
  CHECK(WaitingRequests().empty());
  CHECK(LastToast() == "loc_server_act_is_end");
}

TEST_CASE_FIXTURE(HudGame, "the icon of the gifts counts down the oldest, and goes with the last") {
  GivenFunctions({{.ID = FUNC_UNLOCK_TYPE::conditionGift, .order = 1, .skin = "gifts"}});
  GivenRows<ct_recharge_condition_gift>({{.id = 7}});
  const milliseconds now = small::ServerTime();
  // This gift started 60 of its 70 seconds ago and has 10 left, while the next one has its full
  // 30.
  UpdateConditionGiftData({.id = 1, .giftId = 7, .startAt = now - 1min, .duration = 70s, .maxNum = 1});
  UpdateConditionGiftData({.id = 2, .giftId = 7, .startAt = now, .duration = 30s, .maxNum = 1});
  const Seen slot = Enter({HUD}).At("right_top/activity_bar/activity_anim1");
  CHECK(slot.Text("time_label") == "00:00:10");
  // After 12 seconds the first gift is gone and the second has 30 - 12 = 18 left. Another 18
  // seconds end that one too, and the icon goes.
  Wait(12s);
  CHECK(slot.Text("time_label") == "00:00:18");
  Wait(18s);
  CHECK(Icons().empty());
}

TEST_CASE_FIXTURE(HudGame, "the spark of a new function flies only to a button of this window that is in reach") {
  // The target starts with the number of its window. The HUD is 200, so a target in 215 is not its
  // business.
  std::vector<ct_function_unlock> functions = {{.ID = 60, .eff_target = "215,1,btn_task"}};
  // The orders run from 1 to 7 and decide the place in the bar. The sixth icon is in reach and the
  // seventh is not, which functions 56 and 57 try out.
  for (int64_t order = 1; order <= 7; ++order) {
    functions.push_back({.ID = 50 + order,
                         .order = order,
                         .skin = std::to_string(order),
                         .eff_target = "200,2,right_top/activity_bar"});
  }
  GivenFunctions(functions);
  const Seen hud = Enter({HUD});
  // The spark is a child of the window with a fixed name, so looking for that name tells whether
  // one has been started.
  const auto announce = [&](int64_t function) {
    gPlayerData.funcUnlockEff = function;
    PushEvent(e_event_type_function_unlock_update);
    return hud.Node().getChildByName("funcUnlockEff") != nullptr;
  };
  CHECK_FALSE(announce(60));
  CHECK_FALSE(announce(57));
  REQUIRE(announce(56));
  Wait(700ms);
  CHECK(hud.Animation("funcUnlockEff") == "disappear");
  Wait(1s);
  CHECK_FALSE(hud.Shows("funcUnlockEff"));
}

// The marquee

TEST_CASE_FIXTURE(HudGame, "announcements pass one after another, and wait while the marquee is off") {
  GivenRows<ct_broadcast>({{.id = 1, .content = "news"}});
  const Seen marquee = Enter({HUD}).At("marquee");
  const auto announce = [](const char* text) { ServerSends(22970, Message22970{.broadId = 1, .param = {text}}); };
  const auto shown = [&] { return marquee.Shows("strip") ? marquee.Text("strip/word_label") : ""; };
  // Counted in frames, 60 to the second, because the checks below need fractions of a second
  // around the end of a pass.
  const auto pass = [](double duration) { small::AdvanceFrames(static_cast<int>(duration * 60)); };

  marquee.Press("btn");
  announce("a");
  marquee.Press("btn");
  // Turning the marquee on does not start what has gathered meanwhile. The next announcement does,
  // and the oldest goes first.
  CHECK(shown() == "");
  announce("b");
  CHECK(shown() == "news(a)");
  // Put at the front, it is next in line. It has to be skipped without holding up "b" behind it.
  gPlayerData.hoserRaceLamp.push_front({.broadId = 99});  // which the table lacks
  // The text travels its own width and 400 more, at 50 a second. The two checks below lie 0.2
  // seconds before and after that end.
  const double duration = (marquee.Node("strip/word_label").m_realSize.width + 400) / 50;
  pass(duration - 0.2);
  CHECK(shown() == "news(a)");
  pass(0.4);
  CHECK(shown() == "news(b)");
  pass(duration);
  CHECK(shown() == "");
}

// The clock

void TellSummary(int64_t zoneDay) { ServerSends(11101, Message11101{.playerInfo = PlayerInfo{.zoneDay = zoneDay}}); }

TEST_CASE_FIXTURE(HudGame, "the day changes once, a second after midnight, and its events follow their reply") {
  const seconds midnight = 20'000 * 24h;
  small::SetServerTime(midnight - 100ms);
  TellSummary(5);
  int64_t dayOfListener = 0;
  // The listener notes the day at the moment of the event. It still reads 5, so listeners are told
  // before the record moves on to 6.
  small::events.listeners.push_back([&](const host::Event& event) {
    if (EventId(event.m_Event) == e_event_type_span_day_time_stamp) dayOfListener = gPlayerData.zoneDay;
  });
  const Seen hud = Enter({HUD});
  // Both windows now see the same midnight, and the day may be counted for just one of them.
  const auto second = host::WindowFactory::callbackOnCreateWindow(200);  // as of a host that keeps one for each scene
  second->callbackOnOpenWindow({});
  // That is 500 milliseconds past midnight: the label shows the new date already, but the day has
  // not changed yet.
  Wait(600ms);
  CHECK(hud.Text("right_top/time_label") == "loc_server_time(2024-10-04 00:00:00)");
  CHECK(gPlayerData.zoneDay == 5);

  // Now exactly one second has passed since midnight. The second window is updated by hand, and
  // the five seconds after it give both the chance to count again.
  Wait(500ms);
  second->callbackOnUpdate(0);
  Wait(5s);
  CHECK(dayOfListener == 5);
  CHECK(gPlayerData.zoneDay == 6);
  CHECK(WaitingRequests() == Numbers{2100});
  // The events of the new day come with reply 2100, so their listeners must not be told before it.
  CHECK(CountEvents(e_event_type_span_day_activity) == 0);
  Answer<Protocol2100>();
  CHECK(CountEvents(e_event_type_span_day_activity) == 1);
}

TEST_CASE_FIXTURE(HudGame, "a midnight is announced once wherever the player was, and the summary's day counts") {
  const seconds midnight = 20'000 * 24h;
  small::SetServerTime(midnight - 1h);
  TellSummary(5);
  Enter({HUD});
  Wait(2s);
  // The test starts over for each path through the subcases, so this is 1 again unless a subcase
  // changes it.
  int announcements = 1;
  SUBCASE("in a battle") {
    // There is no HUD to see midnight pass here, so it has to be noticed on the return to the
    // city.
    small::EnterScene(SCENE_TYPE::SCENE_BATTLE);
    small::SetServerTime(midnight + 1h);
    SUBCASE("and the player's data is as before") {}
    // The summary says 6 already. The midnight is still announced, but the day must not be counted
    // on to 7.
    SUBCASE("and the player's data is fetched after it") { TellSummary(6); }
    Enter({HUD});
  }
  SUBCASE("while the connection was lost") {
    small::SetServerTime(midnight + 1h);
    SUBCASE("and the summary comes first") { TellSummary(6); }
    // The HUD has counted to 6 by itself, and the summary that says the same afterwards must not
    // announce it a second time.
    SUBCASE("and the HUD is first") {
      Wait(2s);
      TellSummary(6);
    }
  }
  SUBCASE("before a new login") {
    small::SetServerTime(midnight + 1h);
    // The summary of the new day comes before the login begins afresh, so there is no midnight
    // left to announce to this session.
    TellSummary(6);
    ResetLoginRecords();
    Enter({HUD});
    announcements = 0;
  }
  SUBCASE("between a new login and its first HUD") {
    // Here the summary is from before midnight, so the first HUD of the new session has one to
    // announce.
    TellSummary(5);
    ResetLoginRecords();
    small::SetServerTime(midnight + 1h);
    Enter({HUD});
  }
  Wait(5s);
  CHECK(gPlayerData.zoneDay == 6);
  CHECK(CountEvents(e_event_type_span_day_time_stamp) == announcements);
}

TEST_CASE_FIXTURE(HudGame, "what the server counts by the day is fetched anew when the day changes") {
  GivenFunctions({{.ID = FUNC_UNLOCK_TYPE::warlordEasy}, {.ID = FUNC_UNLOCK_TYPE::pvp}});
  small::SetServerTime(20'000 * 24h - 5s);
  TellSummary(5);
  JoinAlliance();
  gCorpsData.memberDonateInfo = MemberDonation{.ordinaryDonate = 5};
  UpdateRecruitInfo({.id = RecruitPool::Rare, .todayFirstBuy = true});
  Enter({HUD});
  // Both answers report attempts already used, which the new day has to bring back to nothing.
  Answer<Protocol3800>({.count = 3});
  Answer<Protocol1505>({.season = PvpSeason{.attacked = 1}});
  Wait(10s);
  // The season's request 1505 is not among these yet.
  CHECK(WaitingRequests() == Numbers{3500, 3800, 3708, 3728, 1851, 2100});
  // The donations are dropped as a whole instead of being set to zero, so they count as unknown
  // until they are fetched.
  CHECK_FALSE(gCorpsData.memberDonateInfo);
  Answer<Protocol2100>();
  Answer<Protocol3800>();
  CHECK(GetWarLordAttemptsUsed() == 0);
  // 2100 and 3800 are answered, and 1505 has been asked for in the meantime.
  CHECK(WaitingRequests() == Numbers{3500, 3708, 3728, 1851, 1505});
  Answer<Protocol1851>({.rewardRemain = 3});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_gve_update_rally_detail) == 1);  // the list of rallies shows that number
}

TEST_CASE_FIXTURE(
    HudGame, "a war is fetched after each of its stages until the next one comes, and at each entry into the city") {
  JoinAlliance();
  GivenRows<ct_battle_config>({{242, "1"}});
  // The stage ends in 10 seconds. Nothing is asked after 11 and the request is there after 12, so
  // the HUD leaves the server a moment to move on.
  gCorpsBattleData.stageTiming = {small::ServerTime(), 10s};
  Enter({HUD});
  Wait(11s);
  CHECK(WaitingRequests().empty());
  Wait(1s);
  // A refusal must not end the asking: nothing comes in the next 5 seconds, and another request
  // within 11.
  Refuse<Protocol4201>();
  Wait(5s);
  CHECK(WaitingRequests().empty());
  Wait(6s);
  Refuse<Protocol4201>();
  // Entering the city asks again within a second, well before the next regular attempt would be
  // due.
  PushEvent(HostEvent::e_event_maincity_scene_switch_head);
  Wait(1s);
  // The new stage starts the same count over, with silence after 11 seconds and a request after
  // 12.
  Answer<Protocol4201>({.stageTiming = TimingRecord{small::ServerTime(), 10s}});
  Wait(11s);
  CHECK(WaitingRequests().empty());
  Wait(1s);
  CHECK(WaitingRequests() == Numbers{4201});
}

TEST_CASE_FIXTURE(HudGame, "the way out of the tutorial is offered after the delay of its step") {
  // Pairs of a step and its delay in seconds: steps 12 and 37 both have 30.
  GivenRows<ct_battle_config>({{279, "12,30|37,30"}});
  StandInFor(WindowId::SkipGuide);
  small::player.isInGuide = true;
  struct Case {
    int64_t version, step;
    bool isSkipped, isOffered;
  };
  // Against the first case, each of the others changes one thing: an older version, step 37, which
  // is not offered although the table has it, a step that the table lacks, and a skip during the
  // delay.
  for (const Case& each : {Case{1504, 12, false, true}, Case{1503, 12, false, false}, Case{1504, 37, false, false},
                           Case{1504, 13, false, false}, Case{1504, 12, true, false}}) {
    small::build.majorVersion = each.version;
    small::player.guideValueForTrigger = each.step;
    // Entering anew also takes away the offer that an earlier case has left open, which the check
    // after 29 seconds relies on.
    Enter({HUD});
    PushEvent(HostEvent::e_event_trigger_event_guide_value_change);
    Wait(29s);
    CHECK_FALSE(IsWindowShow(WindowId::SkipGuide));
    if (each.isSkipped) PushEvent(HostEvent::e_event_type_skip_guide);
    Wait(1s);
    CHECK(IsWindowShow(WindowId::SkipGuide) == each.isOffered);
  }
}

// The alliance and the shared world map

TEST_CASE_FIXTURE(HudGame, "the fast keys are those of help, gifts and fighting rallies, as far as they fit") {
  const seconds now = timeutils::Now();
  const auto join = [&](int64_t id, int64_t state, seconds end) {
    gGVEData.rallyList.push_back({.rallyId = id, .state = state, .gve = RallyTarget{.startAt = now, .endAt = end}});
    gGVEData.myJoinRallyIds.push_back(id);
  };
  // The first rally is still gathering and the second ends this very moment, so the third alone
  // gets a key.
  join(1, RallyState::Muster, now + 1h);
  join(2, RallyState::Fight, now);
  join(3, RallyState::Fight, now + 1h);
  gCorpsData.redPointInfo = {{CORPS_RED_POINT_TYPE::help, 3}};
  gCorpsData.canReceiveGiftIdList = {41, 42};
  const Seen hud = Enter({HUD});
  CHECK(ShownSkins("right_bottom/fast_key", 5) == Texts{"assemble"});
  CHECK(hud.Text("right_bottom/fast_key1/amount") == "0");
  CHECK_FALSE(hud.Shows("right_bottom/fast_key1/reddot"));

  JoinAlliance();
  // Four rallies are fighting now. With help and gifts in front, the five keys have room for three
  // of them.
  for (const int64_t id : {4, 5, 6}) join(id, RallyState::Fight, now + 1h);
  PushEvent(e_event_type_corps_update_red_point);
  CHECK(ShownSkins("right_bottom/fast_key", 5) == Texts{"hlep", "gift", "assemble", "assemble", "assemble"});
  hud.Press("kuaijierukou", {.id = 2});
  // The gift key claims the first id of the list. Since that is refused, the key stays.
  CHECK(Refuse<Protocol3725>().giftId == 41);
  hud.Press("kuaijierukou", {.id = 1});
  // With the help given its key goes, and the gifts move up to the first place.
  Answer<Protocol3727>();
  CHECK(hud.Skin("right_bottom/fast_key1") == "gift");
  // Rally 3 is gone, and the remaining three fit behind the gifts.
  ServerSends(21851, Message21851{.deletedRallyId = 3});
  CHECK(ShownSkins("right_bottom/fast_key", 5) == Texts{"gift", "assemble", "assemble", "assemble"});
  Wait(1h);  // which ends the others
  CHECK(ShownSkins("right_bottom/fast_key", 5) == Texts{"gift"});
}

TEST_CASE_FIXTURE(HudGame, "on the map the button leads to the own city first, and from there off the map") {
  // This value is in ten-thousandths, so 8000 gives the scale of 0.8 that is checked below.
  GivenRows<ct_battle_config>({{275, "8000"}});
  GivenRows<ct_slg_map_union>({{.id = 1, .start = "100|100", .end = "150|150", .level = 6}});
  // The tile lies between 100|100 and 150|150, inside the area of the table, and that is where the
  // button qianhui is offered.
  gSLGData.mapDesc[0] = {.coord = MapTile{120, 130}};
  gSLGData.selfCityIsInScreen = false;
  gSLGData.selfCityDistance = 42;
  const Seen hud = Enter({HUD}, SCENE_TYPE::SCENE_SLG_UNION);
  CHECK(hud.Says("loc_slg_distance_km(42)"));
  CHECK(hud.HasButton("qianhui"));
  // The own city is out of sight, so the press moves the map there and does not leave it.
  hud.Press("slg");
  REQUIRE(gSLGData.jumpTileParam);
  CHECK(gSLGData.jumpTileParam->tile == MapTile{120, 130});
  CHECK(gSLGData.jumpTileParam->scale == 0.8);

  // Now the city lies outside that area and is in sight: qianhui goes, and the same button leaves
  // the map with a request.
  gSLGData.mapDesc[0] = {.coord = MapTile{10, 10}};
  gSLGData.selfCityIsInScreen = true;
  PushEvent(e_event_type_slg_update_self_city_distance);
  CHECK(hud.Skin("left_bottom/slg_anim") == "return_city");
  CHECK_FALSE(hud.HasButton("qianhui"));
  hud.Press("slg");
  CHECK(WaitingRequests() == Numbers{6002});
}

TEST_CASE_FIXTURE(HudGame, "the strip lists the troops that are out, and behind them the offer of more") {
  StandInFor(WindowId::WelfareMain);
  const Seen hud = Enter({HUD}, SCENE_TYPE::SCENE_SLG_UNION);
  UpdateSomeSLGTroops({{.troopId = 1, .state = SLGTroopState::idling}});
  // An idle troop is not out, and without any that is, the offer is missing too.
  CHECK(hud.RowCount() == 0);
  UpdateSomeSLGTroops({{.troopId = 4, .state = SLGTroopState::backing, .marchId = 9},
                       {.troopId = 2, .state = SLGTroopState::battling, .marchId = 8}});
  // Two troops and the offer behind them. The one in battle comes first although it was told
  // second.
  REQUIRE(hud.RowCount() == 3);
  CHECK(hud.Row(0).Skin("card_anim/state_anim") == "attack");
  CHECK(hud.Row(1).Skin("card_anim/state_anim") == "move");
  hud.Row(1).Press("card");
  CHECK(gSLGData.jumpTroopId == 4);
  hud.Row(2).Press("card");
  CHECK(IsWindowShow(WindowId::WelfareMain));

  EventGame::GivenEvent(ActivityType::monthCard, {.monthCard = MonthCardDetail{}});
  // The event is there but without a bought card, so the offer stays.
  CHECK(hud.RowCount() == 3);
  ServerSends(13990, Message13990{});  // a purchase is complete
  // A purchase makes the HUD fetch the event again. The reply has an active card, which removes
  // the offer and leaves the two troops.
  Answer<Protocol2101>({.activities = {{.activityId = 7, .monthCard = MonthCardDetail{{{5, true, 1ms}}}}}});
  CHECK(hud.RowCount() == 2);
}

}  // namespace
}  // namespace game
