/*
 * Defines the mine's shared store, a record obtained from NewRecord.
 */
#include "modes/mine/data_ore.h"

namespace game {

OreStore& gOreData = NewRecord<OreStore>();

}  // namespace game
