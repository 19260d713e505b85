/// A battle that the guide's triggers can drive: they start it, place troops, fire weapons, move the camera and end it.
#pragma once
#include "screens/battle/modes/game_battle.h"

namespace game {

class GuidedBattle : public GameBattle {
 public:
  // As the guide has said last
  bool allowPlaceArmy = true;
  bool isDelayResult = false;

  /// To a point of the ground. A zoom that is not above 0 stays as it is; such a speed is the usual one.
  void MoveCamera(host::Point target, double zoom, double speed);

 protected:
  void OnDoEvent(const host::Event& event) override;
  /// From 0, for the weapon that a trigger names.
  virtual int64_t GetWeaponSlot(int64_t weaponId) const { return weaponId - 1; }

 private:
  host::Point ToMapPoint(double x, double z) const;
  void OnCameraStopped();

  int64_t cameraMoveEndTriggerID_ = -1;  // the trigger that waits for the camera; below 0 for none
};

}  // namespace game
