/// The objects of a city's scene, which are views of the stores' records.
#include "host/pb.h"
#include "host/small/commands.h"
#include "host/small/models.h"
#include "host/small/screen/camera.h"
#include "host/small/world/city_work.h"
#include "host/small/world/world_map.h"

namespace host {

// Holds ids, not a pointer to the record. Each answer looks the record up again, so an object that
// a script keeps follows later changes and outlives the record.
struct CityObject::State {
  static State& Of(const CityObject& object) { return *object.state_; }

  int64_t gameType, buildingId;
};

// The objects are kept so that a building is handed out as the same object each time. Entries stay
// when a building goes, which is why Find checks the record before it looks here.
struct SceneGame::State {
  std::shared_ptr<CityObject> Find(int64_t buildingId);
  std::vector<std::shared_ptr<CityObject>> All();

  int64_t gameType;
  std::map<int64_t, std::shared_ptr<CityObject>> objects = {};  // by building, made when first asked for
};

namespace {
using namespace ENUM_GAME_DEF;
using namespace ENUM_OBJECT_TYPE;
using game::ZULBuilding;
using small::city;
using small::placement;

// Stands for "none" both in the event of a selection and in the answers to lookups.
constexpr int64_t noObject = -1;
// The buildings of a scene are in one of these lists: the second in a visited city or a battle,
// the first elsewhere. The other one is empty.
constexpr int64_t ownList = 1, othersList = 2;

/// Large enough to lift the ids of buildings that are being placed above 0. The highest ids wrap around.
uint64_t ObjectIdOffset(int64_t gameType) { return gameType == GAME_BATTLE ? 0 : 1'000'000; }
// Computed unsigned, where an overflow wraps instead of being undefined. In the city, building 5
// becomes 1000005 and building -3 becomes 999997; in a battle both keep their ids.
int64_t ObjectIdOf(int64_t buildingId, int64_t gameType) {
  return static_cast<int64_t>(static_cast<uint64_t>(buildingId) + ObjectIdOffset(gameType));
}
// Undoes ObjectIdOf only for the same game type, as the offset depends on it.
int64_t BuildingIdOf(int64_t objectId, int64_t gameType) {
  return static_cast<int64_t>(static_cast<uint64_t>(objectId) - ObjectIdOffset(gameType));
}

double CellSize(int64_t gameType) { return gameType == GAME_BATTLE ? 1 : small::cellSize; }

bool IsAnothersCity(int64_t gameType) { return gameType == GAME_VISIT_CITY || gameType == GAME_BATTLE; }

// Game types not named here, the city layout among them, show the player's own city. The result
// refers to the store itself, not to a copy.
const std::vector<ZULBuilding>& BuildingsOf(int64_t gameType) {
  static const std::vector<ZULBuilding> none;
  if (gameType == GAME_MAP) return none;
  if (gameType == GAME_RESOURCE_POINT) return small::resourcePoint.buildings;
  return IsAnothersCity(gameType) ? small::enemyCity.buildings : city.buildings;
}

// Points into the store, so it is to be used at once and not kept: adding or removing a building
// can invalidate it. Null when the game type has no such building.
const ZULBuilding* RecordOf(int64_t gameType, int64_t buildingId) {
  const auto& buildings = BuildingsOf(gameType);
  const auto found = std::ranges::find(buildings, buildingId, &ZULBuilding::id);
  return found == buildings.end() ? nullptr : &*found;
}

// Special models are settled first, and only the rest are told apart by output and subtype. A
// model without a row of level 1 counts as an ordinary building.
int64_t TypeOfModel(int64_t modelId) {
  using namespace ENUM_BUILDING_MODEL_ID;
  if (small::IsBarracks(modelId)) return OBJECT_ATTACK_BARRACKS;
  if (modelId == BUILDING_MODEL_ID_ArmyGroup) return OBJECT_BUILDING_ARMYGROUP;
  if (modelId == BUILDING_MODEL_ID_Commander_Center) return OBJECT_BUILDING_COMMANDER_CENTER;
  if (modelId == BUILDING_MODEL_ID_ELITE_ARMY) return OBJECT_ELITE_ARMY;
  if (modelId == BUILDING_MODEL_ID_MarshalCenter) return OBJECT_HERO_CAMP;
  if (modelId == small::equipmentBuildingModel) return OBJECT_BUILDING_EQUIP;
  if (DataBuilding::getResourceBuildingOutputType(modelId) != 0) return OBJECT_BUILDING_RESOURCE;
  const auto row = DataBuilding::GetSelfBuildingDataByGroupID(modelId, 1);
  return row && row->intValue("sub_type") == ENUM_BUILDING_SUBTYPE::EBS_REMOVABLE ? OBJECT_OBSTACLE : OBJECT_BUILDING;
}

// A position set by SetOrigin takes precedence over the one in the record.
Point OriginOf(const ZULBuilding& building) {
  const auto moved = placement.moved.find(building.id);
  return moved == placement.moved.end() ? Point{building.x, building.y} : moved->second;
}

}  // namespace

void small::Select(std::optional<int64_t> buildingId) {
  // Clearing an empty selection sends nothing. Selecting the same building again does send the
  // event, and RefreshMenu relies on that.
  if (!buildingId && !placement.selected) return;
  placement.selected = buildingId;
  Push(event_select_build{buildingId ? ObjectIdOf(*buildingId, GAME_CITY) : noObject});
}

int64_t small::BuildingIdOf(const CityObject& object) { return CityObject::State::Of(object).buildingId; }

CityObject::CityObject(std::unique_ptr<State> state) : state_(std::move(state)) {}
CityObject::~CityObject() = default;

int64_t CityObject::GetObjID() const { return ObjectIdOf(state_->buildingId, state_->gameType); }
int64_t CityObject::GetObjGID() const { return GetObjID(); }
int64_t CityObject::GetObjectCustomType() const { return GetObjectType(); }
bool CityObject::IsCityLayoutObject() const { return state_->gameType == GAME_CITY_LAYOUT; }
bool CityObject::IsPlayerResourcePointObject() const { return state_->gameType == GAME_RESOURCE_POINT; }
bool CityObject::IsInPeaceGame() const { return state_->gameType != GAME_BATTLE; }

// Encoded anew on each call, so the text shows the record as it is now and does not follow later
// changes. Empty once the record is gone.
std::optional<std::string> CityObject::GetObjectData() const {
  const ZULBuilding* building = RecordOf(state_->gameType, state_->buildingId);
  return building ? std::optional(pb::encode(*building)) : std::nullopt;
}

// The carrier plane comes first, as it can exist without a building record. After it a scripted
// type wins over the one derived from the model.
int64_t CityObject::GetObjectType() const {
  if (state_->buildingId == small::carrierPlaneId) return OBJECT_CARRIER_PLANE;
  const auto scripted = city.ScriptOf(state_->buildingId).type;
  return scripted ? *scripted : TypeOfModel(GetModelID());
}

int64_t CityObject::GetModelID() const {
  const ZULBuilding* building = RecordOf(state_->gameType, state_->buildingId);
  return building ? building->modelId : 0;
}

Point CityObject::GetOrigin() const {
  const ZULBuilding* building = RecordOf(state_->gameType, state_->buildingId);
  return building ? OriginOf(*building) : Point{};
}

// The record keeps its old x and y. Only OriginOf sees the new position, and with it whatever asks
// through GetOrigin.
void CityObject::SetOrigin(Point origin) { placement.moved[state_->buildingId] = origin; }

Point CityObject::GetAnimIconPoint() const {
  const Point origin = GetOrigin();
  const double cell = CellSize(state_->gameType);
  // One cell beyond the origin along y: with a cell size of 1, an origin of (3, 4) gives (3, 5).
  return {origin.x * cell, (origin.y + 1) * cell};
}

bool CityObject::IsBareObject() const { return city.ScriptOf(state_->buildingId).isBare; }

// Needs a record, so a carrier plane without one can't be moved, and obstacles stay where they
// are.
bool CityObject::IsCanBeMove() const {
  return RecordOf(state_->gameType, state_->buildingId) && GetObjectType() != OBJECT_OBSTACLE;
}

// True means that the place won't do: it is off the grid, or another building has the same origin.
// Only origins are compared, so the sizes of buildings play no part.
bool CityObject::DoFreshCurPosition() const {
  const Point origin = GetOrigin();
  if (!RectUtils::containsPoint({0, 0, small::gridCells - 1, small::gridCells - 1}, origin)) return true;
  return std::ranges::any_of(BuildingsOf(state_->gameType), [&](const ZULBuilding& other) {
    // The building itself is left out, or it would always be in its own way. Removed buildings
    // don't block, and moved ones count where they stand now.
    return other.id != state_->buildingId && !placement.removed.contains(other.id) && OriginOf(other) == origin;
  });
}

// This and the next three answers come from the city's script data and not from the record, so
// they don't change with the building's own state.
int64_t CityObject::GetState() const { return city.ScriptOf(state_->buildingId).state; }
int64_t CityObject::GetIconState() const { return city.ScriptOf(state_->buildingId).iconState; }
int64_t CityObject::GetAIType() const { return city.ScriptOf(state_->buildingId).aiType; }
int64_t CityObject::GetCurArmyGroupState() const { return city.ScriptOf(state_->buildingId).armyGroupState; }

bool CityObject::isBusy() const {
  using namespace BUILDING_STATE;
  const ZULBuilding* building = RecordOf(state_->gameType, state_->buildingId);
  // A building that is still being placed is not in its normal state, yet no work is going on
  // there.
  return building && building->state != kBuildingState_Normal && building->state != kBuildingState_Select_Place;
}

void CityObject::setUnSelected() {
  small::Record("setUnSelected", state_->buildingId);
  // Sends no event, unlike Select without a building. The selection of another building is kept.
  if (placement.selected == state_->buildingId) placement.selected.reset();
}

// These three leave a note of the call and change nothing else.
void CityObject::DoChangeEffect(int64_t effect) { small::Record("DoChangeEffect", state_->buildingId, effect); }
void CityObject::DoMakeDead() { small::Record("DoMakeDead", state_->buildingId); }
void CityObject::removeNoChildPart() { small::Record("removeNoChildPart", state_->buildingId); }

void CityObject::DoBeKill() {
  small::Record("DoBeKill", state_->buildingId);
  // The record stays in its store. Being listed here hides the building from Find, and so from the
  // lists and lookups of the scene.
  placement.removed.insert(state_->buildingId);
  if (placement.selected == state_->buildingId) placement.selected.reset();
}

std::shared_ptr<CityObject> SceneGame::State::Find(int64_t buildingId) {
  // The carrier plane needs no building record; it is there when the city lists it among its
  // objects, and only in the city itself.
  const bool isPlane =
      buildingId == small::carrierPlaneId && gameType == GAME_CITY && city.objects.contains(buildingId);
  // Checked ahead of the kept objects, or a building that has been removed would still be found
  // through its old entry.
  if (!(isPlane || RecordOf(gameType, buildingId)) || placement.removed.contains(buildingId)) return nullptr;
  auto& object = objects[buildingId];
  if (!object)
    object = std::make_shared<CityObject>(std::make_unique<CityObject::State>(CityObject::State{gameType, buildingId}));
  return object;
}

std::vector<std::shared_ptr<CityObject>> SceneGame::State::All() {
  std::vector<std::shared_ptr<CityObject>> all;
  for (const ZULBuilding& building : BuildingsOf(gameType)) all.push_back(Find(building.id));
  all.push_back(Find(small::carrierPlaneId));
  // Find gives null for removed buildings and for an absent plane. The rest keep the order of the
  // store, with the plane last.
  std::erase(all, nullptr);
  return all;
}

SceneGame::SceneGame(int64_t gameType) : state_(std::make_unique<State>(State{gameType})) {}
SceneGame::~SceneGame() = default;

int64_t SceneGame::GetGameType() const { return state_->gameType; }
bool SceneGame::IsPeaceGame() const { return state_->gameType != GAME_BATTLE; }

SceneGame::ObjectList SceneGame::GetObjectList(int64_t list) const {
  return list == (IsAnothersCity(state_->gameType) ? othersList : ownList) ? ObjectList{state_->All()} : ObjectList{};
}

std::shared_ptr<CityObject> SceneGame::GetObjectByObjID(int64_t objectId) const {
  return objectId == noObject ? nullptr : state_->Find(BuildingIdOf(objectId, state_->gameType));
}

// Takes the first match in the order of the store. Scripted types count, since each object is
// asked for its type.
std::shared_ptr<CityObject> SceneGame::GetObjectByObjType(int64_t objectType) const {
  const auto all = state_->All();
  const auto found = std::ranges::find(all, objectType, &CityObject::GetObjectType);
  return found == all.end() ? nullptr : *found;
}

// `group` is the number of a list. With the wrong one the answer is null even if the building
// exists.
std::shared_ptr<CityObject> SceneGame::GetBuildingByGid(int64_t group, int64_t buildingId) const {
  return group == (IsAnothersCity(state_->gameType) ? othersList : ownList) ? state_->Find(buildingId) : nullptr;
}

int64_t SceneGame::GetObjIdByBuildId(int64_t buildingId) const {
  const auto object = state_->Find(buildingId);
  return object ? object->GetObjID() : noObject;
}

std::shared_ptr<CityObject> SceneGame::GetNearLevelObjectBuilding(int64_t modelId, int64_t level) const {
  const ZULBuilding* nearest = nullptr;
  for (const ZULBuilding& building : BuildingsOf(state_->gameType)) {
    if (building.modelId != modelId || placement.removed.contains(building.id)) continue;
    // A tie keeps the earlier building: for a wanted level 4, with levels 3 and 5 present, the one
    // that comes first in the store is taken.
    if (!nearest || std::abs(building.level - level) < std::abs(nearest->level - level)) nearest = &building;
  }
  return nearest ? state_->Find(nearest->id) : nullptr;
}

std::shared_ptr<CityObject> SceneGame::GetArmyGroupBuilding() const {
  return GetObjectByObjType(OBJECT_BUILDING_ARMYGROUP);
}

// The selection is shared by the scenes, so it may name a building that this one doesn't have; the
// answer is then null.
std::shared_ptr<CityObject> SceneGame::GetCurSelectBuild() const {
  return placement.selected ? state_->Find(*placement.selected) : nullptr;
}

void SceneGame::SelectBuildingByObjId(int64_t objectId) {
  small::Record("SelectBuildingByObjId", objectId);
  // An unknown id leaves the selection as it was.
  if (const auto object = GetObjectByObjID(objectId)) small::Select(small::BuildingIdOf(*object));
}

// Buildings removed by DoBeKill are no longer counted, as All leaves them out.
int64_t SceneGame::GetPatrolNum() const {
  return std::ranges::count(state_->All(), OBJECT_PATROL_CAMP, &CityObject::GetObjectType);
}

Rect SceneGame::GetMapContentRect() const {
  const double side = small::gridCells * CellSize(state_->gameType);
  return {.width = side, .height = side};
}

Point SceneGame::GetRenderPosition(double x, double y, double z) const {
  const double cell = CellSize(state_->gameType);
  // Height and y add up on the same axis: with a cell size of 1, (2, 3, 1) gives (2, 4).
  return {x * cell, (z + y) * cell};
}

Point SceneGame::WorldToRenderPosition(Point screenPoint) const { return small::FromScreen(screenPoint); }
double SceneGame::GetCameraScale() const { return small::camera.scale; }
void SceneGame::SetCameraInputLock(bool locked) { small::camera.isInputLocked = locked; }
bool SceneGame::IsInAction() const { return small::guide.isInAction; }
bool SceneGame::IsInDialog() const { return small::guide.isInDialog; }
bool SceneGame::IsInFouceArrow() const { return small::guide.isInFocusArrow; }

}  // namespace host
