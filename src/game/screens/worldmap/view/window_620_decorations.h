#pragma once
#include <set>
#include <utility>
#include "screens/worldmap/view/window_620_slg_union_map.h"

namespace game {

/// The scenery: the mountains between the areas, the map's corners, and those decorations that are near the screen.
class SLGMapDecorations final : public Screen {
 public:
  explicit SLGMapDecorations(SLGMapView& view);

  /// Adds those of the area that are on the screen, and hides those that are not wanted any more.
  void ShowDecorations(const SLGViewArea& area);

 private:
  using Key = std::pair<int64_t, int64_t>;  // a decoration's first tile
  struct Drawn {
    SLGDecoration decoration;
    SLGBounds bounds;
    Placed node;
    bool isEverywhere;    // too large to be left out, wherever the camera is
    int64_t levelId = 0;  // the view level whose layout and skin it has
  };
  /// A mountain or a corner.
  struct Landmark {
    const char* name;
    const char* animation;
    Placed node;
  };

  /// Frees one that is hidden: after a jump of the camera there are hundreds.
  void OnUpdate(double elapsed) override;
  void AddCorners();
  void AddMountains();
  const View& AddLandmark(const char* name, const char* animation, const Placement& placement);
  void UpdateLandmarks();

  void AddOneObject(const SLGDecoration& decoration);
  void MarkBlockedTiles(const Drawn& drawn) const;
  /// Shows what is in sight, in the look of the view level, and hides the rest.
  void CheckDecorationVisible();
  bool IsHiddenByLevel(const SLGDecoration& decoration) const;
  bool IsPushedAside(const SLGDecoration& decoration) const;
  std::string LayoutOf(const SLGDecoration& decoration) const;

  SLGMapView& view_;
  std::map<Key, Drawn> drawn_;
  std::set<Key> hidden_;
  std::vector<Landmark> landmarks_;
  int64_t landmarkGear_ = 0;
};

}  // namespace game
