/*
 * Checks the purchase of the second build queue and the window that lists the queues for building,
 * research and, on the map, gathering. The purchase tests start from BuildTaskParams, which carry
 * the building whose work waits, and look for the event that lets this work go on. The list tests
 * set up city or map records first, then change them by time, events or server messages and read
 * the same rows again. Payment and the start of work are checked apart, since a late reply still
 * costs diamonds but must not start anything.
 */
#include "host/event_classes.h"
#include "protocol/module_39_recharge.h"
#include "protocol/module_60_slg.h"
#include "records/city/data_build_task.h"
#include "records/city/window_946_build_task.h"
#include "records/player/data_guide.h"
#include "records/worldmap/data_slg.h"
#include "tests/screens/city/city_game.h"

namespace game {
namespace {

using enum BUILD_TASK;
using host::small::ServerTime;

struct QueueGame : CityGame {
  QueueGame() {
    // The second queue costs 300 diamonds, which is why 299 are refused and 700 become 400.
    GivenTable("ct_battle_config", "id,value\n232,300\n");
    GivenTable("ct_function_unlock", "ID\n32\n");
    // Four gathering queues exist in all, so a limit of 3 leaves exactly one to buy.
    GivenTable("ct_slg_resource_queue", "id,speed,recharge_id\n1,0,0\n2,60,0\n3,90,0\n4,7300,0\n");
    StandInFor(WindowId::DiamondNotEnough);
  }
};

TEST_CASE_FIXTURE(QueueGame, "the work that has waited goes on when the second queue is bought, which is paid once") {
  player.diamond = 299;
  OpenWindow(BuildTaskParams{BUILD_QUEUE_DIAMOND, 7, WaitingWork::Build});
  Seen(WindowId::BuildTask).Press("mai");
  CHECK(IsWindowShow(WindowId::DiamondNotEnough));
  // The lack of diamonds is found before the question whether to buy is asked.
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));

  player.diamond = 700;
  Seen(WindowId::BuildTask).Press("mai");
  Confirm();
  Answer<Protocol1211>();
  CHECK(player.diamond == 400);
  // One reduction event proves that the price is not taken a second time when the reply arrives.
  CHECK(CountEvents(EVENT_TYPE::e_event_resource_diamond_reduce) == 1);
  CHECK_FALSE(IsWindowShow(WindowId::BuildTask));
  // value() throws if no such event was pushed, so the checks below cannot pass on an empty
  // result.
  const auto resumed = LastEvent<host::event_building_message_back>().value();
  CHECK(resumed.operationId == EventId(host::EVENT_TYPE::e_event_building_message_use_item_back_to_build).number);
  CHECK(resumed.buildingId == 7);
}

TEST_CASE_FIXTURE(QueueGame, "a queue that is bought too late is paid, but begins no work behind the player's back") {
  player.diamond = 700;
  OpenWindow(BuildTaskParams{BUILD_QUEUE_DIAMOND, 7, WaitingWork::Build});
  Seen(WindowId::BuildTask).Press("mai");
  Confirm();
  // The reply is held back beyond the timeout. The test runs once for each subcase, so the player
  // either leaves the scene or reopens the window for building 8 before the reply comes.
  Wait(requestTimeout);
  SUBCASE("in another scene") { EnterScene(host::SCENE_TYPE::SCENE_WORLD_MAP); }
  SUBCASE("when the queue is offered for another building") {
    Seen(WindowId::BuildTask).Press("guanbi");
    OpenWindow(BuildTaskParams{BUILD_QUEUE_DIAMOND, 8, WaitingWork::Build});
  }
  Answer<Protocol1211>();
  CHECK(player.diamond == 400);
  // Work for building 7 must not resume here, nor may the reply be taken as one for building 8.
  CHECK_FALSE(LastEvent<host::event_building_message_back>());
}

TEST_CASE_FIXTURE(QueueGame, "a construction counts down, also in a queue that has expired meanwhile") {
  // In the second queue building 1 is finished after 10 s, but the queue itself expires after 4 s.
  UpdateBuildTaskData({{BUILD_QUEUE_FREE}, {BUILD_QUEUE_CHARGE, 1, ServerTime() + 10s, ServerTime() + 4s}});
  const Seen window = Open(WindowId::BuildQueueTask);
  CHECK(window.Row(0).Says("loc_slg_queue_1(1,2)"));
  CHECK_FALSE(window.Row(1).HasButton("anniu"));
  CHECK(window.Row(2).Says("loc_activate"));
  CHECK(window.Row(3).Text("name_label") == "name1001");
  // At 5 s the queue has expired and about 5 s of work are left. The next wait brings the total to
  // 11 s, past the end of the work, and the row turns empty.
  Wait(5s);
  CHECK(window.Row(3).Text("name_label") == "loc_queue_out_time");
  CHECK(window.Row(3).Text("time_label").starts_with("00:00:0"));
  Wait(6s);
  CHECK(window.Row(3).Text("time_label") == "loc_queue_empty");
}

TEST_CASE_FIXTURE(QueueGame, "without an armory the research leads to building one, from its level on") {
  GivenModel(BUILDING_MODEL_ID_SoldierCenter, {.unlock_level = "5"});
  // The host knows this building, but it is not among city.buildings, so it must not pass for an
  // armory that stands.
  host::DataBuilding::AddPlayerBuilding(BUILDING_MODEL_ID_SoldierCenter, 1, 1);  // still in the player's hand
  Open(WindowId::BuildQueueTask).Row(5).Press("anniu");
  CHECK(LastToast() == "loc_upgradehq_unlock(5)");
  city.buildings[0].level = 5;
  Open(WindowId::BuildQueueTask).Row(5).Press("anniu");
  CHECK(gUnforcedGuideData.unforcedGuideBuildingModelId == BUILDING_MODEL_ID_SoldierCenter);
  CHECK_FALSE(IsWindowShow(WindowId::BuildQueueTask));
}

TEST_CASE_FIXTURE(QueueGame, "a research that ends leaves its queue to the next") {
  city.buildings.push_back({.id = 2, .modelId = BUILDING_MODEL_ID_SoldierCenter, .state = kBuildingState_Build_Busy});
  const Seen window = Open(WindowId::BuildQueueTask);
  CHECK(window.Row(4).Says("loc_slg_queue_2(1,1)"));
  // The state changes before the event is pushed, so that the window finds the research finished
  // when it reacts.
  city.buildings.back().state = kBuildingState_Normal;
  PushEvent(host::EVENT_TYPE::e_event_army_technology_modify);
  CHECK(window.Row(4).Says("loc_slg_queue_2(0,1)"));
  CHECK_FALSE(window.Row(5).HasButton("anniu"));
}

TEST_CASE_FIXTURE(QueueGame, "on the map the gathering queues come first, and a purchase adds one") {
  GivenTable("ct_slg_resource", "id,name,level\n12,mine,3\n");
  EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION);
  // March 51 gets a record below and 52 does not, so the row of 52 shows a time of zero. Three
  // allowed queues and the one on offer make four rows.
  gSLGData.slgGatherQueue = {.limit = 3, .marchId = {51, 52}};
  const SLGMarchRecord gatherer{.id = 51,
                                .state = "garrisoning",
                                .garrisoning = SLGMarchGarrisoning{.pos = MapTile{4, 9}},
                                .tramcar = SLGConfigRow{12}};
  gSLGData.march[51] = gatherer;
  const Seen window = Open(WindowId::BuildQueueTask);
  // The rows are read by index from here on, so a wrong count ends the test at once.
  REQUIRE(window.RowCount() == 4);
  CHECK(window.Row(0).Says("loc_slg_resource_desc_3"));
  CHECK(window.Row(1).Text("name_label") == "loc_slg_queue_11(mine(3))");
  CHECK(window.Row(1).Text("res_anim/position_label") == "loc_slg_map_coordinate(4,9)");
  CHECK(window.Row(2).Text("time_label") == "00:00:00");
  window.Row(1).Press("anniu");
  CHECK(Answer<Protocol6006>().marchId == 51);
  // The message names only the id and the new state, and the row changes from the mine to the way
  // back. The full record sent next brings the mine's name and level back.
  ServerSends(26002, Message26002{.march = {{.id = 51, .state = "backing"}}});
  CHECK(window.Row(1).Text("name_label") == "loc_slg_resource_desc_8");
  ServerSends(26003, Message26003{.march = {gatherer}});
  CHECK(window.Row(1).Text("name_label") == "loc_slg_queue_11(mine(3))");

  window.Row(3).Press("anniu");
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_slg_queue_6(2)"));
  Seen(WindowId::FloatingLayer).Press("buy");
  // An empty subcase gives one run in which the window stays open during the payment.
  SUBCASE("the window waits") {}
  SUBCASE("the window is closed during the payment") { window.Press("guanbi"); }
  CHECK(Answer<Protocol3900>().goodsId == 4);
  ServerSends(13990, Message13990{});
  // The fourth queue becomes usable through this reply, not through the payment message. As the
  // table ends there, the reopened window has nothing left to activate.
  Answer<Protocol6000>({.tramcar = SLGGatherQueue{.limit = 4}});
  CHECK_FALSE(Open(WindowId::BuildQueueTask).Says("loc_activate"));
}

}  // namespace
}  // namespace game
