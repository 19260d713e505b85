/// The parts of the HUD on the alliance war's battlefield. The host opens it with the scene.
#pragma once
#include "shared/hud/hud_part.h"

namespace game {

/// A part that only those see who take part in the war.
class CorpsBattlePanel : public HudPart {
 public:
  static bool AreShown();
  /// Whether the panels are shown and the stage still runs.
  static bool IsTicking();

 protected:
  using HudPart::HudPart;

  virtual void DrawPanel() = 0;
  /// Every second until the stage is over.
  virtual void OnTick() {}

 private:
  void UpdateUI() final;
  void OnSecond() final;
};

/// Where the player's troop is, and its defence.
std::shared_ptr<HudPart> MakeCorpsBattleTroopPanel(WindowBase& hud);
/// The time left, and the two alliances with their scores.
std::shared_ptr<HudPart> MakeCorpsBattleMatchPanel(WindowBase& hud);
/// The list of the points, and the bonus for those that the alliance holds.
std::shared_ptr<HudPart> MakeCorpsBattlePointPanel(WindowBase& hud);

/// What one of the two alliances holds and earns. Side 1 is the left one.
void ShowCorpsBattleScoreInfo(const View& parent, int64_t side);

}  // namespace game
