#pragma once
#include "screens/worldmap/view/window_620_march_figure.h"

namespace game {

/// Knows the marches in sight, and keeps a figure for each that is on its way out, fights or comes back.
class SLGMapMarches final : public Screen {
 public:
  explicit SLGMapMarches(SLGMapView& view);

  /// Draws the marches of the last update, or takes away those that have left the road.
  void TakeUpdate();
  /// Brings all figures, their names and their lines to the present view level.
  void FollowViewLevel();
  /// To be called after a zoom.
  void UpdateMarchScale() const;
  /// Shows or hides the march's name, after the march was selected or let go.
  void UpdateName(int64_t marchId) const;

  /// The march as the map was last told, also when it is stationed; null for one that is not in sight.
  const SLGMarchRecord* FindMarch(int64_t marchId) const;
  /// Null for one that has none.
  const SLGMarchFigure* FindFigure(int64_t marchId) const;
  /// The marches that are shown at most so far from the place, along both axes.
  std::vector<SLGMarchRecord> FindMarchesNear(Offset place, double distance) const;

 private:
  struct Known {
    std::unique_ptr<SLGMarchFigure> figure;
    int64_t levelId = 0;  // the view level for which that was dressed
    SLGMarchRecord record;
  };

  void OnUpdate(double elapsed) override;
  void Draw(Known& march, bool isChanged);
  void SetOut(Known& march);
  void RemoveFigure(Known& march);
  void Remove(int64_t marchId);
  void UpdateEasyMode();

  SLGMapView& view_;
  const SLGMarchLayers layers_;
  std::map<int64_t, Known> marches_;
};

}  // namespace game
