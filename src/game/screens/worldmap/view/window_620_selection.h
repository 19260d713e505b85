#pragma once
#include <array>
#include "screens/worldmap/view/window_620_slg_union_map.h"

namespace game {

/// The march that the player has selected: a panel and a circle go with it, and the camera follows it.
class SLGMapSelection final : public Screen {
 public:
  explicit SLGMapSelection(SLGMapView& view);

  /// Selects the march and follows it. One that the map does not know, or whose sender it does not know, leaves the
  /// earlier selection.
  void SelectMarch(int64_t marchId);
  void ClearSelectMarch();
  void StopFollowing() { isFollow_ = false; }
  bool IsSelected(int64_t marchId) const { return marchId_ == marchId; }
  /// To be called when the march has changed: draws the panel anew if it is the selected one.
  void UpdatePanelOf(int64_t marchId) const;

 private:
  void OnUpdate(double elapsed) override;
  void OnSecond() override;
  void Select(std::optional<int64_t> marchId);
  void DrawOwnPanel(const SLGMarchRecord& march) const;
  void DrawHeroLine(const SLGMarchRecord& march) const;
  void DrawTimeLeft(const SLGMarchRecord& march) const;
  void OpenOrder(int64_t button) const;
  const SLGMarchRecord* FindSelected() const;

  SLGMapView& view_;
  const Placed panel_, circle_;
  std::optional<int64_t> marchId_;
  bool isFollow_ = false;
  using Sighting = std::array<double, 4>;  // x and y on the map, and on the screen
  std::optional<Sighting> lastFollowed_;
};

}  // namespace game
