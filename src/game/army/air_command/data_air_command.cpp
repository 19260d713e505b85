/*
 * Creates the air command's record and binds the global reference.
 */
#include "army/air_command/data_air_command.h"

namespace game {

AirCommandStore& gAirCommandData = NewRecord<AirCommandStore>();

}  // namespace game
