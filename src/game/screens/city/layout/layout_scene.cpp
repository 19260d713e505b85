/*
 * Makes the city scene match the current layout and reports on what stands there.
 * ArrangeLayoutScene goes first, since it refreshes the buildings that the other functions walk
 * through. FollowLayout then decides for each object whether it moves to its stored place or
 * leaves the scene. A true result of DoFreshCurPosition is treated as a blocked position.
 */
#include "screens/city/layout/layout_scene.h"
#include "core/scenes.h"
#include "core/toast.h"
#include "host/scene_game.h"
#include "records/alliance/data_corps_building.h"
#include "records/city/data_building.h"
#include "records/city/data_city_layout.h"

namespace game {
namespace {

/// The store does not list a ruin, so it could not come back.
void TakeOut(host::CityObject& object) {
  if (IsCorpsBuildingRuin(object)) return;
  object.removeNoChildPart();
  object.DoBeKill();
}

// The layout's place comes first. Without one, a ruin stays at the coordinates of its own record
// and the rest are taken out.
void FollowLayout(host::CityObject& object) {
  const std::optional<ZULBuilding> building = getZULBuildingByObj(object);
  if (!building) return;
  if (const GridPosition* place = searchSceneObjectPosById(building->id)) {
    object.SetOrigin({place->x, place->y});
  } else if (IsCorpsBuildingRuin(object)) {
    object.SetOrigin({building->x, building->y});
    // The ruin cannot be taken out, so its coordinates are entered in the current layout, which
    // then has a place for it too.
    gCityLayoutData.mapData[gCityLayoutData.curCityLayoutId].detail[building->id] = {building->x, building->y};
  } else {
    TakeOut(object);
  }
}

std::shared_ptr<host::CityObject> FindSelection() {
  const auto game = GetSceneGame();
  return game ? game->GetCurSelectBuild() : nullptr;
}

}  // namespace

int64_t ArrangeLayoutScene() {
  constexpr int64_t ownObjects = 1;
  const auto game = GetSceneGame();
  if (!game) return 0;
  RefreshLayoutBuildings();
  // Counted before the loop, so buildings that the loop takes out are still included.
  const int64_t count = std::ssize(getAllSceneBuilding());
  // The barracks, too: no layout has a place for them, so they leave the scene.
  for (const auto& object : game->GetObjectList(ownObjects).m_objlist) {
    if (!object->IsBareObject() && object->IsCanBeMove()) FollowLayout(*object);
  }
  return count;
}

// Tells whether the object is one of the scene's buildings, not whether it left: a ruin brings up
// the warning, stays and still gives true.
bool StoreLayoutBuilding(int64_t objectId) {
  for (const auto& [buildingId, object] : getAllSceneBuilding()) {
    if (object->GetObjID() != objectId) continue;
    if (IsCorpsBuildingRuin(*object)) Warn("loc_base_composition_tips1");
    TakeOut(*object);
    return true;
  }
  return false;
}

void StoreAllLayoutBuildings() {
  for (const auto& [buildingId, object] : getAllSceneBuilding()) TakeOut(*object);
}

void MoveAllLayoutBuildings(host::Point step) {
  for (const auto& [buildingId, object] : getAllSceneBuilding()) {
    const host::Point origin = object->GetOrigin();
    object->SetOrigin({origin.x + step.x, origin.y + step.y});
    // The check looks at the position the object has now, so the step is made first and undone if
    // it turns out blocked.
    if (object->DoFreshCurPosition()) object->SetOrigin(origin);
  }
}

LayoutSelection GetLayoutSelection() {
  const auto selected = FindSelection();
  if (!selected) return LayoutSelection::None;
  return selected->DoFreshCurPosition() ? LayoutSelection::Blocked : LayoutSelection::Placed;
}

bool IsRuinInTheWay() {
  return std::ranges::any_of(getAllSceneBuilding(), [](const auto& entry) {
    return IsCorpsBuildingRuin(*entry.second) && entry.second->DoFreshCurPosition();
  });
}

bool ResetSelectedLayoutBuilding() {
  const auto selected = FindSelection();
  if (selected) FollowLayout(*selected);
  return selected != nullptr;
}

}  // namespace game
