#pragma once
#include "records/battle/data_battle_launch.h"

namespace game {

/// The end of a battle. It gives the award of the finish reply, which is in the record of the feature that was fought
/// for.
struct BattleResultParams {
  static constexpr WindowId window = WindowId::BattleResult;
  BattleKind kind;
  int64_t starNum;              // 0 is a defeat
  double buildDestroyRate = 0;  // 0 to 1
};

}  // namespace game
