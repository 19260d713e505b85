#pragma once
#include <set>
#include <utility>
#include "screens/worldmap/view/window_620_unit_figure.h"

namespace game {

/// Keeps a figure for each unit that the server has named and the view level shows, and the tiles that it covers.
class SLGMapUnits final : public Screen {
 public:
  explicit SLGMapUnits(SLGMapView& view);

  /// Null for a unit that is not drawn.
  SLGUnitFigure* FindFigure(int64_t unitId);
  /// To be called after a zoom.
  void UpdateObjectScale() const;

 private:
  struct Drawn {
    SLGUnitFigure figure;
    std::vector<MapTile> tiles = {};
    int64_t levelId = 0;  // the view level for which it was drawn
    int64_t ownerId = 0;
    bool isListed = false;  // by the reply that is being checked
  };
  using Units = std::unordered_map<int64_t, Drawn>;

  void UpdatePartUnits(const SlgUnitsNamed& named);
  void UpdateOneUnit(const SLGUnitRecord& unit);
  void UpdateUnitsOf(int64_t playerId);
  void SetOwner(Units::iterator unit, int64_t ownerId);
  void FreeTiles(Units::iterator unit);
  Units::iterator RemoveOneUnit(Units::iterator unit);
  void RemoveUnits(const SlgUnitsRemoved& removed);
  void FreeOldTiles(const SlgUnitsMoved& moved);
  void RemoveAllBut(const SlgUnitsInSight& inSight);

  SLGMapView& view_;
  Units units_;
  std::set<std::pair<int64_t, int64_t>> owned_;  // players and the units that bear their names
};

}  // namespace game
