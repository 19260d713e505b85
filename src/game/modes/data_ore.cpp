#include "modes/data_ore.h"

namespace game {

OreStore& gOreData = NewRecord<OreStore>();

}  // namespace game
