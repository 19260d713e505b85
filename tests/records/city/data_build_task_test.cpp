/*
 * Checks how the build queues sent by the server are kept and what the host, the HUD and the
 * windows are told about them. The cases feed messages in through ServerSends, mostly by way of
 * GivenQueues, and read the result through the script handler that the host calls and through the
 * record's own queries. Both views rest on gBuildTasks and on the server's time, which decides
 * whether a charged queue has expired. Later cases cover buying a queue, merging partial updates,
 * and passing changed buildings on to the host.
 */
#include "records/city/data_build_task.h"
#include "host/game_queries.h"
#include "host/game_script_handler.h"
#include "host/small/commands.h"
#include "host/small/platform.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "records/city/window_946_build_task.h"
#include "tables/ct_battle_config.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace Handler = host::GameScriptHandler;
using enum BUILD_TASK;
using host::small::city;
using host::small::player;
using Queues = std::vector<BuildQueueRecord>;

// GivenQueues sets the server's clock to this same moment, so tables of queues can be written with
// expiry times before the clock is set.
constexpr milliseconds now = 1'000'000s;
constexpr auto queuesUpdated = EVENT_TYPE::e_event_type_build_queue_update;

BuildQueueRecord Free(int64_t buildingId) { return {.queue = BUILD_QUEUE_FREE, .bid = buildingId}; }
BuildQueueRecord Diamond(int64_t buildingId) { return {.queue = BUILD_QUEUE_DIAMOND, .bid = buildingId}; }
// A queue of this kind is usable until its expiry. With zero or less time left it counts as
// expired, even if a building is still named.
BuildQueueRecord Charge(int64_t buildingId, milliseconds left) {
  return {.queue = BUILD_QUEUE_CHARGE, .bid = buildingId, .expireTime = now + left};
}

void GivenQueues(const Queues& queues) {
  host::small::SetServerTime(now);
  // Cases run in a loop within one game, so the queues of the round before have to be cleared
  // first.
  gBuildTasks = {};
  ServerSends(11101, Message11101{.buildTasks = queues});
}

TEST_CASE_FIXTURE(Game, "the host and the HUD are told which queues are idle, usable and at work") {
  const struct {
    const char* what;
    Queues queues;
    // The queues are numbered 1 free, 2 diamond and 3 charge. When none is idle, the idle queue is
    // given as 1. Building 7 gets the queue that works on it, or else an idle one that is usable:
    // with the charge queue expired, that query no longer falls back on 3.
    int64_t idleQueue, queueOf7, usable, dots, working;
    std::string hud;
  } cases[] = {
      {"none yet", {}, 1, 1, 0, 0, 0, "0/0"},
      {"all idle", {Diamond(0), Free(0)}, 1, 1, 2, 2, 0, "0/2"},
      {"another building's", {Free(5), Diamond(0)}, 2, 2, 2, 1, 5, "1/2"},
      {"all at work", {Free(5), Diamond(6), Charge(7, 1ms)}, 1, 3, 3, 0, 5, "3/3"},
      {"expired, but idle", {Free(5), Diamond(7), Charge(0, 0ms)}, 3, 2, 2, 1, 5, "2/2"},
      {"named twice", {Free(0), Free(7)}, 1, 1, 1, 0, 7, "1/1"},
  };
  for (const auto& test : cases) {
    INFO(test.what);
    GivenQueues(test.queues);
    CHECK(Handler::getBuildIdleQueue() == test.idleQueue);
    CHECK(Handler::getBuildingState(7) == test.queueOf7);
    CHECK(Handler::callbackMaxBuildTask() == test.usable);
    CHECK(GetBuildQueueRedNum() == test.dots);
    CHECK(IsBuildingIdle() == (test.dots > 0));
    CHECK(GetWorkingBuildId() == test.working);
    // With nothing at work the building id is 0, and 0 must not pass for a building that is being
    // worked on.
    CHECK(GetBuildIsWorking(test.working) == (test.working != 0));
    CHECK(GetBuildHUDTxt() == test.hud);
  }
}

TEST_CASE_FIXTURE(Game, "an idle armory adds to the queues' dot") {
  GivenQueues({Free(0)});
  city.buildings = {{.id = 3, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter}};
  // One for the idle queue and one for the armory that has nothing to do. Once the armory is being
  // upgraded, both reasons are gone and the number is 0.
  CHECK(GetBuildQueueRedNum() == 2);
  CHECK_FALSE(GetWorkingBuildQueue());

  GivenQueues({Free(3)});
  city.buildings[0].state = host::BUILDING_STATE::kBuildingState_Levelup;
  CHECK(GetBuildQueueRedNum() == 0);
  // The host expects the object id of the building in its scene, which is not the building id 3
  // that the queue holds.
  CHECK(GetWorkingBuildQueue() == host::SceneManager::GetCurScene()->GetGame()->GetBuildingByGid(1, 3)->GetObjID());
}

TEST_CASE_FIXTURE(Game, "work that finds no queue is offered the next one that the player lacks") {
  StandInFor(WindowId::BuildTask);
  // The diamond queue is offered before the charge queue, and an expired charge queue counts as
  // lacking. In the last row both others are busy, so the charge queue is offered anew.
  const std::pair<Queues, BUILD_TASK> cases[] = {
      {{}, BUILD_QUEUE_DIAMOND},
      {{Free(5), Diamond(0)}, BUILD_QUEUE_CHARGE},
      {{Free(5), Charge(6, 1h)}, BUILD_QUEUE_DIAMOND},
      {{Free(5), Diamond(6), Charge(0, 0ms)}, BUILD_QUEUE_CHARGE},
  };
  for (const auto& [queues, offered] : cases) {
    GivenQueues(queues);
    Handler::callbackBuildTask(7, 2);
    CHECK(ParamsOf<BuildTaskParams>().buildTaskType == offered);
    CHECK(ParamsOf<BuildTaskParams>().buildingId == 7);
    CHECK(ParamsOf<BuildTaskParams>().eventType == WaitingWork::Build);
    CloseWindow(WindowId::BuildTask);
  }
  // One millisecond left still makes the third queue usable. The player owns all three, so there
  // is nothing to offer and a toast takes the window's place.
  GivenQueues({Free(5), Diamond(6), Charge(8, 1ms)});
  Handler::callbackBuildTask(7, 1);
  CHECK_FALSE(IsWindowShow(WindowId::BuildTask));
  CHECK(host::small::toasts.Texts() == Texts{"loc_queue_full"});
}

TEST_CASE_FIXTURE(Game, "the diamond queue is paid for once, when the server has sold it") {
  GivenRows<ct_battle_config>({{232, "300"}});
  player.diamond = 1'000;
  // The callback belongs to a successful purchase; a refusal must neither run it nor take
  // diamonds.
  RequestBuyBuildTask([] { FAIL_CHECK("it was refused"); });
  Refuse<Protocol1211>();
  RequestBuyBuildTask();
  RequestBuyBuildTask();
  CHECK(IsScreenBlocked());
  Answer<Protocol1211>({.buildTask = {Diamond(0)}});
  CHECK(WaitingRequests().empty());
  CHECK(IsBuildQueueUsable(BUILD_QUEUE_DIAMOND));
  // 1000 less the price of 300, taken once although three purchases were asked for: one was
  // refused, and the repeated one was never sent.
  CHECK(player.diamond == 700);
  CHECK(CountEvents(EVENT_TYPE::e_event_resource_diamond_reduce) == 1);
}

TEST_CASE_FIXTURE(Game, "the server's messages replace the queues that they name, unless they report a failure") {
  GivenQueues({Free(0), Diamond(0)});
  const ZULBuilding building{.id = 7, .modelId = 1001, .level = 4, .nation = 2};
  ServerSends(11200, Message11200{.buildTask = {Free(9)}, .building = building}, /*code=*/5);
  CHECK(GetWorkingBuildId() == 0);
  // This message names the free queue alone. The diamond queue has to stay as it was, and is
  // filled by the message after it, which gives "2/2".
  ServerSends(11200, Message11200{.buildTask = {Free(7)}, .building = building});
  ServerSends(21280, Message21280{.buildTask = {Diamond(8)}});
  CHECK(GetBuildHUDTxt() == "2/2");

  host::small::build.operatingSystem = "windows";
  ServerSends(11201, Message11201{.buildTask = {Free(0)}, .building = ZULBuilding{.id = 8}});
  CHECK(GetWorkingBuildId() == 8);
  // GivenQueues counts for one and the three successful messages for the others. The failed one
  // raises no event.
  CHECK(CountEvents(queuesUpdated) == 4);
  // Id, model, level and nation of building 7. The message about building 8 came after the system
  // was switched to windows and has not replaced them.
  CHECK(host::small::crashReport.userValues["last_build_data"] == "7,1001,4,2");
}

TEST_CASE_FIXTURE(Game, "a queue that has ended while the connection was lost is no longer idle") {
  GivenQueues({Free(7), Diamond(8), Charge(0, -1s)});
  REQUIRE(Handler::getBuildIdleQueue() == 3);
  // This message carries the full list, so a queue that is missing from it is dropped, unlike with
  // messages 11200 and 21280. Without an idle queue the answer falls back to 1.
  ServerSends(11101, Message11101{.buildTasks = {Free(7), Diamond(8)}});
  CHECK(Handler::getBuildIdleQueue() == 1);
}

TEST_CASE_FIXTURE(Game, "changed barracks and shapes go to the host, which shows a new shape only in the city") {
  ServerSends(21281, Message21281{.armyBuildings = {{.id = 1, .armyCount = 5}, {.id = 2, .armyCount = 6}}});
  CHECK(city.Building(2)->armyCount == 6);
  CHECK(CountEvents(EVENT_TYPE::e_event_attack_barracks_full_ok) == 1);

  // Resource 1 is gold here: 750 is the new amount and is not added to the old one.
  const Message21282 shapes{.building = {{.id = 1, .level = 2}, {.id = 2, .flag = 1}}, .resources = {{1, 750}}};
  ServerSends(21282, shapes);
  CHECK(city.Building(1)->level == 2);
  CHECK(player.gold == 750);
  CHECK(CountEvents(EVENT_TYPE::e_event_army_group_change_shape_success) == 2);

  host::small::EnterScene(host::SCENE_TYPE::SCENE_CITY_LAYOUT);
  ServerSends(21282, shapes);
  // The shapes were sent twice but the effect was ordered once, by the message that arrived in the
  // city.
  CHECK(host::small::commands.Named("DoChangeEffect") == Texts{"DoChangeEffect(1, 7)"});
}

}  // namespace
}  // namespace game
