/*
 * Keeps the state of the build queues as the server last sent it, and answers the questions of the
 * host and the screens from it. Messages enter through BuildTaskPushHandler; those that name
 * queues reach UpdateBuildTaskData, which overwrites the stored records and raises the update
 * event. Questions go through GetBuildQueueState, which is null for a queue that is not stored. A
 * stored queue holds the id of the building it works on, and 0 when it is idle.
 */
#include "records/city/data_build_task.h"
#include "core/config_data_model.h"
#include "core/crash_report.h"
#include "core/guard.h"
#include "core/network.h"
#include "core/scenes.h"
#include "core/text/stringutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "host/data_building.h"
#include "host/game_queries.h"
#include "host/game_script_handler.h"
#include "host/scene_game.h"
#include "protocol/module_11_player.h"
#include "records/city/data_building.h"
#include "records/city/data_city_layout.h"
#include "records/city/window_946_build_task.h"
#include "records/player/data_resource.h"

namespace game {

BuildTaskStore& gBuildTasks = NewRecord<BuildTaskStore>();

namespace {

using enum BUILD_TASK;

constexpr int64_t playerSummary = 11101, workStarted = 11200, workSpedUp = 11201;
constexpr int64_t queuesChanged = 21280, barracksChanged = 21281, shapesChanged = 21282;
constexpr int64_t diamondQueuePriceRow = 232;  // of ct_battle_config
constexpr int64_t noBuilding = 0;              // what an idle queue works on

/// In the order in which the host numbers them, from 1.
constexpr BUILD_TASK allQueues[] = {BUILD_QUEUE_FREE, BUILD_QUEUE_DIAMOND, BUILD_QUEUE_CHARGE};

// A queue that is not stored is on nothing, not even on noBuilding, so it counts neither as idle
// nor as working.
bool IsQueueOn(BUILD_TASK queue, int64_t buildingId) {
  const BuildQueueRecord* state = GetBuildQueueState(queue);
  return state && state->bid == buildingId;
}
bool IsIdle(BUILD_TASK queue) { return IsQueueOn(queue, noBuilding); }
// The test for null is needed: a queue that is not stored is not idle either, and would otherwise
// count as working.
bool IsWorking(BUILD_TASK queue) { return GetBuildQueueState(queue) && !IsIdle(queue); }
int64_t CountQueues(bool (*fits)(BUILD_TASK)) { return std::ranges::count_if(allQueues, fits); }

// The host's questions

/// The number of the first queue that works on the building.
std::optional<int64_t> QueueNumberOf(int64_t buildingId) {
  for (int64_t number = 1; number <= std::ssize(allQueues); ++number) {
    // Numbers start at 1 and the array at 0: a building in BUILD_QUEUE_DIAMOND gives 2.
    if (IsQueueOn(allQueues[number - 1], buildingId)) return number;
  }
  return std::nullopt;
}

// Also gives 1 when no queue is idle, so the answer alone does not show that one is free;
// IsBuildingIdle tells that.
int64_t IdleQueueNumber() { return QueueNumberOf(noBuilding).value_or(1); }

// Offers the diamond queue first and the charge queue once that one is owned. With both usable
// there is nothing left to offer, and the player only gets a warning. A charge queue that has
// expired is offered again.
void OfferAnotherQueue(int64_t buildingId, int64_t waitingWork) {
  const bool ownsDiamondQueue = IsBuildQueueUsable(BUILD_QUEUE_DIAMOND);
  if (ownsDiamondQueue && IsBuildQueueUsable(BUILD_QUEUE_CHARGE)) {
    return Warn("loc_queue_full");
  }
  OpenWindow(BuildTaskParams{.buildTaskType = ownsDiamondQueue ? BUILD_QUEUE_CHARGE : BUILD_QUEUE_DIAMOND,
                             .buildingId = buildingId,
                             .eventType = static_cast<WaitingWork>(waitingWork)});
}

// Messages

void UpdateQueuesIfNamed(const std::vector<BuildQueueRecord>& queues) {
  // An empty list means that the message says nothing about queues; the stored ones stay, and no
  // event is raised.
  if (!queues.empty()) UpdateBuildTaskData(queues);
}

/// The summary names all of them.
void ReplaceQueuesIfNamed(const std::vector<BuildQueueRecord>& queues) {
  if (queues.empty()) return;
  // Clearing drops the queues that the summary no longer names; UpdateBuildTaskData alone would
  // keep them.
  gBuildTasks.buildTasks.clear();
  UpdateBuildTaskData(queues);
}

// Serves both the start and the speeding up of work, whose messages have the same two fields. The
// building is only noted for crash reports here, and is not written to the host.
template <class Outcome> void OnWorkOutcome(const Outcome& outcome) {
  UpdateQueuesIfNamed(outcome.buildTask);
  const auto& building = outcome.building;
  if (!building) return;
  SetCrashReportValue("last_build_data",
                      fmt::format("{},{},{},{}", building->id, building->modelId, building->level, building->nation));
}

void OnBarracksChanged(const Message21281& change) {
  // Without barracks the event is not raised, either.
  if (change.armyBuildings.empty()) return;
  for (const ZULBuilding& barracks : change.armyBuildings) UpdateBuilding(barracks);
  PushEvent(EVENT_TYPE::e_event_attack_barracks_full_ok);
}

void PlayShapeChange(int64_t buildingId) {
  constexpr int64_t ownBuildings = 1, shapeChangeEffect = 7;
  // Looks in the scene that is shown now, so the caller must have checked that this is the main
  // city.
  const auto object = host::SceneManager::GetCurScene()->GetGame()->GetBuildingByGid(ownBuildings, buildingId);
  if (!object) return;
  object->DoChangeEffect(shapeChangeEffect);
  host::DataBuilding::updateBuildingProgressPipe();
}

void OnShapesChanged(const Message21282& change) {
  for (const ZULBuilding& building : change.building) {
    // The building is stored before the event, so that listeners who read it find the new shape.
    UpdateBuilding(building);
    PushEvent(EVENT_TYPE::e_event_army_group_change_shape_success);
    // Sets totals instead of adding, so repeating it for each building changes nothing. With no
    // building in the message, the resources are not applied.
    for (const auto& [resource, amount] : change.resources) SetPlayerResource(resource, amount);
    if (building.flag == 0 && IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY)) PlayShapeChange(building.id);
  }
}

}  // namespace

const BuildQueueRecord* GetBuildQueueState(BUILD_TASK queue) { return FindOrNull(gBuildTasks.buildTasks, queue); }

// Being stored is enough for every queue but the charge queue, which also has to be before its
// expiry by the server's clock.
bool IsBuildQueueUsable(BUILD_TASK queue) {
  const BuildQueueRecord* state = GetBuildQueueState(queue);
  if (!state) return false;
  return queue != BUILD_QUEUE_CHARGE || milliseconds(host::GameNetRequest::getServerTime()) < state->expireTime;
}

// With several queues at work, the first in the order of allQueues wins.
int64_t GetWorkingBuildId() {
  const BUILD_TASK* queue = std::ranges::find_if(allQueues, IsWorking);
  return queue == std::end(allQueues) ? noBuilding : GetBuildQueueState(*queue)->bid;
}

// Gives the id of the building's object in the city, not the number of a queue. Absent when
// nothing is being built, no city is loaded, or the host answers with a negative id.
std::optional<int64_t> GetWorkingBuildQueue() {
  const int64_t buildingId = GetWorkingBuildId();
  const auto city = GetSceneGame();
  if (buildingId == noBuilding || !city) return std::nullopt;
  const int64_t objectId = city->GetObjIdByBuildId(buildingId);
  return objectId >= 0 ? std::optional(objectId) : std::nullopt;
}

// The test for noBuilding is needed because QueueNumberOf would find an idle queue for id 0.
bool GetBuildIsWorking(int64_t buildingId) { return buildingId != noBuilding && QueueNumberOf(buildingId); }
bool IsBuildingIdle() { return CountQueues(IsIdle) > 0; }
// One queue at work out of two usable ones reads "1/2".
std::string GetBuildHUDTxt() { return fmt::format("{}/{}", CountQueues(IsWorking), CountQueues(IsBuildQueueUsable)); }

int64_t GetBuildQueueRedNum() {
  const auto armories = GetBuildingsByModelID(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter);
  // Only the first armory counts. Two idle queues and an idle armory make 3.
  const bool isArmoryIdle = !armories.empty() && armories.front().state == host::BUILDING_STATE::kBuildingState_Normal;
  return CountQueues(IsIdle) + (isArmoryIdle ? 1 : 0);
}

int64_t GetBuildTaskPrice() { return ToCount(GetBattleCfgValue(diamondQueuePriceRow)); }

void RequestBuyBuildTask(Action onDone) {
  // Read before sending, so the amount taken off is the price at the time of the request. Diamonds
  // and queues change only with the reply.
  const int64_t price = GetBuildTaskPrice();
  SendOnce(Protocol1211{}, [=](const Protocol1211Reply& reply) {
    UpdateBuildTaskData(reply.buildTask);
    ReducePlayerResource(ResourceType::Diamond, price);
    if (onDone) onDone();
  });
}

void InstallBuildTaskCallbacks() {
  INSTALL_CALLBACK(getBuildIdleQueue, IdleQueueNumber);
  INSTALL_CALLBACK(getBuildingState,
                   [](int64_t buildingId) { return QueueNumberOf(buildingId).value_or(IdleQueueNumber()); });
  INSTALL_CALLBACK(callbackMaxBuildTask, [] { return CountQueues(IsBuildQueueUsable); });
  INSTALL_CALLBACK(callbackBuildTask, OfferAnotherQueue);
  INSTALL_CALLBACK(callbackMainSceneOpenCloud, ReturnToMainCity);
}

void UpdateBuildTaskData(const std::vector<BuildQueueRecord>& queues) {
  // Replaces the records of the named queues and leaves the others. The event follows once all are
  // written, so listeners see the complete state.
  for (const BuildQueueRecord& state : queues) gBuildTasks.buildTasks[state.queue] = state;
  PushEvent(EVENT_TYPE::e_event_type_build_queue_update);
}

void BuildTaskPushHandler(const ServerMessage& message) {
  if (!message.IsSuccess()) return;
  switch (message.id) {
    case playerSummary: return ReplaceQueuesIfNamed(message.As<Message11101>().buildTasks);
    case workStarted: return OnWorkOutcome(message.As<Message11200>());
    case workSpedUp: return OnWorkOutcome(message.As<Message11201>());
    case queuesChanged: return UpdateQueuesIfNamed(message.As<Message21280>().buildTask);
    case barracksChanged: return OnBarracksChanged(message.As<Message21281>());
    case shapesChanged: return OnShapesChanged(message.As<Message21282>());
    default: return;
  }
}

}  // namespace game
