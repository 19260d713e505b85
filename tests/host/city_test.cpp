/*
 * Checks the player's city: upgrades, construction, training and research with their costs, then
 * the scene's objects and the layout editor. A test calls the game's functions or pushes the event
 * that a menu or dialog would send, moves the clock by hand, and reads the records in city, the
 * balances in player and the latest events. The scene's objects are derived from the records, so a
 * test may change a record directly. Tests start from the fixture's three buildings unless they
 * set their own.
 */
#include "host/data_world_map.h"
#include "host/node.h"
#include "host/small/library.h"
#include "host/small/screen/camera.h"
#include "host/small/screen/touch.h"
#include "protocol/game_data.h"
#include "tests/host/stores.h"

namespace host {
namespace {
using namespace std::chrono_literals;
using namespace BUILDING_MENU_OPERATION;
using namespace BUILDING_STATE;
using namespace ENUM_INFOTIP_TYPE;
using enum EVENT_TYPE;
using small::city;
using small::player;

struct City : Stores {
  // Building 2 starts with 15 riflemen and free room for 5 more, and the training tests count on
  // that.
  City() {
    city.buildings = {{.id = 1, .modelId = base, .level = 1},
                      {.id = 2, .modelId = barracks, .level = 1, .x = 5, .armyModelId = rifleman, .armyCount = 15},
                      {.id = 3, .modelId = armory, .level = 1, .x = 9}};
  }
  // Stands in for a choice in the building's menu. The 1 selects the player's own objects, and the
  // building is looked up under the id it has at this moment, which matters while a new one still
  // has its temporary id.
  static void Operate(int64_t buildingId, int64_t operation) {
    Push(event_building_operation_back{CurrentGame().GetBuildingByGid(1, buildingId), operation});
  }
  event_message_box_resource_not_enough Shortage() const {
    return opened.at(WINDOW_TYPE::WINDOW_RESOURCE_NOT_ENOUGH).As<event_message_box_resource_not_enough>();
  }
};

TEST_CASE_FIXTURE(City, "A building that is written back keeps the fields that the schema does not name") {
  const std::string unknown = "\xA0\x06\x07";  // field 100 holds 7
  // Encoded messages can be joined end to end, so the appended bytes count as part of the
  // building. If they were dropped, writing a record back would erase data that the schema does
  // not know.
  GameScriptDataCenter::UpdateBuilding(pb::encode(game::ZULBuilding{.id = 1, .modelId = base, .level = 3}) + unknown);
  const auto list = pb::decode<game::ZULBuildingList>(GameScriptDataCenter::GetBuidlingsByModelID(base));
  REQUIRE(list.allBuildings.size() == 1);
  CHECK(list.allBuildings[0].level == 3);
  CHECK(list.allBuildings[0].unknownFields == unknown);
  CHECK_THROWS(GameScriptDataCenter::UpdateBuilding("\x08"));
  // The record was replaced under its id and not added, and the message that could not be decoded
  // left nothing behind.
  CHECK(city.buildings.size() == 3);
}

TEST_CASE_FIXTURE(City, "A model's levels end where another nation's begin, and its stats follow the level") {
  CHECK(DataBuilding::getBuildingMaxLevel(base) == 3);
  CHECK(DataBuilding::getBuildingMaxLevel(tower) == 1);
  CHECK(DataBuilding::getBuildingMaxLevel(9999) == 0);
  CHECK(DataBuilding::GetBuildingDataByGroupID(base, 2)->intValue("hp") == 1100);
  // A level without a row and a group that is no building both give null, so callers have to check
  // before they read.
  CHECK_FALSE(DataBuilding::GetBuildingDataByGroupID(base, 9));
  CHECK_FALSE(DataBuilding::GetBuildingDataByGroupID(rifleman, 1));
  CHECK(DataBuilding::GetBuildingName(tower) == "loc_tower");

  CHECK(DataBuilding::getBuildingInfoData(base, 1, 1) == Stats{{1, 1000}, {2, 50}, {3001, 1000}, {3002, 50}});
  CHECK(DataBuilding::getBuildingInfoData(base, 1, 3).at(INFOTIP_BUILD_EXP) == 80);
  CHECK(DataBuilding::getBuildingInfoData(tower, 1, 1).at(INFOTIP_BULLET_PERSECOND_DAMAGE) == 15);
  // Set after the checks above, because the script's answer takes the place of the table's value.
  // The tower's row is 20, so for building 7 the sum is 20 * 100 + 7 = 2007.
  GameScriptHandler::getBuildOrArmyInfoBase = [](int64_t row, int64_t, bool, int64_t, int64_t building, int64_t) {
    return row * 100 + building;
  };
  CHECK(DataBuilding::getBuildingInfoData(tower, 1, 1, 0, 0, 7).at(INFOTIP_BUILD_HP) == 2007);
}

TEST_CASE_FIXTURE(City, "An upgrade is paid once and ends at its time") {
  player = {.wood = 1200, .oil = 100};
  // An upgrade of the base costs 500 wood and 40 oil. The second call finds it busy and takes
  // nothing, though the remaining 700 and 60 would pay for it again.
  DataBuilding::upgradeOneBuilding(1);
  DataBuilding::upgradeOneBuilding(1);
  CHECK(player.wood == 700);
  CHECK(player.oil == 60);
  CHECK(Last<event_building_upgrade_start>().m_lBuildingId == 1);

  // The subcases stop one second short of the end, and the second that follows them crosses it.
  SUBCASE("as it was planned") { small::Advance(599s); }
  SUBCASE("as the server has shortened it") {
    game::ZULBuilding helped = *city.Building(1);
    // Of the planned 600 seconds 60 are left, so 59 stop just before the end. The record is copied
    // and sent back whole, since an update replaces it.
    helped.completeTime -= 9min;
    GameScriptDataCenter::UpdateBuilding(pb::encode(helped));
    small::Advance(59s);
  }
  SUBCASE("although the clock was set back") {
    // The end is a point in server time, so setting the clock back by 60 seconds stretches the
    // wait from 600 to 660.
    small::SetServerTime(small::ServerTime() - 1min);
    small::Advance(659s);
  }
  CHECK(DataBuilding::GetPlayerHQLevel() == 1);
  small::Advance(1s);
  CHECK(Last<event_trigger_event_building_up_to_level>().m_buildingLevel == 2);
  // The client's own notice of the end comes after the clock has finished the upgrade. It must add
  // neither a level nor a second complete event.
  DataBuilding::buildingUpdateEndClientHandle(1);
  small::Advance(1h);
  CHECK(DataBuilding::GetPlayerHQLevel() == 2);
  CHECK(Count(e_event_building_upgrade_complete) == 1);
}

TEST_CASE_FIXTURE(City, "A shortage takes nothing and opens its dialog, from which diamonds buy what is missing") {
  // The upgrade needs 500 wood, so 101 are missing, and buying them takes 3 diamonds: 2 are too
  // few.
  player = {.wood = 399, .oil = 100, .diamond = 2};
  DataBuilding::upgradeOneBuilding(1);
  // The dialog carries the whole price and not the missing part.
  CHECK(Shortage().costWood == 500);
  // The answer refers to the dialog by the ids taken from it. It can be sent twice, since the
  // first attempt fails for want of diamonds and changes nothing.
  const event_building_message_back withDiamonds{Shortage().eventId, Shortage().buildingId};
  Push(withDiamonds);
  CHECK(small::commands.Contains("askPlayerWhetherBuyDiamond()"));
  CHECK(player.oil == 100);
  CHECK(city.Building(1)->state == kBuildingState_Normal);

  player.diamond = 13;
  Push(withDiamonds);
  // The 399 wood in stock are used up first and the purchase covers the rest. 13 - 3 leaves 10
  // diamonds, exactly what finishing the remaining 599 seconds costs.
  CHECK(player.wood == 0);
  CHECK(player.diamond == 10);
  small::Advance(1s);
  CHECK(DataBuilding::getBuildingOperationSpeedupDiamond(1) == 10);
  DataBuilding::speedupUpgradeOperation(1);
  CHECK(player.diamond == 0);
  CHECK(DataBuilding::GetPlayerHQLevel() == 2);
  CHECK(Last<event_building_message_back>().operationId == int64_t(e_event_building_message_back_speedup_upgrade));
}

TEST_CASE_FIXTURE(City, "A new building counts once it is confirmed, and waits for a free queue") {
  // A building that is being placed goes by this temporary id until its construction starts; then
  // it gets the next free one, 4.
  constexpr int64_t placed = DataBuilding::highestIdWhilePlaced;
  std::vector<int64_t> offered;
  GameScriptHandler::callbackBuildTask = [&](int64_t building, int64_t order) { offered = {building, order}; };
  player = {.wood = 600, .oil = 40};
  DataBuilding::upgradeOneBuilding(1);
  DataBuilding::AddPlayerBuilding(barracks, 1, 1);
  // The second placement replaces the first, so there are 4 records and not 5.
  DataBuilding::AddPlayerBuilding(tower, 1, 1);
  CHECK(city.buildings.size() == 4);
  CHECK_FALSE(CurrentGame().GetCurSelectBuild()->DoFreshCurPosition());
  // The base's upgrade holds the one queue. The confirmation is handed to the script's callback
  // instead, and the tower is neither started nor counted.
  Operate(placed, kBuildingOperation_confirmBuild);
  CHECK(offered == std::vector<int64_t>{placed, 2});
  CHECK(DataBuilding::GetBuildingNum(tower) == 0);

  GameScriptHandler::callbackMaxBuildTask = [] { return 2; };
  Operate(placed, kBuildingOperation_confirmBuild);
  CHECK(Last<event_building_net_start_building>().m_buildingId == 4);
  CHECK(CurrentGame().GetCurSelectBuild()->isBusy());
  // Cancelling the base's upgrade must leave the tower's construction alone: an hour later the
  // tower stands, and the base is still at level 1.
  Operate(1, kBuildingOperation_cancelUpgrade);
  small::Advance(1h);
  CHECK(DataBuilding::getFirstBuildingLevel(tower) == 1);
  CHECK(city.Building(4)->state == kBuildingState_Normal);
  CHECK(DataBuilding::GetPlayerHQLevel() == 1);
}

TEST_CASE_FIXTURE(City, "What is cancelled is paid back, but for the troops that are there") {
  player = {.gold = 1000, .wood = 600, .oil = 40};
  // The upgrade takes 500 wood and 40 oil, the research 300 gold. Cancelling gives back the full
  // price of both.
  DataBuilding::upgradeOneBuilding(1);
  DataArmyTechnology::startUpgrade(rifleman);
  CHECK(player.wood == 100);
  CHECK(player.gold == 700);
  Operate(1, kBuildingOperation_cancelUpgrade);
  // Research is cancelled through the building that carries it, the armory, and not through the
  // barracks where the riflemen are.
  Operate(3, kBuildingOperation_soldierCenter_cancelUpgrade);
  CHECK(player.wood == 600);
  CHECK(player.oil == 40);
  CHECK(player.gold == 1000);

  // The barracks has room for 20, so this trains 5 riflemen at 10 gold each. After two seconds two
  // of them are there, and the other three are paid back: 950 + 3 * 10 = 980.
  CHECK(DataBuilding::trainSoldier(2, rifleman));
  CHECK(player.gold == 950);
  small::Advance(2s);
  Operate(2, kBuildingOperation_training_Cancel);
  CHECK(DataBuilding::GetBuildingArmyCount() == std::vector<ArmyCount>{{rifleman, 17}});
  CHECK(player.gold == 980);
}

TEST_CASE_FIXTURE(City, "A training fills the free room of a barracks, and another troop replaces the present one") {
  // The full price would be 5 * 10 = 50 gold; the factor of 0.75 makes it 37.5, and the fraction
  // is dropped.
  small::library.soldierSaleValues[rifleman] = 0.75;
  player.gold = 400;
  CHECK(DataBuilding::GetAttackBarracksState() == 1);
  CHECK(DataBuilding::GetBuildingArmySupplyCount() == std::vector<ArmyCount>{{rifleman, 5}});
  CHECK(DataBuilding::GetAttackBarracksSupplementGoldCost() == 37);
  Push(event_soldier_message_back{int64_t(e_event_soldier_message_back_train_all)});
  CHECK(DataBuilding::GetAttackBarracksState(0) == 2);
  CHECK_FALSE(DataBuilding::trainSoldier(2, rifleman));
  SUBCASE("that is complete") {
    small::Advance(5s);
    CHECK(DataBuilding::GetBuildingArmyCount() == std::vector<ArmyCount>{{rifleman, 20}});
    // Asking clears the notice, so the second call says no.
    CHECK(DataBuilding::checkTrainFinishAtWorldMap());
    CHECK_FALSE(DataBuilding::checkTrainFinishAtWorldMap());
  }
  SUBCASE("that is still in training") {}
  // Three tanks cost 150 gold, and 400 - 37 - 150 leaves 213. Both subcases end with this balance:
  // the riflemen are replaced without repayment, whether their training was complete or not.
  CHECK(DataBuilding::trainSoldier(2, tank));
  CHECK(player.gold == 213);
  // The riflemen are gone as soon as the new training starts, and no tank is ready yet.
  CHECK_FALSE(DataBuilding::hasArmyAvailableAttack());
  small::Advance(65s);
  // 65 seconds are enough for two of the three tanks. Cancelling keeps those two, and the hour
  // after it adds none.
  CHECK(DataBuilding::getShowSoldierNumAtBusyModeByBuildingId(2) == 2);
  Operate(2, kBuildingOperation_training_Cancel);
  small::Advance(1h);
  CHECK(DataBuilding::GetBuildingArmyCount() == std::vector<ArmyCount>{{tank, 2}});

  // The price is for the one tank still missing, and the message below adds it without any time
  // passing.
  player.diamond = DataBuilding::getTrainSpeedupDirectCostDiamond();
  CHECK(player.diamond == 2);
  Push(event_soldier_message_back{int64_t(e_event_soldier_message_back_direct_to_apeedup_all)});
  CHECK(DataBuilding::GetBuildingArmyCount() == std::vector<ArmyCount>{{tank, 3}});
  CHECK(player.diamond == 0);
}

TEST_CASE_FIXTURE(City, "One research runs at a time, within the limits of its technology") {
  using namespace Technology_Upgrade_LimitType;
  const auto limit = DataArmyTechnology::GetTechUpgradeLimitTypeByGroupId;
  player.gold = 1000;
  CHECK(limit(tank) == kTechnologyUpgrade_LimitByMainHQLevel);
  // Refused because of the limit just checked: the balance below shows that nothing but the
  // riflemen's 300 gold was paid.
  DataArmyTechnology::startUpgrade(tank);
  city.technologyNeeds[tank] = {.unlockLevel = {0, 2}};
  CHECK(limit(tank) == kTechnologyUpgrade_LimitByBurracksLevel);
  // The level 2 that is needed is that of the armory, building 3, although the constant speaks of
  // barracks.
  city.Building(3)->level = 2;

  DataArmyTechnology::startUpgrade(rifleman);
  CHECK(player.gold == 700);
  CHECK(pb::decode<game::ZULTechnology>(GameScriptDataCenter::GetCurrentTechnology()).modelId == rifleman);
  CHECK(city.Building(3)->state == kBuildingState_Build_Busy);
  CHECK(limit(tank) == kTechnologyUpgrade_LimitByOtherResearch);

  SUBCASE("until its time is over") { small::Advance(2min); }
  // After an early finish the planned end must have no further effect, and the hour below gives it
  // time to show one.
  SUBCASE("until items have finished it") { DataArmyTechnology::technologyUpLevel(rifleman); }
  small::Advance(1h);
  CHECK(DataArmyTechnology::getTechnologyLevelByGroupID(rifleman) == 2);
  CHECK(city.Building(3)->state == kBuildingState_Normal);
  CHECK(limit(rifleman) == kTechnologyUpgrade_MaxLevel);
  CHECK(limit(tank) == kTechnologyUpgrade_Feasible);
}

TEST_CASE_FIXTURE(City, "The scene's objects follow the records, under ids of their own") {
  // The record goes straight into the store, and its object has to appear without a further call.
  city.buildings.push_back({.id = 4, .modelId = barracks, .level = 6});
  // Of the barracks at levels 1 and 6, the second is the closer to 1000.
  const auto object = CurrentGame().GetNearLevelObjectBuilding(barracks, 1000);
  CHECK(object == CurrentGame().GetBuildingByGid(1, 4));
  CHECK(object->GetObjectType() == ENUM_OBJECT_TYPE::OBJECT_ATTACK_BARRACKS);
  // Objects are numbered apart from records: record id 4 finds no object here, and the selection
  // event carries the object's id.
  CHECK_FALSE(CurrentGame().GetObjectByObjID(4));
  CurrentGame().SelectBuildingByObjId(object->GetObjID());
  CHECK(Last<event_select_build>().m_nBuildID == object->GetObjID());

  Operate(4, kBuildingOperation_remove);
  CHECK(Last<event_select_build>().m_nBuildID == -1);
  // The object can still be held after its record is gone, so a holder has to test GetObjectData
  // for null.
  CHECK_FALSE(object->GetObjectData());
  CHECK_FALSE(CurrentGame().GetObjectByObjID(object->GetObjID()));

  small::enemyCity.ofPlayers[77] = {{.id = 8, .modelId = tower}};
  DataEnemyCity::VisitPlayerCityById(77);
  // The visited city is not there until pending work has been settled. It goes into list 2, apart
  // from the player's own list 1.
  small::Settle();
  REQUIRE(CurrentGame().GetObjectList(2).m_objlist.size() == 1);
  CHECK(CurrentGame().GetObjectList(2).m_objlist[0]->GetModelID() == tower);
}

TEST_CASE_FIXTURE(City, "The layout editor moves copies, and a building dropped on another goes back into the store") {
  // Gives the screen point of a column in row 0. This holds while the camera is at the origin with
  // scale 1, where cell 0 sits at the middle.
  const auto overCell = [](double x) {
    const Size screen = engine::Screen::visibleSize();
    return Point{screen.width / 2 + x * small::cellSize, screen.height / 2};
  };
  small::EnterScene(SCENE_TYPE::SCENE_CITY_LAYOUT);
  // In the editor this takes the building out of the layout and leaves its record alone, which the
  // last check finds at its old place.
  CurrentGame().GetBuildingByGid(1, 3)->DoBeKill();
  CHECK(CurrentGame().GetObjectList(1).m_objlist.size() == 2);
  Push(event_city_layout_create_new_building{3, overCell(7)});
  CHECK(CurrentGame().GetCurSelectBuild()->GetOrigin() == Point{7, 0});
  CHECK_FALSE(CurrentGame().GetCurSelectBuild()->DoFreshCurPosition());

  // Building 2 stands at x = 5. Letting go there is a collision, so the copy goes back into the
  // store instead of being put down.
  Push(event_city_layout_touch_move_from_ui{overCell(5)});
  EventManager::PushEvent_Immiditly(Event::Make(e_event_game_city_unselect_building));
  CHECK(Count(e_event_city_layout_put_building_back) == 1);
  CHECK_FALSE(CurrentGame().GetBuildingByGid(1, 3));

  small::EnterScene(SCENE_TYPE::SCENE_MAIN_CITY);
  CHECK(CurrentGame().GetBuildingByGid(1, 3)->GetOrigin() == Point{9, 0});
}

TEST_CASE_FIXTURE(City, "A tap selects the building under it, and the layout editor lets that one be dragged") {
  // Half a cell is added to aim at the middle of a cell and not at its corner, on the border with
  // its neighbours. The current camera is used, so the point has to be worked out anew after each
  // camera move.
  const auto onScreen = [](Point cell) {
    return small::ToScreen(CurrentGame().GetRenderPosition(cell.x + 0.5, 0, cell.y + 0.5));
  };
  small::city.buildings = {{.id = 1, .modelId = base, .level = 1, .x = 4, .y = 4},
                           {.id = 2, .modelId = tower, .level = 1, .x = 8, .y = 4}};
  small::SetCamera({{50, 20}, 2});
  small::TouchScreen(onScreen({8, 4}));
  CHECK(Last<event_select_build>().m_nBuildID == CurrentGame().GetObjIdByBuildId(2));
  // Outside the editor even the selected building stays where it is.
  small::DragScreen(onScreen({8, 4}), onScreen({9, 6}));
  CHECK(CurrentGame().GetBuildingByGid(1, 2)->GetOrigin() == Point{8, 4});
  CHECK(Count(e_event_click_scene_floor) == 0);
  // The base at (4, 4) does not reach cell 5, so this tap hits bare ground, clears the selection
  // and counts as a click on the floor.
  small::TouchScreen(onScreen({5, 4}));
  CHECK(Last<event_select_build>().m_nBuildID == -1);
  CHECK(Count(e_event_click_scene_floor) == 1);

  small::EnterScene(SCENE_TYPE::SCENE_CITY_LAYOUT);
  // The tap has to come first, because it selects the building that the drag then moves in place
  // of the camera.
  small::TouchScreen(onScreen({8, 4}));
  small::DragScreen(onScreen({8, 4}), onScreen({9, 6}));
  CHECK(CurrentGame().GetBuildingByGid(1, 2)->GetOrigin() == Point{9, 6});
  CHECK(small::camera.position == Point{});
  CHECK(Count(e_event_city_layout_reset_pos) == 0);
  // The base stands on (4, 4), so this drop causes a reset event, which the free cell before did
  // not.
  small::DragScreen(onScreen({9, 6}), onScreen({4, 4}));
  CHECK(Count(e_event_city_layout_reset_pos) == 1);
}

}  // namespace
}  // namespace host
