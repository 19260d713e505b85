// The city's records, which pass between the host and the game layer as encoded messages.
#include "records/city/data_building.h"
#include <nlohmann/json.hpp>
#include "host/data_building.h"
#include "host/pb.h"
#include "host/scene_game.h"
#include "protocol/game_data.h"

namespace game {
namespace {

namespace DataCenter = host::GameScriptDataCenter;
using host::pb::decode;
using host::pb::encode;

std::optional<ZULBuilding> DecodeBuilding(const std::optional<std::string>& bytes) {
  return bytes ? std::optional(decode<ZULBuilding>(*bytes)) : std::nullopt;
}

}  // namespace

// Each call decodes the host's data anew. The result is a copy, and changes to it reach the host
// only through UpdateBuilding.
std::vector<ZULBuilding> GetAllBuildings() {
  return decode<ZULBuildingList>(DataCenter::GetAllBuildings()).allBuildings;
}

std::vector<ZULBuilding> GetBuildingsByModelID(int64_t modelId) {
  return decode<ZULBuildingList>(DataCenter::GetBuidlingsByModelID(modelId)).allBuildings;
}

std::optional<ZULBuilding> GetBuildingDataByBuildingId(int64_t buildingId) {
  return DecodeBuilding(host::DataBuilding::getBuildingDataByBuildingId(buildingId));
}

std::optional<ZULBuilding> getZULBuildingByObj(const host::CityObject& object) {
  return DecodeBuilding(object.GetObjectData());
}

std::optional<ZULTechnology> GetCurrentTechnology() {
  auto technology = decode<ZULTechnology>(DataCenter::GetCurrentTechnology());
  // The host's answer is always decoded, so a model id of 0 is what marks that nothing is being
  // researched.
  return technology.modelId != 0 ? std::optional(std::move(technology)) : std::nullopt;
}

// The highest such id itself still counts as being placed.
bool IsBeingPlaced(const ZULBuilding& building) { return building.id <= host::DataBuilding::highestIdWhilePlaced; }

bool IsBarracks(int64_t modelId) {
  using namespace host::ENUM_BUILDING_MODEL_ID;
  return modelId == BUILDING_MODEL_ID_AttackArmy || modelId == BUILDING_MODEL_ID_HeroAttackArmy ||
         modelId == BUILDING_MODEL_ID_EMPLOYATTACKBARRCK;
}

// Absent when the text is not valid JSON, is no object, lacks the key, or holds something other
// than a number under it. With exceptions off, a failed parse gives a discarded value, in which
// find reaches the end, so no separate test is needed.
std::optional<int64_t> FindArmyGroupShape(const ZULBuilding& building) {
  const auto extras = nlohmann::json::parse(building.jsonExtData, nullptr, /*allow_exceptions=*/false);
  const auto shape = extras.find("armyGroupBuildingShapeType");
  return shape != extras.end() && shape->is_number() ? std::optional(shape->get<int64_t>()) : std::nullopt;
}

// Can't tell a stored shape 0 from a missing one; use FindArmyGroupShape where that matters.
int64_t GetArmyGroupShape(const ZULBuilding& building) { return FindArmyGroupShape(building).value_or(0); }

void UpdateBuilding(const ZULBuilding& building) { DataCenter::UpdateBuilding(encode(building), true); }
// Differs from UpdateBuilding only in the flag that goes to the host with the same encoded
// building.
void UpdateRebuiltBuilding(const ZULBuilding& building) { DataCenter::UpdateBuilding(encode(building), false); }
void UpdateTechnology(const ZULTechnology& technology) { DataCenter::UpdateTechnology(encode(technology)); }
void UpdateGamePlayer(const ZULGamePlayer& player) { DataCenter::UpdatePlayer(encode(player)); }
void EnemyAddBuilding(const ZULBuilding& building) { DataCenter::EnemyAddBuilding(encode(building)); }

}  // namespace game
