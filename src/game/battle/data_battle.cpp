/*
 * Creates the gBattleData record and binds the global reference to it.
 */
#include "battle/data_battle.h"

namespace game {

BattleStore& gBattleData = NewRecord<BattleStore>();

}  // namespace game
