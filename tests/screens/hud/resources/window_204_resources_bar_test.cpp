/*
 * Checks the resource bar: which counters it shows and where, whose look it wears, how its numbers
 * move and when it closes. Windows dress the bar by opening it with ResourcesBarParams, which name
 * the skin and the opener; the bar keeps track of its openers and falls back to an earlier look
 * when one closes. The amounts come from small::player and the item records, but a counter may lag
 * behind them until the flying resources have landed.
 */
#include "shared/hud/window_204_resources_bar.h"
#include "host/event_classes.h"
#include "host/small/library.h"
#include "host/small/world/world_map.h"
#include "protocol/module_12_building.h"
#include "records/alliance/data_corps_battle.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_corps_config.h"
#include "tables/ct_corps_war_stage.h"
#include "tests/screens/hud/hud_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;
using HostEvent = host::EVENT_TYPE;

constexpr WindowId Bar = WindowId::ResourcesBar;

Seen Counter(std::string_view name) { return Seen(Bar).At(fmt::format("right_top/{}_anim", name)); }

/// Those in sight, from right to left, with their x.
std::string Places() {
  // Sorted by falling x, so the rightmost comes first. Two counters at the same x would overwrite
  // each other, and one would be missing from the text.
  std::map<double, std::string, std::greater<>> shown;
  for (const char* name : {"gold", "wood", "oil", "iron", "diamond"}) {
    if (Counter(name).Shows("")) shown[Counter(name).Node().getPosition().x] = name;
  }
  std::string text;
  // The minus sign belongs to x: "diamond-45" is the diamond counter at x = -45.
  for (const auto& [x, name] : shown) text += fmt::format("{}{} ", name, x);
  return text;
}

TEST_CASE_FIXTURE(HudGame, "in a scene without a bar it goes with the last window that needs it") {
  bool isOfScene = true;
  UseRealWindows({Bar});
  // Doctest runs the whole test once for each subcase, so the three scenes do not affect one
  // another.
  SUBCASE("the city has its own") { Enter({Bar}); }
  SUBCASE("a map has opened one") {
    small::EnterScene(host::SCENE_TYPE::SCENE_CORPS_BATTLE4);
    OpenWindow(Bar);
  }
  SUBCASE("a battle has none") {
    small::EnterScene(host::SCENE_TYPE::SCENE_BATTLE);
    isOfScene = false;
  }
  StandInForAll({WindowId::WelfareMain, WindowId::PlayerBag});
  for (const WindowId window : {WindowId::WelfareMain, WindowId::PlayerBag}) {
    OpenWindow(window);
    // Naming the opener ties the bar to that window. In the battle the bar lives just as long as
    // one of the two is open.
    OpenWindow(ResourcesBarParams{.opener = window});
  }
  CloseWindow(WindowId::WelfareMain);
  Wait(100ms);
  CHECK(IsWindowShow(Bar));
  CloseWindow(WindowId::PlayerBag);
  Wait(100ms);
  CHECK(IsWindowShow(Bar) == isOfScene);
}

TEST_CASE_FIXTURE(HudGame, "the counters close up, and a window can choose which there are") {
  ResourcesBar::UpdateViewSkin(WindowId::HUD, "mall");  // before there is a bar
  small::player.lockedResources = {ResourceIcon::Iron};
  Enter({Bar});
  // The locked iron leaves no gap: the other four stand 75 apart, from -45 to -270.
  CHECK(Places() == "diamond-45 oil-120 wood-195 gold-270 ");
  // Flying diamonds head for this very node, so the address has to match, not just the position.
  CHECK(small::anchors.flyTargets.at(ResourceIcon::Diamond) == &Counter("diamond").Node("icon"));
  ResourcesBar::UpdateHudSkin(WindowId::HUD, {ResourceType::Diamond, ResourceType::Gold});
  CHECK(Places() == "diamond-45 gold-120 ");
  ResourcesBar::UpdateViewSkin(WindowId::HUD, "rice_noodles");
  // The start of a building refreshes the bar, which must not bring back the diamond this look
  // leaves out.
  PushEvent(HostEvent::e_event_building_build_start);
  CHECK(Places() == "oil-120 wood-195 gold-270 ");
}

TEST_CASE_FIXTURE(HudGame, "the bar has the look of the last window that has dressed it and is still open") {
  const Seen bar = Enter({Bar});
  StandInForAll({WindowId::HeroArena, WindowId::PayMall});
  const auto open = [](WindowId window, const char* skin) {
    OpenWindow(window);
    OpenWindow(ResourcesBarParams{.skinName = skin, .opener = window});
  };
  const auto close = [&](WindowId window) {
    CloseWindow(window);
    Wait(20ms);
    return bar.Skin();
  };
  // A second tap dresses the bar again for the same window. It must not leave a second entry, or
  // closing the window once would not bring back the look below.
  for (int taps = 0; taps < 2; ++taps) open(WindowId::HeroArena, "arena");
  for (int taps = 0; taps < 2; ++taps) open(WindowId::PayMall, "mall");
  CHECK(bar.Skin() == "mall");
  CHECK(close(WindowId::PayMall) == "arena");

  open(WindowId::PayMall, "mall");
  ResourcesBar::UpdateViewSkin(WindowId::HeroArena, "recruit");  // which turns to another page below it
  // Without an opener the look belongs to the scene and goes beneath those of the windows,
  // although it came last. It shows once both are closed.
  OpenWindow(ResourcesBarParams{.skinName = "rockover"});        // for the scene
  CHECK(bar.Skin() == "mall");
  CHECK(close(WindowId::PayMall) == "recruit");
  CHECK(close(WindowId::HeroArena) == "rockover");
}

TEST_CASE_FIXTURE(HudGame, "a look counts what its window spends") {
  GivenRows<ct_corps_config>({{CORPS_CONST_KEY::corps_battle_mobility_max, "10"}});
  // The limit of mobility depends on the current stage as well, so its row has to exist.
  GivenRows<ct_corps_war_stage>({{.id = gCorpsBattleData.stage}});
  Enter({Bar});
  const auto dress = [](const char* skin) { OpenWindow(ResourcesBarParams{.skinName = skin}); };
  dress("recruit");
  // With none of the item the counter is hidden; it appears as soon as some arrive.
  CHECK_FALSE(Counter("common_ticket").Shows(""));
  UpdateOneItem({ITEM_TYPES::item_commander_recruit_common, 1'200});
  CHECK(Counter("common_ticket").Says("1200"));

  dress("millionaire_dice");
  // This look counts whichever item it is told to, here the tickets from above.
  ResourcesBar::UpdateItemByID(ITEM_TYPES::item_commander_recruit_common);
  CHECK(Counter("millionaire_dice").Text("numLabel") == "1200");

  dress("corps");
  gCorpsBattleData.player.actValue = 12;
  PushEvent(e_event_type_corps_battle_player_refresh);
  // More than the limit is shown as it is, not cut to 10, and then there is no button to add to
  // it.
  CHECK(Counter("mobility").Text("numLabel") == "12/10");
  CHECK_FALSE(Counter("mobility").Shows("diamond_increase"));
}

TEST_CASE_FIXTURE(HudGame, "a counter counts its way to what has flown in, and a full storage turns yellow") {
  small::player.gold = 500;
  small::player.maxGold = 2'000;
  small::player.wood = 7;  // without a storage
  Enter({Bar});
  const auto width = [](const char* name) { return Counter(name).Node("pipe").getContentSize().width; };
  // 500 of 2,000 fills a quarter of the 400. Wood has no maximum, and its pipe stays empty.
  CHECK(width("gold") == 100);
  CHECK(width("wood") == 0);

  small::player.gold = 2'500;
  // Experience has landed, not gold, so the gold counter must keep its old number although the
  // record has already changed.
  PushEvent(host::event_fly_resource_item_move_end{host::resourceFlyItemType::kResourceFlyItemType_exp});
  Wait(2s);
  CHECK(Counter("gold").Text("numLabel") == "500");
  PushEvent(host::event_fly_resource_item_move_end{ResourceIcon::Gold});
  // Halfway from 500 to 2,500 is 1,500, still below the storage of 2,000, so the pipe is not yet
  // yellow.
  Wait(700ms);
  CHECK(Counter("gold").Text("numLabel") == "1,500");
  CHECK_FALSE(Counter("gold").Shows("pipe_yellow"));
  Wait(1s);
  CHECK(Counter("gold").Text("numLabel") == "2,500");
  CHECK(Counter("gold").Shows("pipe_yellow"));
  // 2,500 of 2,000 would be 500 wide; the pipe stops at its full 400.
  CHECK(width("gold") == 400);
}

TEST_CASE_FIXTURE(HudGame, "the diamonds of a box land one by one, also when the bar is opened anew meanwhile") {
  small::player.diamond = 1'998;
  const Seen bar = Enter({Bar});
  const size_t nodes = bar.Node().getChildren().size();
  // A box of gold first, whose 5 must not end up among the diamonds.
  PushEvent(host::event_world_box{.boxType = ResourceIcon::Gold, .resouceNum = 5});
  PushEvent(host::event_world_box{.boxType = ResourceIcon::Diamond, .resouceNum = 3});
  OpenWindow(Bar);
  Wait(1225ms);
  // One of the three has landed. Opening the bar again must neither jump to the final number nor
  // lose those still on their way.
  CHECK(Counter("diamond").Text("numLabel") == "1,999");
  Wait(1s);
  CHECK(Counter("diamond").Text("numLabel") == "2,001");
  // The flying pictures are children of the bar and have to be gone after landing.
  CHECK(bar.Node().getChildren().size() == nodes);
  // The bar adds to the number it shows and leaves the player's record alone.
  CHECK(small::player.diamond == 1'998);
}

TEST_CASE_FIXTURE(HudGame, "a rich box sends few diamonds, which are worth as much") {
  small::player.diamond = 1;
  const Seen bar = Enter({Bar});
  PushEvent(host::event_world_box{.boxType = ResourceIcon::Diamond, .resouceNum = 1'000'000});
  CHECK(bar.Node().getChildren().size() < 100);
  for (int step = 0; step < 50; ++step) Wait(100ms);
  // However the million is split among the few pictures, the sum has to come out exactly, with no
  // remainder lost.
  CHECK(Counter("diamond").Text("numLabel") == "1,000,001");
}

TEST_CASE_FIXTURE(HudGame, "a resource is explained by what shelters and yields it") {
  const Seen bar = Enter({Bar});
  const auto tipOf = [&](const char* button) {
    bar.Press(button);
    return small::anchors.gameTips.back().tipId;
  };
  small::worldMap.levels = {{.isOccupied = true, .perOutputType = ResourceIcon::Oil}};
  // No shelter stands yet, so the tips are those for a city without one. The braces fix the order
  // of the presses from left to right.
  CHECK(Numbers{tipOf("jinbi"), tipOf("shiyou"), tipOf("gangcai")} == Numbers{1013, 1012, 1019});
  small::city.buildings = {{.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Shelter, .level = 1}};
  // With the shelter built, oil gets another tip: 1006 in place of 1012.
  CHECK(Numbers{tipOf("mucai"), tipOf("shiyou")} == Numbers{1008, 1006});
  // Five presses, five events: a tap on a resource also stops a moving camera on the battle map.
  CHECK(CountEvents(e_event_corps_battle_map_cancel_camera_move) == 5);
}

TEST_CASE_FIXTURE(HudGame, "the tutorial slides the bar out of sight and back") {
  const Seen bar = Enter({Bar});
  const auto height = [&] { return bar.Node("right_top").getPosition().y; };
  const double usual = height();
  PushEvent(host::event_trigger_action_hide_show_main_city_ui_by_part{5, /*hide=*/true, /*slowly=*/true});
  Wait(100ms);
  CHECK(height() == doctest::Approx(usual + 30));
  PushEvent(host::event_trigger_action_hide_show_main_city_ui_by_part{5, false, false});
  Wait(1s);
  // Compared exactly, so that the bar does not drift a little with each hiding.
  CHECK(height() == usual);
}

TEST_CASE_FIXTURE(HudGame, "only a client after 821 fetches the alliance building") {
  Enter({Bar});
  // The second part of the version decides. 830 alone has none and does not count, 821 is still
  // too old, and 822 is the first to ask.
  for (const Numbers& version : {Numbers{830}, {1, 821}, {1, 822}}) {
    small::library.clientVersionNumber = version;
    PushEvent(HostEvent::e_event_build_army_group_resource_update);
  }
  // Answers the one request of the three events; none may be left after it.
  Answer<Protocol1213>({.building = ZULBuilding{.id = 3}});
  CHECK(WaitingRequests().empty());
  CHECK(CountEvents(e_event_army_group_change_shape_success) == 1);
}

}  // namespace
}  // namespace game
