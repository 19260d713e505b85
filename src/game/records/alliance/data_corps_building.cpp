/*
 * Tells whether the alliance building lies in ruins and can be rebuilt, lists its shapes and their
 * costs, and sends the requests that rebuild or reshape it. Both requests work out the price
 * before sending and book it when the reply comes, after the building is updated and the change is
 * announced. The caller's action runs last, so it sees the new building and the reduced resources.
 */
#include "records/alliance/data_corps_building.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "host/data_building.h"
#include "host/scene_game.h"
#include "records/city/data_building.h"
#include "records/player/data_resource.h"

namespace game {
namespace {

/// The list of members has it for the alliance's windows, and the player's resources for the shop.
void SpendContribution(int64_t amount) {
  SpendPrice({{ResourceIcon::Contribution, amount}});
  for (AllianceMember& member : gCorpsData.memberList) {
    if (!IsOwnPlayer(member.memberId)) continue;
    // The member's copy stops at 0: 30 less a price of 50 leaves 0.
    member.contributionNum = std::max<int64_t>(member.contributionNum - amount, 0);
  }
}

}  // namespace

CorpsRebuildCheck CorpsBuildingIsCanRebuild() {
  const int64_t levelNeeded = GetCorpsConstValue(CORPS_CONST_KEY::rebuild_base_level);
  return {.isCanRebuild = host::DataBuilding::GetPlayerHQLevel() >= levelNeeded, .levelNeeded = levelNeeded};
}

bool IsCorpsBuildingRuin(const host::CityObject& object) {
  return object.GetObjectType() == host::ENUM_OBJECT_TYPE::OBJECT_BUILDING_ARMYGROUP &&
         object.GetCurArmyGroupState() == host::ARMY_GROUP_STATE::kArmyGroupState_Ruined;
}

bool WaitsForRebuilding(const host::CityObject& object) {
  return IsCorpsBuildingRuin(object) && !object.IsCityLayoutObject();
}

std::vector<const ct_trans*> GetCorpsBuildAllCfg() {
  std::vector<const ct_trans*> shapes;
  for (const ct_trans* row : Table<ct_trans>().sortedBy(&ct_trans::tech_level)) {
    // Sorting puts rows of one technology level side by side, and the first stands for its shape:
    // levels 1, 1, 3, 3 give two rows. This relies on each shape having a level of its own.
    if (shapes.empty() || shapes.back()->tech_level != row->tech_level) shapes.push_back(row);
  }
  return shapes;
}

std::optional<int64_t> GetCorpsBuildCost(int64_t shape, int64_t buildingLevel) {
  for (const ct_trans* row : Table<ct_trans>().rows(&ct_trans::type, shape)) {
    if (row->level == buildingLevel) return row->tans_contribute_cost;
  }
  return std::nullopt;
}

void RequestRebuildCorpsBuilding(int64_t diamonds, Action onDone) {
  const Amount price{ResourceIcon::Gold, GetCorpsConstValue(CORPS_CONST_KEY::rebuild_cost_gold)};
  SendOnce(Protocol1209{}, [=](const Protocol1209Reply& reply) {
    // A reply without a building still counts as success: the event and the price follow.
    if (reply.allianceBuilding) UpdateRebuiltBuilding(*reply.allianceBuilding);
    PushEvent(EVENT_TYPE::e_event_army_group_change_shape_success);
    SpendPrice({price}, diamonds);
    if (onDone) onDone();
  });
}

void RequestCorpsChangeBuild(int64_t shape, Action onDone) {
  // The level is read before sending, as the reply may change the building. A shape without a cost
  // at this level counts as 0, so nothing is deducted.
  const int64_t price = GetCorpsBuildCost(shape, host::DataBuilding::getArmyGroupBuildingLevel()).value_or(0);
  SendOnce(Protocol1212{.shapeType = shape}, [price, onDone](const Protocol1212Reply& reply) {
    if (reply.alliBuilding) UpdateBuilding(*reply.alliBuilding);
    PushEvent(EVENT_TYPE::e_event_army_group_change_shape_success);
    SpendContribution(price);
    if (onDone) onDone();
  });
}

}  // namespace game
