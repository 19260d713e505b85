/// The way of a march over the battlefield.
#pragma once
#include "protocol/module_42_alliancewar.h"
#include "ui/walk.h"

namespace game {

/// The server writes a route in two ways. Usually each entry has the time of the step into it, counted from the
/// march's start. In a route whose first entry has a time, each has that of the step out of it, counted back from the
/// arrival.
bool IsEndAnchored(const AvaMarch& march);

/// What is still to be walked at that time, from where the troop is then. None once the march is over.
std::vector<Leg> GetLegsAhead(const AvaMarch& march, milliseconds now);

/// The skin of a vehicle that drives along the leg, in the nearest of sixteen directions.
std::string GetVehicleSkin(const Leg& leg);

}  // namespace game
