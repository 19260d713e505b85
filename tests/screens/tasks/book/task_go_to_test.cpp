/*
 * Feeds hand-made task rows to TaskGoToFunction in a small simulated city and world map, and
 * checks where the player is led. The result of a call is spread over shared state: the guide
 * data, the building selected in the city, the event log and the open windows. Follow wipes the
 * first three before each call, so that the checks after it speak of that call alone. A task that
 * has to begin in the city waits in gTaskData.taskCfg until the player is there, and the later
 * tests check when it is dropped.
 */
#include "shared/tasks/task_go_to.h"
#include "core/scenes.h"
#include "host/event_classes.h"
#include "host/small/world/scenes.h"
#include "host/small/world/world_map.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_guide.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_item.h"
#include "screens/army/troops/window_800_soldier_upgrade_list.h"
#include "tables/ct_corps_config.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_prop.h"
#include "tests/records/tasks/task_game.h"

namespace game {
namespace {

namespace small = host::small;
using namespace host::BUILDING_MENU_OPERATION;
using namespace host::BUILDING_STATE;
using namespace host::ENUM_BUILDING_MODEL_ID;
using namespace game::BUILDING_MENU_OPERATION;
using host::SCENE_TYPE;

constexpr int64_t mine = 1020;

struct Guided : TaskGame {
  static void Build(const ZULBuilding& building) { small::city.buildings.push_back(building); }
  // A selection or event left over from an earlier call would let a call that does nothing pass,
  // so both are cleared first. gTaskData.taskCfg is not cleared: a waiting task stays until the
  // call itself replaces or drops it.
  static void Follow(int64_t type, int64_t para1 = 0, std::string para2 = "1") {
    ClearUnforcedGuideData();
    small::placement.selected.reset();
    ForgetEvents();
    TaskGoToFunction(ct_chapter_task{.task_type = type, .para1 = para1, .para2 = std::move(para2), .jump_type = 2});
  }
  static bool IsLedToBuild(int64_t modelId) {
    return gUnforcedGuideData.unforcedGuideBuildingModelId == modelId &&
           CountEvents(EVENT_TYPE::e_event_type_task_focus_building_list_button) == 1;
  }
  // Without an operation the guide must name none, as an empty optional equals only another empty
  // one. IsLedToMenu(2) therefore fails when a button of the menu is pointed at.
  static bool IsLedToMenu(int64_t buildingId, std::optional<int64_t> operation = {}) {
    return small::placement.selected == buildingId &&
           gUnforcedGuideData.unforcedGuideBuildingOperationType == operation;
  }
  static int64_t FocusedModel() {
    return LastEvent<host::event_trigger_action_move_and_select_building>().value().m_buildingModelId;
  }
};

TEST_CASE_FIXTURE(Guided, "a player who lacks the building of a task is led to build it") {
  GivenRows<ct_prop>({{.id = 1, .from = mine}});
  // Types 1 and 2 take the model from para1. Type 4 gets there through the prop: row 1 has from =
  // 1020, so that is the building to build. Types 33 and 16 are given no model, and the building
  // follows from the type alone.
  const std::tuple<int64_t, int64_t, std::string, int64_t> cases[] = {
      {1, BUILDING_MODEL_ID_Base, "2", BUILDING_MODEL_ID_Base},
      {2, BUILDING_MODEL_ID_Base, "2,1", BUILDING_MODEL_ID_Base},
      {4, 1, "500", mine},
      {33, 0, "1", BUILDING_MODEL_ID_SoldierCenter},
      {16, 0, "1", BUILDING_MODEL_ID_MarshalCenter}};
  for (const auto& [type, para1, para2, model] : cases) {
    Follow(type, para1, para2);
    CHECK_MESSAGE(IsLedToBuild(model), "type ", type);
  }
  Build({.id = 2, .modelId = mine});
  Follow(5, 1);
  CHECK(FocusedModel() == mine);
}

TEST_CASE_FIXTURE(Guided,
                  "a building at work leads to its bubble, else to a speed-up that is owned, else to its menu") {
  Build({.id = 2, .modelId = mine, .level = 1, .state = kBuildingState_Build});
  Follow(1, mine);
  CHECK(IsLedToMenu(2));

  AddRows<ct_item>({{.ID = 5002, .item_type = "build_speedup"}});
  UpdatePlayerItems({{.itemId = 5002, .count = 1}}, {});
  Follow(1, mine);
  CHECK(IsLedToMenu(2, kBuildingOperation_speedUpItem));

  small::city.Building(2)->state = kBuildingState_Levelup;
  Follow(1, mine);  // it is built already
  CHECK_FALSE(small::placement.selected);

  // The bubble comes before the speed-up: the item from above is still owned, yet the event goes
  // to the bubble and no guide is begun.
  small::city.objects[2].iconState = 1;
  Follow(2, mine, "1,2");
  CHECK(LastEvent<host::event_trigger_move_and_select_building_bubble>());
  CHECK_FALSE(gUnforcedGuideData.isInUnforcedGuide);
}

TEST_CASE_FIXTURE(Guided, "the second building of a kind leads to where it is being built, not to the first") {
  Build({.id = 2, .modelId = mine, .level = 5});
  Build({.id = 3, .modelId = mine, .level = 1, .state = kBuildingState_Build});
  Follow(1, mine, "2");
  CHECK(IsLedToMenu(3));
}

TEST_CASE_FIXTURE(Guided, "an upgrade leads to the building that reaches the level soonest") {
  Build({.id = 1, .modelId = mine, .level = 3});
  Build({.id = 2, .modelId = mine, .level = 5});
  Build({.id = 3, .modelId = mine, .level = 4});
  // The task wants two buildings at level 5, and one is there. Of the others, level 4 is one step
  // short and level 3 is two, so building 3 is chosen.
  Follow(2, mine, "2,5");
  CHECK(IsLedToMenu(3, kBuildingOperation_showUpgradeUI));
  small::city.Building(3)->state = kBuildingState_Build_Busy;  // which keeps it from being upgraded
  Follow(2, mine, "2,5");
  CHECK(IsLedToMenu(3));
}

TEST_CASE_FIXTURE(Guided, "training leads to an empty barracks, else to one with room, else to any") {
  constexpr int64_t barracks = BUILDING_MODEL_ID_AttackArmy, troop = 501;
  GivenRows<ct_country_model>(
      {{.id = barracks, .type = 2, .usa_data_id = 1}, {.id = troop, .type = 1, .usa_data_id = 1}});
  GivenRows<ct_new_buildings>({{.id = 1, .population = 10}});
  GivenRows<ct_new_army>({{.id = 1}});
  small::city.technologies = {{.modelId = troop, .level = 1}};
  Build({.id = 2, .modelId = barracks, .level = 1, .armyModelId = troop, .armyCount = 10});
  Follow(3);
  CHECK(FocusedModel() == barracks);

  // Building 2 is full with 10 of 10, and building 3 has room with 4. Buildings 5 and 6 are empty
  // and would win on that, but their state rules them out.
  Build({.id = 3, .modelId = barracks, .level = 1, .armyModelId = troop, .armyCount = 4});
  Build({.id = 5, .modelId = barracks, .level = 1, .state = kBuildingState_Build});
  Build({.id = 6, .modelId = barracks, .level = 1, .state = kBuildingState_Levelup});
  Follow(32);
  CHECK(IsLedToMenu(3));  // the last two cannot train

  Build({.id = 4, .modelId = barracks, .level = 1});
  Follow(3);
  CHECK(IsLedToMenu(4));
  const auto focus = LastEvent<host::event_trigger_action_focus_ui_node>().value();
  CHECK(focus.m_windowId == 33);
  CHECK(focus.m_nodePathName == "button3");
}

TEST_CASE_FIXTURE(Guided, "a soldier's upgrade opens the armory at him, or leads to the speed-up while it is busy") {
  StandInFor(WindowId::SoldierUpgradeList);
  // The player is given no speed-up item here, and its button is named all the same, unlike for
  // the mine under construction.
  Build({.id = 2, .modelId = BUILDING_MODEL_ID_SoldierCenter, .state = kBuildingState_Build_Busy});
  Follow(6, 501);
  CHECK(IsLedToMenu(2, kBuildingOperation_speedUpItem));
  CHECK_FALSE(IsWindowShow(WindowId::SoldierUpgradeList));

  small::city.Building(2)->state = kBuildingState_Normal;
  Follow(6, 501);
  CHECK(ParamsOf<SoldierUpgradeListParams>().buildId == 2);
  CHECK(ParamsOf<SoldierUpgradeListParams>().sliderId == 501);
}

TEST_CASE_FIXTURE(Guided, "a free hero camp and a carrier plane that has landed are pointed at") {
  Build({.id = 2, .modelId = BUILDING_MODEL_ID_MarshalCenter});
  // The key is the building's id, and the empty garrison under it makes the camp free.
  gHeroCampData.garrisonListCache = {{2, {}}};
  Follow(16);
  CHECK(IsLedToMenu(2, kBuildingOperation_heroCamp));

  for (const int64_t state : {3, 4}) {
    small::city.objects[small::carrierPlaneId].state = state;
    Follow(19);
    CHECK(LastEvent<host::event_trigger_move_and_select_object>().has_value() == (state == 4));
  }
}

TEST_CASE_FIXTURE(Guided, "the way into an alliance leads over the headquarters and the ruin, and is gone only once") {
  StandInFor(WindowId::CorpsJoinOrCreate);
  GivenRows<ct_corps_config>({{.id = CORPS_CONST_KEY::rebuild_base_level, .value = "6"}});
  Follow(17);
  CHECK(LastToast() == "loc_guild_create_tip_level_not_enough(6)");

  // Level 6 just meets the minimum of 6 from the table. The next call then finds no alliance
  // building, and has to return without throwing.
  small::city.Building(1)->level = 6;
  Follow(18);  // the city has no such building
  Build({.id = 2, .modelId = BUILDING_MODEL_ID_ArmyGroup});
  small::city.objects[2].armyGroupState = host::ARMY_GROUP_STATE::kArmyGroupState_Ruined;
  Follow(21);
  CHECK(IsLedToMenu(2, kBuildingOperation_rebuilding));
  CHECK_FALSE(IsWindowShow(WindowId::CorpsJoinOrCreate));

  small::city.objects[2].armyGroupState = host::ARMY_GROUP_STATE::kArmyGroupState_Built;
  gTaskData.taskCfg = ct_chapter_task{.task_type = 39, .jump_type = 2};
  TaskGoToFunction(*gTaskData.taskCfg);
  CHECK(IsWindowShow(WindowId::CorpsJoinOrCreate));
  CHECK_FALSE(gTaskData.taskCfg);
}

TEST_CASE_FIXTURE(Guided, "a guide that begins in the city waits for it, and one on the world map does not") {
  Follow(7);
  Wait();
  REQUIRE(IsInScene(SCENE_TYPE::SCENE_WORLD_MAP));
  CHECK_FALSE(gTaskData.taskCfg);

  // Both tasks begin in the city, so neither starts a guide on the world map. The second takes the
  // place of the first: a single task can wait.
  Follow(1, mine + 1);
  Follow(1, mine, "2");
  CHECK_FALSE(gUnforcedGuideData.isInUnforcedGuide);
  CHECK(gTaskData.taskCfg.value().para1 == mine);
  Wait();
  REQUIRE(IsInScene(SCENE_TYPE::SCENE_MAIN_CITY));
  TaskGoToFunction(gTaskData.taskCfg.value());  // as the HUD does
  CHECK(IsLedToBuild(mine));
  CHECK_FALSE(gTaskData.taskCfg);
}

TEST_CASE_FIXTURE(Guided, "a guide that fails does not wait for the next arrival") {
  // Type 4 looks up prop 77, which this test does not add, so the call throws. The waiting task
  // must be gone even then, or the HUD would run it again at the next arrival.
  gTaskData.taskCfg = ct_chapter_task{.task_type = 4, .para1 = 77, .jump_type = 2};
  CHECK_THROWS(TaskGoToFunction(*gTaskData.taskCfg));
  CHECK_FALSE(gTaskData.taskCfg);
  TakeErrors();
}

TEST_CASE_FIXTURE(Guided, "on the world map the last level that can be attacked is selected, except in the tutorial") {
  small::EnterScene(SCENE_TYPE::SCENE_WORLD_MAP);
  small::worldMap.unlockedAreas = {1};
  small::worldMap.pointsOutOfReach = {5};
  // Levels 1 and 2 can be attacked. Level 3 has only its type against it, 4 is occupied, 5 is out
  // of reach and 6 lies in area 2, which is still locked. The last one left is 2.
  small::worldMap.levels = {
      {.ctCloudId = 1, .type = 1, .areaId = 1}, {.ctCloudId = 2, .type = 2, .areaId = 1},
      {.ctCloudId = 3, .type = 5, .areaId = 1}, {.ctCloudId = 4, .type = 6, .areaId = 1, .isOccupied = true},
      {.ctCloudId = 5, .type = 1, .areaId = 1}, {.ctCloudId = 6, .type = 12, .areaId = 2}};
  small::player.isInGuide = true;
  Follow(8);
  CHECK(small::worldMap.selectedLevel == 0);

  small::player.isInGuide = false;
  Follow(25);
  CHECK(small::worldMap.selectedLevel == 2);
  CHECK(LastEvent<host::event_map_move_level>());

  small::worldMap.unlockedAreas.insert(2);
  WorldSelectPoint();
  CHECK(small::worldMap.selectedLevel == 6);
}

}  // namespace
}  // namespace game
