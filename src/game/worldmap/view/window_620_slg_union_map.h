/// The view of the shared world map. Its parts stand in files of their own: each hears the events and frames that
/// concern it, and reaches the others through SLGMapView.
#pragma once
#include "ui/window.h"
#include "worldmap/data_slg.h"
#include "worldmap/view/data_slg_create_unit.h"

namespace game {

struct ct_slg_hv_setting;

/// What the parts share. Places on the map are seen from the node `map`, below which all that stands on it lies. A tile
/// has fractions where something is on its way between two.
struct SLGMapView {
  WindowBase& window;
  View map;
  std::shared_ptr<class SLGMapCamera> camera;
  std::shared_ptr<class SLGMapUnits> units;
  std::shared_ptr<class SLGMapDecorations> decorations;
  std::shared_ptr<class SLGMapMarches> marches;
  std::shared_ptr<class SLGMapBattles> battles;
  std::shared_ptr<class SLGMapPlacing> placing;
  std::shared_ptr<class SLGMapClicks> clicks;
};

/// Where the player looks, and how near.
class SLGMapCamera : public Screen {
 public:
  explicit SLGMapCamera(SLGMapView& view);
  Offset TileToMapPos(Offset tile) const;  // the centre of the tile
  Offset ScreenToTilePos(Offset position) const;
  Size GetTileSize() const;
  /// The top, right, bottom and left corner of so many tiles around a centre.
  struct Corners {
    Offset top, right, bottom, left;
  };
  Corners GetVertexMapPos(Offset center, Size tiles) const;
  bool IsOnScreen(Offset mapPos, double margin = 0) const;

  void MoveCameraToPos(const SLGCameraJump& jump);
  void MoveCameraToSelfPos();
  /// What is shown at the present zoom.
  const ct_slg_hv_setting& GetViewLevel() const;
};

/// Cities, monsters and resources, with their names, and the tiles that anything covers.
class SLGMapUnits : public Screen {
 public:
  explicit SLGMapUnits(SLGMapView& view);
  void UpdatePartUnits(const std::vector<SLGUnitUpdate>& units);
  /// Absent for a unit that is not drawn.
  std::optional<View> GetUnitView(int64_t unitId) const;

  using Object = std::variant<SLGUnitRecord, SLGDecoration>;
  /// What covers the tile; null for a free one.
  const Object* GetObject(const MapTile& tile) const;
  void OccupyTiles(const Object& object);
};

class SLGMapDecorations : public Screen {
 public:
  explicit SLGMapDecorations(SLGMapView& view);
  void ShowDecorations(const SLGViewArea& area);
  /// Hides those that have left the screen.
  void CheckDecorationVisible();
};

class SLGMapMarches : public Screen {
 public:
  explicit SLGMapMarches(SLGMapView& view);
  /// After the view has changed: draws all marches in sight, with their ways.
  void UpdateMarchAnims();
  /// Selects a march, which the camera can follow.
  void UpdateMarchSelect(int64_t marchId, bool follow = false);
  void ClearSelectMarch();
  /// Absent for a march that is not drawn.
  std::optional<View> GetMarchView(int64_t marchId) const;
};

/// The heads and hit points of those who fight.
class SLGMapBattles : public Screen {
 public:
  explicit SLGMapBattles(SLGMapView& view);
  void AddUnitBattleHead(const SLGUnitRecord& unit);
  void AddMarchBattleHead(const SLGMarchRecord& march);
  void ClearBattleHead(int64_t id);  // of a unit or a march
  void UpdateHeadVisible();
};

/// The player chooses a place for his city or for a boss.
class SLGMapPlacing : public Screen {
 public:
  explicit SLGMapPlacing(SLGMapView& view);
  void PrepareMoveCity();
  void PrepareBossCity();
  /// Drops what is being placed.
  void HidePlacing();
};

/// What a tap on the map selects.
class SLGMapClicks : public Screen {
 public:
  explicit SLGMapClicks(SLGMapView& view);
  void SceneClick(Offset position);  // on the screen
  void SceneClick(const MapTile& tile);
  /// An arrow at a tile that a search has found.
  void ShowSearchGuildAnim(const MapTile& tile);
};

}  // namespace game
