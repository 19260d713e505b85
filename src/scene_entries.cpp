// The changes of scene that concern the features' records.
#include "core/network.h"
#include "core/scenes.h"
#include "host/data_world_map.h"
#include "records/player/data_guide.h"
#include "records/player/data_visit.h"

namespace game {

using host::SCENE_TYPE;

// The visit is ended before the scene is replaced, so the city is not entered with a visit still
// under way.
void EnterMainCityScene() {
  EndIfTooLate("enter the city");
  EndVisit();
  host::SceneManager::ReplaceSceneNotLoading(SCENE_TYPE::SCENE_MAIN_CITY);
}

// A pending update is shown through DoShowWorldMap, and its flag is cleared first so that it is
// not shown again next time. An id that is not given leaves the stored one as it is.
void EnterWorldMapScene(std::optional<int64_t> areaId, std::optional<int64_t> rallyPointId) {
  EndIfTooLate("enter the world map");
  PushEvent(host::EVENT_TYPE::e_event_game_city_unselect_building);
  if (host::DataWorldMap::IsNeedUpdateWorldMap()) {
    host::DataWorldMap::SetNeedUpdateWorldMap(false);
    host::DataWorldMap::DoShowWorldMap();
  } else {
    ReplaceScene(SCENE_TYPE::SCENE_WORLD_MAP);
  }
  if (areaId) gUnforcedGuideData.unforcedGuideWorldMapAreaId = *areaId;
  if (rallyPointId) gUnforcedGuideData.autoGvePointIdId = *rallyPointId;
}

}  // namespace game
