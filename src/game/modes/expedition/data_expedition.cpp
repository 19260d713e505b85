/*
 * Defines the expedition's shared store, a record obtained from NewRecord.
 */
#include "modes/expedition/data_expedition.h"

namespace game {

ExpeditionStore& gExpeditionData = NewRecord<ExpeditionStore>();

}  // namespace game
