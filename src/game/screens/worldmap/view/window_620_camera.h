#pragma once
#include "screens/worldmap/view/window_620_slg_union_map.h"
#include "tables/ct_slg_hv_setting.h"

namespace game {

/// Where the player looks, and how near. It tells the HUD, and asks the server what is there.
class SLGMapCamera final : public Screen {
 public:
  explicit SLGMapCamera(SLGMapView& view);

  /// The tile may have fractions. Without a scale the zoom stays.
  void MoveCameraToPos(Offset tile, milliseconds moveTime = {}, std::optional<double> scale = {});
  void MoveCameraToSelfPos();
  /// The tile to which it was sent last.
  Offset LastTarget() const { return lastTarget_; }

  /// Larger is nearer.
  double CameraScale() const { return scale_; }
  /// What is drawn, and how. It follows the zoom only when the server is asked or tells of units.
  const ct_slg_hv_setting& ViewLevel() const { return *level_; }
  /// The margin is in points of the screen.
  bool Sees(const SLGBounds& bounds, double margin) const { return inSight_.Meets(bounds, margin / scale_); }

 private:
  void OnUpdate(double elapsed) override;
  void Fetch() override { hasMoved_ = true; }  // much may have moved while the connection was lost
  void OnCameraChanged();
  void Measure();
  void JumpToTile();
  /// Chooses the view level for the zoom.
  void UpdateMapViewCfg();
  /// Asks the server what is in sight.
  void UpdateChangeView();
  void ShowViewArea(const SLGViewArea& area);
  void UpdateSelfCityDistance() const;

  SLGMapView& view_;
  const ct_slg_hv_setting* level_;
  double scale_ = 1;
  SLGBounds inSight_;
  Offset lastTarget_;
  bool hasMoved_ = false;      // since the server was asked
  double sinceLastAsk_ = 0.5;  // seconds; the first comes sooner
};

}  // namespace game
