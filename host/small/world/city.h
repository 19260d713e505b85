/// The small host's city. Its records are plain structs that a test fills, and the scene's objects follow from them:
/// `small::city.buildings.push_back({.id = 7, .modelId = BUILDING_MODEL_ID_Base, .level = 5});`
#pragma once
#include <map>
#include <set>
#include <vector>
#include "host/data_army.h"
#include "host/event.h"
#include "host/scene_game.h"
#include "host/small/runtime.h"
#include "protocol/common.h"

namespace host::small {

/// What a building's record does not say about its object.
struct ObjectScript {
  std::optional<int64_t> type;  // an ENUM_OBJECT_TYPE, where the model does not tell it
  bool isBare = false;          // of the plain base class
  int64_t state = 0, iconState = 0;
  int64_t aiType = ENUM_PATROL_AI_TYPE::PATROL_AI_TYPE_STATION;
  int64_t armyGroupState = ARMY_GROUP_STATE::kArmyGroupState_Built;
  int64_t outputState = 1;
  int64_t superWeaponId = 0;
};

/// The one object that is no building stands in the city once `city.objects` has an entry under this id.
inline constexpr int64_t carrierPlaneId = -1;

struct City {
  std::vector<game::ZULBuilding> buildings;
  /// The one that is being researched has a `completeTime`, the others have none.
  std::vector<game::ZULTechnology> technologies;
  std::map<int64_t, ObjectScript> objects;             // by building
  std::map<int64_t, TechnologyNeeds> technologyNeeds;  // by model, in place of the "unlock_level" of its row
  std::set<int64_t> lockedUntilFirstCharge;            // technologies
  bool hasTrainingEnded = false;                       // since checkTrainFinishAtWorldMap was last asked

  // Null for none, all four
  game::ZULBuilding* Building(int64_t buildingId);
  game::ZULBuilding* FirstOfModel(int64_t modelId);
  game::ZULTechnology* Technology(int64_t modelId);
  game::ZULTechnology* Research();
  ObjectScript ScriptOf(int64_t buildingId) const;
};
extern City& city;

/// The city that is visited or attacked.
struct EnemyCity {
  std::vector<game::ZULBuilding> buildings;
  std::map<int64_t, std::vector<game::ZULBuilding>> ofPlayers;  // what a visit finds, by player
  int64_t nextRequestGuideValue = 0;
};
extern EnemyCity& enemyCity;

/// A city is a square of so many cells a side, of which each building takes one. It is drawn from above, with the
/// cell (0, 0) at the render position (0, 0). In a battle a cell is one point wide.
inline constexpr double gridCells = 64, cellSize = 16;

/// What has become of the objects since their scene was entered, by building.
struct Placement {
  std::map<int64_t, Point> moved;
  std::set<int64_t> removed;
  std::optional<int64_t> selected;
};
extern Placement& placement;

struct Guide {
  bool isInAction = false, isInDialog = false, isInFocusArrow = false;
  std::map<int64_t, Vector> battleAreas;  // their middles, by id
};
extern Guide& guide;

/// The game of a scene that is being entered; null for a scene without one, and for those that are handed a battle.
std::shared_ptr<SceneGame> MakeSceneGame(SCENE_TYPE scene);
int64_t BuildingIdOf(const CityObject& object);
/// Selects a building of the current scene, or none, as a tap does.
void Select(std::optional<int64_t> buildingId);

// A finger on the scene. Each does nothing outside a city.

/// Selects the building on the cell under it; on the ground, none.
void TapCity(Point screenPoint);
/// Whether it is on the selected building of the layout editor, which then follows it.
bool CanDragSelectionAt(Point screenPoint);
void DragSelectionTo(Point screenPoint);
void DropSelection();

/// Carries out what an event asks of the city, its camera or the world map.
void CarryOut(const Event& event);

}  // namespace host::small
