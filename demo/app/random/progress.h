#pragma once
#include "demo/app/server/messages.h"

namespace demo {

/// What the same answer says once the player has gone on elsewhere: of all that is counted there is one less, and the
/// last entry of each list has gone. A count of 1 stays, and a list of one entry keeps it.
void TakeOneOfEach(Message& message);

}  // namespace demo
