/*
 * Holds the map's shared record, searches its troops and changes its energy.
 */
#include "worldmap/data_slg.h"
#include "core/events.h"

namespace game {

SLGStore& gSLGData = NewRecord<SLGStore>();

bool HeroIsInSLGTroop(int64_t heroId) {
  return std::ranges::any_of(gSLGData.troop,
                             [=](const auto& troop) { return std::ranges::count(troop.second.heroId, heroId) > 0; });
}

void AddSLGEnergy(int64_t points) {
  // Changed before the event is pushed, so listeners find the new value.
  gSLGData.energyData.value += points;
  PushEvent(EVENT_TYPE::e_event_type_slg_update_energy);
}

}  // namespace game
