/*
 * Creates the gCorpsBattle4Data record, from which formations are read for both sides.
 */
#include "alliance/scuffle/data_corps_battle4.h"

namespace game {

CorpsBattle4Store& gCorpsBattle4Data = NewRecord<CorpsBattle4Store>();

}  // namespace game
