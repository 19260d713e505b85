#pragma once
#include "records/equipment/data_equip.h"
#include "tests/support/game.h"

namespace game {

/// A game with the tables of equipment, in numbers that can be reckoned with by hand:
/// - Model 1 has 10 % hit points and 4 % attack, and gains 2 and 1 with each level. Its score is 1.15 times its gears'.
/// - Gear g, 1 to 29, counts g and scores 10 g. It adds g tenths to the hit points and 2 g to the attack, and half of
///   that to their raises. Every five gears are a quality.
/// - The total gears 3 to 10 are quality 2, 11 to 20 quality 3, and 25 to 58 quality 6.
/// - The levels 1 to 5 take 100, 200, 300, 400 and 500 experience.
struct EquipmentGame : Game {
  EquipmentGame();
};

/// Of model 1.
inline EquipRecord Piece(int64_t id, int64_t level = 1, int64_t hpGear = 5, int64_t atkGear = 5) {
  return {.id = id, .cfgId = 1, .lvl = level, .hpGear = hpGear, .atkGear = atkGear};
}

}  // namespace game
