/*
 * Spends items to speed up or finish what a building is doing. RequestBuildingSpeedup reads the
 * building from the host, GetBuildingWork derives the kind of work from its state, and one of
 * three functions sends the matching request. Their replies share one order: take off the items,
 * let the host finish the work if it is due and still running, then have HandOver write the
 * server's records over the result.
 */
#include "records/city/data_building_speedup.h"
#include "core/events.h"
#include "core/network.h"
#include "core/timeutils.h"
#include "host/data_army.h"
#include "host/event_classes.h"
#include "host/sound.h"
#include "protocol/module_13_technology.h"
#include "records/city/data_building.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"

namespace game {
namespace {

namespace DataBuilding = host::DataBuilding;

// `optType` of the three requests, which the host sends for other purposes, too.
constexpr int64_t speedUpBuilding = 11, speedUpTraining = 9, speedUpResearch = 6;

void HandOver(const codec::Sub<ZULGamePlayer>& player, const codec::Sub<ZULBuilding>& building,
              const codec::Sub<ZULTechnology>& technology = {}) {
  // Parts that the reply lacks leave the host's data as it is. The progress display is refreshed
  // last, when all records are in.
  if (player) UpdateGamePlayer(*player);
  if (building) UpdateBuilding(*building);
  if (technology) UpdateTechnology(*technology);
  DataBuilding::updateBuildingProgressPipe();
}

/// Whether the building works as it did when the request was sent: meanwhile the host may have finished the work by
/// itself.
bool StillWorks(const ZULBuilding& building) {
  const std::optional<ZULBuilding> now = GetBuildingDataByBuildingId(building.id);
  // The level is compared as well as the state: if an upgrade from level 4 ended and the next one
  // began meanwhile, the state is the same but the level is 5, and the new upgrade must not be
  // finished.
  return now && now->state == building.state && now->level == building.level;
}

void FinishBuilding(const ZULBuilding& building) {
  // The host ends an upgrade and a first construction through different calls.
  if (GetBuildingWork(building) == SpeedupKind::Upgrade)
    return DataBuilding::buildingUpdateEndClientHandle(building.id);
  DataBuilding::buildingBuildEndClientHandle(building.id);
}

void FinishTraining(int64_t barracksId) {
  host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_RECRUIT_SINGLE_ARMY);
  DataBuilding::clientHandleTrainSoldierFinish(barracksId);
  // Sent after the host has ended the training, so listeners don't find it still running.
  PushEvent(host::event_training_new_unit{.buildingId = barracksId});
  DataBuilding::updateBuildingProgressPipe();
  DataBuilding::saveBuildingDataVersion(barracksId);
}

void SpeedUpBuilding(const ZULBuilding& building, const std::vector<Amount>& items, bool finishes,
                     const Action& onDone) {
  DataBuilding::saveBuildingDataVersion(building.id);
  const Protocol1201 request{.id = building.id, .optType = speedUpBuilding, .items = ToItemRecords(items)};
  // Copies the building and the items, as the references may be gone when the reply comes. The
  // copy also keeps the state at sending, against which StillWorks compares.
  SendOnce(request, [=](const Protocol1201Reply& reply) {
    SpendPrice(items);
    // Has to come before HandOver, which stores the server's building: StillWorks would then see
    // the new state or level and skip the finish.
    if (finishes && StillWorks(building)) FinishBuilding(building);
    HandOver(reply.playerInfo, reply.building);
    QueueEvent(EVENT_TYPE::e_event_gm_auto_build_success);
    PushEvent(EVENT_TYPE::e_event_gm_level_up_success);
    PushEvent(EVENT_TYPE::e_event_update_buildOrUpgrade_state);
    if (onDone) onDone();
  });
}

void SpeedUpTraining(const ZULBuilding& barracks, const std::vector<Amount>& items, bool finishes,
                     const Action& onDone) {
  DataBuilding::saveBuildingDataVersion(barracks.id);
  const Protocol1206 request{.id = barracks.id,
                             .modelId = barracks.modelId,
                             .trainType = 1,
                             .optType = speedUpTraining,
                             .requestTime = timeutils::Now(),
                             .items = ToItemRecords(items)};
  SendAlone(request, [=](const Protocol1206Reply& reply) {
    SpendPrice(items);
    if (finishes && StillWorks(barracks)) FinishTraining(barracks.id);
    // Only the first barracks of the reply is taken. An empty list becomes an absent building,
    // which HandOver skips.
    HandOver(reply.playerInfo, reply.armyBuildings.empty() ? codec::Sub<ZULBuilding>() : reply.armyBuildings.front());
    if (onDone) onDone();
  });
}

void SpeedUpResearch(const ZULBuilding& armory, const std::vector<Amount>& items, bool finishes, const Action& onDone) {
  // Read before sending and kept for the reply, so that the technology finished is the one that
  // was paid for. With no research running, nothing is sent and onDone is not called.
  const std::optional<ZULTechnology> research = GetCurrentTechnology();
  if (!research) return;
  DataBuilding::saveBuildingDataVersion(armory.id);
  const Protocol1301 request{.modelId = research->modelId, .optType = speedUpResearch, .items = ToItemRecords(items)};
  SendOnce(request, [=](const Protocol1301Reply& reply) {
    SpendPrice(items);
    // Judges by the armory's state and level; the technology itself is not compared.
    if (finishes && StillWorks(armory)) host::DataArmyTechnology::technologyUpLevel(research->modelId);
    HandOver(reply.playerInfo, reply.buildingObject, reply.techObject);
    PushEvent(EVENT_TYPE::e_event_resource_diamond_reduce);
    PushEvent(EVENT_TYPE::e_event_gm_upgrade_success);
    if (onDone) onDone();
  });
}

}  // namespace

SpeedupKind GetBuildingWork(const ZULBuilding& building) {
  // Tested first, so barracks or an armory being upgraded count as upgrading, not as training or
  // researching.
  if (building.state == host::BUILDING_STATE::kBuildingState_Levelup) return SpeedupKind::Upgrade;
  if (building.state == host::BUILDING_STATE::kBuildingState_Build_Busy) {
    if (IsBarracks(building.modelId)) return SpeedupKind::Training;
    if (building.modelId == host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter) return SpeedupKind::Research;
  }
  // Everything else ends here: a busy building of any other model, and also one that is doing
  // nothing. Callers must know that work is going on.
  return SpeedupKind::Construction;
}

void RequestBuildingSpeedup(int64_t buildingId, const std::vector<Amount>& items, bool finishes, Action onDone) {
  const std::optional<ZULBuilding> building = GetBuildingDataByBuildingId(buildingId);
  // For an unknown building nothing is sent, and onDone is never called.
  if (!building) return;
  switch (GetBuildingWork(*building)) {
    case SpeedupKind::Construction:
    // Both kinds share one request; they differ only in how FinishBuilding ends them.
    case SpeedupKind::Upgrade: return SpeedUpBuilding(*building, items, finishes, onDone);
    case SpeedupKind::Training: return SpeedUpTraining(*building, items, finishes, onDone);
    case SpeedupKind::Research: return SpeedUpResearch(*building, items, finishes, onDone);
    case SpeedupKind::Symbiosis: return;  // in no building
  }
}

}  // namespace game
