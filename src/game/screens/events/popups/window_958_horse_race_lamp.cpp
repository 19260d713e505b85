#include "shared/hud/broadcast_ticker.h"
#include "ui/window.h"

namespace game {
namespace {

/// A line with the server's announcements, for where the HUD's own is out of sight. It closes after the last one.
class WindowHorseRaceLampLayer final : public WindowBase {
 public:
  WindowHorseRaceLampLayer() : WindowBase("tips_horse_race_lamp.ani") {
    SetZOrderLayer(10);
    LetTouchesThrough();
    Place("", {PositionOf().x, 100});
  }

 private:
  void OnOpen() override {
    if (!ticker_.TakeNextMessage()) GoBack();
  }

  void OnUpdate(double elapsed) override {
    if (!ticker_.Advance(elapsed)) GoBack();
  }

  BroadcastTicker ticker_{At("specifics_label")};
};

}  // namespace
REGISTER_WINDOW(HorseRaceLamp, WindowHorseRaceLampLayer);

}  // namespace game
