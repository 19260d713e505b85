#pragma once
#include "screens/worldmap/view/window_620_slg_union_map.h"
#include "ui/timer.h"

namespace game {

struct SLGPayment;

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
    std::optional<Offset> grabbedAt = {};  // on the screen, while the finger is on it
  };

  void PrepareMoveCity();
  void PrepareBossCity();
  const View& Begin(Kind kind, std::string_view layout, const MapTile& tile);
  void ShowGrip() const;
  void Summon();

  void LetDrag(std::string_view button);
  void DragTo(Offset finger);
  /// Paints the tiles around the centre as free or taken, and notes whether the preview may stand there.
  void CheckMoveCityTileValid(const MapTile& centre);
  bool IsFree(const MapTile& tile) const;

  void ShowPopup();
  void AnswerForCity(bool isConfirmed, const SLGPayment& payment);
  void AnswerForBoss(bool isConfirmed);

  SLGMapView& view_;
  std::optional<Preview> preview_;
  /// Opens the popup or unlocks the camera, neither within the touch that has caused it. One timer for both: whatever
  /// hides the preview thereby cancels its popup.
  Timer afterTouch_{*this};
};

}  // namespace game
