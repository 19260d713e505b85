/// The tips that stand beside a row of the troop list.
#pragma once
#include "protocol/module_60_slg.h"
#include "ui/view.h"

namespace game {

/// What a troop is measured against. The defaults are those of a target that is no monster.
struct SLGMarchTarget {
  int64_t energy = 0;  // for each attack
  int64_t power = 1;
  bool allowsSeveralAttacks = false;
};

struct SLGTroopTip {
  SLGTroopRecord troop;
  SLGMarchTarget target;
  seconds duration;  // of the way there
  std::function<void(int64_t attacks, bool hasEnergy)> onGo;
};
void ShowSLGTroopTip(const View& row, const SLGTroopTip& march);
/// For a troop without heroes.
void ShowSLGCreateTroopTip(const View& row, int64_t troopId);

}  // namespace game
