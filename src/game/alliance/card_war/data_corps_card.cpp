/*
 * Creates the shared gCorpsCard record and sets it back to defaults.
 */
#include "alliance/card_war/data_corps_card.h"

namespace game {

CorpsCardStore& gCorpsCard = NewRecord<CorpsCardStore>();

void ClearCorpsCardData() { gCorpsCard = {}; }

}  // namespace game
