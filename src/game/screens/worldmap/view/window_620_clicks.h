#pragma once
#include "screens/worldmap/view/window_620_slg_union_map.h"

namespace game {

/// Turns a tap on the map into what the player has meant: a march, a unit's card, a choice among several, or a free
/// tile to move his city to. It also points at what a search or the HUD has found.
class SLGMapClicks final : public Screen {
 public:
  explicit SLGMapClicks(SLGMapView& view);

 private:
  void SceneClick(const MapTile& tile);
  void Choose(const MapTile& tile);
  void MarkFreeTile(const MapTile& tile) const;
  /// Points an arrow at what a search has found.
  void ShowSearchGuildAnim(const MapTile& tile);
  void JumpToTroop();
  void OpenCardOfTroopTile();

  SLGMapView& view_;
  const Placed marker_;               // of a free tile
  std::optional<Placed> arrow_;       // at what a search has found
  std::optional<MapTile> troopTile_;  // its card opens as soon as the server has told what stands there
};

}  // namespace game
