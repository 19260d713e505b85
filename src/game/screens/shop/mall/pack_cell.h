/// A value pack, as the pay mall and the popup of recommended packs show it.
#pragma once
#include "records/events/data_offers.h"
#include "ui/lists/list.h"

namespace game {

/// `buy` is for its button, which does nothing once the pack is sold out.
void DrawPackCell(Screen& screen, const Row& cell, const ValuePack& pack, Action buy);

}  // namespace game
