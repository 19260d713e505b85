/// A visit: the player looks at the city of another one, or at a point of the scuffle.
#pragma once
#include "core/core.h"
#include "protocol/module_11_player.h"

namespace game {

struct VisitStore {
  std::optional<Protocol1121Reply> owner;  // `attack` and `defense` are sorted by `bid`; none outside a visit
  std::optional<WindowId> backWindow;      // opens again when the visit ends
  std::string skinName;                    // look of the visit's HUD, "" for a city
};
extern VisitStore& gVisitData;

/// Fetches the player and goes to his city.
void RequestVisitOtherCity(int64_t playerId, std::optional<WindowId> backWindow = {});
/// The same for one whose profile is there already.
void VisitCityOf(const Protocol1121Reply& owner);
/// Forgets the visit and answers what it was. The caller goes elsewhere.
VisitStore EndVisit();

}  // namespace game
