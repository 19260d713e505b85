/*
 * Puts the shared gCorpsCard record back to its default values.
 */
#include "alliance/data_corps_card.h"

namespace game {

void ClearCorpsCardData() { gCorpsCard = {}; }

}  // namespace game
