/*
 * Starts a server day when the current day's end differs from the one announced last, so repeated
 * calls within a day do nothing.
 */
#include "records/player/data_hud.h"
#include <utility>
#include "core/events.h"
#include "core/timeutils.h"
#include "records/events/data_activity.h"
#include "records/player/data_player.h"

namespace game {

HudStore& gHudData = NewRecord<HudStore>(Owner::Device);

void BeginServerDay(Action onEventsFetched) {
  const seconds dayEnd = timeutils::GetSpanDayTimeStamp(timeutils::Now());
  if (std::exchange(gHudData.announcedDayEnd, dayEnd) == dayEnd) return;
  PushEvent(EVENT_TYPE::e_event_type_span_day_time_stamp);  // its listeners still see the old day
  ++gPlayerData.zoneDay;
  // The activity event waits for the reply and follows the caller's callback, which may be empty.
  RequestAllActivity([onEventsFetched] {
    if (onEventsFetched) onEventsFetched();
    PushEvent(EVENT_TYPE::e_event_type_span_day_activity);
  });
}

}  // namespace game
