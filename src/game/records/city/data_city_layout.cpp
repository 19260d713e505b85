/*
 * Keeps the player's saved arrangements of the city and moves the buildings to the one in use.
 * Entering fetches all layouts into gCityLayoutData, where mapData holds the places being edited
 * and savedPlaces the last ones the server is known to have, which undo and change detection rely
 * on. Saving and putting to use are separate requests, and buildings move only for the layout that
 * is in use. Most functions work on curCityLayoutId, so it must be set before them.
 */
#include "records/city/data_city_layout.h"
#include <utility>
#include "core/network.h"
#include "core/scenes.h"
#include "core/window_970_switch_scene_cloud.h"
#include "core/windows.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/files.h"
#include "host/scene_game.h"
#include "records/alliance/data_corps_building.h"
#include "records/city/data_building.h"

namespace game {

CityLayoutStore& gCityLayoutData = NewRecord<CityLayoutStore>();

namespace {

using host::SCENE_TYPE;
namespace Files = host::engine::Files;

constexpr int64_t ownObjects = 1;  // a list of a scene's game
constexpr host::Size screenshotSize{188, 132};

// Returns a copy, so a request keeps its places while the player goes on arranging. An unknown
// layout gives an empty list.
CityPlaces PlacesOf(int64_t layoutId) {
  const CityLayout* layout = getCityLayoutById(layoutId);
  return layout ? layout->detail : CityPlaces{};
}

// Which buildings take part

bool HasAllianceBuilding() {
  const auto game = GetSceneGame();
  const auto object = game ? game->GetObjectByObjType(host::ENUM_OBJECT_TYPE::OBJECT_BUILDING_ARMYGROUP) : nullptr;
  return object && !IsCorpsBuildingRuin(*object);
}

// A building whose model and level have no row is not scenery, so it stays eligible for a layout.
bool IsScenery(const ZULBuilding& building) {
  using namespace host::ENUM_BUILDING_SUBTYPE;
  const auto row = host::DataBuilding::GetSelfBuildingDataByGroupID(building.modelId, building.level);
  return row && (row->intValue("sub_type") == EBS_REMOVABLE || row->intValue("sub_type") == EBS_SHOW_IN_GUIDE);
}

// The answer for the alliance building depends on the current scene: without a game, or with only
// a ruin in it, that building takes no part.
bool getCanLayoutBuilding(const ZULBuilding& building) {
  if (IsBeingPlaced(building) || IsScenery(building) || IsBarracks(building.modelId)) return false;
  return building.modelId != host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ArmyGroup || HasAllianceBuilding();
}

// The server

void updateCityLayoutMapData(const Protocol1214Reply& reply) {
  // Both maps are emptied together, so that a layout absent from the reply leaves neither places
  // nor a saved copy behind.
  gCityLayoutData.mapData.clear();
  gCityLayoutData.savedPlaces.clear();
  for (const auto& [layoutId, layout] : reply.mapData) {
    gCityLayoutData.mapData[layoutId] = layout;
    gCityLayoutData.savedPlaces[layoutId] = layout.detail;
    // An empty reply leaves the id as it was, and MakeFirstLayout then saves under that id.
    if (layout.isUse) gCityLayoutData.curCityLayoutId = layoutId;
  }
}

// The flags are set here after the reply, and setting one clears all the others. `onDone` is
// called unchecked, so it must not be empty.
void RequestUseCityLayout(int64_t layoutId, const Action& onDone) {
  SendRequest(Protocol1216{.layoutId = layoutId}, [=] {
    for (auto& [id, layout] : gCityLayoutData.mapData) layout.isUse = id == layoutId;
    onDone();
  });
}

void OpenLayoutSlots() { OpenWindow(WindowId::CityLayoutChange); }

void MakeFirstLayout() {
  // Must come first: it creates the entry in mapData from which the save request reads its places.
  TakeScenePlaces();
  RequestSaveCityLayout([] {
    if (!IsReplyTooLate()) CreateCityLayoutPNG();
    RequestUseCityLayout(gCityLayoutData.curCityLayoutId, OpenLayoutSlots);
  });
}

/// A building without a place stays where it is. From another scene the player comes back to a city that has changed.
void MoveBuildingsTo(const CityPlaces& places) {
  for (ZULBuilding building : GetAllBuildings()) {
    const GridPosition* place = places.find(building.id);
    if (!place) continue;
    building.x = place->x;
    building.y = place->y;
    UpdateBuilding(building);
  }
  // The records above change in whatever scene the reply arrives; objects are moved in the main
  // city alone, so the editor's own arrangement is not disturbed.
  if (!IsInScene(SCENE_TYPE::SCENE_MAIN_CITY)) return;
  for (const auto& [buildingId, object] : getAllSceneBuilding()) {
    if (const GridPosition* place = places.find(buildingId)) object->SetOrigin({place->x, place->y});
  }
}

// Without a picture of the source, the target keeps the one it has.
void CopyCityLayoutPNG(int64_t fromLayoutId, int64_t toLayoutId) {
  const std::string source = Files::writablePath() + getCityLayoutTexture(fromLayoutId);
  if (Files::exists(source))
    Files::write(Files::writablePath() + getCityLayoutTexture(toLayoutId), Files::read(source));
}

}  // namespace

// Into the layouts and back

void gotoOpenCityLayout() {
  SendRequest(Protocol1214{}, [](const Protocol1214Reply& reply) {
    if (IsCityLayoutScene()) return;  // asked for twice: it would replace what the player is arranging by now
    updateCityLayoutMapData(reply);
    if (IsReplyTooLate()) return;  // what follows takes the arrangement and the picture of the scene
    RefreshLayoutBuildings();
    if (reply.mapData.empty()) return MakeFirstLayout();
    // Comes after the reply has been stored, because the file name uses curCityLayoutId, which is
    // by now the layout in use.
    CreateCityLayoutPNG();
    OpenLayoutSlots();
  });
}

void ReturnToMainCity() {
  OpenWindow(SwitchSceneCloudParams{.callBack = [] {
    host::SceneManager::ReplaceSceneNotLoading(SCENE_TYPE::SCENE_MAIN_CITY);
    PushEvent(EVENT_TYPE::e_event_up_history_num);
  }});
}

void GoBackMainSceneCity() {
  // Each flag is read and cleared in one step, so that its action runs for one return to the city
  // and not for the next.
  const bool reopens = std::exchange(gCityLayoutData.openCityLayoutView, false);
  const bool rearranges = std::exchange(gCityLayoutData.useCityLayout, false);
  if (reopens) OpenLayoutSlots();
  if (rearranges) UseAndRefreshCityLayout();
}

bool IsCityLayoutScene() { return IsInScene(SCENE_TYPE::SCENE_CITY_LAYOUT); }

// The current layout

const GridPosition* searchSceneObjectPosById(int64_t buildingId) {
  // Null both for an unknown layout and for a building without a place in it. The pointer leads
  // into mapData, so don't keep it across a change of the layout.
  const CityLayout* layout = getCityLayoutById(gCityLayoutData.curCityLayoutId);
  return layout ? layout->detail.find(buildingId) : nullptr;
}

// Replaces the whole arrangement: a building that is not in the scene loses its place and counts
// as stored. savedPlaces stays untouched, so the change can still be detected or undone.
void TakeScenePlaces() {
  CityPlaces places;
  for (const auto& [buildingId, object] : getAllSceneBuilding()) {
    const host::Point origin = object->GetOrigin();
    places[buildingId] = {.x = origin.x, .y = origin.y};
  }
  gCityLayoutData.mapData[gCityLayoutData.curCityLayoutId].detail = std::move(places);
}

void RestoreCityLayout() {
  const int64_t layoutId = gCityLayoutData.curCityLayoutId;
  if (const CityPlaces* saved = FindOrNull(gCityLayoutData.savedPlaces, layoutId)) {
    gCityLayoutData.mapData[layoutId].detail = *saved;
  } else {
    // Nothing was ever saved under this id, so there is no earlier state to return to and the
    // entry goes.
    gCityLayoutData.mapData.erase(layoutId);
  }
}

// A saved building that has moved or lost its place is a change: saved at (3, 4) and now at (3, 5)
// gives true. A layout without a saved copy reports none.
bool isCityLayoutMapChange() {
  const CityPlaces* saved = FindOrNull(gCityLayoutData.savedPlaces, gCityLayoutData.curCityLayoutId);
  if (!saved) return false;
  return std::ranges::any_of(*saved, [](const auto& entry) {
    const GridPosition* place = searchSceneObjectPosById(entry.first);
    return !place || *place != entry.second;
  });
}

// A snapshot that does not follow later changes of the buildings; call this again to renew it.
void RefreshLayoutBuildings() {
  gCityLayoutData.allBuilding = GetAllBuildings();
  std::erase_if(gCityLayoutData.allBuilding, std::not_fn(getCanLayoutBuilding));
}

// Groups come ordered by model and then level, as the map's key sorts them. Three unplaced
// buildings of one model and level make one group with a count of 3.
std::vector<StoredBuildings> getAllStoreBuilding() {
  if (gCityLayoutData.allBuilding.empty()) RefreshLayoutBuildings();
  std::map<std::pair<int64_t, int64_t>, StoredBuildings> byModelAndLevel;
  for (const ZULBuilding& building : gCityLayoutData.allBuilding) {
    if (searchSceneObjectPosById(building.id)) continue;
    StoredBuildings& group = byModelAndLevel[{building.modelId, building.level}];
    // The first building found stands for its whole group.
    if (++group.count == 1) group.buildData = building;
  }
  std::vector<StoredBuildings> groups;
  for (auto& [modelAndLevel, group] : byModelAndLevel) groups.push_back(std::move(group));
  return groups;
}

void RequestSaveCityLayout(Action onDone) {
  const int64_t layoutId = gCityLayoutData.curCityLayoutId;
  const Protocol1215 request{.layoutId = layoutId, .detail = PlacesOf(layoutId)};
  SendRequest(request, [=] {
    // Records the places that were sent, not those in mapData, which may have been edited while
    // the reply was on its way.
    gCityLayoutData.savedPlaces[layoutId] = request.detail;
    if (!IsCityLayoutScene()) {  // leaving the editor has taken back what it did not know to be saved
      CityLayout& layout = gCityLayoutData.mapData[layoutId];
      layout.detail = request.detail;
      if (layout.isUse) MoveBuildingsTo(request.detail);
    }
    if (onDone) onDone();
  });
}

void UseAndRefreshCityLayout(Action onDone) {
  const int64_t layoutId = gCityLayoutData.curCityLayoutId;
  RequestUseCityLayout(layoutId, [=] {
    MoveBuildingsTo(gCityLayoutData.savedPlaces[layoutId]);  // the player may be arranging it anew by now
    if (onDone) onDone();
  });
}

// Any layout

const CityLayout* getCityLayoutById(int64_t layoutId) { return FindOrNull(gCityLayoutData.mapData, layoutId); }

void RequestCopyCityLayout(int64_t fromLayoutId, int64_t toLayoutId, Action onDone) {
  const Protocol1215 request{.layoutId = toLayoutId, .detail = PlacesOf(fromLayoutId)};
  SendRequest(request, [=] {
    gCityLayoutData.mapData[toLayoutId].detail = request.detail;
    gCityLayoutData.savedPlaces[toLayoutId] = request.detail;
    CopyCityLayoutPNG(fromLayoutId, toLayoutId);
    // The entry exists for certain, since the assignment to mapData above creates it when it is
    // missing.
    if (getCityLayoutById(toLayoutId)->isUse) MoveBuildingsTo(request.detail);
    if (onDone) onDone();
  });
}

// The player's id keeps accounts on one device from sharing pictures. Player 12 and layout 3 give
// cityTexture_12_3.png; without a player the id is 0.
std::string getCityLayoutTexture(int64_t layoutId) {
  return fmt::format("cityTexture_{}_{}.png", host::DataPlayer::GetPlayerID().value_or(0), layoutId);
}

void CreateCityLayoutPNG() {
  if (const host::Scene* scene = host::SceneManager::GetCurScene()) {
    scene->TakeScreenshot(getCityLayoutTexture(gCityLayoutData.curCityLayoutId), screenshotSize);
  }
}

// Objects the player can arrange, by building id. Those without a building record, still being
// placed, immovable or barracks are left out; without a game the map is empty.
std::map<int64_t, std::shared_ptr<host::CityObject>> getAllSceneBuilding() {
  const auto game = GetSceneGame();
  if (!game) return {};
  std::map<int64_t, std::shared_ptr<host::CityObject>> buildings;
  for (const auto& object : game->GetObjectList(ownObjects).m_objlist) {
    if (object->IsBareObject()) continue;
    const std::optional<ZULBuilding> building = getZULBuildingByObj(*object);
    const bool isBarracks = object->GetObjectType() == host::ENUM_OBJECT_TYPE::OBJECT_ATTACK_BARRACKS;
    if (building && !IsBeingPlaced(*building) && object->IsCanBeMove() && !isBarracks) buildings[building->id] = object;
  }
  return buildings;
}

}  // namespace game
