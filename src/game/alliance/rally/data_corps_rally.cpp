/*
 * Creates the gGVEData record and binds the global reference to it.
 */
#include "alliance/rally/data_corps_rally.h"

namespace game {

GVEStore& gGVEData = NewRecord<GVEStore>();

}  // namespace game
