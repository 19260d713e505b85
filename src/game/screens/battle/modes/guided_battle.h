/// A battle that the guide's triggers can drive: they start it, place troops, fire weapons, move the camera and end it.
#pragma once
#include "screens/battle/modes/game_battle.h"

namespace game {

class GuidedBattle : public GameBattle {
 public:
  // As the guide has said last
  bool allowPlaceArmy = true;
  bool isDelayResult = false;

  /// Moves the camera to a point of the ground. A `zoom` that is not above 0 leaves it as near as it is, and such a
  /// `speed` stands for the usual one.
  void MoveCamera(host::Point target, double zoom, double speed);

 protected:
  void OnDoEvent(const host::Event& event) override;
  /// The slot, from 0, of the weapon that a trigger names.
  virtual int64_t GetWeaponSlot(int64_t weaponId) const { return weaponId - 1; }

 private:
  host::Point ToMapPoint(double x, double z) const;
  void OnCameraStopped();

  int64_t cameraMoveEndTriggerID_ = -1;  // the trigger that waits for the camera; below 0 for none
};

}  // namespace game
