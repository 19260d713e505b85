/*
 * Taps buildings in a city and checks the menu that opens around them: which buttons it offers,
 * where it stands, and what pressing one does. MenuGame puts the building under test in as number
 * 7, and its skins are read in button order. A press ends in a window, a toast, a request or an
 * "operation" command to the host, and the tests count those commands. The later tests add the
 * tutorial and the soft guide, which share the guide layer and the menu lock on the host's bridge,
 * so the order of selecting, focusing and pressing matters there.
 */
#include "core/enums.h"
#include "host/event_classes.h"
#include "host/small/screen/camera.h"
#include "records/city/data_city_layout.h"
#include "records/city/window_301_item_speedup.h"
#include "records/player/data_guide.h"
#include "screens/city/buildings/building_operations.h"
#include "tests/screens/city/city_game.h"

namespace game {
namespace {

using namespace host::ENUM_OBJECT_TYPE;
using host::SCENE_TYPE;
using host::small::ObjectScript;

// Knows a tower with a garrison from level 10 and four more models, and starts in the main city,
// where the menu can open. The models and tables have to be given before the scene is entered.
struct MenuGame : CityGame {
  MenuGame() {
    GivenModel(tower, {}, /*garrisonLevel=*/10);
    for (const int64_t model : {BUILDING_MODEL_ID_AttackArmy, BUILDING_MODEL_ID_SoldierCenter,
                                BUILDING_MODEL_ID_ArmyGroup, BUILDING_MODEL_ID_Commander_Center}) {
      GivenModel(model);
    }
    // Row 1 is the price of 5000 that the rebuilding test pays. The other row's 4 equals the level
    // that CityGame gives the headquarters.
    GivenTable("ct_corps_config", fmt::format("id,value\n1,5000\n{},4\n", CORPS_CONST_KEY::rebuild_base_level));
    EnterScene(SCENE_TYPE::SCENE_MAIN_CITY);
  }

  /// As building 7.
  static Seen Select(ZULBuilding building, ObjectScript script = {}) {
    building.id = 7;
    // Keeps the headquarters in front and drops whatever else stood in the city, so calls don't
    // build on one another. Building 7 is therefore always at index 1 afterwards.
    city.buildings = {city.buildings.front(), building};
    city.objects[7] = script;
    Tap(7);
    return Menu();
  }
  static Seen Menu() {
    // The animation and the visibility are those of the window node's first child, so the menu can
    // be read even while it is hidden.
    return Seen(View(static_cast<host::NEAnimNode&>(*Seen(WindowId::BuildingMenu).Node().getChildren().at(0))));
  }

  // The animation's name is the number of buttons: with "3" the skins of button1, button2 and
  // button3 are joined by spaces. A name that isn't a number makes stoi throw.
  static std::string Skins(const Seen& menu) {
    Texts skins;
    for (int number = 1; number <= std::stoi(menu.Animation()); ++number)
      skins.push_back(menu.Skin(fmt::format("button{}", number)));
    return fmt::format("{}", fmt::join(skins, " "));
  }
  // Counts since the test began, so a later check includes the operations of earlier presses.
  static size_t HandedBack() { return commands.Named("operation").size(); }
};

TEST_CASE_FIXTURE(MenuGame, "the menu offers what the building's state and kind allow") {
  constexpr int64_t base = BUILDING_MODEL_ID_Base, barracks = BUILDING_MODEL_ID_AttackArmy;
  constexpr int64_t armory = BUILDING_MODEL_ID_SoldierCenter, hall = BUILDING_MODEL_ID_ArmyGroup;
  // One row per situation, with the skins in button order. The tower shows both limits: at level
  // 9, below its garrison level of 10, it gets hud_arrayinghui, and at 12 hud_arraying without
  // jianzhushengji. The hall keeps jianzhushengji at 12. The object's script can replace the whole
  // choice, as the obstacle does.
  const struct {
    int64_t model, level, state;
    ObjectScript script;
    std::string skins;
  } cases[] = {
      {base, 4, kBuildingState_Normal, {}, "info jianzhushengji xuanzeguojia"},
      {base, 4, kBuildingState_Levelup, {}, "guanbi xuanzeguojia_hui speed"},
      {tower, 9, kBuildingState_Normal, {}, "info jianzhushengji hud_arrayinghui"},
      {tower, highestLevel, kBuildingState_Normal, {}, "info hud_arraying"},
      {tower, 10, kBuildingState_Levelup, {}, "guanbi speed"},
      {tower, 1, kBuildingState_Build_Busy, {.type = OBJECT_BUILDING_SUPER_WEAPON}, "guanbi zuanshigoumai"},
      {tower, 1, kBuildingState_Build, {.type = OBJECT_ELITE_ARMY}, "guanbi speed hero_shangzhen elite_equip"},
      {barracks, 1, kBuildingState_Normal, {}, "info jianzhushengji zaobing"},
      {barracks, 1, kBuildingState_Build_Busy, {}, "guanbi zaobing speed"},
      {barracks, 1, kBuildingState_Normal, {.type = OBJECT_OBSTACLE}, "chanzi"},
      {barracks, 1, kBuildingState_Normal, {.type = OBJECT_PATROL_CAMP}, "info jianzhushengji"},
      {armory, 1, kBuildingState_Levelup, {}, "guanbi speed jinrushangdian"},
      {armory, 1, kBuildingState_Build_Busy, {}, "guanbi jinrushangdian speed"},
      {hall, 1, kBuildingState_Normal, {.armyGroupState = 1}, "juntuanchongjian"},
      {hall, 1, kBuildingState_Build, {}, "guanbi juntuan speed"},
      {hall, highestLevel, kBuildingState_Normal, {.armyGroupState = 3}, "info jianzhushengji juntuan juntuanqiehuan"},
  };
  for (const auto& test : cases) {
    CHECK(Skins(Select({.modelId = test.model, .level = test.level, .state = test.state}, test.script)) == test.skins);
  }

  // From here the headquarters are at 3 and the tutorial is running. Together these take
  // xuanzeguojia from the headquarters and zaobing from the barracks.
  city.buildings.front().level = 3;
  player.isInGuide = true;
  CHECK(Skins(Select({.modelId = base, .level = 3})) == "info jianzhushengji");
  CHECK(Skins(Select({.modelId = barracks, .level = 1, .state = kBuildingState_Build_Busy})) == "guanbi speed");
  // An empty id is a tap on no building, which hides the menu node but leaves it there to be read.
  Tap({});
  CHECK_FALSE(Menu().Node().isVisible());
}

TEST_CASE_FIXTURE(MenuGame, "in the layout scene the menu only stores, and stays away in delete mode") {
  EnterScene(SCENE_TYPE::SCENE_CITY_LAYOUT);
  CHECK(Skins(Select({.modelId = BUILDING_MODEL_ID_ArmyGroup, .level = 1}, {.armyGroupState = 1})) == "removehui");
  CHECK(Skins(Select({.modelId = tower, .level = 1})) == "remove");
  gCityLayoutData.viewState = CityLayoutMode::Delete;
  CHECK_FALSE(Select({.modelId = tower, .level = 1}).Node().isVisible());
}

TEST_CASE_FIXTURE(MenuGame, "an operation goes back to the host unless it was refused or is the game layer's alone") {
  StandInFor(WindowId::HeroesRecruit);
  Select({.modelId = BUILDING_MODEL_ID_Commander_Center, .level = 1}).Press("operation", {.id = 3});
  CHECK(IsWindowShow(WindowId::HeroesRecruit));
  // The id of an operation is the button's number. These headquarters show guanbi,
  // xuanzeguojia_hui and speed, so 2 is the choice of nation, which is refused with a toast.
  Select({.modelId = BUILDING_MODEL_ID_Base, .level = 4, .state = kBuildingState_Levelup})
      .Press("operation", {.id = 2});
  CHECK(LastToast() == "loc_change_nation_limited");
  CHECK(HandedBack() == 0);

  StandInFor(WindowId::ItemSpeedup);
  // The upgrading headquarters are still selected as building 7, so the third button is speed and
  // the window receives id 7.
  Menu().Press("operation", {.id = 3});
  CHECK(ParamsOf<ItemSpeedupParams>().id == 7);
  Select({.modelId = tower, .level = 9}).Press("operation", {.id = 3});
  CHECK(LastToast() == "loc_building_garrison_unlock(10)");
  // These are the two presses made since the count stood at 0. The tower's goes to the host even
  // though it also raised a toast.
  CHECK(HandedBack() == 2);
}

TEST_CASE_FIXTURE(MenuGame, "the alliance building is rebuilt after a question, for its price") {
  player.gold = 6'000;
  Select({.modelId = BUILDING_MODEL_ID_ArmyGroup, .level = 1}, {.armyGroupState = 1}).Press("operation", {.id = 1});
  CHECK(Seen(WindowId::ConfirmDialog).Says("loc_confirm{N}{T=rich/consume_gold_09.png} {C=#ffffff}5000"));
  // Nothing may be sent while the question is open. After confirmation and answer, 6000 less the
  // price of 5000 leaves 1000.
  CHECK(WaitingRequests().empty());
  Confirm();
  Answer<Protocol1209>();
  CHECK(player.gold == 1'000);
}

TEST_CASE_FIXTURE(MenuGame, "the menu follows its building, the zoom and what the building has made") {
  GivenTable("ct_host_stat", fmt::format("model_id,level,kind,value\n{},0,3010,5\n", tower));
  const Seen menu = Select({.modelId = tower, .level = 1, .x = 10, .y = 20});
  CHECK(menu.Node().getPosition() == host::Point{160, 308});
  CHECK(menu.Skin("button3") == "mucai1");

  city.objects[7].outputState = 3;
  // Index 1 is building 7. Position, zoom and output state are changed without an event, so the
  // menu has to notice them in its own frame update, for which one frame is advanced.
  city.buildings[1].y = 0;
  host::small::SetCamera({.scale = 2});
  host::small::AdvanceFrames(1);
  CHECK(menu.Skin("button3") == "mucai2");
  CHECK(menu.Node().getScale() == doctest::Approx(0.85));
  // 95 times 0.85 is 80.75, plus 12 is 92.75, times 0.85 is about 78.84, and less 12 gives about
  // 66.84.
  CHECK(menu.Node().getPosition().y == doctest::Approx(-12 + (12 + 95 * 0.85) * 0.85));
}

TEST_CASE_FIXTURE(MenuGame, "a building that is being placed has its name where the layout has it") {
  const host::Point ownPlace = Menu().Node("buildInfo").getPosition();
  CHECK(Select({.modelId = tower, .level = 1}).Node("buildInfo").getPosition() != ownPlace);
  // Has to follow Select, which would drop this building from the city again. Its special id marks
  // it as being placed, and the name then returns to the position it had before any selection.
  city.buildings.push_back({.id = host::DataBuilding::highestIdWhilePlaced, .modelId = tower, .level = 1});
  Tap(city.buildings.back().id);
  CHECK(Menu().Node("buildInfo").getPosition() == ownPlace);
}

TEST_CASE_FIXTURE(MenuGame, "during the tutorial only the button that it points at acts") {
  player.isInGuide = true;
  const Seen menu = Select({.modelId = tower, .level = 9});
  Wait(2s);
  CHECK(LastEvent<host::event_trigger_event_building_operation_show>()->m_buildingLevel == 9);
  // Made before the tutorial has named a button, so it must do nothing; the count of 0 further
  // down covers this press as well as the one on event1.
  menu.Press("operation", {.id = 3});
  PushEvent(host::event_trigger_action_focus_building_operation_button{3});
  CHECK(host::small::bridge.isBuildingMenuLocked);
  host::small::PressButton(menu.Node("event1"), "operation", 1);
  CHECK(HandedBack() == 0);

  // The button that was pointed at passes its operation on, saves the tutorial step and swaps the
  // menu lock for a locked screen.
  host::small::PressButton(menu.Node("event3"), "operation", 3);
  CHECK(HandedBack() == 1);
  CHECK(commands.Contains("saveGuideStepValue()"));
  CHECK(Guide()->isLockScreen());
  CHECK_FALSE(host::small::bridge.isBuildingMenuLocked);
}

TEST_CASE_FIXTURE(MenuGame, "after a tap that came to nothing the tutorial points at the same operation, or at none") {
  player.isInGuide = true;
  const Seen menu = Select({.modelId = tower, .level = 9});
  PushEvent(host::event_trigger_action_focus_building_operation_button{3});
  host::small::PressButton(menu.Node("event3"), "operation", 3);
  // doctest runs the test from the top for each subcase, so this starts as false every time, and
  // the checks at the end serve all three outcomes.
  bool pointsAgain = false;
  SUBCASE("a request has failed") {
    TellOfFailedRequest(0);
    pointsAgain = true;
  }
  SUBCASE("it has, and the menu is another building's") {
    city.buildings.push_back({.id = 8, .modelId = tower, .level = 9});
    Tap(8);
    TellOfFailedRequest(0);
  }
  // With no request there is no failure to wait for, so time alone has to release the screen, and
  // the tutorial doesn't point at the button again.
  SUBCASE("nothing was sent") { Wait(6s); }
  CHECK_FALSE(Guide()->isLockScreen());
  CHECK((Guide()->getFocusButtonNode().get() == &menu.Node("event3")) == pointsAgain);
  CHECK(host::small::bridge.isBuildingMenuLocked == pointsAgain);
}

TEST_CASE_FIXTURE(MenuGame,
                  "who has left the city while the tutorial points at an operation can select a building again") {
  player.isInGuide = true;
  Select({.modelId = tower, .level = 9});
  PushEvent(host::event_trigger_action_focus_building_operation_button{3});
  // Left empty so that the same ending also runs with the player's records kept. In both cases
  // entering the scene again must clear the lock, or no building could be selected.
  SUBCASE("after a lost connection") {}
  SUBCASE("as another player") { ResetPlayerRecords(); }
  EnterScene(SCENE_TYPE::SCENE_MAIN_CITY);
  CHECK_FALSE(host::small::bridge.isBuildingMenuLocked);
}

TEST_CASE_FIXTURE(MenuGame, "the soft guide points at the button of its operation, in the menu of its building") {
  const Seen menu = Select({.modelId = tower, .level = 1});
  // The same model and level as building 7, so the guide can tell them apart by the object alone.
  // It stays silent in this one's menu and points at button2 once 7 is tapped.
  city.buildings.push_back({.id = 8, .modelId = tower, .level = 1});
  GuideToBuildingMenu(GetSceneGame()->GetObjIdByBuildId(7),
                      host::BUILDING_MENU_OPERATION::kBuildingOperation_showUpgradeUI);
  Tap(8);
  CHECK_FALSE(Guide()->getFocusButtonNode());
  Tap(7);
  CHECK(Guide()->getFocusButtonNode().get() == &menu.Node("button2"));
}

}  // namespace
}  // namespace game
