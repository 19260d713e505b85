/// What plays in a scene: a city with its objects, or a map with its camera.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>
#include "host/enums.h"
#include "host/types.h"

namespace host {

/// A building or another object of a SceneGame. It has an id of its own, which is not its building's.
class CityObject {
 public:
  struct State;
  explicit CityObject(std::unique_ptr<State> state);
  ~CityObject();

  int64_t GetObjID() const;
  /// What DataBuilding::showBuildingInfoOrUpgradeUI takes.
  int64_t GetObjGID() const;
  /// ZULBuilding; nothing for an object that is no building.
  std::optional<std::string> GetObjectData() const;
  /// An ENUM_OBJECT_TYPE, both.
  int64_t GetObjectType() const;
  int64_t GetObjectCustomType() const;
  int64_t GetModelID() const;

  /// Its place on the grid. Moving the object does not change its building's record.
  Point GetOrigin() const;
  void SetOrigin(Point origin);
  /// Where its bubbles hang, as a render position.
  Point GetAnimIconPoint() const;
  bool IsCanBeMove() const;
  /// Its class is the plain "ObjectBase": it is no building, whatever data it carries.
  bool IsBareObject() const;
  /// True when it stands where it may not.
  bool DoFreshCurPosition() const;

  /// The state of the carrier plane; 4: it can be selected.
  int64_t GetState() const;
  /// 1: a bubble waits over the building.
  int64_t GetIconState() const;
  /// What a patrol does: an ENUM_PATROL_AI_TYPE.
  int64_t GetAIType() const;
  /// The state of the alliance building: an ARMY_GROUP_STATE.
  int64_t GetCurArmyGroupState() const;
  /// A copy in the layout editor.
  bool IsCityLayoutObject() const;
  bool IsPlayerResourcePointObject() const;
  /// By its own data, which may differ from what the scene's game says.
  bool IsInPeaceGame() const;
  /// With work that can be sped up.
  bool isBusy() const;

  void setUnSelected();
  /// Plays an effect on it: 7 when its shape has changed.
  void DoChangeEffect(int64_t effect);
  /// Shows the building destroyed.
  void DoMakeDead();
  /// These two, in this order, take the building out of the scene.
  void removeNoChildPart();
  void DoBeKill();

 private:
  const std::unique_ptr<State> state_;
};

/// An object that the scene lacks is null. One that it has stays the same object as long as the game lives.
class SceneGame {
 public:
  struct ObjectList {
    std::vector<std::shared_ptr<CityObject>> m_objlist;
  };

  struct State;
  explicit SceneGame(int64_t gameType);
  virtual ~SceneGame();

  /// An ENUM_GAME_DEF.
  int64_t GetGameType() const;
  bool IsPeaceGame() const;

  /// List 1 holds the objects of the player's own city or its layout, list 2 those of another's.
  ObjectList GetObjectList(int64_t list) const;
  std::shared_ptr<CityObject> GetObjectByObjID(int64_t objectId) const;
  /// By ENUM_OBJECT_TYPE.
  std::shared_ptr<CityObject> GetObjectByObjType(int64_t objectType) const;
  /// The group is one of the lists above.
  std::shared_ptr<CityObject> GetBuildingByGid(int64_t group, int64_t buildingId) const;
  /// -1 for none.
  int64_t GetObjIdByBuildId(int64_t buildingId) const;
  /// The building of that model whose level is nearest.
  std::shared_ptr<CityObject> GetNearLevelObjectBuilding(int64_t modelId, int64_t level) const;
  /// The alliance building.
  std::shared_ptr<CityObject> GetArmyGroupBuilding() const;
  std::shared_ptr<CityObject> GetCurSelectBuild() const;
  /// Pushes e_event_select_build, on which its menu opens.
  void SelectBuildingByObjId(int64_t objectId);
  int64_t GetPatrolNum() const;

  /// The ground, in render positions.
  Rect GetMapContentRect() const;
  /// The render position of a place on the grid, whose axes are x and z.
  Point GetRenderPosition(double x, double y, double z) const;
  /// On the shared world map it is relative to the middle of the tile map.
  Point WorldToRenderPosition(Point screenPoint) const;
  /// Larger is nearer.
  double GetCameraScale() const;
  /// True keeps the player from panning and zooming. The lock ends with the scene.
  void SetCameraInputLock(bool locked);

  // What the guide is doing
  bool IsInAction() const;
  bool IsInDialog() const;
  bool IsInFouceArrow() const;

 private:
  const std::unique_ptr<State> state_;
};

}  // namespace host
