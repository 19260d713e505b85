/*
 * Finds the buildings, technologies and scripts of a city and makes the game object that belongs
 * to a scene. Most lookups search a list from its start and return a pointer into it, so a change
 * made through the pointer changes the city itself, and null means that nothing matched. Making a
 * scene's game also resets the shared placement.
 */
#include "host/small/world/city.h"

namespace host::small {

City& city = NewState<City>();
EnemyCity& enemyCity = NewState<EnemyCity>();
Placement& placement = NewState<Placement>();
Guide& guide = NewState<Guide>();

namespace {
// The pointer leads into the vector, so it must not be kept while records are added or removed.
template <class Record> Record* Find(std::vector<Record>& records, int64_t Record::* key, int64_t value) {
  const auto found = std::ranges::find(records, value, key);
  return found == records.end() ? nullptr : &*found;
}
}  // namespace

game::ZULBuilding* City::Building(int64_t buildingId) { return Find(buildings, &game::ZULBuilding::id, buildingId); }

game::ZULBuilding* City::FirstOfModel(int64_t modelId) { return Find(buildings, &game::ZULBuilding::modelId, modelId); }

game::ZULTechnology* City::Technology(int64_t modelId) {
  return Find(technologies, &game::ZULTechnology::modelId, modelId);
}

// A completeTime other than 0 marks the research; the first technology that has one is taken.
game::ZULTechnology* City::Research() {
  const auto found = std::ranges::find_if(technologies, [](const auto& one) { return one.completeTime.count() != 0; });
  return found == technologies.end() ? nullptr : &*found;
}

ObjectScript City::ScriptOf(int64_t buildingId) const {
  const auto found = objects.find(buildingId);
  return found == objects.end() ? ObjectScript{} : found->second;
}

std::shared_ptr<SceneGame> MakeSceneGame(SCENE_TYPE scene) {
  // Stands before the switch, so the placement is cleared even for a scene that has no game and
  // gives null.
  placement = {};
  switch (scene) {
    case SCENE_TYPE::SCENE_MAIN_CITY: return std::make_shared<SceneGame>(ENUM_GAME_DEF::GAME_CITY);
    case SCENE_TYPE::SCENE_CITY_LAYOUT: return std::make_shared<SceneGame>(ENUM_GAME_DEF::GAME_CITY_LAYOUT);
    case SCENE_TYPE::SCENE_VISIT_CITY: return std::make_shared<SceneGame>(ENUM_GAME_DEF::GAME_VISIT_CITY);
    case SCENE_TYPE::SCENE_CORPS_BATTLE:
    case SCENE_TYPE::SCENE_CORPS_CARD:
    case SCENE_TYPE::SCENE_SLG_UNION:
    case SCENE_TYPE::SCENE_CORPS_BATTLE4: return std::make_shared<SceneGame>(ENUM_GAME_DEF::GAME_MAP);
    default: return nullptr;
  }
}

}  // namespace host::small
