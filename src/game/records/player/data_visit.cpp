/*
 * Starts and ends visits to other cities. The owner is stored in gVisitData before the host is
 * told to go there, and EndVisit hands the record over and empties it.
 */
#include "records/player/data_visit.h"
#include <utility>
#include "core/network.h"
#include "host/data_world_map.h"
#include "records/player/data_player_profile.h"

namespace game {

VisitStore& gVisitData = NewRecord<VisitStore>();

void RequestVisitOtherCity(int64_t playerId, std::optional<WindowId> backWindow) {
  RequestPlayerProfile(playerId, [=](const Protocol1121Reply& owner) {
    if (IsReplyTooLate()) return;  // he may be on another visit by now
    gVisitData = {.owner = owner, .backWindow = backWindow};
    host::DataEnemyCity::VisitPlayerCityById(playerId);
  });
}

void VisitCityOf(const Protocol1121Reply& owner) {
  // Assigning the whole record also drops an earlier visit's backWindow and skinName.
  gVisitData = {.owner = owner};
  host::DataEnemyCity::VisitPlayerCityById(owner.playerId);
}

VisitStore EndVisit() { return std::exchange(gVisitData, {}); }

}  // namespace game
