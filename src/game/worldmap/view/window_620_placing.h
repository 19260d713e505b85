#pragma once
#include "ui/timer.h"
#include "worldmap/view/window_620_slg_union_map.h"

namespace game {

struct Drag;

/// The player drags a preview of his city, or of an event's boss, to where it is to stand, and confirms that in a
/// popup. The camera is locked meanwhile.
class SLGMapPlacing final : public Screen {
 public:
  explicit SLGMapPlacing(SLGMapView& view);

  /// Drops what is being placed.
  void HidePlacing();

 private:
  enum class Kind { City, Boss };
  struct Preview {
    Kind kind;
    Placed node;
    bool isPlaceable = false;
    bool isDragged = false;
    bool hasSeenFingerDown = false;  // the present touch has begun while it was there
    bool isPopupPressed = false;  // by the present touch
  };

  void PrepareMoveCity();
  void PrepareBossCity();
  const View& Begin(Kind kind, std::string_view layout, const MapTile& tile);
  void ShowGrip() const;
  void Summon();

  void OnFingerDown();
  void OnFingerMove(const Drag& drag);
  void OnFingerUp();
  void CheckMoveCityTileValid(const MapTile& centre);
  bool IsFree(const MapTile& tile) const;

  void ShowPopup();
  void AnswerForCity(bool isConfirmed);
  void AnswerForBoss(bool isConfirmed);

  SLGMapView& view_;
  std::optional<Preview> preview_;
  Timer afterTouch_{*this};  // what must not happen within the touch that has caused it
};

}  // namespace game
